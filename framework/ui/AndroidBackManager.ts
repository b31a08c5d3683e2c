import { EWebGameEvent, EWebGameEventBack } from '#framework/bridge/messages';
import { GFM } from '#framework/core/GFM';
import { asRecord, parsed } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';

/** Returns true when it has used the back key. */
type BackHandler = () => unknown;

/** Missing where a game runs without a page. */
const page = globalThis as Partial<Pick<Window, 'history' | 'addEventListener' | 'removeEventListener'>>;

/**
 * The phone's back key. The host asks the game first: the newest handler that wants the key gets it, and the host
 * hears whether one did. While there are handlers, the page's history has one more entry, so that a back gesture of
 * the browser view ends here too.
 */
class BackKeyStack {
  private readonly _handlers: BackHandler[] = [];
  private _inited = false;
  private _hasHistoryEntry = false;
  /** Our own step back in the history is under way. */
  private _ignoreNextPopstate = false;

  /** Listens to the host and the page. */
  init(): void {
    if (this._inited) return;
    this._inited = true;
    page.addEventListener?.('popstate', this._onPopstate);
    const bridge = GFM.NativeWebBridge;
    const onNativeMsg = bridge.onNativeMsg.bind(bridge);
    // Taken before the bridge sees it, which may drop a message without data.
    bridge.onNativeMsg = (message) => {
      const { type } = asRecord(parsed(message));
      if (type === EWebGameEventBack.DADUZARU_ANDROID_BACK) this._onBack();
      else onNativeMsg(message);
    };
    GFM.EventMgr.on(EWebGameEventBack.DADUZARU_ANDROID_BACK, this._onBack, this);
  }

  end(): void {
    page.removeEventListener?.('popstate', this._onPopstate);
  }

  push(handler: BackHandler): void {
    this._handlers.push(handler);
    this._syncHistory();
  }

  /** Removes the newest registration of the handler. */
  remove(handler: BackHandler): void {
    const index = this._handlers.lastIndexOf(handler);
    if (index < 0) return;
    this._handlers.splice(index, 1);
    this._syncHistory();
  }

  private _onBack(): void {
    const handled = [...this._handlers].reverse().some((handler) => {
      try {
        return handler() === true;
      } catch (error) {
        console.error('[AndroidBackManager] handler throw:', error);
        return false;
      }
    });
    GFM.NativeWebBridge.sendGameEvent(EWebGameEvent.DADUZARU_ANDROID_BACK_RESULT, { handled });
  }

  private readonly _onPopstate = () => {
    const isGesture = !this._ignoreNextPopstate;
    this._ignoreNextPopstate = false;
    this._hasHistoryEntry = false;
    this._syncHistory();
    if (isGesture && this._handlers.length > 0) this._onBack();
  };

  /**
   * Adds or takes back the history entry. A step back takes a while, and an entry that is added meanwhile gets lost,
   * so that the next step would leave the page: it waits for the step's end.
   */
  private _syncHistory(): void {
    const isWanted = this._handlers.length > 0;
    if (!page.history || this._ignoreNextPopstate || isWanted === this._hasHistoryEntry) return;
    this._hasHistoryEntry = isWanted;
    this._ignoreNextPopstate = !isWanted;
    if (isWanted) page.history.pushState(null, '');
    else page.history.back();
  }
}

export let AndroidBackManager: BackKeyStack;
eachProgram(
  () => {
    AndroidBackManager = new BackKeyStack();
  },
  () => AndroidBackManager.end(),
);
