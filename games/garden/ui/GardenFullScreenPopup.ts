import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { Pin } from '#engine/view/Pin';
import { App } from '#framework/core/App';
import { latest } from '#framework/core/helpers/latest';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { setShown } from '#framework/ui/setShown';
import { UILayer } from '#framework/ui/UILayer';
import { GardenNativeFullScreenUtil } from '#games/garden/scene/GardenNativeFullScreenUtil';
import { applyGardenPopupTitleStyle } from './applyGardenPopupTitleStyle';

/** The width that pages are drawn for; they are scaled to fill any other. */
const DESIGN_WIDTH = 828;

/** A page over the whole screen, from which the host hides its own bars. Dialogs open inside it, one at a time. */
export abstract class GardenFullScreenPopup extends BasePopup {
  override layer: UILayer = UILayer.FullScreen;
  override closeOnMaskClick = false;
  override closeOnBackKey = true;
  override popupAnimationType: 'scale' | 'slideUp' = 'slideUp';

  protected _activeDialog: Node | null = null;
  /** Names this page for `GardenNativeFullScreenUtil`. */
  protected abstract readonly _fullScreenSource: string;
  protected abstract readonly _titleKey: string;
  private readonly _dialogRequests = latest();

  override onLoad(): void {
    applyGardenPopupTitleStyle(
      componentIn(this.node, 'TitleLabel', Label),
      App.instance.i18nManager.t(this._titleKey),
    );
    this.watchViewportResize(() => this._relayoutForFullscreen());
  }

  override async onOpen(data?: unknown): Promise<void> {
    GardenNativeFullScreenUtil.open(this._fullScreenSource);
    this._relayoutForFullscreen();
    await super.onOpen(data);
  }

  override async onClose(): Promise<void> {
    GardenNativeFullScreenUtil.close(this._fullScreenSource);
    await super.onClose();
  }

  /** Opens a dialog in place of any other. Null when there is none, or another was asked for or it was closed meanwhile. */
  protected async _openDialog(path: string): Promise<Node | null> {
    this._closeDialog();
    const isLatest = this._dialogRequests();
    const prefab = await Game.running.assets.loadPrefab(path);
    if (!prefab) console.warn(`[${this.constructor.name}] load inner dialog failed: ${path}`);
    const root = this.node.find('DialogRoot');
    if (!prefab || !root || !this.isValid || !isLatest()) return null;
    this._activeDialog = root.addChild(build(prefab));
    this.onTap(this._activeDialog.child('BtnClose'), () => this._closeDialog());
    setShown(root, 'DialogMask', true);
    return this._activeDialog;
  }

  protected _closeDialog(): void {
    this._dialogRequests();
    this._activeDialog?.destroy();
    this._activeDialog = null;
    setShown(this.node, 'DialogMask', false);
  }

  private _relayoutForFullscreen(): void {
    const { screen } = Game.running;
    const content = this._getAnimationContentNode();
    if (!content) return;
    const scale = screen.width / DESIGN_WIDTH;
    content.setSize(DESIGN_WIDTH, screen.height / scale);
    this.syncFullscreenContentToWidthBottom();
    const { y, height } = screen.safeArea;
    const pin = content.child('Page')?.getComponent(Pin);
    pin?.set({ top: (screen.height - y - height) / scale, bottom: y / scale }).align();
  }
}
