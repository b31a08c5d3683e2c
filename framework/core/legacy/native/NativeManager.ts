/*
 * Turns game events into named messages for a native host. The public methods only shape a
 * payload; stage events pass through `_sendStage`, then `_send` serialises and logs them, and
 * `callNative` dispatches the text. The runtime is looked up in the current program's transport at
 * each call, so the class holds no state.
 */
import type { NativeRuntime } from '#framework/bridge/HostTransport';
import { LoggerManager } from '#framework/core/LoggerManager';
import { program } from '#framework/core/program';
import { NATIVE_EVENT } from './NATIVE_EVENT';

type PlayerId = string | number;

function runtime(): NativeRuntime {
  const { runtime } = program.profile.transport;
  if (!runtime) throw new Error('There is no native event dispatch');
  return runtime;
}

/**
 * The older road to a native host, `GFM.NativeMgr`: one named event for each message, without the bridge's
 * envelope. Sending and listening throw in a page, which has no native event dispatch.
 */
export class NativeManager {
  /** Removes every native listener, the bridge's too. */
  clearEvent(): void {
    program.profile.transport.runtime?.removeListeners();
  }

  /**
   * The listener gets the host's text as it is; parsing is left to the caller.
   */
  addNativeEvent(event: string, listener: (text: string) => void): void {
    runtime().addListener(event, listener);
  }

  /**
   * Sends any text unchanged and without a log line, JSON or not.
   */
  callNative(event: string, text: string): void {
    runtime().dispatchToNative(event, text);
  }

  useGamingLayout(): void {
    this._send(NATIVE_EVENT.EVENT_PAGE_LAYOUT, { type: 'gaming' }, 'Use gaming layout. Send to Native: ');
  }

  doStatistics(params: unknown): void {
    const payload = { event: 'mutual_click_template', params };
    this._send(NATIVE_EVENT.EVENT_DO_STATISTICS, payload, 'Send Statistics To Native:');
  }

  onPlayerEnter(id: PlayerId): void {
    this._sendStage('playerJoin', { id }, 'Send Player Join To Native:');
  }

  /**
   * `data` is passed on as given, not wrapped in an object as the ids are: "full" becomes
   * {"stage":"playerJoinError","data":"full"}.
   */
  onPlayerEnterError(data: unknown): void {
    this._sendStage('playerJoinError', data, 'Send Player Join To Native:');
  }

  onPlayerQuit(id: PlayerId): void {
    this._sendStage('playerQuit', { id }, 'Send Player Quit To Native:');
  }

  /**
   * Without an error the key is missing from the JSON: success alone gives
   * {"stage":"matchResult","data":{"success":true}}.
   */
  onMatchResult(success: boolean, error?: unknown): void {
    this._sendStage('matchResult', { success, error }, 'Send Match Result To Native:');
  }

  onGamePlayNext(progress: unknown): void {
    this._sendStage('next', { progress }, 'Send Game Next To Native:');
  }

  onGameStart(): void {
    this._sendStage('start', undefined, 'Send Game Start To Native:');
  }

  onKillEvent(attackerId: PlayerId, victimId: PlayerId, type: string | number): void {
    this._sendStage('kill', { attackerId, victimId, type }, 'Send Kill Event To Native:');
  }

  onGameEnd(winTeamID: string | number): void {
    this._sendStage('end', { winTeamID }, 'Send Game End To Native:');
  }

  /**
   * Stage events share one event name, and the host tells them apart by `stage`. Undefined `data`
   * drops out of the text.
   */
  private _sendStage(stage: string, data: unknown, line: string): void {
    this._send(NATIVE_EVENT.EVENT_GAME_STAGE, { stage, data }, line);
  }

  /**
   * Logs before dispatching, so the line is written even when there is no runtime and the dispatch
   * throws.
   */
  private _send(event: string, payload: object, line: string): void {
    const text = JSON.stringify(payload);
    program.getInstance(LoggerManager).log(line, text);
    this.callNative(event, text);
  }
}
