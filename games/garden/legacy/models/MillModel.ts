/*
 * Models nine plots that go from empty to growing to mature and back to empty at harvest. The map
 * holds only plots that the server or `plant` has named; `getAllPlots` fills the gaps with locked
 * ones. How many plots are open is a separate count. No timer runs here: a plot ripens when
 * `onPlotMature` is called, not when `matureTime` passes.
 */
import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, numberOf } from '#framework/core/helpers/record';
import { mapOf, nowInSeconds } from './readers';

export enum PlotState {
  Locked = 0,
  Empty = 1,
  Growing = 2,
  Mature = 3,
}

export interface MillPlot {
  index: number;
  state: PlotState;
  cropId?: number;
  plantTime?: number;
  matureTime?: number;
  stolenCount?: number;
  stolenAmount?: number;
}

/**
 * Plot indexes therefore run from 0 to 8.
 */
const PLOTS = 9;
/**
 * Applied when the stealable plots are listed: after the sixth theft a mature plot drops out of
 * that list.
 */
const MAX_THEFTS = 6;
/**
 * Spread into each new plot, so counting a theft changes the plot and not this shared object.
 */
const UNROBBED = { stolenCount: 0, stolenAmount: 0 };

/** The mill's plots, which have nothing to do with the garden's. */
export class MillModel extends BaseModel<{
  'mill:updated': [];
  'plot:planted': [{ index: number; cropId: number }];
  'plot:harvested': [{ index: number }];
  'plot:mature': [{ index: number }];
  'plot:stolen': [{ index: number; amount: number }];
  'plot:unlocked': [{ index: number }];
}> {
  private _plots = new Map<number, MillPlot>();
  private _unlockedCount = 1;

  get unlockedCount(): number {
    return this._unlockedCount;
  }

  isPlotUnlocked(index: number): boolean {
    // Plots open in index order, so the count is enough: with 3 open, 0, 1 and 2 pass and 3
    // doesn't.
    return index < this._unlockedCount;
  }

  getAllPlots(): MillPlot[] {
    return Array.from(
      { length: PLOTS },
      (_, index) => this._plots.get(index) ?? { index, state: PlotState.Locked },
    );
  }

  getStealablePlots(): MillPlot[] {
    return this.getAllPlots().filter(
      ({ state, stolenCount = 0 }) => state === PlotState.Mature && stolenCount < MAX_THEFTS,
    );
  }

  updateFromServer(payload: Fields): void {
    this._plots =
      mapOf(
        payload.plots,
        'index',
        (record): MillPlot => ({
          index: numberOf(record, 'index'),
          state: numberOf(record, 'state'),
          cropId: numberOf(record, 'cropId'),
          plantTime: numberOf(record, 'plantTime'),
          matureTime: numberOf(record, 'matureTime'),
          stolenCount: numberOf(record, 'stolenCount'),
          stolenAmount: numberOf(record, 'stolenAmount'),
        }),
      ) ?? this._plots;
    this._unlockedCount = numberOf(payload, 'unlockedCount', 1);
    this.notify('mill:updated');
  }

  unlockPlot(): void {
    if (this._unlockedCount >= PLOTS) return;
    this._unlockedCount += 1;
    // The count has already risen, so the new plot's index is one below it: going from 1 to 2
    // opens index 1.
    this.notify('plot:unlocked', { index: this._unlockedCount - 1 });
  }

  plant(index: number, cropId: number, matureTime: number): void {
    const plantTime = nowInSeconds();
    // The whole record is replaced, which also clears the thefts from the previous crop.
    this._plots.set(index, { index, state: PlotState.Growing, cropId, plantTime, matureTime, ...UNROBBED });
    this.notify('plot:planted', { index, cropId });
  }

  harvest(index: number): void {
    if (!this._plots.has(index)) return;
    // The crop and its times are left out, so an empty plot carries none of them.
    this._plots.set(index, { index, state: PlotState.Empty, ...UNROBBED });
    this.notify('plot:harvested', { index });
  }

  onPlotMature(index: number): void {
    const plot = this._plots.get(index);
    // Only a growing plot ripens; a repeated call, or one after the harvest, does nothing.
    if (plot?.state !== PlotState.Growing) return;
    plot.state = PlotState.Mature;
    this.notify('plot:mature', { index });
  }

  onStolen(index: number, amount: number): void {
    const plot = this._plots.get(index);
    if (!plot) return;
    plot.stolenCount = (plot.stolenCount ?? 0) + 1;
    plot.stolenAmount = (plot.stolenAmount ?? 0) + amount;
    this.notify('plot:stolen', { index, amount });
  }
}
