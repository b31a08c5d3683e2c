import { Component } from '#engine/scene/Component';
import { Label } from '#engine/view/Label';
import { toCount } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { componentIn } from '#framework/ui/componentIn';
import { formatRevenueAbbrev } from '#games/restaurant/core/RevenueFormat';

let live: PlaqueRevenueView | null;
eachProgram(() => {
  live = null;
});

/** The family's revenue on the plaque of the kitchen's wall. It stays blank until it is given a value. */
export class PlaqueRevenueView extends Component {
  static get instance(): PlaqueRevenueView | null {
    return live;
  }

  /** The room for the figures; longer ones are scaled down to it. */
  slotWidth = 150;
  thousandSeparator = true;

  private _revenue: number | null = null;

  get revenue(): number {
    return this._revenue ?? 0;
  }

  get isHydrated(): boolean {
    return this._revenue !== null;
  }

  override onLoad(): void {
    live = this;
    this.atEnd(() => {
      if (live === this) live = null;
    });
  }

  /** Makes it blank again. */
  clear(): void {
    this._revenue = null;
    componentIn(this.node, 'Chars', Label).text = '';
  }

  setRevenue(value: unknown, force = false): void {
    if (toCount(value) === this._revenue && !force) return;
    this._revenue = toCount(value);
    const text = formatRevenueAbbrev(value, { thousandSep: this.thousandSeparator });
    const { node } = componentIn(this.node, 'Chars', Label).set({ text });
    // Written at twice its size, so that it stays sharp when the map is zoomed.
    node.scale = Math.min(0.5, this.slotWidth / node.width);
  }
}
