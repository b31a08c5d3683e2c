import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { Tween } from '#engine/tween/Tween';
import { toCount } from '#framework/core/helpers/record';
import { secondsUntil, serverNow } from '#framework/core/serverClock';
import { nodeIn } from '#framework/ui/nodeIn';
import { write } from '#framework/ui/write';
import { formatCookRemain } from '#games/restaurant/cook/CookStationState';
import { formatRevenueAbbrev } from '#games/restaurant/core/RevenueFormat';
import type { CookingMeta } from './cookPhase';

const TICK_SECONDS = 0.25;

/** The badge over the cook button: the order's revenue, and its countdown. */
export class FloatCookingStatus extends Component {
  private _amount = 0;
  private _endAtMs = 0;
  /** The seconds left while paused; null while the clock runs. */
  private _frozenSec: number | null = null;
  private _stockEmpty = false;
  private _pulse: Tween<Node> | null = null;

  get amountNode(): Node | null {
    return nodeIn(this.node, 'Amount');
  }

  get amount(): number {
    return this._amount;
  }

  get remainSec(): number {
    return this._frozenSec ?? secondsUntil(this._endAtMs);
  }

  override onLoad(): void {
    this.every(TICK_SECONDS, () => this._showTime());
  }

  override onEnable(): void {
    this._showTime();
  }

  setMeta({ revenue, remainSec, remainEndAtMs = 0, paused = false, stockEmpty = false }: CookingMeta): void {
    this._amount = toCount(revenue);
    this._stockEmpty = stockEmpty;
    this._frozenSec = paused || stockEmpty ? toCount(remainSec) : null;
    this._endAtMs = remainEndAtMs > 0 ? remainEndAtMs : serverNow() + 1000 * toCount(remainSec);
    const amount = formatRevenueAbbrev(revenue, { withYuan: true, yuanSpace: false, thousandSep: false });
    write(this.node, 'Amount', amount);
    this._layOut();
    this._showTime();
  }

  pulseAmount(): void {
    const node = this.amountNode;
    if (!node) return;
    this._pulse?.stop();
    node.scale = 1;
    this._pulse = this.tween(node)
      .to(0.1, { scale: 1.4 }, 'sineOut')
      .to(0.08, { scale: 0.88 }, 'sineIn')
      .to(0.14, { scale: 1 }, 'backOut');
    void this._pulse.run();
  }

  private _showTime(): void {
    write(this.node, 'Time', this._stockEmpty ? '暂停中' : formatCookRemain(this.remainSec));
  }

  /** The word for the pause is wider than a time, and takes that room from the amount. */
  private _layOut(): void {
    const more = this._stockEmpty ? 10 : 0;
    const place = (name: string, x: number, width: number) => {
      const node = nodeIn(this.node, name);
      node?.setPosition(x, 0);
      node?.setSize(width, node.height);
    };
    place('Amount', -24 - more / 2, 56 - more);
    place('Timer', 18 - more, 24);
    place('Time', 55 - more / 2, 46 + more);
  }
}
