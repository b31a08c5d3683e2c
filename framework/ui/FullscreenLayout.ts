import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { Graphics } from '#engine/view/Graphics';
import { FillScreen, Pin } from '#engine/view/Pin';
import { Sprite } from '#engine/view/Sprite';
import { BaseUI } from './BaseUI';

/** The part of `BasePopup` for content that fills the whole visible area, whose size may change. */
export abstract class FullscreenLayout extends BaseUI {
  /** The popup's window; its child "Content" unless another is set. */
  contentNode: Node | null = null;

  /** The content's scale when it is fully open. */
  protected _contentOpenScale = 1;
  private _unwatch: (() => void) | null = null;
  private readonly _siblingBases = new WeakMap<Node, number>();

  /** Makes the popup as large as the visible area. */
  syncFullscreenRootToVisibleSize(): void {
    const { width, height } = Game.running.screen;
    this.node.setSize(width, height);
    this.node.setWorldPosition(width / 2, height / 2);
  }

  /** Fits the content to the visible width and stands it on the lower edge. */
  syncFullscreenContentToWidthBottom(content = this._getAnimationContentNode()): void {
    if (!content || content.width <= 0) return;
    const { box, width } = this.node;
    this._contentOpenScale = Game.running.screen.width / content.width;
    content.scale = this._contentOpenScale;
    content.setPosition(box.x + width / 2, box.y + content.height * this._contentOpenScale * content.anchorY);
  }

  /** Scales a node beside the content with it, and lines it up with a marker inside the content. */
  syncFullscreenSiblingToContentNode(
    sibling: Node | null,
    marker: string,
    content = this._getAnimationContentNode(),
  ): void {
    const line = content?.child(marker);
    if (!sibling || !content || !line) return;
    const baseX = this._siblingBases.get(sibling) ?? sibling.x;
    this._siblingBases.set(sibling, baseX);
    sibling.scale = this._contentOpenScale;
    sibling.x = content.x + baseX * this._contentOpenScale;
    sibling.setWorldPosition(sibling.toWorld().x, line.toWorld().y);
  }

  relayoutFullscreenPopup(sibling: Node | null, marker = 'TitleImage'): void {
    this.syncFullscreenRootToVisibleSize();
    this.syncFullscreenContentToWidthBottom();
    this.syncFullscreenSiblingToContentNode(sibling, marker);
  }

  /** Makes a mask cover the visible area in this colour, whether it is a picture or draws itself. */
  syncFullscreenOverlayMask(mask: Node | null, color: string, opacity = 255): void {
    if (!mask) return;
    mask.ensure(FillScreen).align();
    mask.getComponent(Graphics)?.clear().box().fill(color, opacity);
    if (mask.getComponent(Sprite)?.set({ color })) mask.opacity = opacity;
  }

  /** Makes a button that is pinned to the upper left stay there, inside the popup's root. */
  layoutFullscreenCornerButton(button: Node | null): void {
    const pin = button?.getComponent(Pin);
    if (!button || !pin || pin.left === null || pin.top === null) return;
    pin.enabled = false;
    const { box } = this.node;
    button.setPosition(
      box.x + pin.left + button.width * button.anchorX,
      box.y + box.height - pin.top - button.height * (1 - button.anchorY),
    );
  }

  /** Calls `relayout` whenever the visible area changes while the popup shows; one watch for each popup. */
  watchViewportResize(relayout: () => void): void {
    this._unwatch ??= this.listen(Game.running.screen, 'resize', () => {
      if (this.node.activeInHierarchy) relayout();
    });
  }

  unwatchViewportResize(): void {
    this._unwatch?.();
    this._unwatch = null;
  }

  protected _getAnimationContentNode(): Node | null {
    if (!this.contentNode?.isValid) this.contentNode = this.node.child('Content');
    return this.contentNode;
  }
}
