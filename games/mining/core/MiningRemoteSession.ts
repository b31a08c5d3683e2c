/*
 * Turns the server's messages about a mining round into one view for the board and a queue of
 * one-off effects. Events and snapshots first pass an order check; those accepted correct the
 * clock, update the ore map, the hooks and the harvest book, and end by emitting a fresh view.
 * Events and snapshots are numbered separately, but a snapshot also moves the event order on to
 * the last event it contains. The player's own shot goes the other way: it is sent out first and
 * then shown as a prediction. During a page recovery the round can't be controlled until a
 * restoring snapshot or the end of the round arrives.
 */
import { resolveMiningMotionRule } from '#games/mining/match/MiningMath';
import { MiningHarvestBook } from './MiningHarvestBook';
import type {
  HookFired,
  HookReturned,
  MapRefreshed,
  MiningEndResult,
  MiningState,
  OreCaught,
} from './MiningMessages';
import { MiningOreMap } from './MiningOreMap';
import type { MiningEndedRecord, MiningEventRecord, MiningSnapshotRecord } from './MiningRealtimeCodec';
import { isFreshShot, MiningRemoteHooks } from './MiningRemoteHooks';
import type {
  MiningRoundFx,
  MiningRoundPhase,
  MiningRoundSettlement,
  MiningRoundView,
} from './MiningRoundView';
import { MirrorLog } from './MirrorLog';
import { ObservedSession } from './ObservedSession';
import { onlyForward, ServerClock } from './ServerClock';
import { NO_SLOT, slotOf } from './slotOf';
import { WireOrder, wireIntKey } from './WireOrder';

export interface MiningRemoteSessionOptions {
  sessionId?: string;
  /** The member ids of slot 0 and slot 1. */
  players?: readonly [string, string];
  /**
   * Without it there is no own slot, so nothing can be controlled.
   */
  selfMemberId?: string;
  /**
   * A spectator never controls a hook, even when `selfMemberId` is one of the players.
   */
  spectator?: boolean;
  /** Sends a shot at the ore map of that revision; false when it didn't go out. */
  uplink?: { fire(mapRevision: number): boolean };
  /**
   * Local time in milliseconds, `performance.now()` by default. Every `nowMs` passed to the
   * methods must come from the same clock.
   */
  clock?: () => number;
}

/**
 * The client's mirror of a round that the server plays. It decides which of the server's messages are news and
 * hands those on to the ore map, the hooks and the harvest book. An event that comes too late is dropped, and
 * the next snapshot makes up for it.
 */
export class MiningRemoteSession extends ObservedSession<MiningRoundView> {
  readonly sessionId: string;
  readonly spectator: boolean;
  private readonly _players: readonly string[];
  private readonly _selfMemberId: string;
  private readonly _uplink: MiningRemoteSessionOptions['uplink'];
  private readonly _clock: ServerClock;
  private readonly _log = new MirrorLog('MiningRemote');

  private readonly _ores = new MiningOreMap();
  private readonly _hooks: MiningRemoteHooks;
  private readonly _book: MiningHarvestBook;
  private _phase: MiningRoundPhase = 'playing';
  private _result: MiningEndResult | undefined;
  /**
   * 0 until the server has named a deadline.
   */
  private _deadlineMs = 0;
  private _backgroundUrl = '';
  private _hasMotionRule = false;
  private _fx: MiningRoundFx[] = [];

  private readonly _eventOrder = new WireOrder();
  private readonly _snapshotOrder = new WireOrder();
  /**
   * The latest round time seen in any accepted event or snapshot. It only grows, and `_isCurrent`
   * refuses snapshots that lie before it.
   */
  private _lastStateElapsedNs = 0;
  private _awaitingPageSnapshot = false;
  private _presentationRevision = 0;

  constructor(options: MiningRemoteSessionOptions) {
    super();
    this.sessionId = options.sessionId ?? '';
    this.spectator = options.spectator ?? false;
    this._players = options.players ?? ['', ''];
    this._selfMemberId = options.selfMemberId ?? '';
    this._uplink = options.uplink;
    this._clock = new ServerClock(options.clock ?? (() => performance.now()), onlyForward);
    // The hooks share the session's ore map and log, so both work on the same ores.
    this._hooks = new MiningRemoteHooks(this._players, this._ores, this._log);
    this._book = new MiningHarvestBook(this._players);
  }

  get phase(): MiningRoundPhase {
    return this._phase;
  }

  get result(): MiningEndResult | undefined {
    return this._result;
  }

