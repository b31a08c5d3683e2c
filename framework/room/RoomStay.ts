import { App } from '#framework/core/App';
import { FetchedState, type FetchOptions, type NewParts } from '#framework/core/helpers/FetchedState';
import { eachProgram } from '#framework/core/program';
import type { OpenArgs, ScreenOf, ScreenRef } from '#framework/ui/screens';
import { UIOpenCancelledError } from '#framework/ui/UIManager';

const fetchedStates: { forget(): void }[] = [];

/**
 * One stay in a voice room. What is begun in it goes no further once it is over:
 *
 *     const gift = await RoomStay.during(fetchGift());
 *     show(gift);
 *
 * Work that must go on all the same keeps `RoomStay.current`, and asks later whether it `isOver`.
 */
export class RoomStay {
  static current = new RoomStay();
  private _isOver = false;
  /** Each of these rejects a `during` that still waits for its work. */
  private readonly _cancels = new Set<() => void>();

  /** To be called when the room is left and when one is entered, also the same one again. */
  static change(): RoomStay {
    const former = RoomStay.current;
    former._isOver = true;
    for (const state of fetchedStates) state.forget();
    RoomStay.current = new RoomStay();
    for (const cancel of former._cancels) cancel();
    return RoomStay.current;
  }

  /**
   * Settles like `work`, but rejects at once when the present stay ends first (with `UIOpenCancelledError`, which
   * nobody has to catch): a button that waits for a slow server must work in the next room.
   */
  static async during<T>(work: Promise<T>): Promise<T> {
    const stay = RoomStay.current;
    let cancel = () => {};
    const cancelled = new Promise<never>((_, reject) => {
      cancel = () => reject(new UIOpenCancelledError());
    });
    stay._cancels.add(cancel);
    try {
      const result = await Promise.race([work, cancelled]);
      if (stay.isOver) throw new UIOpenCancelledError();
      return result;
    } finally {
      stay._cancels.delete(cancel);
    }
  }

  /** State of the room that the viewer is in, to be made once. A fetch in flight is forgotten when the stay ends. */
  static fetched<T>(
    fetch: () => Promise<T | null>,
    take: (state: T, newParts: NewParts) => void,
    options?: FetchOptions<T>,
  ): FetchedState<T> {
    const fetchInGame = async () => {
      const fetched = await fetch();
      return App.isRunning ? fetched : null;
    };
    const state = new FetchedState(fetchInGame, take, options);
    fetchedStates.push(state);
    return state;
  }

  /** Also once the game has ended. */
  get isOver(): boolean {
    return this._isOver || !App.isRunning;
  }

  /** Opens a screen of this room. Once the stay is over, it fails like an open that was taken back. */
  async open<S extends ScreenRef>(screen: S, ...data: OpenArgs<S>): Promise<ScreenOf<S>> {
    if (this.isOver) throw new UIOpenCancelledError();
    return App.instance.uiManager.open(screen, ...data);
  }
}

eachProgram(() => void RoomStay.change());
