import { Component } from '#engine/scene/Component';
import { Label } from '#engine/view/Label';
import { Sprite } from '#engine/view/Sprite';
import { componentIn } from '#framework/ui/componentIn';
import { toneInk } from '#framework/ui/kit/specs';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { MiningSfx } from '#games/mining/sound/MiningSfx';

/** Can get ready; is ready, and can take it back; only watches. */
export type PrepareMode = 'ready' | 'ready_done' | 'wait_hint';

export const WAITING_FOR_READY = '等待玩家准备中';
export const hintWords = { fontSize: 20, lineHeight: 24 };
const HINT_PADDING = 64;
const BELOW_BUTTON = -106;
const GREY_INK = '#666b78';

const prepareWords = (text: string, color: string) => ({ text, outline: { color, width: 5 } });

/** The room's ready button, with a line that says what everybody is waiting for. */
export class PrepareButtonView extends Component {
  onPrepare: (() => void) | null = null;

  private _mode: PrepareMode = 'ready';
  /** Seconds since the mode changed. */
  private _elapsed = 0;

  get mode(): PrepareMode {
    return this._mode;
  }

  override onLoad(): void {
    onTap(this, this.node.child('Face'), () => this._onPress());
    this.setMode(this._mode);
  }

  override update(seconds: number): void {
    if (this._mode !== 'ready') return;
    this._elapsed += seconds;
    this._art.node.scale = 1 + 0.025 * Math.sin(3.2 * this._elapsed);
  }

  setMode(mode: PrepareMode, hint?: string): void {
    if (mode !== this._mode) {
      this._elapsed = 0;
      this._art.node.scale = 1;
    }
    this._mode = mode;
    this._art.grey = mode === 'ready_done';
    setShown(this.node, 'Face', mode !== 'wait_hint');
    componentIn(this.node, 'Label', Label).set(
      mode === 'ready_done' ? prepareWords('已准备', GREY_INK) : prepareWords('准备', toneInk.gold),
    );
    this.setHint(hint || (mode === 'ready' ? null : WAITING_FOR_READY));
  }

  setHint(text: string | null): void {
    setShown(this.node, 'HintBar', Boolean(text));
    if (!text) return;
    const label = componentIn(this.node, 'HintLabel', Label);
    label.text = text;
    componentIn(this.node, 'HintBg', Sprite).node.width = label.node.width + HINT_PADDING;
  }

  /** From the button's middle; null for the hint's place below the button. */
  setHintY(y: number | null): void {
    nodeIn(this.node, 'HintBar')!.y = y ?? BELOW_BUTTON;
  }

  private get _art(): Sprite {
    return componentIn(this.node, 'Bg', Sprite);
  }

  private _onPress(): void {
    MiningSfx.instance.play('ui_button');
    this.onPrepare?.();
  }
}