  /** `NO_SLOT` for someone who doesn't play. */
  get mySlot(): number {
    // The own id is tested first because `players` defaults to two empty texts, and an empty id
    // would otherwise be found at slot 0. For a stranger `indexOf` gives -1, so this relies on
    // `NO_SLOT` being -1.
    return this._selfMemberId ? this._players.indexOf(this._selfMemberId) : NO_SLOT;
  }

  get controllable(): boolean {
    return (
      !this._awaitingPageSnapshot && !this.spectator && this.mySlot !== NO_SLOT && this._phase === 'playing'
    );
  }

  get myHookIdle(): boolean {
    // `controllable` comes first, so the hooks are asked only about a real slot.
    return this.controllable && this._hooks.isSwinging(this.mySlot);
  }

  get recoveringPage(): boolean {
    return this._awaitingPageSnapshot;
  }

  /** Changes when the round jumps in a way that views must not animate. */
  get presentationRevision(): number {
    return this._presentationRevision;
  }

  // What the board reads

  sample(nowMs = this._clock.now()): MiningRoundView {
    const elapsedMs = this._clock.elapsedMs(nowMs);
    // Undefined for someone without a slot, which is why the own figures below fall back to 0.
    const mine = this._book.totals[this.mySlot];
    // First, as it may take back a shot and so make the own hook idle.
    const hooks = this._hooks.sample(elapsedMs);
    // The lists are new arrays, but the ores in them are the mirror's own objects and must not be
    // changed by views. The remaining time stops at 0: with a deadline of 60000 and 61500 elapsed
    // it is 0, not -1500. It is also 0 while no deadline is known.
    return {
      ...this._ores.counts,
      motionRule: { ...this._hooks.motionRule },
      backgroundUrl: this._backgroundUrl,
      phase: this._phase,
      elapsedMs,
      deadlineMs: this._deadlineMs,
      remainingMs: Math.max(0, this._deadlineMs - elapsedMs),
      mapRevision: this._ores.revision,
      ores: [...this._ores.available.values()],
      carriedOres: [...this._ores.carried.values()],
      hooks,
      totals: [...this._book.totals],
      myCoin: mine?.coin ?? 0,
      mySilver: mine?.silver ?? 0,
      myCount: mine?.count ?? 0,
      myHookIdle: this.myHookIdle,
      controllable: this.controllable,
    };
  }

  /** What has happened since the last call. */
  takeFx(): MiningRoundFx[] {
    // Hands over the queue itself and starts a new one, so each effect is given out once and only
    // one consumer can get it.
    const fx = this._fx;
    this._fx = [];
    return fx;
  }

  /**
   * The server's final result goes before the lists booked along the way. The book is still needed
   * when a snapshot has ended the round and no result has come.
   */
  settlement(): MiningRoundSettlement {
    return {
      players: [...this._players],
      harvests: [...(this._result?.harvests ?? this._book.harvests)],
      totals: [...(this._result?.personalTotals ?? this._book.totals)],
      ores: [...this._ores.seen.values()],
    };
  }

  setClock(now: () => number): void {
    this._clock.setClock(now);
  }

  /**
   * Both functions read the live state at each call, so the returned object stays right after
   * later messages.
   */
  serverClock() {
    return {
      elapsedMs: (localMs: number) => this._clock.elapsedMs(localMs),
      // Here an unknown deadline is null, not 0.
      deadlineMs: () => this._deadlineMs || null,
    };
  }

  peek() {
    // Doesn't go through `sample`, which may take back a shot.
    return {
      sessionId: this.sessionId,
      phase: this._phase,
      ores: this._ores.size,
      hooks: this._hooks.count,
      mapRevision: this._ores.revision,
      listeners: this._listeners.size,
      disposed: this._disposed,
    };
  }

  // What the player and the page do

  /** Shoots the player's own hook and shows it at once. */
  fire(nowMs = this._clock.now()): boolean {
    // `myHookIdle` also covers the phase, the spectator and a page recovery.
    if (this._disposed || !this.myHookIdle) return false;
    const { revision } = this._ores;
    // A shot names the map it was aimed at, so without a map there is nothing to send.
    if (revision <= 0) return this._log.skip('fire', 'map_revision_missing', { sessionId: this.sessionId });
    // Sending comes before the prediction. When the shot doesn't go out, or there is no uplink, no
    // hook is shown flying.
    if (!this._uplink?.fire(revision)) return false;
    this._hooks.predictShot(this.mySlot, this._clock.elapsedMs(nowMs));
    this._emit();
    return true;
  }

