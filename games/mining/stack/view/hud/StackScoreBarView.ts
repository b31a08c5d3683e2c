/*
 * Writes the score and one of three texts beside it: the points missing to the next mine, the name
 * of the last mine once it is reached, or a loading text while there are no tiers.
 */
import { Component } from '#engine/scene/Component';
import { toCount } from '#framework/core/helpers/record';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import {
  MINING_CHALLENGE_TIERS,
  type MineTier,
  miningTierForScore,
  nextMiningTier,
} from '#games/mining/match/MiningChallengePolicy';

/** The score, and what it lacks for the next mine. */
export class StackScoreBarView extends Component {
  private _tiers = MINING_CHALLENGE_TIERS;
  private _score = 0;

  setTiers(tiers: readonly MineTier[]): void {
    this._tiers = tiers;
    // New tiers change the gap even when the score stays the same.
    this.setScore(this._score);
  }

  setScore(score: number): void {
    this._score = toCount(score);
    const tier = miningTierForScore(this._score, this._tiers);
    const next = nextMiningTier(tier, this._tiers);
    write(this.node, 'ScoreValue', this._score);
    write(this.node, 'GapTitle', next ? `距${next.name}还差` : tier ? '已解锁' : '矿区加载中');
    // Score 19 with the next mine at 28 gives 9.
    write(this.node, 'GapValue', next ? Math.max(0, next.minScore - this._score) : (tier?.name ?? ''));
    setShown(this.node, 'GapUnit', next !== undefined);
  }
}
