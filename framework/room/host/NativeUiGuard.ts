import { EWebGameEvent, StageEvent } from '#framework/bridge/messages';
import { GFM } from '#framework/core/GFM';
import { eachProgram } from '#framework/core/program';

/** Long enough for one popup to follow another without the host's controls flashing up between them. */
const SHOW_DELAY_MS = 100;

let owners: Set<string>;
let showTimer: ReturnType<typeof setTimeout> | undefined;
eachProgram(() => {
  owners = new Set();
}, cancelShow);

function cancelShow(): void {
  clearTimeout(showTimer);
  showTimer = undefined;
}

function send(event: keyof typeof StageEvent, owner: string): void {
  GFM.NativeWebBridge.sendGameEvent(EWebGameEvent.GAME_STAGE, {
    event,
    eventData: JSON.stringify({ owner }),
  });
}

/**
 * Hides the controls that the host draws over a room for as long as a screen needs their place. Each such screen is
 * an owner, named by any text; the host hears only of the first that comes and the last that goes.
 */
export class NativeUiGuard {
  /** Whether the host's controls are shown: nobody holds them, and they aren't waiting to come back. */
  static get visible(): boolean {
    return owners.size === 0 && showTimer === undefined;
  }

  static acquire(owner: string): void {
    if (!owner) return;
    cancelShow();
    const isFirst = owners.size === 0;
    owners.add(owner);
    if (isFirst) send(StageEvent.hide_native_ui, owner);
  }

  static release(owner: string): void {
    if (!owners.delete(owner) || owners.size > 0) return;
    showTimer = setTimeout(() => {
      showTimer = undefined;
      send(StageEvent.show_native_ui, owner);
    }, SHOW_DELAY_MS);
  }

  /** Repeats the present state to the host, which may have changed its controls when the room was entered. */
  static resync(): void {
    cancelShow();
    const [first] = owners;
    send(first ? StageEvent.hide_native_ui : StageEvent.show_native_ui, first ?? 'resync');
  }
}
