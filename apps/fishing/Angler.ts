import type { BootedGame } from '#apps/host/testing/bootGame';
import { inSight } from '#apps/host/testing/inSight';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';

const HOLD = 0.6;
const GLANCE = 0.3;
const FRAME = 1 / 60;
/** The marker comes by the middle within so many seconds, if it swings at all. */
const PATIENCE = 1;
/** In degrees, well inside the best zone. */
const AIM = 2;

/** For tests: a player who does what is due, by touch, and always stops the bar in its middle. */
export class Angler {
  /** False lets a hooked fish be. */
  reels = true;
  private readonly _model = FishingSessionService.instance.sm.model;

  constructor(private readonly _game: BootedGame['game']) {}

  /** Takes the next turn, or looks on for a moment. */
  async act(): Promise<void> {
    const { phase, selfSeat, ready2, ready3 } = this._model;
    const isReady = selfSeat === 2 ? ready2 : ready3;
    if (selfSeat !== 0 && phase === FishingPhase.Ready && !isReady) await this._getReady();
    if (selfSeat === 3) await this._stopTheBar('CastActionGroup', FRAME);
    if (selfSeat === 2 && this.reels) await this._stopTheBar('ReelActionGroup', HOLD);
    await this._game.play(GLANCE);
  }

  /** Taps what is in the way first, one thing at a time, and the ready button last. */
  private async _getReady(): Promise<void> {
    await this._game.tap(inSight('CloseBtn') ?? inSight('Ready') ?? inSight('准备'));
  }

  /** Holds a button, if it is there, for so many seconds and then until the marker stands upright. */
  private async _stopTheBar(button: string, seconds: number): Promise<void> {
    const game = this._game;
    const at = inSight(button)?.toWorld();
    if (!at) return;
    game.input.press(0, at.x, at.y);
    await game.play(seconds);
    const end = game.time + PATIENCE;
    while (game.time < end && Math.abs(inSight('Pivot')?.angle ?? 0) > AIM) await game.play(FRAME);
    game.input.release(0, at.x, at.y);
  }
}
