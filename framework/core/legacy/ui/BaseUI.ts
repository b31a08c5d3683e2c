import { Component } from '#engine/scene/Component';
import { build } from '#engine/view/build';
import { GFM } from '#framework/core/GFM';
import { mask } from './specs';
import type { StackedUI } from './UIManager';
import { UIType } from './UIType';

/** The base of the older screens. One of the mixins in `kinds.ts` gives a screen its kind and lets it appear. */
export class BaseUI extends Component implements StackedUI {
  /** Whether a touch beside the screen closes it. */
  static maskClose = false;
  static showMask = true;
  /** The prefab is at this path and the class's name. */
  static resUrl = 'prefab/';

  uiType = UIType.POPUP;
  _initData: unknown;

  /** Does nothing while the screen is loading or on a stack; a permanent one is shown again. */
  static async show(data?: unknown): Promise<void> {
    const { name } = this;
    const manager = GFM.UIMgr;
    if (manager.isExistUI(name, data) || manager.isPreShowUI(name) || manager.isShowUI(name)) return;
    manager.setPreShowUI(name);
    const prefab = await GFM.ResMgr.loadAsset(this.resUrl + name, 'prefab');
    manager.clearPreShowUI(name);
    if (!prefab) return;
    const node = build({ ...prefab, active: false });
    const backdrop = node.addChild(build({ ...mask(this.showMask), blocksTouch: true }), 0);
    if (this.maskClose) backdrop.on('touch-end', () => this.hide());
    const ui = node.getComponent(this);
    manager.initUI(ui, data);
    if (ui) GFM.LogMgr.log(`${name} UI shown`);
    else node.destroy();
  }

  static hide(): void {
    GFM.UIMgr.closeUI(this.name);
  }

  /** For subclasses: the screen has appeared. */
  onShowEnd(): void {}

  show(): void {
    if (this.node.isValid) GFM.LogMgr.log(`${this.uiType} UI show`);
  }

  hide(destroy = true, keepPreviousHidden = false): void {
    if (!this.node.isValid) return;
    if (destroy) this.close(keepPreviousHidden);
    else this.node.active = false;
  }

  getType(): UIType {
    return this.uiType;
  }

  protected close(keepPreviousHidden: boolean): void {
    GFM.UIMgr.deleteUI(this, keepPreviousHidden);
    this.node.destroy();
    GFM.LogMgr.log(`${this.uiType} UI hidden`);
  }
}
