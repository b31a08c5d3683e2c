import { type Fields, firstOf, isRecord, numberOf, toCount, toText } from '#framework/core/helpers/record';
import type { MineTier } from '#games/mining/match/MiningChallengePolicy';
import type { MiningSessionSettlement } from '#games/mining/match/MiningSettleTypes';
import { dropOldest } from './dropOldest';
import { MiningChoice, toChoice } from './MiningChoice';
import { MiningPhase, type SelectionStage, serverPhaseOf } from './MiningPhase';
import {
  MINING_DIG_EVENT,
  MINING_EVENT,
  MINING_PHASE_EVENT,
  MINING_TICKET_EVENT,
  MiningRoomModel,
} from './MiningRoomModel';
import { exactCount, readMineTiers, readStackingResult, type StackingResult } from './stackPresentation';

export type { StackingResult };
export { MINING_DIG_EVENT, MINING_EVENT, MINING_PHASE_EVENT, MINING_TICKET_EVENT };

/** A match that ended before its time, with what to tell the member. */
export interface MiningSessionAbort {
  sessionId: string;
  reason: string;
  notice: string;
}

const MOST_FINISHED_SESSIONS = 32;
const MOST_SETTLEMENTS = 16;

/** The room and the match of its two players. The server's word reaches it through `MiningStateMachine`. */
export class MiningModel extends MiningRoomModel {
  phase: MiningPhase = MiningPhase.Idle;
  depth = 0;
  lastSettle: { roundNo: number; totalDepth: number; rewards: unknown } | null = null;
  selfReady = false;
  /** By seat number. */
  readyByMic: Record<number, boolean> = {};
  choiceByMic: Record<number, MiningChoice> = {};
  sessionId = '';
  /** The round of picking; the server starts a new one when the picks differ. */
  selectionId = '';
  selectionStage: SelectionStage = 'idle';
  selectedMode: MiningChoice = MiningChoice.None;
  /** On this device's wall clock; 0 without a countdown. */
  countdownDeadlineMs = 0;
  /** One of `ServerPhase`. */
  roomGamePhase = 0;
  mineId = 0;
  /** By rising score. */
  mineTiers: MineTier[] = [];
  stackingResult: StackingResult | null = null;
  /** On the server's clock; see `stackingResultRemainingMs`. */
  stackingResultDeadlineMs = 0;
  lastTerminalReason = '';
  pendingNotice = '';
  private readonly _finishedSessions = new Set<string>();
  private readonly _sessionSettlements = new Map<string, MiningSessionSettlement>();
  private _stackPresentationSession = '';
  /** On the monotonic clock. */
  private _stackResultEndsAt = 0;
  private _pendingSessionAbort: MiningSessionAbort | null = null;

  /** How much longer the stacking result is shown. */
  get stackingResultRemainingMs(): number {
    return Math.max(0, this._stackResultEndsAt - performance.now());
  }

  setPhase(phase: MiningPhase): void {
    if (phase === this.phase) return;
    this.phase = phase;
    this.notify(MINING_PHASE_EVENT);
    this.notify(MINING_EVENT);
  }

  setDepth(depth: number): void {
    this.depth = depth;
    this.notify(MINING_DIG_EVENT);
    this.notify(MINING_EVENT);
  }

  setSelfReady(isReady: boolean): void {
    if (isReady === this.selfReady) return;
    this.selfReady = isReady;
    this.notify(MINING_EVENT);
  }

  setMicReady(micNum: number, isReady: boolean): void {
    this.setReadyByMic({ ...this.readyByMic, [toCount(micNum)]: isReady });
  }

  /** A seat that isn't named is not ready. */
  setReadyByMic(flags: Readonly<Record<number, boolean>>): void {
    const changes = Object.keys({ ...this.readyByMic, ...flags })
      .map(Number)
      .filter((seat) => seat > 0 && Boolean(flags[seat]) !== Boolean(this.readyByMic[seat]))
      .map((seat) => [seat, Boolean(flags[seat])]);
    if (changes.length === 0) return;
    this.readyByMic = { ...this.readyByMic, ...Object.fromEntries(changes) };
    this.notify(MINING_EVENT);
  }

  clearReadyByMic(): void {
    this._change({ readyByMic: {} });
  }

  setMicChoice(micNum: number, choice: number): void {
    const [seat, picked] = [toCount(micNum), toChoice(choice)];
    if (seat > 0 && picked !== (this.choiceByMic[seat] ?? MiningChoice.None))
      this._change({ choiceByMic: { ...this.choiceByMic, [seat]: picked } });
  }

  clearMicChoices(): void {
    this._change({ choiceByMic: {} });
  }

  setSelectionStage(selectionStage: SelectionStage): void {
    this._change({ selectionStage });
  }

