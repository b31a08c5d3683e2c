import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { Toast } from '#framework/ui/Toast';
import { write } from '#framework/ui/write';
import { benchNode } from '#games/restaurant/bench/benchNode';
import {
  type CookPlateRow,
  type CookSeasoningRow,
  localPlateIcon,
  localSeasonIcon,
} from '#games/restaurant/bench/CookAddOverlay';
import { dimControl, showWare } from './overlayParts';

export type CookAddItemKind = 'plate' | 'season';

export interface CookAddItemCallbacks {
  onMall(): void;
  /** The overlay takes no second choice until this has settled. */
  onConfirm(id: number): unknown;
  onClose?(): void;
}

type Row = CookPlateRow & CookSeasoningRow;

export const OVERLAY_PICTURES = 'restaurant/ui/cook/add/img_cook_add_';
/** From this percentage on, a plate's badge is orange. */
const HIGH_BONUS = 10;

const KINDS = {
  plate: {
    count: '剩余个数: ',
    choose: '请选择盘子',
    ownIcon: (_: string, index: number) => localPlateIcon(index),
  },
  season: { count: '剩余次数: ', choose: '请选择调料', ownIcon: localSeasonIcon },
};

const isAvailable = (row: Row) => row.quantity > 0 && !row.used;

/** Lets the cook choose one of three plates, or of three seasonings. It neither sends anything nor hides itself. */
export class CookAddItemPopupView extends Component {
  kind: CookAddItemKind = 'plate';

  private _callbacks: CookAddItemCallbacks | null = null;
  private _rows: Row[] = [];
  private _selected: Row | null = null;

  override onLoad(): void {
    onTap(this, nodeIn(this.node, 'BtnClose'), () => this._callbacks?.onClose?.());
    onTap(this, nodeIn(this.node, 'BtnMall'), () => this._callbacks?.onMall());
    for (const [index, card] of this._cards.entries())
      onTap(this, card, () => this._choose(this._rows[index]));
  }

  setCallbacks(callbacks: CookAddItemCallbacks): void {
    this._callbacks = callbacks;
  }

  /** Selects the first in stock, of plates the best. Settles when the pictures are there. */
  async applyRows(rows: readonly (CookPlateRow | CookSeasoningRow)[]): Promise<void> {
    // Bound anew, so that a choice from the last opening that is still on its way doesn't hold the button.
    onTap(this, nodeIn(this.node, 'BtnAdd'), () => this._confirm());
    const cards = this._cards;
    this._rows = rows.slice(0, cards.length).map((row) => ({ bonusPct: 0, used: false, ...row }));
    const candidates = this._rows.filter((row) => row.id > 0 && isAvailable(row));
    this._select(candidates.sort((a, b) => b.bonusPct - a.bonusPct)[0] ?? null);
    await Promise.all(cards.map((card, index) => this._fill(card, index)));
  }

  private get _cards(): readonly Node[] {
    return benchNode(this, 'CardList').children;
  }

  private async _fill(card: Node, index: number): Promise<void> {
    const row = this._rows[index];
    card.active = row !== undefined;
    if (!row) return;
    const { count, ownIcon } = KINDS[this.kind];
    card.opacity = isAvailable(row) ? 255 : 80;
    write(card, 'NameLab', row.name);
    write(card, 'CountLab', count + row.quantity);
    setShown(card, 'BonusBadge', row.bonusPct > 0);
    write(card, 'BonusLab', `+${row.bonusPct}%`);
    const badge = row.bonusPct >= HIGH_BONUS ? 'badge_orange' : 'badge_green';
    void setPicture(nodeIn(card, 'BonusBadge'), OVERLAY_PICTURES + badge);
    await showWare(nodeIn(card, 'Icon'), row.icon, ownIcon(row.name, index), 'w_160', 'h_160');
  }

  private async _confirm(): Promise<void> {
    if (this._selected) await this._callbacks?.onConfirm(this._selected.id);
    else Toast.show(KINDS[this.kind].choose);
  }

  private _choose(row: Row | undefined): void {
    if (!row || row.quantity <= 0 || row.id <= 0) return;
    if (row.used) Toast.show('本单已加过该调料');
    else this._select(row);
  }

  private _select(row: Row | null): void {
    this._selected = row;
    for (const [index, card] of this._cards.entries()) {
      const isSelected = this._rows[index] === row;
      setShown(card, 'Check', isSelected);
      void setPicture(nodeIn(card, 'Bg'), OVERLAY_PICTURES + (isSelected ? 'card_selected' : 'card_normal'));
    }
    dimControl(this.node, 'BtnAdd', row !== null);
    componentIn(this.node, 'BtnAdd', Button).interactable = row !== null;
  }
}