  /** Takes back the player's shot, unless the server has confirmed it. */
  cancelPredictedFire(): void {
    // Nothing is emitted here; the change shows in the next view.
    this._hooks.cancelPredictedShot(this.mySlot);
  }

  /** The page was away, or frames were lost: the round is not shown until a snapshot restores it. */
  beginPageRecovery(): void {
    // A round that is over needs no recovery.
    if (this._disposed || this._phase !== 'playing') return;
    this._awaitingPageSnapshot = true;
    this.cancelPredictedFire();
    // Effects from before the gap would otherwise be played over a board that is about to jump.
    this._fx = [];
    this._book.hasBaseline = false;
  }

  // What the server says

  apply(
    message: MiningEventRecord | { messageType: 'SNAPSHOT'; snapshot: MiningSnapshotRecord } | undefined,
    nowMs = this._clock.now(),
  ): void {
    if (this._disposed || !message) return;
    switch (message.messageType) {
      case 'HOOK_FIRED':
        this.applyHookFired(message.hookFired, nowMs);
        break;
      case 'ORE_CAUGHT':
        this.applyOreCaught(message.oreCaught, nowMs);
        break;
      case 'HOOK_RETURNED':
        this.applyHookReturned(message.hookReturned, nowMs);
        break;
      case 'MAP_REFRESHED':
        this.applyMapRefreshed(message.mapRefreshed, nowMs);
        break;
      case 'MINING_ENDED':
        this.applyEnded(message.miningEnded, nowMs);
        break;
      case 'SNAPSHOT':
        // `restorePage` stays false on this way, so such a snapshot never ends a page recovery.
        // Whoever restores the page has to call `applySnapshot` directly.
        this.applySnapshot(message.snapshot, nowMs);
        break;
      default:
        // The types rule this case out, but a server may send a type that this client doesn't
        // know. The cast is needed because TypeScript has no type left for `message` here.
        this._log.skip('message', 'unknown_type', { type: (message as MiningEventRecord).messageType });
    }
  }

  /**
   * Takes over the server's whole state, unless it lies behind what is known already. With `restorePage` it
   * ends a page recovery.
   */
  applySnapshot(
    snapshot: MiningSnapshotRecord | undefined,
    nowMs = this._clock.now(),
    restorePage = false,
  ): boolean {
    if (this._disposed) return false;
    if (!snapshot) return this._log.skip('snapshot', 'empty');
    // Checked before anything changes, so a refused snapshot leaves the mirror as it was.
    if (!this._isCurrent(snapshot, restorePage)) return false;

    const { state } = snapshot;
    this._snapshotOrder.take(snapshot.snapshotSeq);
    if (state.elapsedNs > this._lastStateElapsedNs) this._lastStateElapsedNs = state.elapsedNs;
    // Only a usable time restarts the clock and ends the recovery: 2500000000 ns restart it at
    // 2500 ms. With a negative or non-finite time the other branch runs and the recovery stays
    // open.
    if (restorePage && state.elapsedNs >= 0 && Number.isFinite(state.elapsedNs)) {
      this._clock.restart(nowMs, state.elapsedNs / 1e6);
      this._endPageRecovery();
    } else this._clock.sync(nowMs, state.elapsedNs);

    this._takeRules(state);
    // The phase must be set before the ores and hooks are taken, as both steps depend on whether
    // the round is still playing.
    this._takePhase(snapshot);
    this._takeDeadline(state);
    this._takeOres(snapshot);
    this._takeHooks(snapshot, this._clock.elapsedMs(nowMs));
    this._takeHarvests(state);
    // Set after `_takeHarvests`, so the lists of the first snapshot, or of the first one since a
    // recovery began, are taken while this is still false.
    this._book.hasBaseline = true;
    // Comes after `_takeHooks`, which compares with the events applied before this snapshot. From
    // here on, a snapshot that contains events up to 40 makes a late event 38 stale, so it isn't
    // played on top.
    this._eventOrder.take(snapshot.lastEventSeq);
    this._emit();
    return true;
  }

  applyHookFired(fired: HookFired, nowMs = this._clock.now()): void {
    // Accepting uses up the event's number and sets the clock, even if the member then turns out
    // to be unknown.
    if (!this._acceptEvent(fired.eventSeq, fired.effectiveElapsedNs, nowMs)) return;
    const { memberId, anchor } = fired;
    const slot = slotOf(this._players, memberId, anchor);
    if (slot === NO_SLOT) {
      this._log.skip('hook_fired', 'unknown_member', { memberId });
      return;
    }
    this._hooks.takeFired(slot, fired);
    this._emit();
  }

