/*
 * Brings the server's room states and game starts into the mining model. A state is first dug out
 * of its wrapper and checked against revision, room and session; if it passes, it updates the
 * model and both sync singletons, and the selection stage and phase are derived last. A game start
 * takes its own path, with no revision check, and moves the phase to Digging. The revision counter
 * is the one thing remembered here; the rest lives in the model.
 */
import { asRecord, type Fields, firstOf, numberOf, toNumber, toText } from '#framework/core/helpers/record';
import { miningLog } from '#games/mining/projectDef';
import type { MicModel } from '#games/mining/room/mic/MicModel';
import { MiningChoice } from '#games/mining/session/model/MiningChoice';
import type { MiningModel } from '#games/mining/session/model/MiningModel';
import { MiningPhase, ServerPhase } from '#games/mining/session/model/MiningPhase';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { firstRecord, inside, isOtherRoom } from './memberFields';
import { applyChoices, applyReadyFlags } from './playerFlags';
import { isOfStacking, isTerminal, resolveSelectionStage } from './selectionStage';

/**
 * Has no entry for 'playing': that stage leaves the phase to `applyGameStarted`.
 */
const PHASE_OF_STAGE = {
  idle: MiningPhase.Ready,
  selecting: MiningPhase.Selecting,
  countdown: MiningPhase.Countdown,
};

const sessionIdOf = (record: unknown) => toText(firstOf(record, 'session_id', 'sessionId'));

/**
 * Gives undefined for other numbers, so that callers keep the mode they had.
 */
function selectedModeOf(record: Fields): MiningChoice | undefined {
  const mode = numberOf(record, ['selected_mode', 'selectedMode']);
  return mode === MiningChoice.Advanced || mode === MiningChoice.Default ? mode : undefined;
}

/** The state machine's match side: takes the server's room states, which pushes and answers bring in any order. */
export class RoomStates {
  private readonly _mining: MiningModel;
  private readonly _mic: MicModel;
  /**
   * The highest revision accepted so far, 0 before the first numbered state.
   */
  private _roomRevision = 0;

  constructor(mining: MiningModel, mic: MicModel) {
    this._mining = mining;
    this._mic = mic;
  }

  apply(carrier: unknown, envelope?: unknown): void {
    // The order matters: the carrier itself is a record too, so it comes last, for a state that
    // arrives without a wrapper.
    const state = firstRecord(
      ...inside(carrier, 'qz_mining', 'data'),
      ...inside(carrier, 'room_state', 'data'),
      asRecord(carrier).state,
      asRecord(carrier).payload,
      asRecord(envelope).qz_mining,
      carrier,
    );
    if (!state) return;
    // A missing revision counts as 0. Such a state is never stale and doesn't move the counter.
    const revision = toNumber(firstOf(state, 'revision', 'ver') ?? firstOf(envelope, 'revision', 'ver'));
    if (!this._isNews(state, revision)) return;

    const mining = this._mining;
    // Raised after the check, because `_isNews` compares with the revision before this one.
    if (revision > 0) this._roomRevision = revision;
    mining.sessionId = sessionIdOf(state) || mining.sessionId;
    mining.applyRoomAudio(state.audio);
    mining.applyStackRoomState(state);
    MiningStackSync.instance.captureRoomState(state, mining.selfMemberId);
    MiningGameSync.instance.captureRoomState(state, mining.selfMemberId);
    if (isTerminal(state)) mining.resetPreparation();
    else this._applyPreparation(state);
    // Resolved after the preparation has been applied or reset, since it also reads the model.
    const stage = resolveSelectionStage(state, mining);
    if (stage) mining.setSelectionStage(stage);
    if (stage && stage !== 'playing') mining.setPhase(PHASE_OF_STAGE[stage]);
    mining.noteMicProjected();
    miningLog('[MiningSM] room_state', state, stage);
  }

  /** The phase becomes Digging for either game; the match flow tells them apart. */
  applyGameStarted(start: Fields): void {
    const mining = this._mining;
    const sessionId = sessionIdOf(start);
    // A start for another session is ignored, but one is accepted if either side names no session.
    if (sessionId && mining.sessionId && sessionId !== mining.sessionId) return;
    const kind = toText(firstOf(start, 'game_kind', 'gameKind', 'route')).toUpperCase();
    const isStacking = kind.includes('STACK');
    if (mining.roomGamePhase === ServerPhase.mining && (isStacking || kind === '1')) return;
    mining.applyStackRoomState({ ...start, phase: 'playing' });
    // 'mining' becomes 'MINING' and gives Default, and a kind with 'STACK' gives Advanced. An
    // explicit mode in the record goes ahead of both; a kind with neither keeps the model's mode.
    const modeOfKind = isStacking ? MiningChoice.Advanced : kind.includes('MIN') && MiningChoice.Default;
    mining.selectedMode = selectedModeOf(start) ?? (modeOfKind || mining.selectedMode);
    mining.setPhase(MiningPhase.Digging);
    mining.setSelectionStage('playing');
    miningLog('[MiningSM] game_started', kind, mining.selectedMode);
  }

  reset(): void {
    // Otherwise, after revision 40, a new count starting at 1 would be dropped as stale.
    this._roomRevision = 0;
  }

  private _isNews(state: Fields, revision: number): boolean {
    const mining = this._mining;
    if (revision > 0 && revision < this._roomRevision) {
      miningLog('[MiningSM] room_state drop stale revision', revision, this._roomRevision);
      return false;
    }
    if (isOtherRoom(firstOf(state, 'room_id', 'roomId'), mining.roomId)) {
      miningLog('[MiningSM] room_state drop: room mismatch', mining.roomId, state);
      return false;
    }
    const sessionId = sessionIdOf(state);
    if (mining.isSessionFinished(sessionId)) return false;
    // A state that names no session is taken to be about the current one. If session A runs at
    // revision 7, the end of session B needs revision 8 or more; 7 or none is refused.
    const isCurrent = !sessionId || sessionId === mining.sessionId;
    // Another session's end must prove that it is newer than the match that runs.
    if (isTerminal(state)) return isCurrent || !mining.sessionId || revision > this._roomRevision;
    // While mining runs, a stacking state of the same session must not overwrite it.
    return !(isCurrent && mining.roomGamePhase === ServerPhase.mining && isOfStacking(state));
  }

  private _applyPreparation(state: Fields): void {
    const mining = this._mining;
    const selectionId = toText(firstOf(state, 'selection_id', 'selectionId'));
    // Cleared before `applyChoices` below, so that picks of the former selection don't mix with
    // the new one's.
    if (selectionId && mining.selectionId && selectionId !== mining.selectionId) mining.clearMicChoices();
    mining.selectionId = selectionId || mining.selectionId;
    mining.selectedMode = selectedModeOf(state) ?? mining.selectedMode;
    const deadline = numberOf(state, ['countdown_deadline_ms', 'countdownDeadlineMs']);
    const serverTime = numberOf(state, ['server_time_ms', 'serverTimeMs']);
    // Moves the deadline to the local clock. With a deadline of 10000, server time 4000 and local
    // time 9000, the offset is 5000 and the result 15000: 6000 ms away on either clock. Without a
    // server time the deadline is used as given.
    const clockOffset = serverTime > 0 ? Date.now() - serverTime : 0;
    mining.countdownDeadlineMs = deadline > 0 ? deadline + clockOffset : 0;
    applyReadyFlags(state, mining, this._mic);
    applyChoices(state, mining, this._mic);
  }
}
