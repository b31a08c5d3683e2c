import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { stopTweens } from '#engine/tween/tweens';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { onTap } from '#framework/ui/onTap';
import type { FishSortOrder } from './FishBagQuery';
import { fade } from './fade';

export const SORT_ITEMS: readonly { name: string; order: FishSortOrder; text: string }[] = [
  { name: 'ItemAsc', order: 'asc', text: '鱼币从小到大' },
  { name: 'ItemDesc', order: 'desc', text: '鱼币从大到小' },
  { name: 'ItemCount', order: 'countDesc', text: '数量由多到少' },
];

/** The toolbar's drop-down menu of sort orders, and the arrow that shows whether it is open. */
export class FishSortMenu {
  order: FishSortOrder | null = null;

  private _isOpen = false;
  private readonly _toolbar: Component;
  private readonly _menu: Node;
  private readonly _arrow: Node;

  constructor(toolbar: Component, onChosen: (order: FishSortOrder) => void) {
    this._toolbar = toolbar;
    this._menu = toolbar.node.find('SortMenu')!;
    this._arrow = toolbar.node.find('Arrow')!;
    for (const { name, order } of SORT_ITEMS)
      onTap(toolbar, this._menu.child(name), () => {
        this.order = order;
        this._paint();
        this.close();
        onChosen(order);
      });
    this._paint();
  }

  toggle(): void {
    this._isOpen = !this._isOpen;
    fade(this._toolbar, this._menu, this._isOpen, this._isOpen ? 0.15 : 0.12);
    stopTweens(this._arrow);
    void this._toolbar.tween(this._arrow).to(0.15, { scaleY: this._arrowScale }, 'sineOut').run();
  }

  close(): void {
    if (this._isOpen) this.toggle();
  }

  /** Jumps to the end of its animations. */
  settle(): void {
    fade(this._toolbar, this._menu, this._isOpen, 0);
    stopTweens(this._arrow);
    this._arrow.scaleY = this._arrowScale;
  }

  private get _arrowScale(): number {
    return this._isOpen ? -1 : 1;
  }

  private _paint(): void {
    for (const { name, order } of SORT_ITEMS) {
      const bold = order === this.order;
      componentIn(this._menu, `${name}/Label`, Label).set({ bold, color: bold ? '#ffdd29' : '#fff5e6' });
    }
  }
}
