import { HttpUtil } from '#framework/bridge/HttpUtil';
import type { EWebGameState } from '#framework/bridge/messages';
import { NativeWebBridge } from '#framework/bridge/NativeWebBridge';
import { bootLogNativeState } from '#framework/core/BootTiming';
import { EventManager } from '#framework/core/EventManager';
import type { GameProfile, Reporter } from '#framework/core/GameProfile';
import { LoggerManager } from '#framework/core/LoggerManager';
import type { LegacyServices } from '#framework/core/legacy/legacyServices';
import { program, startProgram } from '#framework/core/program';

/** The way to everything that a running game program has only one of. Managers are created when first asked for. */
class ServiceLocator {
  /** Ends the running program and starts one for the game of this profile. Pages and tests call it first. */
  reset(profile: Partial<GameProfile> = {}): void {
    startProgram(profile);
  }

  getInstance<T>(Class: new () => T): T {
    return program.getInstance(Class);
  }

  /** Test servers instead of those for players. */
  get TEST(): boolean {
    return program.TEST;
  }

  /** Shows the framework's debug lines. */
  get DEBUG(): boolean {
    return program.DEBUG;
  }

  get EventMgr(): EventManager {
    return program.getInstance(EventManager);
  }

  get LogMgr(): LoggerManager {
    return program.getInstance(LoggerManager);
  }

  get HttpUtil(): HttpUtil {
    return program.getInstance(HttpUtil);
  }

  get NativeWebBridge(): NativeWebBridge {
    return program.getInstance(NativeWebBridge);
  }

  get ReportMgr(): Reporter {
    return program.reporter;
  }

  get ResMgr() {
    return program.getInstance(this._legacy.ResMgr);
  }

  get AudioMgr() {
    return program.getInstance(this._legacy.AudioMgr);
  }

  get SocketMgr() {
    return program.getInstance(this._legacy.SocketMgr);
  }

  get HeartBeatMgr() {
    return program.getInstance(this._legacy.HeartBeatMgr);
  }

  get NativeMgr() {
    return program.getInstance(this._legacy.NativeMgr);
  }

  get DataMgr() {
    return program.getInstance(this._legacy.DataMgr);
  }

  get PoolMgr() {
    return program.getInstance(this._legacy.PoolMgr);
  }

  get RandomUtil() {
    return program.getInstance(this._legacy.RandomUtil);
  }

  get UIMgr() {
    return program.getInstance(this._legacy.UIMgr);
  }

  get LangMgr() {
    return program.getInstance(this._legacy.LangMgr);
  }

  get PreformanceMgr() {
    return program.getInstance(this._legacy.PreformanceMgr);
  }

  get Monitor() {
    return program.getInstance(this._legacy.Monitor);
  }

  get TimeUtil() {
    return this._legacy.TimeUtil;
  }

  get VantorUtil() {
    return this._legacy.VantorUtil;
  }

  get GameTools() {
    return this._legacy.GameTools;
  }

  get gameState(): EWebGameState {
    return program.gameState;
  }

  /** Changes the game's state and tells the host; the state that it already has is not told again. */
  setGameState(state: EWebGameState, data: unknown = null): void {
    if (state === program.gameState) return;
    program.gameState = state;
    bootLogNativeState(state);
    this.sendGameState(data);
  }

  sendGameState(data: unknown = null): void {
    this.NativeWebBridge.sendGameState(program.gameState, data);
  }

  async setup(): Promise<void> {
    const { legacyServices } = program.profile;
    if (legacyServices) this.ResMgr.setup(-1);
    await this.LogMgr.setup();
    await this.EventMgr.setup();
    await this.HttpUtil.setup();
    if (!legacyServices) return;
    await this.SocketMgr.setup();
    await this.DataMgr.setup();
    this.AudioMgr.setup();
    void this.LangMgr.setup();
    this.PoolMgr.setup();
  }

  /**
   * Lets go of all listeners, the host's native ones too and, in a game with the older managers, of unused assets,
   * sounds and the socket.
   */
  clearAll(): void {
    this.EventMgr.clear();
    if (!program.profile.legacyServices) {
      this.NativeWebBridge.clear();
      return;
    }
    this.ResMgr.clearUnusedAssets();
    this.SocketMgr.close();
    this.AudioMgr.clear();
    this.NativeMgr.clearEvent();
  }

  /** Does nothing, like `hideWaiting`: old code may still call them. Screens use `showWaitingSign`. */
  showWaiting(_text: string): void {}

  hideWaiting(_text: string): void {}

  private get _legacy(): LegacyServices {
    const { legacyServices } = program.profile;
    if (!legacyServices) throw new Error('The profile of this game brings no `legacyServices`');
    return legacyServices;
  }
}

export const GFM = new ServiceLocator();

// For the host and the browser's console; modules import it.
Object.assign(globalThis, { GFM });
