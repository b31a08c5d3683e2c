import type { ComponentClass } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { type HostTransport, pageTransport } from '#framework/bridge/HostTransport';
import type { ModelTable } from '#framework/core/DataCenter';
import type { Fields } from '#framework/core/helpers/record';
import type { LegacyServices } from '#framework/core/legacy/legacyServices';
import { QUALITY_TUNING, type QualityTuning } from '#framework/core/quality/QualityTuning';
import type { Texts } from '#framework/ui/I18nManager';
import type { PanelFit } from '#framework/ui/panelFit';
import type { ToastStyle } from '#framework/ui/Toast';
import type { NativeUiHooks } from '#framework/ui/UIManager';

export type Fetch = (address: string, init?: RequestInit) => Promise<Response>;

/** Takes the errors that the logger writes. */
export interface Reporter {
  readonly reportName: string;
  reportError(text: string, name?: string): void;
  reportInfo?(text: string): void;
}

/** Message handlers, by the name that a message carries. */
export type Handlers = Record<string, (payload: Fields) => unknown>;

export type Steps = Record<string, () => unknown>;

/**
 * Everything in which the games differ for the framework. A game's `profile.ts` names only what isn't as in
 * `DEFAULT_PROFILE`. Whatever else must differ gets a field here; the framework never asks which game runs.
 */
export interface GameProfile {
  /** The folder of the game's pictures and sounds. */
  readonly name: string;
  /** The size that its screens are drawn for. */
  readonly designSize: readonly [width: number, height: number];
  /** Whether it draws a 3D world below its screens. A device that can't do that is refused at the start. */
  readonly needsWebGL2: boolean;
  /** The scene that the program opens first (see `SceneManager`). */
  readonly firstScene: string;
  /** Where `back` of the scene manager leads when there was no scene before. */
  readonly mainScene: string;
  /** The bundles that a scene needs loaded before it opens. */
  readonly sceneBundles: Record<string, readonly string[]>;
  /** What becomes of a scene switch that is asked for during another one. */
  readonly secondSceneSwitch: 'fails' | 'is ignored';
  readonly models: ModelTable;
  /** The key of the model that hears who plays. */
  readonly userModel: string;
  /** The keys of the models that a reset of the data center keeps. */
  readonly lastingModels: readonly string[];
  /** The keys of the models that run timers: their own `reset` is called before they are dropped. */
  readonly timedModels: readonly string[];
  /** All screens by class name, so that code can open one without importing it. */
  readonly screens: Record<string, ComponentClass>;
  /** By resource path. */
  readonly prefabs: Record<string, NodeSpec>;
  readonly texts: Texts;
  /** How the paths of the resources begin that are fetched first after the launch; the rest follows. */
  readonly wantedFirst: readonly string[];
  /** In place of the language of the member's country. */
  readonly language?: string;
  readonly toast: Partial<ToastStyle>;
  /** How popups are scaled that say nothing themselves; null leaves them as their prefabs have them. */
  readonly popupFit: PanelFit | null;
  /** Whether opening a screen waits for its `onOpen`, and takes the screen back when that fails. */
  readonly awaitOnOpen: boolean;
  /** Hears of every popup and dialog; null where the host has no controls to hide, or the screens hide them. */
  readonly popupNativeUiHooks: NativeUiHooks | null;
  /** What the game prepares before it asks who plays, one after the other. The names stand in the boot log. */
  readonly firstSteps: Steps;
  /** What it prepares once it knows who plays. */
  readonly startSteps: Steps;
  /** What it prepares after the texts were loaded, just before the models are told who plays. */
  readonly lastSteps: Steps;
  /** What the boot log calls the steps that all games take. The language's code follows `texts`. */
  readonly bootLabels: Readonly<Record<'load' | 'handshake' | 'texts' | 'end', string>>;
  /** Handlers of the host's business events, by the `event` of a "GC_Event". */
  readonly hostEvents: Handlers;
  /** Handlers of the server's pushes, by the type of a "WebSocketMessageTrans". Services may listen to more. */
  readonly pushes: Handlers;
  /** The prefix of every key that the game stores on the device. */
  readonly storagePrefix: string;
  /** The game's name in error reports. */
  readonly reportName: string;
  /** Sends the reports; without it they are dropped. */
  readonly createReporter?: () => Reporter;
  /** Test or production servers, when the host doesn't say. */
  readonly WEB_USE_TEST: boolean;
  /** The servers to use when the host names none, set for a build (see the README). Empty: the one that the page came from. */
  readonly apiServers: { readonly test: string; readonly production: string };
  /** The brands of hosts that number their builds alike, so that their code tags can be compared. */
  readonly compatibleBrands: readonly string[];
  /** A message from the host is dropped when it lacks this. */
  readonly hostMessageNeeds: 'type' | 'data';
  /** Strict: only code 0 is a success, and a failure without a message of its own gets a fixed one. */
  readonly strictAnswers: boolean;
  /** Where the developer login's answer is searched for a token first. */
  readonly loginTokenFirst: 'answer' | 'data';
  /** When the game does less for a device that is too slow for it. */
  readonly qualityTuning: QualityTuning;
  /** The older managers behind `GFM`. Without them, a game doesn't download them and asking for one throws. */
  readonly legacyServices?: LegacyServices;
  readonly transport: HostTransport;
  readonly fetch: Fetch;
}

export const DEFAULT_PROFILE: GameProfile = {
  name: '',
  designSize: [720, 1600],
  needsWebGL2: false,
  firstScene: '',
  mainScene: '',
  sceneBundles: {},
  secondSceneSwitch: 'is ignored',
  models: {},
  userModel: '',
  lastingModels: [],
  timedModels: [],
  screens: {},
  prefabs: {},
  texts: {},
  wantedFirst: [],
  popupFit: null,
  toast: {},
  awaitOnOpen: false,
  popupNativeUiHooks: null,
  firstSteps: {},
  startSteps: {},
  lastSteps: {},
  bootLabels: {
    load: 'App 组件 onLoad',
    handshake: '原生鉴权 ApiConfig.init',
    texts: '多语言 i18n/',
    end: '业务启动 startGame 结束',
  },
  hostEvents: {},
  pushes: {},
  storagePrefix: '',
  reportName: '',
  WEB_USE_TEST: true,
  apiServers: {
    test: import.meta.env.VITE_TEST_SERVER ?? '',
    production: import.meta.env.VITE_PRODUCTION_SERVER ?? '',
  },
  compatibleBrands: [],
  hostMessageNeeds: 'data',
  strictAnswers: false,
  loginTokenFirst: 'data',
  qualityTuning: QUALITY_TUNING,
  transport: pageTransport,
  fetch: (address, init) => fetch(address, init),
};