  applyOreCaught(caught: OreCaught, nowMs = this._clock.now()): void {
    const { memberId, oreId, captureId, position, contactElapsedNs: atNs } = caught;
    if (!this._acceptEvent(caught.eventSeq, atNs, nowMs)) return;
    const slot = slotOf(this._players, memberId, position);
    // The ore changes hands even when the catcher has no slot, so that the ore map stays right.
    // Only the effect below needs a slot.
    this._ores.carry(oreId, memberId);
    this._hooks.takeCaught(slot, caught);
    if (slot !== NO_SLOT) {
      this._fx.push({ type: 'caught', atMs: atNs / 1e6, slot, memberId, oreId, captureId, position });
    }
    this._emit();
  }

  applyHookReturned(returned: HookReturned, nowMs = this._clock.now()): void {
    const { memberId, success, total, returnedAtNs: atNs } = returned;
    if (!this._acceptEvent(returned.eventSeq, atNs, nowMs)) return;
    const slot = slotOf(this._players, memberId, returned.hook?.anchor);
    // A harvest counts only with `success`; on a failed return it is ignored.
    const harvest = success ? returned.harvest : undefined;
    this._takeDeadline(returned);
    if (harvest) {
      this._ores.collect(harvest.oreId);
      this._book.add(harvest, slot);
    }
    if (total) this._book.takeTotal(total);
    this._hooks.takeReturned(slot, returned);
    // A harvest can also reach the effects through the lists in `_takeHarvests`, so
    // `markAnnounced` decides whether it is still to be shown. A return without a harvest has no
    // such second way and needs only a slot.
    if (slot !== NO_SLOT && (!harvest || this._book.markAnnounced(harvest))) {
      this._fx.push({ type: 'returned', atMs: atNs / 1e6, slot, memberId, success, harvest });
    }
    this._emit();
  }

  applyMapRefreshed(refreshed: MapRefreshed, nowMs = this._clock.now()): void {
    const atNs = refreshed.effectiveElapsedNs;
    if (!this._acceptEvent(refreshed.eventSeq, atNs, nowMs)) return;
    const current = this._ores.revision;
    // An event without a revision counts as the next map: with revision 3 known, 0 becomes 4. An
    // explicit 3 is stale and leaves the ores alone.
    const revision = refreshed.mapRevision > 0 ? refreshed.mapRevision : current + 1;
    if (revision <= current) {
      this._log.skip('map_refreshed', 'revision_stale', { revision, current });
      return;
    }
    const removed = this._ores.refresh(revision, refreshed);
    const added = refreshed.addedOres.length;
    this._fx.push({ type: 'refreshed', atMs: atNs / 1e6, added, removed, mapRevision: revision });
    this._emit();
  }

  applyEnded({ eventSeq, result }: MiningEndedRecord['miningEnded'], nowMs = this._clock.now()): void {
    const atNs = result.finishedElapsedNs;
    if (!this._acceptEvent(eventSeq, atNs, nowMs)) return;
    this._phase = 'ended';
    this._result = result;
    // The end also closes a recovery, so the final board is shown without waiting for a snapshot.
    if (this._awaitingPageSnapshot) this._endPageRecovery();
    this._takeDeadline(result);
    // May queue returns that haven't been shown yet, so it runs before the `ended` effect is
    // pushed.
    this._takeHarvests(result);
    this._fx.push({ type: 'ended', atMs: atNs / 1e6 });
    this._emit();
  }

  private _emit(): void {
    // Without listeners no view is built.
    if (this._listeners.size === 0) return;
    const view = this.sample();
    // All listeners get the same view object. The copy fixes who is called, so a listener may
    // subscribe or unsubscribe others meanwhile.
    for (const listener of [...this._listeners]) {
      // One failing listener must not keep the view from the others or break off the message being
      // applied.
      try {
        listener(view);
      } catch (error) {
        console.error('[MiningRemote] listener error', error);
      }
    }
  }

  private _acceptEvent(seq: number, atNs: number, nowMs: number): boolean {
    // Read before `take` may move it, so the log shows the number that the event was compared
    // with.
    const { last } = this._eventOrder;
    if (!this._eventOrder.take(seq)) return this._log.skip('event', 'seq_stale', { seq, last });
    if (atNs > this._lastStateElapsedNs) this._lastStateElapsedNs = atNs;
    this._clock.sync(nowMs, atNs);
    return true;
  }

