import { base64ToBytes } from '#framework/core/helpers/base64';
import { latest } from '#framework/core/helpers/latest';
import { type Fields, firstOf, toNumber } from '#framework/core/helpers/record';
import {
  decodeCommandPackage,
  encodeRealtimeInput,
  RT_CODE_INPUT_GAP,
  RT_CODE_ROUTE_STALE,
} from '#games/mining/core/MiningRealtimeCodec';
import type { InputResult, RealtimeEvent, RealtimeFrame } from '#games/mining/core/RealtimeMessages';
import { miningLog } from '#games/mining/projectDef';
import { isOtherRoom } from '#games/mining/session/state/memberFields';
import type { Backlog, Mirror } from './Backlog';
import { conflicts, gameNamesOf, isSpectator, readIdentity, type SyncIdentity } from './SyncIdentity';
import { roomLink, type SyncLink } from './SyncLink';
import {
  type InputBaseline,
  type PackedSnapshot,
  personalSyncIn,
  readPersonalSync,
  readSnapshot,
  roomStateIn,
} from './syncFields';

/** A recovery asks the server no more often than this. */
const REQUERY_MS = 5000;

export const INPUT_REJECTED = 2;

export const monotonicNow = () => performance.now();

export interface Attachment<Session> {
  session: Session;
  spectator: boolean;
}

/**
 * What the syncs of both games share. A sync stands between the server's frames and the mirror of one game: it
 * learns from the room state which game is on, lets only that game's messages through, holds them until a stage
 * attaches its mirror, and numbers the player's inputs. How each recovers from lost frames is its own affair.
 */
export abstract class RealtimeSync<
  Session extends Mirror<Event, Snapshot>,
  Event extends { messageType: string },
  Snapshot,
