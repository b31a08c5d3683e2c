import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { latest } from '#framework/core/helpers/latest';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { Toast } from '#framework/ui/Toast';
import { write } from '#framework/ui/write';
import { benchNode } from '#games/restaurant/bench/benchNode';
import {
  buildFishItems,
  type CookRareFishRow,
  localRareFishIcon,
  type RareFishKey,
} from '#games/restaurant/bench/CookAddOverlay';
import { dimControl, showWare } from './overlayParts';

export type FishItems = ReturnType<typeof buildFishItems>;

export interface CookRareFishCallbacks {
  /** The overlay's controls are off until this has settled, or the overlay is filled anew. */
  onConfirm(items: FishItems): unknown;
  onClose?(): void;
}

const KEYS = ['supreme', 'rainbow'] as const;
const CARDS: Record<RareFishKey, string> = { supreme: 'CardSupreme', rainbow: 'CardRainbow' };

/** Lets the cook choose how many of the two rare fish go into the pot. It neither sends anything nor hides itself. */
export class CookRareFishPopupView extends Component {
  private _callbacks: CookRareFishCallbacks | null = null;
  private _rows: readonly CookRareFishRow[] = [];
  private _quantities: Record<RareFishKey, number> = { supreme: 0, rainbow: 0 };
  private _isBusy = false;
  private readonly _uses = latest();

  override onLoad(): void {
    onTap(this, nodeIn(this.node, 'BtnClose'), () => this._callbacks?.onClose?.());
    for (const key of KEYS) {
      onTap(this, nodeIn(this._card(key), 'BtnMinus'), () => this._step(key, -1));
      onTap(this, nodeIn(this._card(key), 'BtnPlus'), () => this._step(key, 1));
    }
  }

  setCallbacks(callbacks: CookRareFishCallbacks): void {
    this._callbacks = callbacks;
  }

  /** Starts with one supreme fish, if there is one to add. Settles when the pictures are there. */
  async applyRows(rows: readonly CookRareFishRow[]): Promise<void> {
    // Bound anew, so that a choice from the last opening that is still on its way doesn't hold the button.
    onTap(this, nodeIn(this.node, 'BtnAdd'), () => this._confirm());
    this._uses();
    this._isBusy = false;
    this._rows = rows;
    this._quantities = { supreme: Math.min(1, this._limitOf('supreme')), rainbow: 0 };
    this._showQuantities();
    await Promise.all(KEYS.map((key) => this._fill(key)));
  }

  private _card(key: RareFishKey): Node {
    return benchNode(this, CARDS[key]);
  }

  private _rowOf(key: RareFishKey): CookRareFishRow | undefined {
    return this._rows.find((row) => row.key === key);
  }

  private _limitOf(key: RareFishKey): number {
    const row = this._rowOf(key);
    return row && row.fishId > 0 ? Math.min(row.stock, row.remainQuota) : 0;
  }

  private async _fill(key: RareFishKey): Promise<void> {
    const [card, row] = [this._card(key), this._rowOf(key)];
    card.active = row !== undefined;
    if (!row) return;
    card.opacity = this._limitOf(key) > 0 ? 255 : 100;
    write(card, 'NameLab', row.name);
    write(card, 'StockLab', `库存：${row.stock}`);
    await showWare(nodeIn(card, 'Fish'), row.icon, localRareFishIcon(key), 'w_200', 'h_120');
  }

  private _step(key: RareFishKey, by: number): void {
    const [wanted, limit] = [this._quantities[key] + by, this._limitOf(key)];
    if (this._isBusy || wanted < 0) return;
    if (wanted > limit) Toast.show(limit > 0 ? `最多可加 ${limit} 条` : '暂无可用稀有鱼');
    else this._quantities[key] = wanted;
    this._showQuantities();
  }

  private async _confirm(): Promise<void> {
    const chosen = KEYS.map((key) => ({ fishId: this._rowOf(key)?.fishId ?? 0, qty: this._quantities[key] }));
    const items = buildFishItems(chosen);
    if (items.length === 0) return Toast.show('请先选择要添加的稀有鱼');
    const isLatest = this._uses();
    this._isBusy = true;
    this._showQuantities();
    try {
      await this._callbacks?.onConfirm(items);
    } finally {
      if (isLatest()) this._isBusy = false;
      if (this.isValid) this._showQuantities();
    }
  }

  private _showQuantities(): void {
    const isFree = !this._isBusy;
    for (const key of KEYS) {
      const [card, quantity] = [this._card(key), this._quantities[key]];
      write(card, 'QtyLab', quantity);
      dimControl(card, 'BtnMinus', isFree && quantity > 0);
      dimControl(card, 'BtnPlus', isFree && quantity < this._limitOf(key));
    }
    const { supreme, rainbow } = this._quantities;
    dimControl(this.node, 'BtnAdd', isFree && supreme + rainbow > 0);
    write(this.node, 'ConfirmLab', `确认使用${supreme}条至尊鱼，${rainbow}条七彩鱼`);
  }
}
