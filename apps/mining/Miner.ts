import { inSight } from '#apps/host/testing/inSight';
import type { Playing } from '#apps/host/testing/playEachTest';
import { Game } from '#engine/scene/Game';
import { componentIn } from '#framework/ui/componentIn';
import type { MatchStep } from '#games/mining/flow/MatchRound';
import { MiningLocalChallengeFlow } from '#games/mining/flow/MiningLocalChallengeFlow';
import { playTill, playUntilDropIsDue, playUntilOreInLine, wakePartners } from './inTheMine';

export type Mine = 'Higher' | 'Default';

/** Where the match stands on the screen. */
export const stepOnScreen = (): MatchStep =>
  componentIn(Game.running.root, 'MiningLocalChallengeFlow', MiningLocalChallengeFlow).step;

/** For tests: a player who goes through a match by touch. */
export class Miner {
  constructor(private readonly _playing: Playing) {}

  get step(): MatchStep {
    return stepOnScreen();
  }

  async waitFor(step: MatchStep): Promise<void> {
    await playTill(this._playing, () => this.step === step).catch((cause) => {
      throw new Error(`The screen stays at "${this.step}" and never gets to "${step}"`, { cause });
    });
  }

  /** Takes seat 2 and waits for a companion to take the other. */
  async sitDown(): Promise<void> {
    await this._playing.tap('Seat2');
    wakePartners(this._playing);
    await this._playing.game.play(4);
  }

  async getReady(): Promise<void> {
    await this._playing.tap('准备', 0.1);
    await playTill(this._playing, () => inSight('HigherButton'));
    await this._playing.game.play(0.5);
  }

  /** From the seat to the first stage. */
  async start(mine: Mine): Promise<void> {
    await this.getReady();
    await this._playing.tap(`${mine}Button`);
    await this.waitFor(mine === 'Higher' ? 'stack' : 'mining');
    await this._playing.game.play(0.5);
  }

  /** From the floor to a step of a match for the higher mine. */
  async reach(step: MatchStep): Promise<void> {
    await this.sitDown();
    await this.getReady();
    await this._playing.tap('HigherButton');
    await this.waitFor(step);
  }

  /** Drops so many blocks on the middle of the tower, or fewer if the stacking ends. */
  async stack(blocks: number): Promise<void> {
    for (let left = blocks; left > 0 && (await playUntilDropIsDue(this._playing)); left--) {
      await this._playing.tap('PlaceButton', 0.3);
    }
  }

  /** Shoots at so many ores, or fewer if the mining ends. */
  async mine(shots: number): Promise<void> {
    for (let left = shots; left > 0 && (await playUntilOreInLine(this._playing)); left--) {
      await this._playing.tap('GameBoard', 0.5);
    }
  }
}
