import { App } from '#framework/core/App';
import { FetchedState } from '#framework/core/helpers/FetchedState';
import { eachProgram } from '#framework/core/program';
import type { OpenArgs, ScreenOf, ScreenRef } from '#framework/ui/screens';
import { UIOpenCancelledError } from '#framework/ui/UIManager';

const fetchedStates: { forget(): void }[] = [];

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
    for (const state of fetchedStates) state.forget();
    RoomStay.current = new RoomStay();
    return RoomStay.current;
  }

  /** For what is fetched of the present room, once for the whole module: each change of the stay forgets the fetch. */
  static fetched<T>(fetch: () => Promise<T | null>, take: (state: T) => void): FetchedState<T> {
    const state = new FetchedState(fetch, (fetched: T) => {
      if (App.isRunning) take(fetched);
    });
    fetchedStates.push(state);
    return state;
  }

  /** Also once the game has ended. */
  get isOver(): boolean {
    return this._isOver || !App.isRunning;
  }

  /** Opens a screen of this room. Once the stay is over it fails like an open that was taken back. */
  async open<S extends ScreenRef>(screen: S, ...data: OpenArgs<S>): Promise<ScreenOf<S>> {
    if (this.isOver) throw new UIOpenCancelledError();
    return App.instance.uiManager.open(screen, ...data);
  }
}

eachProgram(() => void RoomStay.change());
