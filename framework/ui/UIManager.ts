import { CancelledWork, unlessCancelled } from '#engine/scene/CancelledWork';
import type { ComponentClass } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { picturesIn } from '#engine/view/picturesIn';
import { HttpUtil } from '#framework/bridge/HttpUtil';
import { program } from '#framework/core/program';
import { AndroidBackManager } from './AndroidBackManager';
import type { BaseUI } from './BaseUI';
import type { OpenArgs, ScreenClass, ScreenOf, ScreenRef } from './screens';
import { setupWaitingSign, showWaitingSign } from './showWaitingSign';
import { getLayerName, UILayer } from './UILayer';

export type { ScreenClass };

/** Delay before the waiting sign, in seconds after a screen's opening. By then the screen has sent its requests. */
const WAITING_SIGN_DELAY = 0.5;

/** An open was cancelled. It is neither logged nor shown to the player, so callers needn't catch it. */
export class UIOpenCancelledError extends CancelledWork {
  override name = 'UIOpenCancelledError';
  constructor() {
    super('UI open cancelled');
  }
}

interface Entry {
  ui: BaseUI;
  layer: UILayer;
}

/** An open that still waits for its prefab or its pictures. */
interface PendingOpen {
  layer: UILayer;
  ignoresStrayTaps: boolean;
  done: Promise<BaseUI>;
  cancel: () => void;
}

/** Hears of each popup and dialog, so that the host can hide its own controls while one is open. */
export interface NativeUiHooks {
  acquire(owner: string): void;
  release(owner: string): void;
}

export interface UIManagerOptions {
  /** All screens by class name, so that code can open one without importing it. */
  screens?: Record<string, ComponentClass>;
  /** Whether `open` waits for `onOpen`, and takes the screen back when that fails. */
  awaitOnOpen?: boolean;
}

/** Opens and closes screens on their layers, and keeps the stack of those that are open. */
export class UIManager {
  popupNativeUiHooks: NativeUiHooks | null = null;

  private readonly _layerRoots = new Map<UILayer, Node>();
  private readonly _options: UIManagerOptions;
  /** In the order of opening, whatever the layers. */
  private _uiStack: Entry[] = [];
  private readonly _pendingOpens = new Map<ScreenClass, PendingOpen>();
  private readonly _pendingPrefabPaths = new Map<ScreenClass, string>();
  private readonly _popupNativeOwners = new Map<BaseUI, string>();
  private _popupNativeSeq = 0;
  /** Opens queue for their pictures, so that screens stack as they were asked for, whichever sheet comes first. */
  private _lastPictures = Promise.resolve();

  constructor(persistParent: Node, options: UIManagerOptions = {}) {
    this._options = options;
    const root = persistParent.addChild(new Node('UIRoot'));
    root.addComponent(FillScreen);
    // A prefab that arrives after the game's end opens nothing.
    root.on('destroyed', () => this._pendingOpens.clear());
    for (const layer of Object.values(UILayer)) {
      const node = root.addChild(new Node(`${getLayerName(layer)}Layer`));
      node.addComponent(FillScreen);
      this._layerRoots.set(layer, node);
    }
    setupWaitingSign(root);
  }

  getLayerRoot(layer: UILayer): Node {
    return this._layerRoots.get(layer) as Node;
  }

  /** Fetches what a screen is made of, so that it can open without a wait. */
  prepare(screen: ScreenRef): Promise<void> {
    return Game.running.assets.prepare([prefabPathOf(this._requireClass(screen))]);
  }

  /** Opens a screen. One that is open already, or about to be, is joined and doesn't get the new data. */
  async open<S extends ScreenRef>(screen: S, ...[data]: OpenArgs<S>): Promise<ScreenOf<S>> {
    const type = this._requireClass(screen);
    const open = this.getUI(screen);
    if (open) {
      console.warn(`[UI] ${type.name} is already open`);
      return open;
    }
    return (this._pendingOpens.get(type) ?? this._beginOpen(type, data)).done as Promise<ScreenOf<S>>;
  }

