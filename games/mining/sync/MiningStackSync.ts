import type { Fields } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';
import {
  decodeStackingEvent,
  decodeStackingSnapshot,
  encodeStackingDrop,
  QZ_GAME_KIND_STACKING,
  RT_COMMAND_STACKING_DROP,
  STACKING_MSG_STACKING_ENDED,
  type StackingEventRecord,
  type StackingSnapshotRecord,
  type WireInt,
} from '#games/mining/core/MiningRealtimeCodec';
import type { InputResult, RealtimeEvent, RealtimeFrame } from '#games/mining/core/RealtimeMessages';
import { StackRemoteSession } from '#games/mining/core/StackRemoteSession';
import type { StackPlayer } from '#games/mining/stack/StackTypes';
import { Backlog } from './Backlog';
import { type Attachment, INPUT_REJECTED, monotonicNow, RealtimeSync } from './RealtimeSync';
import { conflicts, type SyncIdentity } from './SyncIdentity';
import { type InputBaseline, type PackedSnapshot, personalSyncIn } from './syncFields';

/** How long after a deadline the server may take to say what came of it. */
const OVERDUE_MS = 1500;
const STALLED_MS = 4000;

/** Why the stacking game looks stuck. */
export interface RecoveryHint {
  /** The same for as long as it is the same trouble, so that attempts can be counted by it. */
  key: string;
  reason: 'instance_changed' | 'total_overdue' | 'turn_overdue' | 'frames_stalled';
  turnId: number;
  elapsedMs: number;
  /** Since the server was last heard. */
  quietMs: number;
}

/**
 * The sync of the stacking game. In recovery it sends no drop and takes nothing but the game's end; only a room state
 * with a snapshot ends that. It doesn't watch for silence itself, but gives the match flow a `recoveryHint`.
 */
export class MiningStackSync extends RealtimeSync<
  StackRemoteSession,
  StackingEventRecord,
  StackingSnapshotRecord