> {
  protected abstract readonly _name: string;
  protected abstract readonly _gameKind: number;
  protected abstract readonly _backlog: Backlog<Event, Snapshot>;

  protected _identity: SyncIdentity | undefined;
  protected _session: Session | undefined;
  protected _inputSeq = 1;
  /** Frames were lost or late. Until a fresh snapshot comes, no input is sent and little is taken. */
  protected _isRecovering = false;
  protected _resyncPending = false;
  private readonly _beginQuery = latest();
  /** When the server's word was last taken, or the mirror attached. */
  protected _lastAuthorityAt: number | undefined;
  protected _lastTransportRecoveryAt = Number.NEGATIVE_INFINITY;
  protected readonly _counts = {
    frames: 0,
    decoded: 0,
    dropped: 0,
    events: 0,
    snapshots: 0,
    foreignStream: 0,
    staleEvents: 0,
    acks: 0,
  };

  constructor(protected readonly _link: SyncLink = roomLink) {}

  get identity(): Readonly<SyncIdentity> | undefined {
    return this._identity;
  }

  get session(): Session | undefined {
    return this._session;
  }

  /** Whether the room is playing this sync's game, and the way to it is known. */
  get ready(): boolean {
    return this._identity?.gameKind === this._gameKind && this._identity.routeGameId > 0;
  }

  get stats() {
    const since = this._lastAuthorityAt;
    return {
      ...this._counts,
      sessionAttached: this._session !== undefined,
      buffered: this._backlog.size,
      playerSends: this._inputSeq - 1,
      lastEventSeq: this._identity?.lastEventSeq ?? 0,
      authorityAgeMs: since === undefined ? undefined : monotonicNow() - since,
    };
  }

  /** Ends the mirror. The identity stays. */
  detach(): void {
    this._session?.dispose();
    this._session = undefined;
    this._backlog.reset();
    this._isRecovering = false;
    this._lastAuthorityAt = undefined;
    this._lastTransportRecoveryAt = Number.NEGATIVE_INFINITY;
  }

  reset(): void {
    this.detach();
    this._identity = undefined;
    this._inputSeq = 1;
  }

  /** Learns from a room state which game is on. With `restore`, the state's snapshot ends a recovery. */
  captureRoomState(
    state: unknown,
    selfMemberId: string,
    participants?: readonly string[],
    restore = false,
  ): void {
    const previous = this._identity;
    const next = readIdentity(state, previous, { selfMemberId, participants, gameKind: this._gameKind });
    if (!next) return;
    if (previous) this._onIdentityChange(previous, next);
    this._identity = next;
    const personalSync = personalSyncIn(state);
    if (personalSync) this._applyPersonalSync(personalSync, restore);
  }

  /** Asks the server for the room state, which carries a snapshot. One query at a time; it never rejects. */
  async resync(): Promise<void> {
    const roomId = this._link.roomId();
    if (this._resyncPending || !(roomId > 0)) return;
    this._resyncPending = true;
    const isCurrent = this._beginQuery();
    const asked = this._identity;
    try {
      const state = roomStateIn(await this._link.fetchRoomState(roomId));
      if (!state || !isCurrent() || roomId !== this._link.roomId()) return;
      if (!isOtherRoom(firstOf(state, 'room_id', 'roomId'), roomId)) this._takeFetched(state, asked);
    } catch (error) {
      this._log('recovery query failed', error);
    } finally {
      if (isCurrent()) this._resyncPending = false;
    }
  }

  /** As `resync`, but of its own: a query in flight may hang, though the line works again. */
  resyncAnew(): Promise<void> {
    this._voidQuery();
    this._link.invalidateRoomState();
    return this.resync();
  }

  /** Whether a frame as a whole is for the other game. Of one that isn't, each part is still checked by itself. */
  protected abstract _isOfOtherGame(frame: RealtimeFrame): boolean;
  /** Before a room state's identity replaces the one that was known. */
  protected abstract _onIdentityChange(previous: SyncIdentity, next: SyncIdentity): void;
  /** Takes the room state that a resync has fetched, unless another game than the one asked about is on by now. */
  protected abstract _takeFetched(state: Fields, asked: SyncIdentity | undefined): void;
  protected abstract _decodeEvent(event: RealtimeEvent): Event | undefined;
  /** After an event of this game was applied or buffered. */
  protected abstract _afterEvent(event: Event): void;
  protected abstract _applyPersonalSync(sync: InputBaseline, restore?: boolean): void;
  /** Says whether it was taken. */
  protected abstract _applyRealtimeSnapshot(snapshot: PackedSnapshot): boolean;
  protected abstract _trackInputResult(result: InputResult): void;

  protected _log(text: string, ...details: unknown[]): void {
    miningLog(`[${this._name}] ${text}`, ...details);
  }

  // The mirror

  /** Keeps the attached mirror if it `fits` the identity, else makes a new one. */
  protected _attach(
    selfMemberId: string,
    fits: (session: Session, identity: SyncIdentity) => boolean,
    create: (identity: SyncIdentity, spectator: boolean) => Session,
  ): Attachment<Session> | undefined {
    const identity = this._identity;
    if (!identity || !this.ready) {
      this._log('attach skipped: identity 不全');
      return undefined;
    }
    const spectator = isSpectator(selfMemberId, identity.participants);
    if (this._session && fits(this._session, identity)) this._log('attach reuse');
    else {
      this._session?.dispose();
      this._session = create(identity, spectator);
      this._lastAuthorityAt = monotonicNow();
      this._inputSeq = Math.max(1, identity.expectedNextSeq);
      this._log('attach', selfMemberId || '(空)', spectator);
    }
    const session = this._session;
    this._backlog.flushInto(session);
    return { session, spectator };
  }

  // What comes down

  /** The frame, unless it is unreadable or belongs to another game or session. */
  protected _admit(text: string, decoded: RealtimeFrame | undefined): RealtimeFrame | undefined {
    this._counts.frames++;
    const frame = decoded ?? decodeCommandPackage(base64ToBytes(text));
    if (!frame) {
      this._log('frame decode miss', text.length);
      return undefined;
    }
    if (this._isOfOtherGame(frame)) return undefined;
    if (conflicts(frame.sessionId, this._identity?.sessionId)) {
      this._drop('frame drop: session mismatch');
      return undefined;
    }
    this._counts.decoded++;
    return frame;
  }

  protected _takeParts(frame: RealtimeFrame): void {
    const personalSync = readPersonalSync(frame.personalSync);
    if (personalSync) this._applyPersonalSync(personalSync);
    const snapshot = readSnapshot(frame.snapshot);
    if (snapshot) this._applyRealtimeSnapshot(snapshot);
    const { inputResult, event, syncRequired } = frame;
    if (inputResult && !conflicts(inputResult.instanceId, this._identity?.instanceId)) {
      this._trackInputResult(inputResult);
    }
    if (event) this._onEvent(event);
    if (syncRequired) {
      this._log('sync_required', syncRequired.reason);
      void this.resync();
    }
  }

  protected _onEvent(wire: RealtimeEvent): void {
    const identity = this._identity;
    if (identity) {
      if (!this._isOwnInstance(wire, 'event')) return;
      this._noteSeen(wire, identity);
    }
    const event = this._decodeEvent(wire);
    if (!event) {
      this._log('event unknown message_type', wire.messageType);
      return;
    }
    if (this._session) this._session.apply(event);
    else this._backlog.add(event, wire.eventSeq);
    if (!identity) return;
    this._counts.events++;
    this._afterEvent(event);
  }

  /** Whether a snapshot belongs to the game that is on. */
  protected _isOwnSnapshot(snapshot: PackedSnapshot): boolean {
    const identity = this._identity;
    if (!identity || conflicts(snapshot.sessionId, identity.sessionId)) return false;
    return this._isOwnInstance(snapshot, 'snapshot');
  }

  /** Books a snapshot that the mirror has taken, or holds it for the mirror to come. */
  protected _keepSnapshot(packed: PackedSnapshot, snapshot: Snapshot, sfxVolume: number): void {
    this._link.setVolumeScale(sfxVolume);
    const seq = toNumber(packed.lastEventSeq);
    this._backlog.snapshotEventSeq = Math.max(this._backlog.snapshotEventSeq, seq);
    if (this._identity) this._identity.lastEventSeq = Math.max(this._identity.lastEventSeq, seq);
    if (this._session) this._counts.snapshots++;
    else this._backlog.snapshot = snapshot;
  }

  /** Takes the server's input number, unless the snapshot that it came with is refused. True if one was taken. */
  protected _takeBaseline(sync: InputBaseline, apply: (snapshot: PackedSnapshot) => boolean): boolean {
    if (sync.snapshot && !apply(sync.snapshot)) return false;
    this._setInputSeq(sync.expectedNextSeq);
    return sync.snapshot !== undefined;
  }

  /** Books an input's result. True when client and server disagree about the numbering or the game. */
  protected _isOutOfStep({ code, expectedNextSeq }: InputResult): boolean {
    this._counts.acks++;
    if (this._identity && expectedNextSeq > 0) this._identity.expectedNextSeq = expectedNextSeq;
    if (code !== RT_CODE_INPUT_GAP && code !== RT_CODE_ROUTE_STALE) return false;
    this._log('input rejected, resync', code, expectedNextSeq);
    this._setInputSeq(expectedNextSeq);
    return true;
  }

  // What goes up

  /** The identity under which inputs can be sent, if the way is known. */
  protected get _route(): SyncIdentity | undefined {
    return this._identity && this._identity.routeGameId > 0 ? this._identity : undefined;
  }

  /** Only an input that went out uses up its number. */
  protected _sendInput(route: SyncIdentity, commandType: number, payload: Uint8Array): boolean {
    const input = encodeRealtimeInput({ ...route, inputSeq: this._inputSeq, commandType, payload });
    const isSent = this._link.sendInput(route.routeGameId, route.logicId, input);
    if (isSent) this._setInputSeq(this._inputSeq + 1);
    return isSent;
  }

  // Recovery

  /** Whether a hint, as the host or a late frame gives it, is about the game that is on. */
  protected _concerns(hint: unknown): boolean {
    const identity = this._identity;
    if (!identity) return false;
    const named = gameNamesOf(hint);
    return (['sessionId', 'instanceId', 'epoch'] as const).every(
      (name) => !named[name] || named[name] === identity[name],
    );
  }

  /** Whether a room state names another game than the one that was asked about. */
  protected _isOfAnotherGame(state: unknown, asked: SyncIdentity | undefined): boolean {
    const { sessionId, instanceId, gameKind } = gameNamesOf(state);
    return (
      conflicts(sessionId, asked?.sessionId) ||
      conflicts(instanceId, asked?.instanceId) ||
      conflicts(gameKind, this._gameKind)
    );
  }

  /** Asks afresh, unless a query is in flight or the last one is recent. */
  protected _requery(): void {
    const now = monotonicNow();
    if (this._resyncPending || now - this._lastTransportRecoveryAt < REQUERY_MS) return;
    this._lastTransportRecoveryAt = now;
    void this.resyncAnew();
  }

  /** Makes the query in flight void, and lets another begin. */
  protected _voidQuery(): void {
    this._beginQuery();
    this._resyncPending = false;
  }

  private _setInputSeq(seq: number): void {
    if (!(seq > 0)) return;
    this._inputSeq = Math.max(1, seq);
    if (this._identity) this._identity.expectedNextSeq = this._inputSeq;
  }

  private _isOwnInstance(message: { gameKind: number; instanceId: string }, what: string): boolean {
    if (conflicts(message.gameKind, this._gameKind)) return this._drop(`${what} drop: game kind mismatch`);
    if (!conflicts(message.instanceId, this._identity?.instanceId)) return true;
    return this._drop(`${what} drop: instance mismatch`);
  }

  /** Only decides what is reported as seen. The mirror tells repeats from news by itself. */
  private _noteSeen({ streamId, eventSeq }: RealtimeEvent, identity: SyncIdentity): void {
    if (eventSeq <= 0) return;
    if (conflicts(streamId, identity.streamId)) this._counts.foreignStream++;
    else if (eventSeq > identity.lastEventSeq) identity.lastEventSeq = eventSeq;
    else this._counts.staleEvents++;
  }

  private _drop(why: string): false {
    this._counts.dropped++;
    this._log(why);
    return false;
  }
}