  /** Forgets who is ready and what was picked; the session stays. */
  resetPreparation(): void {
    this._change({
      selfReady: false,
      readyByMic: {},
      selectionId: '',
      choiceByMic: {},
      countdownDeadlineMs: 0,
      selectedMode: MiningChoice.None,
      selectionStage: 'idle',
    });
  }

  /** Forgets the session and what was picked in it; who is ready stays so. */
  clearSelection(keepsStack = false): void {
    if (!keepsStack) this.clearStackPresentation();
    this.sessionId = this.selectionId = this.lastTerminalReason = '';
    this.countdownDeadlineMs = 0;
    this.selectedMode = MiningChoice.None;
    this._change({ choiceByMic: {}, selectionStage: 'idle' });
  }

  /** Takes the server's phase, the mines and the stacking result from a room state. Says nothing to listeners. */
  applyStackRoomState(state: Fields): void {
    const sessionId = toText(firstOf(state, 'session_id', 'sessionId'));
    if (sessionId && sessionId !== this._stackPresentationSession) {
      this.clearStackPresentation();
      this._stackPresentationSession = sessionId;
    }
    this.roomGamePhase = serverPhaseOf(state) ?? this.roomGamePhase;
    this.mineId = exactCount(firstOf(state, 'mine_id', 'mineId')) ?? this.mineId;
    const tiers = firstOf(state, 'mine_tiers', 'mineTiers');
    if (Array.isArray(tiers)) this.mineTiers = readMineTiers(tiers);
    const result = firstOf(state, 'stacking_result', 'stackingResult');
    if (isRecord(result)) this.stackingResult = readStackingResult(result);

    const deadline = numberOf(state, ['stacking_result_deadline_ms', 'stackingResultDeadlineMs']);
    const serverTime = numberOf(state, ['server_time_ms', 'serverTimeMs']);
    if (deadline <= 0 || serverTime <= 0) return;
    const endsAt = performance.now() + deadline - serverTime;
    // A repeated state that was long on its way must not lengthen the countdown.
    const isRepeat = deadline === this.stackingResultDeadlineMs;
    this._stackResultEndsAt = isRepeat ? Math.min(this._stackResultEndsAt, endsAt) : endsAt;
    this.stackingResultDeadlineMs = deadline;
  }

  /** Says nothing to listeners. */
  clearStackPresentation(): void {
    this.roomGamePhase = this.mineId = this.stackingResultDeadlineMs = this._stackResultEndsAt = 0;
    this.mineTiers = [];
    this.stackingResult = null;
    this._stackPresentationSession = '';
  }

  /** From now on, whatever the server still says of this session is ignored. */
  markSessionFinished(sessionId: string): void {
    if (sessionId) dropOldest(this._finishedSessions.add(sessionId), MOST_FINISHED_SESSIONS);
  }

  isSessionFinished(sessionId: string): boolean {
    return this._finishedSessions.has(sessionId);
  }

  /** Ignores an older revision and a mere repeat. */
  setSessionSettlement(settlement: MiningSessionSettlement): void {
    const known = this._sessionSettlements.get(settlement.sessionId);
    if (known && (known.revision > settlement.revision || isSame(known, settlement))) return;
    dropOldest(this._sessionSettlements.set(settlement.sessionId, settlement), MOST_SETTLEMENTS);
    this.notify(MINING_EVENT);
  }

  getSessionSettlement(sessionId: string): MiningSessionSettlement | undefined {
    return this._sessionSettlements.get(sessionId);
  }

  pushSessionAbort(sessionId: string, reason: string, notice: string): void {
    this._pendingSessionAbort = { sessionId, reason, notice };
    this.notify(MINING_EVENT);
  }

  takeSessionAbort(): MiningSessionAbort | null {
    const abort = this._pendingSessionAbort;
    this._pendingSessionAbort = null;
    return abort;
  }

  pushNotice(text: string): void {
    if (!text.trim()) return;
    this.pendingNotice = text.trim();
    this.notify(MINING_EVENT);
  }

  takeNotice(): string {
    const notice = this.pendingNotice;
    this.pendingNotice = '';
    return notice;
  }

  /** Forgets all but who the member is. Listeners stay. */
  resetRoomSession(): void {
    const { userId, nickname, avatar } = this;
    Object.assign(this, new MiningModel(), { userId, nickname, avatar });
    this.notify(MINING_EVENT);
    this.notify(MINING_TICKET_EVENT);
  }

  /** Sets fields, and tells the listeners if that changed any. */
  private _change(fields: Partial<MiningModel>): void {
    const hasChanged = Object.entries(fields).some(
      ([name, value]) => !isSame(Reflect.get(this, name), value),
    );
    Object.assign(this, fields);
    if (hasChanged) this.notify(MINING_EVENT);
  }
}

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);
