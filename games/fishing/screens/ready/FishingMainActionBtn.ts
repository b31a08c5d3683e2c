/*
 * Shows the ready button in one of three modes and passes taps on to whoever opened it. Tapping
 * never changes the mode here: the opener answers onClick and calls setMode itself.
 */
import { Sprite } from '#engine/view/Sprite';
import { BaseUI } from '#framework/ui/BaseUI';
import { Haptics } from '#framework/ui/Haptics';
import { setShown } from '#framework/ui/setShown';
import { UILayer } from '#framework/ui/UILayer';
import { write } from '#framework/ui/write';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { FishingSfxService } from '#games/fishing/core/sound/FishingSfxService';

/** "wait_hint" is the spectators': the hint without the button. */
export type FishingReadyMode = 'ready' | 'ready_done' | 'wait_hint';

/** The round button with which a player gets ready, or takes that back. It knows nothing of seats or requests. */
export class FishingMainActionBtn extends BaseUI {
  override layer: UILayer = UILayer.Scene;
  override prefabPath: string = FishingUiPaths.prefabMainActionBtn;
  private _mode: FishingReadyMode = 'ready';

  get mode(): FishingReadyMode {
    return this._mode;
  }

  override onOpen(data?: { mode?: FishingReadyMode; onClick?: () => unknown }): void {
    super.onOpen(data);
    this.setMode(data?.mode ?? 'ready');
    this.onTap('Bg', () => {
      FishingSfxService.instance.play('ui_button');
      Haptics.tap();
      // Hands back what onClick returns, so that a promise reaches onTap too.
      return data?.onClick?.();
    });
  }

  /**
   * Also resets the hint to the mode's own, so a special hint has to be set after the mode. In
   * "ready_done" the button turns grey but keeps its tap handler, which is how a player takes
   * readiness back.
   */
  setMode(mode: FishingReadyMode): void {
    this._mode = mode;
    const isDone = mode === 'ready_done';
    setShown(this.node, 'Bg', mode !== 'wait_hint');
    this.node.child('Bg')?.getComponent(Sprite)?.set({ grey: isDone });
    write(this.node, 'Label', isDone ? '已准备' : '准备');
    this.setHint(mode === 'ready' ? null : '等待玩家准备中');
  }

  /**
   * Null and an empty text both hide the bar.
   */
  setHint(text: string | null): void {
    setShown(this.node, 'HintBar', !!text);
    if (text) write(this.node, 'HintLabel', text);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    FishingMainActionBtn: FishingMainActionBtn;
  }
}
