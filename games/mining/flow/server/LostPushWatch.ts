import { Toast } from '#framework/ui/Toast';
import { MiningRoomStateApi } from '#games/mining/api/MiningRoomStateApi';
import type { Match } from '#games/mining/flow/Match';
import { dataCenter } from '#games/mining/models';
import { ServerPhase } from '#games/mining/session/model/MiningPhase';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { conflicts } from '#games/mining/sync/SyncIdentity';

/** A game that runs is heard of every second. */
const BROKEN_LINE_SECONDS = 4;

/**
 * A sign that a push was lost, and when the room state is fetched to make up for it. Times are in seconds. `after` and
 * `tries` run down.
 */
interface Doubt {
  /** The same for as long as it is the same doubt. Another one is counted anew. */
  key: string;
  after: number;
  every: number;
  /** How many times longer each pause is than the last one. */
  growth?: number;
  tries: number;
}

/** Once a second, looks for signs that the match has missed a push, and fetches the room state if so. */
export class LostPushWatch {
  /** In the order of `_doubts`. */
  private _watched: (Doubt | undefined)[] = [];
  private _heard = { phase: 0, sessionId: '', at: 0 };
  private _framesHeard = 0;
  private _missedSeconds = 0;

  constructor(private readonly _match: Match) {}

  /** For as long as the flow lives. */
  start(): void {
    this._match.room.owner.every(1, () => {
      this._check();
      this._checkLine();
    });
  }

  reset(): void {
    this._watched = [];
    this._heard = { phase: 0, sessionId: '', at: 0 };
  }

  /** A realtime frame has come. */
  onGameHeard(game: { phase: number; sessionId: string }): void {
    this._heard = { ...game, at: performance.now() };
    this._framesHeard++;
    this._missedSeconds = 0;
  }

  private _check(): void {
    const doubts = this._match.feed.isVisible ? this._doubts() : [];
    this._watched = doubts.map((doubt, i) => {
      const known = this._watched[i];
      return known?.key === doubt?.key ? known : doubt;
    });
    const due = this._watched.find((doubt) => doubt && doubt.after <= 0 && doubt.tries > 0);
    if (due) {
      const { every, growth = 1, tries } = due;
      Object.assign(due, { after: every, every: growth * every, tries: tries - 1 });
    }
    for (const doubt of this._watched) if (doubt) doubt.after--;
    if (!due) return;
    // A request that is under way may hang, though the line works again.
    MiningRoomStateApi.invalidate();
    void this._match.feed.refresh();
  }

  private _doubts(): (Doubt | undefined)[] {
    return [this._stuckTower(), this._unknownGame(), this._overdueStep(), this._silence()];
  }

  /** The server's clock has passed a deadline of the stacking game, or its frames have stopped. */
  private _stuckTower(): Doubt | undefined {
    const hint = this._match.round.step === 'stack' && MiningStackSync.instance.recoveryHint();
    return hint ? { key: hint.key, after: 0, every: 3, tries: 3 } : undefined;
  }

  /** Frames of a game that the room state has yet to name: its push was lost, and the line works again. */
  private _unknownGame(): Doubt | undefined {
    const { phase, sessionId, at } = this._heard;
    const { round } = this._match;
    const { mining } = dataCenter();
    const isNextGame =
      phase !== mining.roomGamePhase &&
      (round.isAt('idle', 'choosing', 'preparing', 'countdown') ||
        (phase === ServerPhase.mining && round.isAt('stack', 'stackResult')));
    const isNews = phase > 0 && (isNextGame || conflicts(sessionId, mining.sessionId));
    const isOver = mining.isSessionFinished(sessionId) || performance.now() - at > 1000 * BROKEN_LINE_SECONDS;
    if (!isNews || isOver) return undefined;
    // For as long as it goes on, since the answers may fail although frames come.
    return { key: `${sessionId} ${phase}`, after: 0, every: 3, growth: 1.5, tries: Number.POSITIVE_INFINITY };
  }

  /** The match can't go on before the server has spoken. */
  private _overdueStep(): Doubt | undefined {
    const { round, stack, mining, projection } = this._match;
    const { step } = round;
    // As a rule, the first two waits begin with a fetch of their own.
    if (projection.isAwaitingGame) return { key: 'game', after: 3, every: 3, tries: 2 };
    if (step === 'stackResult' && dataCenter().mining.stackingResultRemainingMs <= 0)
      return { key: step, after: 3, every: 3, tries: 2 };
    const isOverdue =
      step === 'preparing' || (step === 'stack' && !stack.hasTurn) || (step === 'mining' && mining.lacksMap);
    return isOverdue ? { key: step, after: 3, every: 3, tries: 3 } : undefined;
  }

  /** A match that has said nothing for so long may be over, and nobody will say so again. */
  private _silence(): Doubt | undefined {
    const isWaiting = !this._match.round.isAt('idle', 'settle') || dataCenter().mining.selfReady;
    if (!isWaiting) return undefined;
    // Every frame that is heard begins a new silence.
    return { key: `${this._framesHeard}`, after: 10, every: 10, tries: Number.POSITIVE_INFINITY };
  }

  /** Says once that the line is broken, since the game on the screen goes on without it. */
  private _checkLine(): void {
    this._missedSeconds = this._match.round.isAt('stack', 'mining') ? this._missedSeconds + 1 : 0;
    if (this._missedSeconds === BROKEN_LINE_SECONDS) Toast.showOnce('网络异常，请稍后重试');
  }
}