  /** Takes back the opens of a screen that still wait for its prefab; they fail with `UIOpenCancelledError`. */
  cancelPendingOpens(screen: ScreenRef): void {
    const type = this._classOf(screen);
    if (!type) return;
    this._pendingOpens.get(type)?.cancel();
    this._pendingOpens.delete(type);
  }

  /** The prefab that the next open of a screen uses, once. */
  setPendingPrefabPath(screen: ScreenRef, path: string): void {
    this._pendingPrefabPaths.set(this._requireClass(screen), path);
  }

  async close(screen: BaseUI | ScreenRef): Promise<void> {
    const ui = typeof screen === 'object' ? screen : this.getUI(screen);
    if (!ui) {
      console.warn('[UI] UI not found to close');
      return;
    }
    if (ui.isClosing) {
      console.warn(`[UI] ${ui.constructor.name} is already closing, skip`);
      return;
    }
    this._forget(ui);
    ui._beginClosing();
    try {
      await ui.onClose();
    } finally {
      // Whatever goes wrong while it closes, no screen may stay behind and block the game.
      ui.node.destroy();
    }
  }

  /** Opens a screen. If it is open already, what was opened after it makes way as in `uncoverScene`. */
  async bringUp(screen: ScreenRef): Promise<void> {
    const ui = this.getUI(screen);
    const earlier = this._uiStack.slice(0, this._uiStack.findIndex((entry) => entry.ui === ui) + 1);
    if (ui) await this.uncoverScene(...earlier.map((entry) => entry.ui.constructor as ScreenClass));
    else await this.open(screen);
  }

  /** Closes all that were opened after a screen, the oldest first. */
  async closeToUI(screen: ScreenRef): Promise<void> {
    const ui = this.getUI(screen);
    const index = this._uiStack.findIndex((entry) => entry.ui === ui);
    if (index < 0) return;
    for (const entry of this._uiStack.slice(index + 1)) await this.close(entry.ui);
  }

  /** Closes all screens on higher layers than this one, the newest first, and takes back the opens that still wait. */
  async closeAboveLayer(layer: number): Promise<void> {
    for (;;) {
      // Each time, since others may begin while a screen closes.
      for (const [type, pending] of this._pendingOpens)
        if (pending.layer > layer) this.cancelPendingOpens(type);
      const above = this._uiStack.filter((entry) => entry.layer > layer).at(-1);
      if (!above) return;
      await this.close(above.ui);
    }
  }

  closeAll(): Promise<void> {
    return this.closeAboveLayer(Number.NEGATIVE_INFINITY);
  }

  /** The open screen of a class or of one derived from it. */
  getUI<S extends ScreenRef>(screen: S): ScreenOf<S> | null {
    const type = this._classOf(screen);
    const entry = type && this._uiStack.find(({ ui }) => ui instanceof type);
    return entry ? (entry.ui as ScreenOf<S>) : null;
  }

  isOpen(screen: ScreenRef): boolean {
    return this.getUI(screen) !== null;
  }

  getTopUI(): BaseUI | null {
    return this._uiStack.at(-1)?.ui ?? null;
  }

  /** Whether a page, popup or dialog stands before the scene, or is about to. */
  get isSceneCovered(): boolean {
    return this._screens.some(coversScene);
  }

  /**
   * For a tap that leads away once a server has answered. Gives what to ask then: whether the player still has the same
   * before them, or has opened or closed something since. Tips, guides and results come and go by themselves.
   */
  watchFront(): () => boolean {
    const getFront = () => this._screens.filter(isInTheWay).at(-1);
    const front = getFront();
    return () => getFront() === front;
  }

  /**
   * Closes the pages, popups and dialogs before the scene, all at once, and takes back those that are about to open. Tips
   * and guides stay, and so do results that came by themselves and the screens to be `kept`.
   */
  async uncoverScene(...kept: ScreenRef[]): Promise<void> {
    const keptClasses = kept.map((screen) => this._classOf(screen));
    const isKept = (type: unknown) => keptClasses.includes(type as ScreenClass);
    for (const [type, pending] of this._pendingOpens)
      if (isInTheWay(pending) && !isKept(type)) this.cancelPendingOpens(type);
    const covers = this._uiStack.filter(({ ui }) => isInTheWay(ui) && !isKept(ui.constructor));
    await Promise.all(covers.map(({ ui }) => this.close(ui)));
  }

