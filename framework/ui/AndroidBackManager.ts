import { EWebGameEvent, EWebGameEventBack } from '#framework/bridge/messages';
import { GFM } from '#framework/core/GFM';
import { onReset } from '#framework/core/program';
import { asRecord, parsed } from '#framework/core/record';

/** Returns true when it has used the back key. */
export type BackHandler = () => unknown;

/** Missing where a game runs without a page. */
const page = globalThis as Partial<Pick<Window, 'history' | 'addEventListener' | 'removeEventListener'>>;

/**
 * The phone's back key. The host asks the game first: the newest handler that wants the key gets it, and the host
 * hears whether one did. While there are handlers, the page's history has one more entry, so that a back gesture of
 * the browser view ends here too.
 */
class BackKeyStack {
  private readonly _handlers: BackHandler[] = [];
  /** The next step back in the history is our own. */
  private _ignoreNextPopstate = false;

  /** Listens to the host and the page. */
  init(): void {
    page.addEventListener?.('popstate', this._onPopstate);
    const bridge = GFM.NativeWebBridge;
    const onNativeMsg = bridge.onNativeMsg.bind(bridge);
    // Taken before the bridge sees it, which may drop a message without data.
    bridge.onNativeMsg = (message) => {
      const { type } = asRecord(parsed(message));
      if (type === EWebGameEventBack.DADUZARU_ANDROID_BACK) this._onBack();
      else onNativeMsg(message);
    };
  }

  end(): void {
    page.removeEventListener?.('popstate', this._onPopstate);
  }

  push(handler: BackHandler): void {
    if (this._handlers.length === 0) this._addHistoryEntry();
    this._handlers.push(handler);
  }

  /** Removes the newest registration of the handler. */
  remove(handler: BackHandler): void {
    const index = this._handlers.lastIndexOf(handler);
    if (index < 0) return;
    this._handlers.splice(index, 1);
    if (this._handlers.length > 0 || !page.history) return;
    this._ignoreNextPopstate = true;
    page.history.back();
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
    if (this._ignoreNextPopstate) {
      this._ignoreNextPopstate = false;
      return;
    }
    if (this._handlers.length === 0) return;
    this._addHistoryEntry();
    this._onBack();
  };

  private _addHistoryEntry(): void {
    page.history?.pushState(null, '');
  }
}

export let AndroidBackManager = new BackKeyStack();

onReset(() => {
  AndroidBackManager.end();
  AndroidBackManager = new BackKeyStack();
});
