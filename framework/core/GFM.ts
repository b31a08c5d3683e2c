import { HttpUtil } from '#framework/bridge/HttpUtil';
import { EWebGameState } from '#framework/bridge/messages';
import { NativeWebBridge } from '#framework/bridge/NativeWebBridge';
import { bootLogNativeState } from '#framework/core/BootTiming';
import { EventManager } from '#framework/core/EventManager';
import type { GameProfile, Reporter } from '#framework/core/GameProfile';
import { LoggerManager } from '#framework/core/LoggerManager';
import { DataManager } from '#framework/core/legacy/data/DataManager';
import { PerformanceManager } from '#framework/core/legacy/debug/PerformanceManager';
import { LegacyAudioManager } from '#framework/core/legacy/LegacyAudioManager';
import { LegacyResManager } from '#framework/core/legacy/LegacyResManager';
import { LanguageManager } from '#framework/core/legacy/lang/LanguageManager';
import { NativeManager } from '#framework/core/legacy/native/NativeManager';
import { HeartbeatManager } from '#framework/core/legacy/socket/HeartbeatManager';
import { WebSocketManager } from '#framework/core/legacy/socket/WebSocketManager';
import { TimeUtil2 } from '#framework/core/legacy/TimeUtil2';
import { UIManager } from '#framework/core/legacy/ui/UIManager';
import { GameTools } from '#framework/core/legacy/utils/GameTools';
import { PoolManager } from '#framework/core/legacy/utils/PoolManager';
import { SeededRandom } from '#framework/core/legacy/utils/SeededRandom';
import { VantorUtil } from '#framework/core/legacy/utils/VantorUtil';
import { onReset, program, startProgram } from '#framework/core/program';
import { Monitor } from '#framework/core/reports/Monitor';

/** The way to everything that a running game program has only one of. Managers are created when first asked for. */
class ServiceLocator {
  readonly TimeUtil = TimeUtil2;
  readonly VantorUtil = VantorUtil;
  readonly GameTools = GameTools;
  private _gameState: EWebGameState = EWebGameState.NONE;

  constructor() {
    onReset(() => {
      this._gameState = EWebGameState.NONE;
    });
  }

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

  get ResMgr(): LegacyResManager {
    return program.getInstance(LegacyResManager);
  }

  get AudioMgr(): LegacyAudioManager {
    return program.getInstance(LegacyAudioManager);
  }

  get SocketMgr(): WebSocketManager {
    return program.getInstance(WebSocketManager);
  }

  get HeartBeatMgr(): HeartbeatManager {
    return program.getInstance(HeartbeatManager);
  }

  get NativeMgr(): NativeManager {
    return program.getInstance(NativeManager);
  }

  get DataMgr(): DataManager {
    return program.getInstance(DataManager);
  }

  get PoolMgr(): PoolManager {
    return program.getInstance(PoolManager);
  }

  get RandomUtil(): SeededRandom {
    return program.getInstance(SeededRandom);
  }

  get UIMgr(): UIManager {
    return program.getInstance(UIManager);
  }

  get LangMgr(): LanguageManager {
    return program.getInstance(LanguageManager);
  }

  get PreformanceMgr(): PerformanceManager {
    return program.getInstance(PerformanceManager);
  }

  get Monitor(): Monitor {
    return program.getInstance(Monitor);
  }

  get gameState(): EWebGameState {
    return this._gameState;
  }

  /** Changes the game's state and tells the host; the state that it already has is not told again. */
  setGameState(state: EWebGameState, data: unknown = null): void {
    if (state === this._gameState) return;
    this._gameState = state;
    bootLogNativeState(state);
    this.sendGameState(data);
  }

  sendGameState(data: unknown = null): void {
    this.NativeWebBridge.sendGameState(this._gameState, data);
  }

  async setup(): Promise<void> {
    this.ResMgr.setup(-1);
    await this.LogMgr.setup();
    await this.EventMgr.setup();
    await this.HttpUtil.setup();
    this.AudioMgr.setup();
    if (!program.profile.hasLegacyServices) return;
    await this.SocketMgr.setup();
    await this.DataMgr.setup();
    void this.LangMgr.setup();
    this.PoolMgr.setup();
  }

  /** Lets go of unused assets, of all listeners, of what `AudioMgr` plays and of the socket. */
  clearAll(): void {
    this.ResMgr.clearUnusedAssets();
    this.EventMgr.clear();
    this.AudioMgr.clear();
    if (!program.profile.hasLegacyServices) return;
    this.SocketMgr.close();
    this.NativeMgr.clearEvent();
  }

  /** Does nothing, like `hideWaiting`: old code may still call them. Screens use `showWaitingSign`. */
  showWaiting(_text: string): void {}

  hideWaiting(_text: string): void {}
}

export const GFM = new ServiceLocator();

// For the host and the browser's console; modules import it.
Object.assign(globalThis, { GFM });
