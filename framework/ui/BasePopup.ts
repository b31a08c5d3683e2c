import { InputBlocker } from '#engine/input/InputBlocker';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import type { Tween } from '#engine/tween/Tween';
import { Button } from '#engine/view/Button';
import { FillScreen } from '#engine/view/Pin';
import { Sprite } from '#engine/view/Sprite';
import { program } from '#framework/core/program';
import type { ScreenOwner } from './BaseUI';
import { FullscreenLayout } from './FullscreenLayout';
import { optional } from './nodeIn';
import { type PanelFit, panelScale } from './panelFit';
import { UILayer } from './UILayer';

const CLOSE_BUTTONS = ['BtnClose', 'CloseButton'];
/** Seconds after the opening in which a tap may still be meant for the game below. */
const STRAY_TAP_SECONDS = 1.5;

/**
 * A popup. Its node is as large as the visible area. Its child "Mask" dims and blocks what lies below, its child
 * "Content" comes in on opening and goes out on closing, and a "BtnClose" or "CloseButton" closes it, unless the
 * popup binds that to something else or `keepsCloseButton`.
 */
export class BasePopup extends FullscreenLayout {
  override layer: UILayer = UILayer.Popup;
  showMask = true;
  closeOnMaskClick = true;
  /** Leaves "BtnClose" and "CloseButton" to the popup, as when they belong to something inside it. */
  keepsCloseButton = false;
  /** How the content is scaled to the screen and centred on it; null leaves its place, and its scale to the profile. */
  panelFit: PanelFit | null = null;
  /** The mask's colour and opacity (0 to 255); null leaves each as the prefab has it. */
  maskColor: string | null = null;
  maskOpacity: number | null = null;
  maskNode: Node | null = null;
  popupAnimationType: 'scale' | 'slideUp' = 'scale';

  /** Called once it has closed, its animation included; not when it was destroyed on the way. */
  protected _onClosed: (() => void) | undefined;
  private _animation: Tween<object> | null = null;

  override _belongTo(manager: ScreenOwner): void {
    super._belongTo(manager);
    const { screen } = Game.running;
    this.node.setSize(screen.width, screen.height);
    // Listens first, so that the popup's own relayout finds the new size.
    this.listen(screen, 'resize', this.syncFullscreenRootToVisibleSize);
    this.listen(screen, 'resize', this.fitPanel);
    if (this.keepsCloseButton) return;
    for (const name of CLOSE_BUTTONS) this.onTap(optional(name), () => this.closeSelf());
  }

  override async onOpen(data?: unknown): Promise<void> {
    super.onOpen(data);
    this.fitPanel();
    this._setupMaskInputBlocker();
    await this.playOpenAnim();
  }

  override async onClose(): Promise<void> {
    await this.playCloseAnim();
    super.onClose();
    if (this.isValid) this._onClosed?.();
  }

  playOpenAnim(): Promise<void> {
    return this.popupAnimationType === 'slideUp' ? this.playSlideUpOpenAnim() : this.playScaleOpenAnim();
  }

  playCloseAnim(): Promise<void> {
    return this.popupAnimationType === 'slideUp' ? this.playSlideUpCloseAnim() : this.playScaleCloseAnim();
  }

  async playScaleOpenAnim(): Promise<void> {
    const content = this._getAnimationContentNode();
    if (content) await this._animate(this._popIn(content, () => this._contentOpenScale));
  }

  async playScaleCloseAnim(): Promise<void> {
    const content = this._getAnimationContentNode();
    const scale = 0.5 * this._contentOpenScale;
    if (content)
      await this._animate(this.tween(content).to(0.15, { scaleX: scale, scaleY: scale }, 'quadIn'));
  }

  async playSlideUpOpenAnim(): Promise<void> {
    const content = this._getAnimationContentNode();
    if (!content) return;
    let openY = content.y;
    let placedY = openY;
    const place = (progress: number) => {
      // The view may change its size on the way, as when the host hides its bars: a relayout then says where to go.
      if (content.y !== placedY) openY = content.y;
      placedY = openY + (this._getSlideHiddenY() - openY) * (1 - progress);
      content.y = placedY;
    };
    content.scale = this._contentOpenScale;
    content.active = true;
    place(0);
    await this._animate(this.tween(content).to(0.25, {}, 'quadOut', place));
  }

  async playSlideUpCloseAnim(): Promise<void> {
    const content = this._getAnimationContentNode();
    if (content) await this._animate(this.tween(content).to(0.2, { y: this._getSlideHiddenY() }, 'quadIn'));
  }

  /** Lets any dialog inside the popup come in as popups do. */
  async playInnerDialogScaleOpenAnim(dialog: Node | null): Promise<void> {
    if (!dialog?.isValid) return;
    const { scale } = dialog;
    await this._popIn(dialog, () => scale).run();
  }

  onMaskClick(): void {
    if (this.closeOnMaskClick) this.closeSelf();
  }

  /** Applies `panelFit`: on opening and on a resize. A popup calls it when it has given its content another size. */
  fitPanel(): void {
    const content = this._getAnimationContentNode();
    // The profile's fit is for popups in the middle. One that slides up stands on the lower edge and lays itself out.
    const fit = this.panelFit ?? (this.popupAnimationType === 'scale' ? program.profile.popupFit : null);
    if (!fit || !content || content.width <= 0 || content.height <= 0) return;
    const { screen } = Game.running;
    const scale = panelScale(fit, content, screen);
    this._contentOpenScale = scale;
    content.scale = scale;
    if (!this.panelFit) return;
    content.setPosition(
      (content.anchorX - 0.5) * content.width * scale,
      (content.anchorY - 0.5) * content.height * scale + (this.panelFit.lift ?? 0) * screen.height,
    );
  }

  /** Where the content's upper edge lies on the lower edge of the screen. */
  protected _getSlideHiddenY(): number {
    const content = this._getAnimationContentNode();
    if (!content) return 0;
    return this.node.toLocal(0, 0).y - content.height * this._contentOpenScale * (1 - content.anchorY);
  }

  protected _setupMaskInputBlocker(): void {
    if (!this.showMask) return;
    if (!this.maskNode?.isValid) this.maskNode = this.node.child('Mask');
    const mask = this.maskNode;
    if (!mask) return;
    mask.active = true;
    mask.opacity = this.maskOpacity ?? mask.opacity;
    if (this.maskColor) mask.getComponent(Sprite)?.set({ color: this.maskColor });
    mask.ensure(FillScreen);
    mask.ensure(InputBlocker);
    mask.ensure(Button).zoom = 1;
    const ignoredUntil = this.ignoresStrayTaps ? Game.running.time + STRAY_TAP_SECONDS : 0;
    this.onTap(mask, () => {
      if (Game.running.time >= ignoredUntil) this.onMaskClick();
    });
  }

  /** The scale to end at is asked for at each step, since a relayout may change it on the way. */
  private _popIn(node: Node, openScale: () => number): Tween<object> {
    const growth = { share: 0.5 };
    const apply = () => {
      node.scale = growth.share * openScale();
    };
    apply();
    node.active = true;
    return this.tween(growth)
      .to(0.2, { share: 1.05 }, 'quadOut', apply)
      .to(0.1, { share: 1 }, 'quadIn', apply);
  }

  /** The content does one thing at a time: closed early, it turns back on its way in. */
  private _animate(tween: Tween<object>): Promise<void> {
    this._animation?.stop();
    this._animation = tween;
    return tween.run();
  }
}
