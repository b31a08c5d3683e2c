/*
 * Moves a cursor and a fill up a bar whose mines stand at equal distances, whatever their
 * thresholds. Tiers fill the slots in order from the bottom, and the score is kept so that new
 * tiers can redraw it.
 */
import { Component } from '#engine/scene/Component';
import { lerp } from '#framework/core/helpers/numbers';
import { toCount } from '#framework/core/helpers/record';
import { nodeIn } from '#framework/ui/nodeIn';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { MINING_CHALLENGE_TIERS, type MineTier } from '#games/mining/match/MiningChallengePolicy';
import { TIER_SLOTS } from './tierSlots';

/** The upright bar on which the score climbs from mine to mine. It shows the lowest five. */
export class StackMineProgressView extends Component {
  private _tiers = MINING_CHALLENGE_TIERS;
  private _score = 0;

  get score(): number {
    return this._score;
  }

  setTiers(tiers: readonly MineTier[]): void {
    this._tiers = tiers.slice(0, TIER_SLOTS.length);
    TIER_SLOTS.forEach(({ name }, i) => {
      const tier = tiers[i];
      for (const part of ['Icon', 'Value', 'Name']) setShown(this.node, name + part, tier !== undefined);
      write(this.node, `${name}Value`, tier?.minScore ?? '');
      write(this.node, `${name}Name`, tier?.name ?? '');
    });
    // The same score can belong at another height under the new thresholds.
    this.setScore(this._score);
  }

  setScore(score: number): void {
    this._score = toCount(score);
    const [cursor, fill] = [nodeIn(this.node, 'Cursor')!, nodeIn(this.node, 'ProgressFill')!];
    cursor.active = this._tiers.length > 0;
    cursor.y = cursorHeight(this._score, this._tiers);
    fill.active = cursor.active && this._score > 0;
    // The fill stands on its lower end, so its height is the distance up to the cursor: -48 + 205
    // = 157.
    fill.height = cursor.y - fill.y;
  }
}

/** The slots are evenly spaced, so each stretch between two has its own scale. */
function cursorHeight(score: number, tiers: readonly MineTier[]): number {
  // The lower bound keeps an empty list on the first slot.
  const heightOf = (index: number) => TIER_SLOTS[Math.max(0, index)]!.y;
  if (score <= (tiers[0]?.minScore ?? 0)) return heightOf(0);
  // Tiers must be in ascending order. The score is above the first threshold here, so `above` is
  // at least 1, or -1 past the last.
  const above = tiers.findIndex(({ minScore }) => score < minScore);
  if (above < 0) return heightOf(tiers.length - 1);
  const [from, to] = [tiers[above - 1]!.minScore, tiers[above]!.minScore];
  // Score 19 between 10 and 28 is halfway, so the height is -48.
  return lerp(heightOf(above - 1), heightOf(above), (score - from) / (to - from));
}
