import { type Fields, optionalNumber, toNumber } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';
import {
  decodeMiningEvent,
  decodeMiningSnapshot,
  encodeMiningFire,
  type MiningEventRecord,
  type MiningSnapshotRecord,
  QZ_GAME_KIND_MINING,
  RT_CODE_ROUTE_STALE,
  RT_COMMAND_MINING_FIRE,
} from '#games/mining/core/MiningRealtimeCodec';
import { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import type { InputResult, RealtimeEvent, RealtimeFrame } from '#games/mining/core/RealtimeMessages';
import { Backlog } from './Backlog';
import { type Attachment, INPUT_REJECTED, monotonicNow, RealtimeSync } from './RealtimeSync';
import { conflicts, gameNamesOf, type SyncIdentity } from './SyncIdentity';
import { type InputBaseline, type PackedSnapshot, readSnapshot } from './syncFields';

/** So long without a snapshot, and the line counts as broken. Events prove nothing: some may be missing. */
const SILENCE_MS = 3000;
/** A snapshot so far behind the mirror's clock has been stuck on the way, and so have those after it. */
const MAX_LAG_MS = 2000;
/** A query that takes longer than this may hang, though the line works again. */
const QUERY_PATIENCE_MS = 5000;
/** The same after a shot with a wrong number. Its result has told the right one, so the answer is hardly needed. */
const GAP_PATIENCE_MS = 1000;
/** The same after a shot by an old route. Until a room state tells the new one, every shot is refused. */
const ROUTE_PATIENCE_MS = 10_000;

/**
 * The sync of the mining round. While the page is hidden, and in recovery, it sends no shot and takes nothing but
 * the round's end, so that the board never replays what was queued. Recovery ends with a fresh snapshot.
 */
export class MiningGameSync extends RealtimeSync<
  MiningRemoteSession,
  MiningEventRecord,
  MiningSnapshotRecord
> {
  static get instance(): MiningGameSync {
    return program.getInstance(MiningGameSync);
  }

  protected readonly _name = 'MiningGameSync';
  protected readonly _gameKind = QZ_GAME_KIND_MINING;
  protected readonly _backlog = new Backlog<MiningEventRecord, MiningSnapshotRecord>([
    'HOOK_FIRED',
    'MINING_ENDED',
  ]);

  private _sessionInstanceId = '';
  private _lastAuthorityElapsedNs = 0;
  private _pageHidden = false;
  /** Wall-clock time of the last resume. Frames that the host dispatched before it are stale. */
  private _resumeDispatchAfter = 0;
  /** How long the recovery awaits the answer to its query before a frame's snapshot will do. */
  private _patienceMs = QUERY_PATIENCE_MS;
  private readonly _recoveryStateListeners = new Set<(roomState: Fields) => void>();

  /** Gives the round's mirror; none while the sync isn't `ready`. */
  attach(selfMemberId: string): Attachment<MiningRemoteSession> | undefined {
    const before = this._session;
    const attachment = this._attach(
      selfMemberId,
      (session, { sessionId, instanceId }) =>
        !session.peek().disposed && session.sessionId === sessionId && this._sessionInstanceId === instanceId,
      ({ sessionId, instanceId, participants: [left = '', right = ''] }, spectator) => {
        const session = new MiningRemoteSession({
          sessionId,
          players: [left, right],
          selfMemberId,
          spectator,
          clock: monotonicNow,
          uplink: { fire: (sceneEpoch) => this._sendFire(sceneEpoch) },
        });
        this._sessionInstanceId = instanceId;
        if (this._pageHidden) {
          this._isRecovering = true;
          session.beginPageRecovery();
        }
        return session;
      },
    );
    const session = attachment?.session;
    if (session && session !== before && session.peek().mapRevision === 0) void this.resync();
    return attachment;
  }

  override detach(): void {
    super.detach();
    this._voidQuery();
    this._sessionInstanceId = '';
    this._lastAuthorityElapsedNs = 0;
  }

  override reset(): void {
    super.reset();
    this._pageHidden = false;
    this._resumeDispatchAfter = 0;
  }

  /**
   * @param text The frame's package as Base64; not read when the frame is given `decoded`.
   * @param dispatchTs When the host passed it on, by the wall clock. Left out for a late frame, which restores nothing.
   */
  onFrame(text: string, verbose = false, dispatchTs?: number, decoded?: RealtimeFrame, size = 0): void {
    const frame = this._admit(text, decoded);
    if (!frame) return;
    if (verbose) this._log('frame', frame, size);

    const dispatchedAt = toNumber(dispatchTs);
    const isStale = dispatchedAt > 0 && dispatchedAt < this._resumeDispatchAfter;
    if (this._pageHidden || isStale) this._takeOnlyEnd(frame);
    else if (!this._isRecovering) this._takeParts(frame);
    else {
      const snapshot = dispatchedAt > 0 ? readSnapshot(frame.snapshot) : undefined;
      if (!snapshot || !this._mayRestore(snapshot, dispatchedAt)) this._takeOnlyEnd(frame);
      else if (this._applyRealtimeSnapshot(snapshot, true)) {
        // An answer that is still to come would be older than the shots from now on.
        this._voidQuery();
        this._takeParts({ ...frame, snapshot: undefined });
      }
    }
  }

  suspendForPage(): void {
    if (this._pageHidden) return;
    this._pageHidden = true;
    this._beginPageRecovery();
  }

  resumeAfterPage(): void {
    this._pageHidden = false;
    this._recover();
  }

  /**
   * Starts or continues a recovery; false if there is nothing to recover.
   * @param hint May name `sessionId`, `instanceId`, `epoch` and `snapshotElapsedNs` of what was lost or late.
   */
  recoverTransport(hint: unknown = {}): boolean {
    if (!this._isPlaying || this._pageHidden || !this._concerns(hint)) return false;
    const lateElapsedNs = optionalNumber(hint, 'snapshotElapsedNs');
    if (lateElapsedNs !== undefined && lateElapsedNs < this._lastAuthorityElapsedNs) return false;
    if (this._isRecovering) this._requery();
    else {
      this._lastTransportRecoveryAt = monotonicNow();
      this._recover();
    }
    return true;
  }

  /** To be called once a second. */
  checkTransportHealth(): void {
    const since = this._lastAuthorityAt;
    if (since !== undefined && monotonicNow() - since >= SILENCE_MS) this.recoverTransport();
  }

  /** The listener gets every room state that a resync has fetched. Returns what removes it. */
  addRecoveryStateListener(listener: (roomState: Fields) => void): () => void {
    this._recoveryStateListeners.add(listener);
    return () => this._recoveryStateListeners.delete(listener);
  }

  override async resync(): Promise<void> {
    if (!this._pageHidden) await super.resync();
  }

  /** A personal sync may still carry the other game's snapshot, though the frame's event is the mine's. */
  protected _isOfOtherGame({ event, snapshot }: RealtimeFrame): boolean {
    return [event, snapshot].some((part) => conflicts(part?.gameKind, this._gameKind));
  }

  protected _onIdentityChange(previous: SyncIdentity, next: SyncIdentity): void {
    const isNewInstance = next.instanceId !== '' && next.instanceId !== previous.instanceId;
    if (next.sessionId !== previous.sessionId || isNewInstance) this.detach();
    // A push has told the new route, for which a recovery may be waiting.
    if (next.epoch !== previous.epoch) this._patienceMs = GAP_PATIENCE_MS;
  }

  /** A state that doesn't name its session or instance is taken to be of the one asked about. */
  protected _takeFetched(state: Fields, asked: SyncIdentity | undefined): void {
    const now = this._identity;
    if (now?.sessionId !== asked?.sessionId || now?.instanceId !== asked?.instanceId) return;
    const { sessionId, instanceId } = gameNamesOf(state);
    if (this._isOfAnotherGame(state, asked)) {
      this._log('recovery response ignored ', sessionId, instanceId);
      return;
    }
    const named = {
      ...state,
      session_id: sessionId || now?.sessionId,
      current_instance_id: instanceId || now?.instanceId,
    };
    this.captureRoomState(named, this._link.selfMemberId(), undefined, this._isRecovering);
    for (const listener of [...this._recoveryStateListeners]) listener(state);
  }

  protected _decodeEvent(event: RealtimeEvent): MiningEventRecord | undefined {
    return decodeMiningEvent(event);
  }

  protected _afterEvent(event: MiningEventRecord): void {
    if (event.messageType !== 'MINING_ENDED' || !this._session) return;
    this._isRecovering = false;
    this._log('mining ended', event.miningEnded.result.reason);
  }

  protected _applyPersonalSync(sync: InputBaseline, restorePage = false): void {
    const hasSnapshot = sync.snapshot !== undefined;
    if (!this._accepts(restorePage) || (restorePage && !hasSnapshot)) return;
    print('input baseline', {
      expected: sync.expectedNextSeq,
      current: this._inputSeq,
      hasSnapshot,
      restorePage,
    });
    const isTaken = this._takeBaseline(sync, (snapshot) =>
      this._applyRealtimeSnapshot(snapshot, restorePage),
    );
    if (restorePage && !isTaken) this._log('recovery snapshot rejected ', sync.snapshot?.snapshotSeq);
  }

  protected _applyRealtimeSnapshot(packed: PackedSnapshot, restorePage = false): boolean {
    if (!this._accepts(restorePage) || !this._isOwnSnapshot(packed)) return false;
    const snapshot = unpacked(packed);
    if (!snapshot) return false;

    const session = this._session;
    if (session) {
      if (!restorePage && !this._isTimely(snapshot)) return false;
      if (!session.applySnapshot(snapshot, monotonicNow(), restorePage)) return false;
      this._lastAuthorityAt = monotonicNow();
      this._lastAuthorityElapsedNs = snapshot.state.elapsedNs;
      if (restorePage) {
        this._isRecovering = false;
        this._log('page recovery complete ', this._sessionInstanceId);
      }
    }
    this._keepSnapshot(packed, snapshot, snapshot.state.sfxVolume);
    return true;
  }

  protected _trackInputResult(result: InputResult): void {
    if (!this._identity) return;
    const { inputSeq, status, code, businessReason: reason, expectedNextSeq } = result;
    print('input result', { inputSeq, status, code, reason, expectedNextSeq });
    const isOutOfStep = this._isOutOfStep(result);
    if (isOutOfStep || status === INPUT_REJECTED) this._session?.cancelPredictedFire();
    if (isOutOfStep) this._recover(code === RT_CODE_ROUTE_STALE ? ROUTE_PATIENCE_MS : GAP_PATIENCE_MS);
  }

  private get _isPlaying(): boolean {
    return this._session?.phase === 'playing';
  }

  private _accepts(restorePage: boolean): boolean {
    return !this._pageHidden && (restorePage || !this._isRecovering);
  }

  private _takeOnlyEnd({ event }: RealtimeFrame): void {
    if (event && decodeMiningEvent(event)?.messageType === 'MINING_ENDED') this._onEvent(event);
  }

  /** The answer to a query is awaited first. While that hangs, a snapshot will do that wasn't stuck on the way. */
  private _mayRestore(packed: PackedSnapshot, dispatchedAt: number): boolean {
    if (!this._resyncPending) return true;
    if (dispatchedAt - this._resumeDispatchAfter < this._patienceMs) return false;
    const snapshot = unpacked(packed);
    return snapshot !== undefined && !this._lags(snapshot);
  }

  private _isTimely(snapshot: MiningSnapshotRecord): boolean {
    if (snapshot.state.elapsedNs < this._lastAuthorityElapsedNs) return false;
    if (!this._lags(snapshot)) return true;
    this.recoverTransport();
    return false;
  }

  private _lags({ state }: MiningSnapshotRecord): boolean {
    if (!this._session || !this._isPlaying || state.phase !== 'playing') return false;
    return this._session.serverClock().elapsedMs(monotonicNow()) - state.elapsedNs / 1e6 > MAX_LAG_MS;
  }

  /** After a hide, on a broken line, and when inputs are out of step. */
  private _recover(patienceMs = QUERY_PATIENCE_MS): void {
    if (!this._isPlaying) return;
    if (!this._isRecovering) this._beginPageRecovery();
    this._patienceMs = patienceMs;
    this._resumeDispatchAfter = Date.now();
    void this.resync();
  }

  private _beginPageRecovery(): void {
    this._voidQuery();
    this._isRecovering = this._isPlaying;
    this._backlog.empty();
    this._session?.beginPageRecovery();
    this._link.invalidateRoomState();
    this._log('page recovery begin ', { hidden: this._pageHidden, active: this._isRecovering });
  }

  private _sendFire(sceneEpoch: number): boolean {
    const route = this._route;
    if (!route || !this._accepts(false)) return false;
    const inputSeq = this._inputSeq;
    const ok = this._sendInput(route, RT_COMMAND_MINING_FIRE, encodeMiningFire(sceneEpoch));
    print('FIRE', { inputSeq, sceneEpoch, streamId: route.streamId, ok });
    return ok;
  }
}

function unpacked({ payload, snapshotSeq, lastEventSeq, elapsedNs, phase }: PackedSnapshot) {
  return decodeMiningSnapshot(payload, {
    snapshotSeq: toNumber(snapshotSeq),
    lastEventSeq: toNumber(lastEventSeq),
    elapsedNs: toNumber(elapsedNs),
    phase,
  });
}

/** The numbering of inputs always goes to the console: a player's "my hook won't fire" is traced by it. */
function print(what: string, details: object): void {
  console.log(`[MiningGameSync] ${what} ${JSON.stringify(details)}`);
}