> {
  static get instance(): MiningStackSync {
    return program.getInstance(MiningStackSync);
  }

  protected readonly _name = 'MiningStackSync';
  protected readonly _gameKind = QZ_GAME_KIND_STACKING;
  protected readonly _backlog = new Backlog<StackingEventRecord, StackingSnapshotRecord>([
    'TURN_STARTED',
    'STACKING_ENDED',
  ]);

  /** Counts the times that the server was heard. */
  private _authorityVersion = 0;

  /** Gives the game's mirror; none while the sync isn't `ready`. */
  attach(players: readonly StackPlayer[], selfMemberId: string): Attachment<StackRemoteSession> | undefined {
    return this._attach(
      selfMemberId,
      (session, { sessionId }) => !session.peek().disposed && session.peek().sessionId === sessionId,
      ({ sessionId }, spectator) =>
        new StackRemoteSession({
          sessionId,
          players: players.slice(0, 2),
          selfMemberId,
          spectator,
          clock: monotonicNow,
          uplink: { drop: (turnId) => this._sendDrop(turnId) },
        }),
    );
  }

  /** @param text The frame's package as Base64; not read when the frame is given `decoded`. */
  onFrame(text: string, decoded?: RealtimeFrame, size = 0): void {
    const frame = this._admit(text, decoded);
    if (!frame) return;
    this._log('frame', frame, size);
    if (!this._isRecovering) this._takeParts(frame);
    else if (frame.event?.messageType === STACKING_MSG_STACKING_ENDED) this._onEvent(frame.event);
  }

  /**
   * Starts or continues a recovery; false if there is nothing to recover.
   * @param hint May name `sessionId`, `instanceId` and `epoch` of what was lost or late.
   */
  recoverTransport(hint: unknown = {}): boolean {
    if (!this._runningSession || !this._concerns(hint)) return false;
    this._isRecovering = true;
    this._requery();
    return true;
  }

  /** To be called once a second. */
  checkTransportHealth(): void {
    if (this._isRecovering) this.recoverTransport();
  }

  recoveryHint(now = monotonicNow()): RecoveryHint | undefined {
    const session = this._runningSession;
    const identity = this._identity;
    if (!session || !identity) return undefined;
    const { sessionId, turnId } = session.peek();
    if (!(turnId > 0)) return undefined;

    const clock = session.serverClock();
    const elapsedMs = clock.elapsedMs(now);
    const quietMs = Math.max(0, now - (this._lastAuthorityAt ?? now));
    const isOverdue = (deadlineMs: number | null) =>
      deadlineMs !== null && elapsedMs >= deadlineMs + OVERDUE_MS;
    const hint = (reason: RecoveryHint['reason'], cause: string): RecoveryHint => {
      return {
        key: `${identity.sessionId}:${identity.instanceId}:${cause}`,
        reason,
        turnId,
        elapsedMs,
        quietMs,
      };
    };
    if (identity.gameKind !== this._gameKind || sessionId !== identity.sessionId) {
      return hint('instance_changed', 'instance');
    }
    if (isOverdue(clock.totalDeadlineMs())) return hint('total_overdue', 'total');
    if (isOverdue(clock.turnDeadlineMs())) return hint('turn_overdue', `turn:${turnId}`);
    return quietMs >= STALLED_MS ? hint('frames_stalled', `frames:${this._authorityVersion}`) : undefined;
  }

  protected _isOfOtherGame({ event, snapshot, personalSync }: RealtimeFrame): boolean {
    const firstKind = event?.gameKind || snapshot?.gameKind || personalSync?.snapshot?.gameKind;
    return conflicts(firstKind, this._gameKind);
  }

  /** Never ends the mirror: the tower stays in view until the match flow detaches it. */
  protected _onIdentityChange(previous: SyncIdentity, next: SyncIdentity): void {
    if (next.sessionId !== previous.sessionId) this._backlog.reset();
  }

  protected _takeFetched(state: Fields, asked: SyncIdentity | undefined): void {
    // Any room state that came meanwhile has replaced the identity, and is newer.
    if (this._identity !== asked) return;
    const cannotRestore = this._isOfAnotherGame(state, asked) || !personalSyncIn(state)?.snapshot;
    if (!this._isRecovering || !cannotRestore) this.captureRoomState(state, this._link.selfMemberId());
  }

  protected _decodeEvent(event: RealtimeEvent): StackingEventRecord | undefined {
    return decodeStackingEvent(event);
  }

  protected _afterEvent(event: StackingEventRecord): void {
    this._heard();
    this._log('event', event);
  }

  protected _applyPersonalSync(sync: InputBaseline): void {
    if (this._isRecovering && !sync.snapshot) return;
    const isTaken = this._takeBaseline(sync, (snapshot) => this._applyRealtimeSnapshot(snapshot));
    if (isTaken) this._isRecovering = false;
  }

  protected _applyRealtimeSnapshot(packed: PackedSnapshot): boolean {
    if (!this._identity || !this._isOwnSnapshot(packed)) return false;
    const snapshot = decodeStackingSnapshot(packed.payload, packed);
    if (!snapshot) return false;
    snapshot.sessionId = this._identity.sessionId;
    if (conflicts(packed.streamId, this._identity.streamId)) this._log('snapshot stream differs from uplink');
    if (this._session && !this._session.applySnapshot(snapshot)) return false;
    this._heard();
    this._keepSnapshot(packed, snapshot, snapshot.sfxVolume);
    return true;
  }

  /** A drop is never shown before the server has placed it, so a refused one leaves nothing to undo. */
  protected _trackInputResult(result: InputResult): void {
    if (this._isOutOfStep(result)) void this.resync();
    else if (result.status === INPUT_REJECTED) this._log('input rejected', result.businessReason);
  }

  private get _runningSession(): StackRemoteSession | undefined {
    const state = this._session?.peek();
    return state && !state.disposed && state.phase !== 'ended' ? this._session : undefined;
  }

  private _heard(): void {
    this._lastAuthorityAt = monotonicNow();
    this._authorityVersion++;
  }

  private _sendDrop(turnId: WireInt): boolean {
    const route = this._route;
    if (!route || this._isRecovering) return false;
    const ok = this._sendInput(route, RT_COMMAND_STACKING_DROP, encodeStackingDrop(turnId));
    this._log('DROP', turnId, ok);
    return ok;
  }
}
