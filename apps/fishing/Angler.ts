import type { BootedGame } from '#apps/host/testing/bootGame';
import { inSight } from '#apps/host/testing/inSight';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';

const HOLD = 0.6;
const GLANCE = 0.3;

/**
 * For tests: a player who does what is due, by what the own device knows. It calls the session as the buttons would,
 * and always stops the bar in its middle.
 */
export class Angler {
  /** False lets a hooked fish be. */
  reels = true;
  private readonly _session = FishingSessionService.instance;
  private _isWaiting = false;

  constructor(private readonly _game: BootedGame['game']) {}

  /** Takes the next turn, or looks on for a moment. */
  async act(): Promise<void> {
    const session = this._session;
    const { phase, selfSeat, ready2, ready3, hp } = session.sm.model;
    const isReady = selfSeat === 2 ? ready2 : ready3;
    if (this._isWaiting || selfSeat === 0) return this._game.play(GLANCE);
    if (phase === FishingPhase.Ready && !isReady) await this._getReady();
    if (phase === FishingPhase.Cast && selfSeat === 3) {
      session.beginCastGesture();
      this._await(session.doCast(0.5));
    }
    if (phase === FishingPhase.Reel && selfSeat === 2 && hp > 0 && this.reels) {
      session.beginReelGesture();
      await this._game.play(HOLD);
      this._await(session.doReel(0.5));
    }
    await this._game.play(GLANCE);
  }

  /** Taps what is in the way first, one thing at a time, and the ready button last. */
  private async _getReady(): Promise<void> {
    await this._game.tap(inSight('CloseBtn') ?? inSight('Ready') ?? inSight('准备'));
  }

  private _await(request: Promise<void>): void {
    this._isWaiting = true;
    void request.then(() => {
      this._isWaiting = false;
    });
  }
}
