import { Toast } from '#framework/ui/Toast';
import type { Match } from '#games/mining/flow/Match';
import { mineTiers } from '#games/mining/flow/stages/mineTiers';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { dataCenter } from '#games/mining/models';
import { MINING_LOCAL_MOCK, miningLog } from '#games/mining/projectDef';
import { ServerPhase } from '#games/mining/session/model/MiningPhase';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { conflicts } from '#games/mining/sync/SyncIdentity';
import { countdownSeconds } from './countdownSeconds';
import { takeAbort } from './takeAbort';

/** How long after the countdown the server's word on the first game is waited for. */
const START_GRACE_SECONDS = 1.5;
/** How long the server's answer about a round's end is waited for. The request may hang. */
const END_ANSWER_SECONDS = 10;
/** How long a stage may outlast its match after that. Its result comes by then. */
const END_GRACE_SECONDS = 5;

/** Moves the match to the step that the server's room state calls for. Harmless when nothing has changed. */
export class RoomStateProjection {
  /** The first game is due, but the server has yet to say which. */
  isAwaitingGame = false;

  /** Tells whether the round is still on whose missed end is waited for. */
  private _isEndAwaited: (() => boolean) | undefined;

  constructor(private readonly _match: Match) {}

  reset(): void {
    this.isAwaitingGame = false;
  }

  run(): void {
    const match = this._match;
    const { round, room } = match;
    if (!match.feed.isVisible || match.isResetting || round.step === 'settle') return;
    if (takeAbort(match)) return;
    const { mining } = dataCenter();
    if (round.step === 'mining' && mining.getSessionSettlement(match.mining.sessionId)) {
      void match.mining.finish();
      return;
    }
    if (MINING_LOCAL_MOCK) return;

    room.shell.setStackMineTiers(mineTiers());
    const notice = mining.takeNotice();
    if (notice) Toast.show(notice);
    void this._awaitMissedEnd();

    const stage = mining.selectionStage;
    if (stage === 'idle' && round.isAt('choosing', 'preparing')) {
      match.pick.close();
      return;
    }
    match.pick.projectChoices();
    if (stage === 'selecting') void match.pick.open();
    else if (stage === 'countdown') void this._enterCountdown();
    else if (stage === 'playing') this.enterPlaying();
    else if (round.isAt('countdown', 'stackResult') || (round.step === 'stack' && match.stack.isStalled)) {
      miningLog('[MiningFlow] the match is gone', mining.lastTerminalReason);
      match.enterIdle();
    }
  }

  /** Enters the stage that the server's game phase names, from whatever step. */
  enterPlaying(): void {
    const match = this._match;
    const { round } = match;
    const { mining } = dataCenter();
    if (round.isAt('mining', 'settle') || match.isResetting || mining.isSessionFinished(mining.sessionId))
      return;
    const isStacking = round.isAt('stack', 'stackResult');
    if (!isStacking && !this.isAwaitingGame) MiningBridge.reportPlaying(true);

    if (mining.roomGamePhase === ServerPhase.transition) {
      this.isAwaitingGame = false;
      match.stackResult.enterOnline();
    } else if (mining.roomGamePhase === ServerPhase.mining) {
      this.isAwaitingGame = false;
      if (!match.stackResult.isShowing) void match.mining.begin(mining.stackingResult?.score ?? 0);
    } else if (isStacking) return;
    else if (mining.roomGamePhase === ServerPhase.stacking) {
      this.isAwaitingGame = false;
      void match.stack.begin();
      // Only now, as the model's event comes back here.
      mining.setSelfReady(false);
    } else this._awaitGame();
  }

  private _awaitGame(): void {
    if (this.isAwaitingGame) return;
    this.isAwaitingGame = true;
    void this._match.feed.refresh();
  }

  private async _enterCountdown(): Promise<void> {
    const { round, room } = this._match;
    if (!round.isAt('idle', 'choosing', 'preparing')) return;
    const { mining } = dataCenter();
    round.step = 'countdown';
    MiningBridge.reportPlaying(true);
    room.shell.closeGameSelect();

    const isSameRound = round.thisRound();
    const isCurrent = () => isSameRound() && round.step === 'countdown';
    await room.shell.playCountdown(countdownSeconds(mining.countdownDeadlineMs, Date.now()));
    if (!isCurrent()) return;
    if (mining.selectionStage === 'playing') this.enterPlaying();
    else {
      this._awaitGame();
      room.owner.after(START_GRACE_SECONDS, () => round.step === 'countdown' && this.enterPlaying());
    }
  }

  /** A stage whose abort or result was lost on the way would never end, although the room has moved on. */
  private async _awaitMissedEnd(): Promise<void> {
    if (this._isEndAwaited?.() || !this._outlastsItsMatch()) return;
    const { round, room } = this._match;
    const isSameRound = round.thisRound();
    this._isEndAwaited = isSameRound;
    // Brings the round's end if it was lost. A sync in recovery takes it from no other answer.
    await Promise.race([MiningGameSync.instance.resyncAnew(), room.owner.wait(END_ANSWER_SECONDS)]);
    await room.owner.wait(END_GRACE_SECONDS);
    if (!isSameRound()) return;
    this._isEndAwaited = undefined;
    if (this._outlastsItsMatch()) this._match.abortRound('missed end');
  }

  private _outlastsItsMatch(): boolean {
    const { round } = this._match;
    const { selectionStage, sessionId } = dataCenter().mining;
    if (!round.isAt('stack', 'stackResult', 'mining')) return false;
    return selectionStage === 'idle' || conflicts(sessionId, round.playingSessionId);
  }
}