  getStackDepth(): number {
    return this._uiStack.length;
  }

  /** Those that are open, and after them those that are about to. */
  private get _screens(): (BaseUI | PendingOpen)[] {
    return [...this._uiStack.map(({ ui }) => ui), ...this._pendingOpens.values()];
  }

  private _beginOpen(type: ScreenClass, data: unknown): PendingOpen {
    const { requirePrefab, layer, closeOnBackKey, ignoresStrayTaps } = new type();
    const path = this._pendingPrefabPaths.get(type) ?? prefabPathOf(type);
    this._pendingPrefabPaths.delete(type);
    let cancel = () => {};
    const loadedOrCancelled = new Promise<NodeSpec | null>((resolve) => {
      cancel = () => resolve(null);
      void this._loadWithPictures(path).then(resolve);
    });
    showWaitingSign(loadedOrCancelled);
    const show = (prefab: NodeSpec | null) => {
      // Asked here, since it can also be cancelled between the prefab's arrival and now.
      if (this._pendingOpens.get(type) !== pending) throw new UIOpenCancelledError();
      this._pendingOpens.delete(type);
      if (!prefab && requirePrefab) throw new Error(`[UI] Required prefab not found: resources/${path}`);
      return this._show(instantiate(type, prefab, requirePrefab), data);
    };
    const onBackKey = () => this._closeFront();
    if (closeOnBackKey) AndroidBackManager.push(onBackKey);
    const done = loadedOrCancelled.then((prefab) => {
      try {
        return show(prefab);
      } finally {
        // The screen has put its own handler there by now.
        AndroidBackManager.remove(onBackKey);
      }
    });
    const pending: PendingOpen = { layer, ignoresStrayTaps, done, cancel };
    this._pendingOpens.set(type, pending);
    return pending;
  }

  /** A screen's prefab, once its pictures can be drawn or are late. */
  private async _loadWithPictures(path: string): Promise<NodeSpec | null> {
    const { assets } = Game.running;
    const prefab = await assets.loadPrefab(path);
    const pictures = assets.loadPixelsInTime(prefab ? picturesIn(prefab) : []);
    this._lastPictures = Promise.all([pictures, this._lastPictures]).then(() => {});
    await this._lastPictures;
    return prefab;
  }

  private async _show(ui: BaseUI, data: unknown): Promise<BaseUI> {
    const { layer } = ui;
    ui._belongTo(this);
    // Also for a screen that is destroyed without having been closed.
    ui.atEnd(() => {
      this._forget(ui);
      // A node that still has its parent is destroyed together with the whole game, where nothing resumes.
      if (!ui.node.parent) this._resumeLowerUIs();
    });
    this.getLayerRoot(layer).addChild(ui.node);
    // Closed in its `onLoad`. On the stack it couldn't be closed again, and `closeAll` would never end.
    if (ui.isClosing) return ui;
    for (const entry of this._uiStack) if (entry.layer < layer) entry.ui.onPause();
    this._uiStack.push({ ui, layer });
    if (ui.closeOnBackKey) this._takeBackKey(ui);
    this._acquireNativeUi(ui, layer);
    await this._runOnOpen(ui, data);
    return ui;
  }

  private _takeBackKey(ui: BaseUI): void {
    // While it closes, a second press must not reach the host, which would leave the game.
    const onBackKey = () => ui.isClosing || this._closeFront();
    AndroidBackManager.push(onBackKey);
    ui.atEnd(() => AndroidBackManager.remove(onBackKey));
  }

