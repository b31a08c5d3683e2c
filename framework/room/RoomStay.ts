import { App } from '#framework/core/App';
import { eachProgram } from '#framework/core/program';
import type { OpenArgs, ScreenOf, ScreenRef } from '#framework/ui/screens';
import { UIOpenCancelledError } from '#framework/ui/UIManager';

/**
 * One stay in a voice room. Work that belongs to it asks after every `await` whether it is over, as components ask
 * `isValid`:
 *
 *     const stay = RoomStay.current;
 *     const gift = await fetchGift();
 *     if (!stay.isOver) show(gift);
 */
export class RoomStay {
  static current = new RoomStay();
  private _isOver = false;

  /** To be called when the room is left and when one is entered, also the same one again. */
  static change(): RoomStay {
    RoomStay.current._isOver = true;
    RoomStay.current = new RoomStay();
    return RoomStay.current;
  }

  get isOver(): boolean {
    return this._isOver;
  }

  /** Opens a screen of this room. Once the stay is over it fails like an open that was taken back. */
  async open<S extends ScreenRef>(screen: S, ...data: OpenArgs<S>): Promise<ScreenOf<S>> {
    if (this._isOver) throw new UIOpenCancelledError();
    return App.instance.uiManager.open(screen, ...data);
  }
}

eachProgram(() => void RoomStay.change());
