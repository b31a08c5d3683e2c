import type { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { LoggerManager } from '#framework/core/LoggerManager';
import { msgName } from '#framework/core/legacy/socket/Packet';
import { program } from '#framework/core/program';
import { cover, waitingLayer } from './specs';
import { UIType } from './UIType';

/** What the manager needs of the older `BaseUI`. */
export interface StackedUI extends Component {
  readonly uiType: UIType;
  _initData: unknown;
  show(): void;
  hide(destroy?: boolean, keepPreviousHidden?: boolean): void;
}

/** From back to front. */
const LAYERS: Record<UIType, string> = {
  PERMANENT: 'permanent',
  HALFSCREEN: 'halfScene',
  FULLSCREEN: 'fullScene',
  POPUP: 'popUp',
};

const logger = () => program.getInstance(LoggerManager);
const named = (name: string) => (ui: StackedUI) => ui.constructor.name === name;

/** The older screen manager, `GFM.UIMgr`: a stack for each kind of screen, of which only the top is shown. */
export class UIManager {
  bundleName = '';
  private readonly _uiStacks: Record<UIType, StackedUI[]> = {
    FULLSCREEN: [],
    HALFSCREEN: [],
    POPUP: [],
    PERMANENT: [],
  };
  /** The names of the classes whose prefab is loading. */
  private readonly _uiShow = new Set<string>();
  private readonly _layers = new Map<string, Node>();

  setup(): void {}

  /** Makes the layers in the current scene, under its "Canvas" if it has one. */
  init(): void {
    const { scene } = Game.running;
    if (!scene) return;
    for (const name of [...Object.values(LAYERS), waitingLayer.name])
      this.createUILayer(name, scene.child('Canvas') ?? scene);
  }

  createUILayer(name: string, parent: Node): void {
    const spec = name === waitingLayer.name ? waitingLayer : cover(name);
    this._layers.set(name, parent.child(name) ?? parent.addChild(build(spec)));
  }

  initUI(ui: StackedUI | null, data?: unknown): void {
    if (!isThere(ui)) return;
    const name = LAYERS[ui.uiType];
    if (!this._layers.get(name)?.isValid) this.init();
    this._layers.get(name)?.addChild(ui.node);
    ui._initData = data;
    this.checkUIStack(ui);
  }

  checkUIStack(ui: StackedUI): void {
    const stack = this._uiStacks[ui.uiType];
    if (ui.uiType !== UIType.PERMANENT) stack.at(-1)?.hide(false);
    this.clearPreShowUI(ui.constructor.name);
    stack.push(ui);
    // One that went with its scene would count as shown for ever.
    ui.atEnd(() => this.deleteUI(ui, true));
    ui.show();
  }

  deleteUI(ui: StackedUI | null, keepPreviousHidden = false): void {
    if (!isThere(ui)) return;
    const stack = this._uiStacks[ui.uiType];
    if (stack.includes(ui)) stack.splice(stack.indexOf(ui), 1);
    if (!keepPreviousHidden) stack.at(-1)?.show();
  }

  /** Shows the permanent screen of this class again, if there is one. */
  isExistUI(name: string, data?: unknown): boolean {
    const ui = this._uiStacks.PERMANENT.find(named(name));
    if (!ui) return false;
    ui._initData = data;
    ui.node.toFront();
    ui.show();
    return true;
  }

  isPreShowUI(name: string): boolean {
    return this._uiShow.has(name);
  }

  setPreShowUI(name: string): void {
    this._uiShow.add(name);
  }

  clearPreShowUI(name: string): void {
    this._uiShow.delete(name);
  }

  isShowUI(name: string): StackedUI | false {
    const { FULLSCREEN, HALFSCREEN, POPUP } = this._uiStacks;
    return [...FULLSCREEN, ...HALFSCREEN, ...POPUP].find(named(name)) ?? false;
  }

  /** Unlike a screen's own `hide`, this leaves the one below hidden. */
  closeUI(name: string): void {
    if (name) Object.values(this._uiStacks).flat().find(named(name))?.hide(true, true);
    else logger().error('UI name is undefined');
  }

  closeAllUI(): void {
    for (const stack of Object.values(this._uiStacks)) {
      for (const ui of [...stack].reverse()) ui.hide(true, true);
      stack.length = 0;
    }
  }

  hideAllPermaentUI(): void {
    for (const ui of [...this._uiStacks.PERMANENT].reverse()) ui.hide();
  }

  /** Only developers see it: the name of the socket's message that is waited for. */
  showWaiting(msgNo: number): void {
    const layer = this._waitingUI;
    if (!layer) return;
    layer.active = true;
    for (const child of layer.children) child.active = program.DEBUG;
    if (program.DEBUG)
      layer
        .child('desL')
        ?.getComponent(Label)
        ?.set({ text: nameOrNumber(msgNo) });
  }

  closeWaiting(): void {
    if (this._waitingUI) this._waitingUI.active = false;
  }

  private get _waitingUI(): Node | undefined {
    return this._layers.get(waitingLayer.name);
  }
}

function isThere(ui: StackedUI | null): ui is StackedUI {
  if (!ui) logger().error('UI is undefined');
  return Boolean(ui);
}

function nameOrNumber(msgNo: number): string {
  try {
    return msgName(msgNo);
  } catch {
    // The socket has no schema yet.
    return String(msgNo);
  }
}
