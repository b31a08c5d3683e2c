/*
 * Counts draws towards the two guarantees. The server's payload sets the counters, and
 * `recordDraw` carries them on from results that the caller supplies; it doesn't decide what is
 * drawn.
 */
import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, numberOf } from '#framework/core/helpers/record';

type DrawResult = { rarity: string };

/** The pity counters: draws since the last rare hero, of whom one is certain after 10, and a rarest after 50. */
export class RecruitModel extends BaseModel<{
  'recruit:updated': [];
  'recruit:draw': [{ results: DrawResult[]; srPity: number; ssrPity: number }];
}> {
  private _data = read({});

  get data(): Readonly<ReturnType<typeof read>> {
    return this._data;
  }

  /**
   * Stays at 0 once the counter reaches 10; a counter of 7 leaves 3.
   */
  get srPityRemaining(): number {
    return Math.max(0, 10 - this._data.srPity);
  }

  get ssrPityRemaining(): number {
    return Math.max(0, 50 - this._data.ssrPity);
  }

  updateFromServer(payload: Fields): void {
    this._data = read(payload);
    this.notify('recruit:updated');
  }

  recordDraw(results: DrawResult[]): void {
    let { srPity, ssrPity } = this._data;
    // The order of the results matters, as each counter restarts at its last hit. An `SSR` clears
    // both counters, an `SR` only its own.
    for (const { rarity } of results) {
      srPity = rarity === 'SR' || rarity === 'SSR' ? 0 : srPity + 1;
      ssrPity = rarity === 'SSR' ? 0 : ssrPity + 1;
    }
    // A new object replaces the old, so `data` read earlier keeps its values.
    this._data = { srPity, ssrPity, totalDraws: this._data.totalDraws + results.length };
    this.notify('recruit:draw', { results, srPity, ssrPity });
  }
}

function read(payload: Fields) {
  return {
    srPity: numberOf(payload, 'srPity'),
    ssrPity: numberOf(payload, 'ssrPity'),
    totalDraws: numberOf(payload, 'totalDraws'),
  };
}
