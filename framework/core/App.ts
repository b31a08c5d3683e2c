import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { guarded } from '#engine/scene/loop';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { EWebGameEventBack, EWebGameState } from '#framework/bridge/messages';
import { AudioManager } from '#framework/core/audio/AudioManager';
import { bootLog, bootTimed } from '#framework/core/BootTiming';
import { DataCenter } from '#framework/core/DataCenter';
import type { Handlers, Steps } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { asRecord, textOf } from '#framework/core/helpers/record';
import { singleFlight } from '#framework/core/helpers/singleFlight';
import { LocalStorage } from '#framework/core/LocalStorage';
import { ConfigManager } from '#framework/core/legacy/ConfigManager';
import { NetManager } from '#framework/core/legacy/socket/NetManager';
import { program } from '#framework/core/program';
import { JankMonitor } from '#framework/core/quality/JankMonitor';
import { ResManager } from '#framework/core/resources/ResManager';
import { SceneManager } from '#framework/core/SceneManager';
import { TimerManager } from '#framework/core/TimerManager';
import { AndroidBackManager } from '#framework/ui/AndroidBackManager';
import { I18nManager } from '#framework/ui/I18nManager';
import { PopupQueue } from '#framework/ui/PopupQueue';
import { Toast } from '#framework/ui/Toast';
import { UILayer } from '#framework/ui/UILayer';
import { UIManager } from '#framework/ui/UIManager';

/** The boot component: owns what a game program has only one of and starts the game. Its node outlives scenes. */
export class App extends Component {
  static #instance: App | null = null;

  readonly timerManager = new TimerManager();
  readonly resManager = new ResManager();
  readonly i18nManager = new I18nManager(program.profile.texts);
  readonly configManager = new ConfigManager();
  readonly dataCenter = new DataCenter();
  readonly netManager = new NetManager();
  readonly sceneManager = new SceneManager();
  readonly audioManager = new AudioManager();
  uiManager!: UIManager;
  private _startPromise: Promise<void> | null = null;
  /** The host has said who plays, or there is no host to ask. */
  private _isPlayerNamed = false;

  static get instance(): App {
    if (!App.#instance) throw new Error('No game program is running');
    return App.#instance;
  }

  static get isRunning(): boolean {
    return App.#instance !== null;
  }

  override onLoad(): void {
    bootLog(program.profile.bootLabels.load);
    if (App.#instance) {
      this.node.removeComponent(this);
      return;
    }
    App.#instance = this;
    const { screens, awaitOnOpen, toast, hostEvents, pushes } = program.profile;
    this.uiManager = new UIManager(this.node, { screens, awaitOnOpen });
    this.uiManager.popupNativeUiHooks = program.profile.popupNativeUiHooks;
    PopupQueue.setup(this.uiManager);
    Toast.setup(this.uiManager.getLayerRoot(UILayer.Toast), toast);
    program.showToast = (text) => Toast.show(text);
    this.listen(Game.running, 'after-update', (seconds) => this.timerManager.tick(seconds));
    AndroidBackManager.init();
    this._route(EWebGameEventBack.GAME_EVENT, hostEvents, 'event');
    this._route(EWebGameEventBack.WebSocketMessageTrans, pushes, 'msgType', 'msg_type');
    bootLog('App 管理器初始化完成');
  }

  override onDestroy(): void {
    JankMonitor.stop();
    if (App.#instance !== this) return;
    this.audioManager.stopBGM();
    App.#instance = null;
  }

  /** Runs the start once for all who ask. After a failure, the next call begins anew. */
  startGame(): Promise<void> {
    this._startPromise ??= this._start().catch((error) => {
      this._startPromise = null;
      throw error;
    });
    return this._startPromise;
  }

  /**
   * Settles when the start has ended, either way, and the host has named the player. The start doesn't wait for a slow
   * host, but the servers refuse a stranger, so the host is asked until it answers. To be awaited before any room is
   * entered. Never fails.
   */
  readonly whenPlayerNamed = singleFlight(async (): Promise<void> => {
    await this._startPromise?.catch(() => {});
    if (this._isPlayerNamed) return;
    while (!this._isPlayerNamed) {
      this._isPlayerNamed = await ApiConfig.init();
      if (!this.isValid) return;
    }
    try {
      await this._loadTexts();
      await this._tellModels();
    } catch (error) {
      console.error('[App] Not all could follow who plays:', maskCredentials(error));
    }
  });

  private async _start(): Promise<void> {
    try {
      bootLog('业务启动 startGame 开始');
      GFM.setGameState(EWebGameState.LOADING);
      await this._prepare();
      for (const state of ['LOADED', 'GAMEPREPARE', 'GAMEGAMING'] as const)
        GFM.setGameState(EWebGameState[state]);
      LocalStorage.set('hasLaunched', true);
      bootLog(program.profile.bootLabels.end);
    } catch (error) {
      GFM.setGameState(EWebGameState.LOADERROR, { error: String(error) });
      console.error('Game start failed:', maskCredentials(error));
      throw error;
    }
  }

  private async _prepare(): Promise<void> {
    const { bootLabels } = program.profile;
    await runSteps(program.profile.firstSteps);
    this._isPlayerNamed = await bootTimed(bootLabels.handshake, () => ApiConfig.init());
    await runSteps(program.profile.startSteps);
    await this._loadTexts();
    await runSteps(program.profile.lastSteps);
    await this._tellModels();
  }

  private _loadTexts(): Promise<void> {
    const { bootLabels, language = ApiConfig.resolveLanguageByCountry() } = program.profile;
    return bootTimed(bootLabels.texts + language, () => this.i18nManager.loadLanguage(language));
  }

  private _tellModels(): Promise<void> {
    const userData = ApiConfig.getUserData();
    return bootTimed('数据中心 DataCenter.init', () => this.dataCenter.init({ userData }));
  }

  /** Hands each message of a kind to the handler of the name that it carries in one of these fields. */
  private _route(message: string, handlers: Handlers, ...fields: string[]): void {
    this.listen(GFM.EventMgr, message, (data) => {
      const payload = asRecord(data);
      const name = textOf(payload, ...fields);
      const handle = Object.hasOwn(handlers, name) && handlers[name];
      const where = () => `What "${name}" does`;
      if (handle) guarded(() => handle(payload), where);
    });
  }
}

async function runSteps(steps: Steps): Promise<void> {
  for (const [name, step] of Object.entries(steps)) await bootTimed(name, step);
}