  /**
   * Takes back what the player has asked for and is about to open, else closes what they see in front. Tips and guides
   * stay.
   */
  private _closeFront(): true {
    const isPanel = ({ layer }: { layer: UILayer }) => layer <= UILayer.Dialog;
    const awaited = [...this._pendingOpens]
      .filter(([, pending]) => isPanel(pending) && !pending.ignoresStrayTaps)
      .at(-1);
    const shown = this._uiStack.filter(isPanel).sort((a, b) => a.layer - b.layer);
    if (awaited) this.cancelPendingOpens(awaited[0]);
    else shown.at(-1)?.ui.closeSelf();
    return true;
  }

  private async _runOnOpen(ui: BaseUI, data: unknown): Promise<void> {
    if (this._options.awaitOnOpen) {
      try {
        const opened = ui.onOpen(data);
        showWaitForServer(ui, opened);
        await opened;
      } catch (error) {
        await this.close(ui).catch(unlessCancelled((second) => console.error('[UI] close failed:', second)));
        throw error;
      }
      return;
    }
    const opened = ui.onOpen(data);
    showWaitForServer(ui, opened);
    if (opened)
      opened.catch(
        unlessCancelled((error) => console.error(`[UI] ${ui.constructor.name} onOpen failed:`, error)),
      );
  }

  private _forget(ui: BaseUI): void {
    this._uiStack = this._uiStack.filter((entry) => entry.ui !== ui);
    this._releaseNativeUi(ui);
  }

  private _resumeLowerUIs(): void {
    const top = Math.max(UILayer.Scene, ...this._uiStack.map((entry) => entry.layer));
    for (const entry of this._uiStack) if (entry.layer === top) entry.ui.onResume();
  }

  private _acquireNativeUi(ui: BaseUI, layer: UILayer): void {
    if (!this.popupNativeUiHooks || (layer !== UILayer.Popup && layer !== UILayer.Dialog)) return;
    this._popupNativeSeq++;
    const owner = `${ui.constructor.name}_${this._popupNativeSeq}`;
    this._popupNativeOwners.set(ui, owner);
    this.popupNativeUiHooks.acquire(owner);
  }

  private _releaseNativeUi(ui: BaseUI): void {
    const owner = this._popupNativeOwners.get(ui);
    if (owner && this._popupNativeOwners.delete(ui)) this.popupNativeUiHooks?.release(owner);
  }

  /** Null for a name that this game has no screen of. */
  private _classOf(screen: ScreenRef): ScreenClass | null {
    if (typeof screen !== 'string') return screen;
    const { screens = {} } = this._options;
    return Object.hasOwn(screens, screen) ? (screens[screen] as ScreenClass) : null;
  }

  private _requireClass(screen: ScreenRef): ScreenClass {
    const type = this._classOf(screen);
    if (!type) throw new Error(`[UI] Unknown screen ${screen}`);
    return type;
  }
}

const coversScene = ({ layer }: { layer: UILayer }) => layer > UILayer.Scene && layer < UILayer.Toast;

/** What the player has put before the scene, unlike a result that came by itself. */
const isInTheWay = (screen: { layer: UILayer; ignoresStrayTaps: boolean }) =>
  coversScene(screen) && !screen.ignoresStrayTaps;

const prefabPathOf = (type: ScreenClass) => new type().prefabPath || `prefab/${type.name}`;

/** A screen that is open may still be empty, while its `onOpen` waits for a slow server. */
function showWaitForServer(ui: BaseUI, opened: void | Promise<void>): void {
  if (!opened) return;
  ui.after(WAITING_SIGN_DELAY, () => {
    const answered = program.getInstance(HttpUtil).whenAnswered();
    showWaitingSign(Promise.race([opened, answered]), ui.node);
  });
}

function instantiate(type: ScreenClass, prefab: NodeSpec | null, requirePrefab: boolean): BaseUI {
  if (!prefab) return new Node(type.name).addComponent(type);
  const node = build(prefab);
  // `open` has waited for the pictures already, so the node needn't stay hidden for them.
  node.veiled = false;
  const ui = node.getComponent(type);
  if (ui) return ui;
  if (requirePrefab) {
    node.destroy();
    throw new Error(`[UI] prefab ${type.name} loaded but missing required component`);
  }
  console.warn(`[UI] prefab ${type.name} loaded but missing component, addComponent fallback`);
  return node.addComponent(type);
}
