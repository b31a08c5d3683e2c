import { Component } from '#engine/scene/Component';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';

export type InputAction = 'text' | 'chat' | 'gift' | 'mic';

export const INPUT_ART = 'mining/room/input';
const ACTIONS = { InputField: 'text', BtnEmoji: 'chat', BtnGift: 'gift', BtnMic: 'mic' } as const;
/** From the right edge inwards. */
const BUTTONS = ['BtnMic', 'BtnGift', 'BtnEmoji'];
const BUTTON = { edge: 52, pitch: 88 };
const FIELD = { margin: 24, gap: 16, minWidth: 170, padding: 18 };

/** The bar at the bottom: a text field and the emoji, gift and mic buttons. It only reports taps; the host does the rest. */
export class MiningInputBarView extends Component {
  onAction: ((kind: InputAction) => void) | null = null;

  private _micVisible = false;
  private _micOn = true;

  /** Follows the taps. The host never says whether the microphone is really on. */
  get micOn(): boolean {
    return this._micOn;
  }

  get micVisible(): boolean {
    return this._micVisible;
  }

  override onLoad(): void {
    for (const [name, kind] of Object.entries(ACTIONS)) {
      onTap(this, nodeIn(this.node, name), () => {
        if (kind === 'mic') this.setMicOn(!this._micOn);
        this.onAction?.(kind);
      });
    }
  }

  /** True if that is a change, after which the bar must be laid out again. */
  setMicVisible(visible: boolean): boolean {
    const isChange = visible !== this._micVisible;
    this._micVisible = visible;
    setShown(this.node, 'BtnMic', visible);
    return isChange;
  }

  setMicOn(isOn: boolean): void {
    this._micOn = isOn;
    void setPicture(nodeIn(this.node, 'BtnMic'), `${INPUT_ART}/${isOn ? 'btn_voice' : 'btn_voice_off'}`);
  }

  applyLayout(width: number, safeBottom: number, scale: number): void {
    const place = (name: string, x: number) => {
      const node = nodeIn(this.node, name);
      node?.setPosition(x, safeBottom / 2);
      node?.setScale(scale, scale);
    };
    this.node.setSize(width, LayoutMetrics.INPUT_BAR_HEIGHT * scale + safeBottom);
    const buttons = BUTTONS.slice(this._micVisible ? 0 : 1);
    for (const [i, name] of buttons.entries())
      place(name, width / 2 - (BUTTON.edge + BUTTON.pitch * i) * scale);

    const taken = FIELD.margin + FIELD.gap + BUTTON.pitch * buttons.length;
    const field = Math.max(FIELD.minWidth, width / scale - taken);
    place('InputField', (FIELD.margin + field / 2) * scale - width / 2);
    nodeIn(this.node, 'InputField')?.setSize(field, 96);
    nodeIn(this.node, 'FieldBg')?.setSize(field, 72);
    nodeIn(this.node, 'Placeholder')?.setSize(field - 2 * FIELD.padding, 72);
  }
}