  private _isCurrent(snapshot: MiningSnapshotRecord, restorePage: boolean): boolean {
    const { snapshotSeq: seq, lastEventSeq: baseline } = snapshot;
    const { elapsedNs } = snapshot.state;
    const order = this._snapshotOrder.compare(seq);
    // With 12 as the last number, 11 is refused and 13 may pass. A second 12 may pass only to
    // restore a page, which can need the same state again.
    if (order < 0 || (order === 0 && !restorePage)) {
      return this._log.skip('snapshot', 'seq_stale', { seq, last: this._snapshotOrder.last });
    }
    // A higher snapshot number isn't enough: after an event at 9 s, a snapshot of 8 s would turn
    // the round back. A time of 0 says nothing and isn't compared. `restorePage` doesn't lift this
    // check.
    const earlier = elapsedNs > 0 && elapsedNs < this._lastStateElapsedNs;
    if (earlier || this._eventOrder.compare(baseline) < 0) {
      return this._log.skip('snapshot', 'behind_applied_state', { seq, baseline, elapsedNs });
    }
    return true;
  }

  private _endPageRecovery(): void {
    this._awaitingPageSnapshot = false;
    this._presentationRevision++;
  }

  /** The first state with a map sets them for the whole round. */
  private _takeRules({ sceneEpoch, motionRule, backgroundUrl }: MiningState): void {
    // Written as a negation so that NaN is turned away too.
    if (this._hasMotionRule || !(sceneEpoch > 0)) return;
    this._hasMotionRule = true;
    this._hooks.motionRule = resolveMiningMotionRule(motionRule);
    this._backgroundUrl = backgroundUrl;
  }

  /** No way leads back into a round that is over. */
  private _takePhase({ state, phase: framePhase }: MiningSnapshotRecord): void {
    if (this._phase !== 'playing') return;
    // The state's phase holds, except when it still says `playing` while the frame around it says
    // ended, in any letter case. Then the frame wins.
    this._phase = state.phase === 'playing' && framePhase?.toLowerCase() === 'ended' ? 'ended' : state.phase;
  }

  private _takeDeadline({ deadlineNs }: { deadlineNs: number }): void {
    // A message without a deadline keeps the known one.
    if (deadlineNs > 0) this._deadlineMs = deadlineNs / 1e6;
  }

  /** A running round always has ores, so a snapshot that lists none has left them out. */
  private _takeOres({ snapshotSeq, state }: MiningSnapshotRecord): void {
    const ores = this._ores;
    // The revision and the counts are taken even if the ore lists are then kept.
    if (state.sceneEpoch > 0) ores.revision = state.sceneEpoch;
    ores.takeCounts(state);
    const listed = state.availableOres.length + state.carriedOres.length;
    // Once the round is over, an empty list is believed and clears the map.
    if (this._phase === 'playing' && listed === 0 && ores.size > 0) {
      this._log.skip('snapshot', 'ore_map_empty_keep', { keep: ores.size, seq: snapshotSeq });
    } else ores.replace(state);
  }

  private _takeHooks({ snapshotSeq, lastEventSeq, state }: MiningSnapshotRecord, elapsedMs: number): void {
    const playing = this._phase === 'playing';
    // A snapshot that doesn't say which events it contains may be older than those applied here.
    const undated = !wireIntKey(lastEventSeq) && this._eventOrder.compare(0) < 0;
    // The callback picks known hooks with a fresh shot and, for an undated snapshot, every one
    // that isn't swinging. It picks none once the round is over.
    this._hooks.takeState(
      state,
      (known) => playing && (isFreshShot(known, elapsedMs) || (undated && known.state !== 'swing')),
    );
    if (state.hooks.length === 0) {
      this._log.skip('snapshot', 'hooks_empty', { seq: snapshotSeq, phase: this._phase });
    }
  }

  private _takeHarvests(lists: MiningState | MiningEndResult): void {
    for (const harvest of this._book.takeLists(lists)) {
      const { memberId, returnedAtNs } = harvest;
      const slot = this._players.indexOf(memberId);
      if (slot === NO_SLOT) continue;
      // The effect bears the time of the return itself, which may lie well before the snapshot
      // that reported it.
      this._fx.push({ type: 'returned', atMs: returnedAtNs / 1e6, slot, memberId, success: true, harvest });
    }
  }
}

/** Whether a server state is one from before the round's start: no time has passed, and no ores are laid out. */
export function isEmptyMiningState(state: MiningState | undefined): boolean {
  // Both signs are needed: a state at 5 s without ores isn't empty in this sense.
  return !state || (state.availableOres.length === 0 && state.elapsedNs === 0);
}
