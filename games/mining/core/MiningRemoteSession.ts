import {
  angleOf,
  directionOf,
  FIELD_WIDTH,
  hookReturnSpeed,
  type MotionRule,
  type Point,
  resolveMiningMotionRule,
} from '#games/mining/match/MiningMath';
import {
  hookSwingAngle,
  type MiningHookView,
  type MiningRemoteHook,
  movingHookView,
  ropeBetween,
  SWING_ANCHORS,
  swingingHookView,
} from './MiningHookMotion';
import {
  type HookFired,
  type HookReturned,
  type MapRefreshed,
  type MiningEndResult,
  type MiningHarvest,
  MiningHook,
  type MiningOre,
  type MiningState,
  type OreCaught,
  type PersonalTotal,
} from './MiningMessages';
import { MiningOreMap } from './MiningOreMap';
import type { MiningEndedRecord, MiningEventRecord, MiningSnapshotRecord } from './MiningRealtimeCodec';
import { RemoteSession } from './RemoteSession';
import { ServerClock } from './ServerClock';
import { WireOrder, wireIntKey } from './WireOrder';

/** How long a shot is shown that the server hasn't confirmed. */
const PREDICTION_MS = 2000;

const ORIGIN: Point = { x: 0, y: 0 };
const NO_HOOK = MiningHook.read(undefined);

export interface MiningRemoteSessionOptions {
  sessionId?: string;
  /** The member ids of slot 0 and slot 1. */
  players?: readonly [string, string];
  selfMemberId?: string;
  spectator?: boolean;
  /** Sends a shot at the ore map of that revision; false when it didn't go out. */
  uplink?: { fire(mapRevision: number): boolean };
  clock?: () => number;
}

export type MiningRoundPhase = MiningState['phase'];

interface OreCounts {
  refreshCount: number;
  basicAvailableCount: number;
  generatedChestCount: number;
  capturedChestCount: number;
}

export interface MiningRoundView extends OreCounts {
  motionRule: MotionRule;
  backgroundUrl: string;
  phase: MiningRoundPhase;
  elapsedMs: number;
  /** In elapsed time; 0 when not known. */
  deadlineMs: number;
  remainingMs: number;
  /** 0 while there is no ore map. */
  mapRevision: number;
  ores: MiningOre[];
  carriedOres: MiningOre[];
  hooks: MiningHookView[];
  totals: PersonalTotal[];
  myCoin: number;
  mySilver: number;
  myCount: number;
  myHookIdle: boolean;
  controllable: boolean;
}

/** Something that happened once, for the board to show. */
export type MiningRoundFx = { atMs: number } & (
  | { type: 'caught'; slot: number; memberId: string; oreId: string; captureId: string; position: Point }
  | { type: 'returned'; slot: number; memberId: string; success: boolean; harvest?: MiningHarvest }
  | { type: 'refreshed'; added: number; removed: number; mapRevision: number }
  | { type: 'ended' }
);

export interface MiningRoundSettlement {
  players: string[];
  harvests: MiningHarvest[];
  totals: PersonalTotal[];
  ores: MiningOre[];
}

/**
 * The client's mirror of a round that the server plays. Between the server's messages it moves the hooks on
 * by itself, and it shows the local player's shot at once.
 */
export class MiningRemoteSession extends RemoteSession<MiningRoundView> {
  readonly sessionId: string;
  readonly spectator: boolean;
  private readonly _players: readonly string[];
  private readonly _selfMemberId: string;
  private readonly _uplink: MiningRemoteSessionOptions['uplink'];

  private _phase: MiningRoundPhase = 'playing';
  private _result: MiningEndResult | undefined;
  private _deadlineMs = 0;
  private _mapRevision = 0;
  private _backgroundUrl = '';
  private _motionRule = resolveMiningMotionRule(undefined);
  private _hasMotionRule = false;
  private _counts: OreCounts = {
    refreshCount: 0,
    basicAvailableCount: 0,
    generatedChestCount: 0,
    capturedChestCount: 0,
  };

  private readonly _ores = new MiningOreMap();
  /** By slot, as the totals. */
  private _hooks: (MiningRemoteHook | undefined)[] = [];
  private readonly _totals: PersonalTotal[];
  private _harvests: MiningHarvest[] = [];

  private _fx: MiningRoundFx[] = [];
  private readonly _harvestFxKeys = new Set<string>();
  /** Whether a snapshot has said which harvests are old news. */
  private _hasHarvestBaseline = false;

  private readonly _eventOrder = new WireOrder();
  private readonly _snapshotOrder = new WireOrder();
  private _lastStateElapsedNs = 0;
  private _awaitingPageSnapshot = false;
  private _presentationRevision = 0;
  private readonly _anchorWarned = new Set<number>();

  constructor(options: MiningRemoteSessionOptions) {
    // Once it runs, the time only moves forward, so that no hook is seen to jump back.
    const clock = new ServerClock(options.clock ?? (() => performance.now()), (server, estimate, synced) =>
      synced ? Math.max(server, estimate) : server,
    );
    super('MiningRemote', clock);
    this.sessionId = options.sessionId ?? '';
    this.spectator = options.spectator ?? false;
    this._players = options.players ?? ['', ''];
    this._selfMemberId = options.selfMemberId ?? '';
    this._uplink = options.uplink;
    this._totals = this._players.map((memberId) => ({ memberId, coin: 0, silver: 0, count: 0 }));
  }

  get phase(): MiningRoundPhase {
    return this._phase;
  }

  get result(): MiningEndResult | undefined {
    return this._result;
  }

  /** -1 for someone who doesn't play. */
  get mySlot(): number {
    return this._selfMemberId ? this._players.indexOf(this._selfMemberId) : -1;
  }

  get controllable(): boolean {
    return !this._awaitingPageSnapshot && !this.spectator && this.mySlot >= 0 && this._phase === 'playing';
  }

  get myHookIdle(): boolean {
    return this.controllable && this._hooks[this.mySlot]?.state === 'swing';
  }

  get recoveringPage(): boolean {
    return this._awaitingPageSnapshot;
  }

  /** Changes when the round jumps in a way that views must not animate. */
  get presentationRevision(): number {
    return this._presentationRevision;
  }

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
        this.applySnapshot(message.snapshot, nowMs);
        break;
      default:
        this._skip('message', 'unknown_type', { type: (message as MiningEventRecord).messageType });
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
    if (!snapshot) return this._skip('snapshot', 'empty');
    if (!this._isCurrent(snapshot, restorePage)) return false;

    const { state } = snapshot;
    this._snapshotOrder.take(snapshot.snapshotSeq);
    if (state.elapsedNs > this._lastStateElapsedNs) this._lastStateElapsedNs = state.elapsedNs;
    if (!this._hasMotionRule && state.sceneEpoch > 0) {
      this._hasMotionRule = true;
      this._motionRule = resolveMiningMotionRule(state.motionRule);
      this._backgroundUrl = state.backgroundUrl;
    }
    if (restorePage && Number.isFinite(state.elapsedNs)) {
      this._clock.restart(nowMs, state.elapsedNs / 1e6);
      this._endPageRecovery();
    } else this._clock.sync(nowMs, state.elapsedNs);

    if (this._phase === 'playing') {
      const frameEnded = snapshot.phase?.toLowerCase() === 'ended';
      this._phase = state.phase === 'playing' && frameEnded ? 'ended' : state.phase;
    }
    if (state.deadlineNs > 0) this._deadlineMs = state.deadlineNs / 1e6;
    if (state.sceneEpoch > 0) this._mapRevision = state.sceneEpoch;
    this._takeCounts(state);
    this._takeOres(snapshot);
    this._takeHooks(snapshot, this._clock.elapsedMs(nowMs));
    for (const total of state.personalTotals) this._takeTotal(total);
    this._takeHarvests(state.harvests);
    this._hasHarvestBaseline = true;
    this._eventOrder.take(snapshot.lastEventSeq);
    this._emit();
    return true;
  }

  applyHookFired(fired: HookFired, nowMs = this._clock.now()): void {
    const atNs = fired.effectiveElapsedNs;
    if (!this._acceptEvent(fired.eventSeq, atNs, nowMs)) return;
    const { memberId, anchor, direction, speed } = fired;
    const slot = this._slotOf(memberId, anchor);
    if (slot === -1) {
      this._skip('hook_fired', 'unknown_member', { memberId });
      return;
    }

    const angle = angleOf(direction.x, direction.y);
    const shot = {
      ...NO_HOOK,
      memberId,
      anchor,
      position: anchor,
      state: 'extend',
      angle,
      direction,
    } as const;
    this._ingestHook(fired.hook ?? shot, atNs);
    const hook = this._hooks[slot];
    if (hook && speed > 0 && !(fired.hook && fired.hook.speed > 0)) hook.speed = speed;
    this._emit();
  }

  applyOreCaught(caught: OreCaught, nowMs = this._clock.now()): void {
    const atNs = caught.contactElapsedNs;
    if (!this._acceptEvent(caught.eventSeq, atNs, nowMs)) return;
    const { memberId, oreId, captureId, position, retractSpeed } = caught;
    const slot = this._slotOf(memberId, position);
    this._ores.carry(oreId, memberId);
    this._ingestHook(
      {
        ...(caught.hook ?? this._hookAt(slot, memberId, position)),
        ...(retractSpeed > 0 ? { speed: retractSpeed } : {}),
        state: 'retract',
        position,
        targetOreId: oreId,
        captureId,
      },
      atNs,
    );
    if (slot !== -1) {
      this._fx.push({ type: 'caught', atMs: atNs / 1e6, slot, memberId, oreId, captureId, position });
    }
    this._emit();
  }

  applyHookReturned(returned: HookReturned, nowMs = this._clock.now()): void {
    const atNs = returned.returnedAtNs;
    if (!this._acceptEvent(returned.eventSeq, atNs, nowMs)) return;
    if (returned.deadlineNs > 0) this._deadlineMs = returned.deadlineNs / 1e6;
    const { memberId, success, total } = returned;
    const slot = this._slotOf(memberId, returned.hook?.anchor ?? ORIGIN);
    const harvest = success ? returned.harvest : undefined;
    const isNew = harvest !== undefined && this._storeHarvest(harvest);

    const known = this._totals[slot];
    if (total) this._takeTotal(total);
    else if (isNew && known) {
      this._totals[slot] = {
        memberId: known.memberId,
        coin: known.coin + harvest.coin,
        silver: known.silver + harvest.silver,
        count: known.count + 1,
      };
    }

    const hook = this._hooks[slot];
    if (returned.hook) this._ingestHook(returned.hook, atNs);
    else if (hook) bringHome(hook);

    if (slot !== -1 && (!harvest || this._markHarvest(harvest))) {
      this._fx.push({ type: 'returned', atMs: atNs / 1e6, slot, memberId, success, harvest });
    }
    this._emit();
  }

  applyMapRefreshed(refreshed: MapRefreshed, nowMs = this._clock.now()): void {
    const atNs = refreshed.effectiveElapsedNs;
    if (!this._acceptEvent(refreshed.eventSeq, atNs, nowMs)) return;
    const current = this._mapRevision;
    const revision = refreshed.mapRevision > 0 ? refreshed.mapRevision : current + 1;
    if (current > 0 && revision <= current) {
      this._skip('map_refreshed', 'revision_stale', { revision, current });
      return;
    }

    const removed = this._ores.clearBefore(revision, refreshed.removedOreIds);
    this._ores.add(refreshed.addedOres);
    this._mapRevision = revision;
    this._takeCounts(refreshed);
    const added = refreshed.addedOres.length;
    this._fx.push({ type: 'refreshed', atMs: atNs / 1e6, added, removed, mapRevision: revision });
    this._emit();
  }

  applyEnded({ eventSeq, result }: MiningEndedRecord['miningEnded'], nowMs = this._clock.now()): void {
    const atNs = result.finishedElapsedNs;
    if (!this._acceptEvent(eventSeq, atNs, nowMs)) return;
    this._phase = 'ended';
    this._result = result;
    if (this._awaitingPageSnapshot) this._endPageRecovery();
    if (result.deadlineNs > 0) this._deadlineMs = result.deadlineNs / 1e6;
    for (const total of result.personalTotals) this._takeTotal(total);
    this._takeHarvests(result.harvests);
    this._fx.push({ type: 'ended', atMs: atNs / 1e6 });
    this._emit();
  }

  /** Shoots the player's own hook and shows it at once. */
  fire(nowMs = this._clock.now()): boolean {
    const hook = this._hooks[this.mySlot];
    if (this._disposed || !hook || !this.myHookIdle) return false;
    if (this._mapRevision <= 0) {
      return this._skip('fire', 'map_revision_missing', { sessionId: this.sessionId });
    }
    if (!this._uplink?.fire(this._mapRevision)) return false;

    const elapsedMs = this._clock.elapsedMs(nowMs);
    const angle = this._swingAngleOf(hook, elapsedMs);
    this._hooks[hook.slot] = {
      ...hook,
      state: 'extend',
      angle,
      direction: directionOf(angle),
      speed: this._motionRule.extendSpeed,
      targetOreId: '',
      captureId: '',
      segmentEndsNs: 0,
      position: hook.anchor,
      positionElapsedNs: elapsedMs * 1e6,
      predictedAtElapsedMs: elapsedMs,
    };
    this._emit();
    return true;
  }

  /** Takes back the player's shot, unless the server has confirmed it. */
  cancelPredictedFire(): void {
    const hook = this._hooks[this.mySlot];
    if (hook?.predictedAtElapsedMs !== undefined) bringHome(hook);
  }

  /** The page was away, or frames were lost: the round is not shown until a snapshot restores it. */
  beginPageRecovery(): void {
    if (this._disposed || this._phase !== 'playing') return;
    this._awaitingPageSnapshot = true;
    this.cancelPredictedFire();
    this._fx = [];
    this._hasHarvestBaseline = false;
  }

  sample(nowMs = this._clock.now()): MiningRoundView {
    const elapsedMs = this._clock.elapsedMs(nowMs);
    const hooks = this._hooks.flatMap((hook) => (hook ? [this._viewHook(hook, elapsedMs)] : []));
    const mine = this._totals[this.mySlot];
    return {
      ...this._counts,
      motionRule: { ...this._motionRule },
      backgroundUrl: this._backgroundUrl,
      phase: this._phase,
      elapsedMs,
      deadlineMs: this._deadlineMs,
      remainingMs: Math.max(0, this._deadlineMs - elapsedMs),
      mapRevision: this._mapRevision,
      ores: [...this._ores.available.values()],
      carriedOres: [...this._ores.carried.values()],
      hooks,
      totals: [...this._totals],
      myCoin: mine?.coin ?? 0,
      mySilver: mine?.silver ?? 0,
      myCount: mine?.count ?? 0,
      myHookIdle: this.myHookIdle,
      controllable: this.controllable,
    };
  }

  /** What has happened since the last call. */
  takeFx(): MiningRoundFx[] {
    const fx = this._fx;
    this._fx = [];
    return fx;
  }

  settlement(): MiningRoundSettlement {
    return {
      players: [...this._players],
      harvests: [...(this._result?.harvests ?? this._harvests)],
      totals: [...(this._result?.personalTotals ?? this._totals)],
      ores: [...this._ores.seen.values()],
    };
  }

  setClock(now: () => number): void {
    this._clock.setClock(now);
  }

  serverClock() {
    return {
      elapsedMs: (localMs: number) => this._clock.elapsedMs(localMs),
      deadlineMs: () => this._deadlineMs || null,
    };
  }

  peek() {
    return {
      sessionId: this.sessionId,
      phase: this._phase,
      ores: this._ores.size,
      hooks: this._hooks.filter(Boolean).length,
      mapRevision: this._mapRevision,
      listeners: this._listeners.size,
      disposed: this._disposed,
    };
  }

  private _emit(): void {
    if (this._listeners.size === 0) return;
    const view = this.sample();
    for (const listener of [...this._listeners]) {
      try {
        listener(view);
      } catch (error) {
        console.error('[MiningRemote] listener error', error);
      }
    }
  }

  private _acceptEvent(seq: number, atNs: number, nowMs: number): boolean {
    const { last } = this._eventOrder;
    if (!this._eventOrder.take(seq)) return this._skip('event', 'seq_stale', { seq, last });
    if (atNs > this._lastStateElapsedNs) this._lastStateElapsedNs = atNs;
    this._clock.sync(nowMs, atNs);
    return true;
  }

  private _isCurrent(snapshot: MiningSnapshotRecord, restorePage: boolean): boolean {
    const { snapshotSeq: seq, lastEventSeq: baseline } = snapshot;
    const { elapsedNs } = snapshot.state;
    const order = this._snapshotOrder.compare(seq);
    if (order < 0 || (order === 0 && !restorePage)) {
      return this._skip('snapshot', 'seq_stale', { seq, last: this._snapshotOrder.last });
    }
    const earlier = elapsedNs > 0 && elapsedNs < this._lastStateElapsedNs;
    if (earlier || this._eventOrder.compare(baseline) < 0) {
      return this._skip('snapshot', 'behind_applied_state', { seq, baseline, elapsedNs });
    }
    return true;
  }

  private _endPageRecovery(): void {
    this._awaitingPageSnapshot = false;
    this._presentationRevision++;
  }

  /** -1 for anyone but the players. Without a member id the place decides. */
  private _slotOf(memberId: string, place: Point): number {
    if (memberId) return this._players.indexOf(memberId);
    return place.x >= FIELD_WIDTH / 2 ? 1 : 0;
  }

  private _takeCounts(counts: OreCounts): void {
    const { refreshCount, basicAvailableCount, generatedChestCount, capturedChestCount } = counts;
    this._counts = { refreshCount, basicAvailableCount, generatedChestCount, capturedChestCount };
  }

  private _takeTotal(total: PersonalTotal): void {
    const slot = this._slotOf(total.memberId, ORIGIN);
    if (slot !== -1) this._totals[slot] = total;
  }

  private _takeOres({ snapshotSeq, state }: MiningSnapshotRecord): void {
    const listed = state.availableOres.length + state.carriedOres.length;
    if (this._phase === 'playing' && listed === 0 && this._ores.size > 0) {
      this._skip('snapshot', 'ore_map_empty_keep', { keep: this._ores.size, seq: snapshotSeq });
    } else this._ores.replace(state.availableOres, state.carriedOres);
  }

  private _takeHooks({ snapshotSeq, lastEventSeq, state }: MiningSnapshotRecord, elapsedMs: number): void {
    // It may have been taken before the last events if it doesn't say which ones it contains.
    const undated = !wireIntKey(lastEventSeq) && this._eventOrder.compare(0) < 0;
    const periodNs = this._motionRule.swingPeriodMs * 1e6;
    const old = this._hooks;
    this._hooks = [];
    for (const hook of state.hooks) {
      const slot = this._slotOf(hook.memberId, hook.anchor);
      const known = old[slot];
      const samePhase = known && Math.abs((hook.swingStartedNs - known.swingStartedNs) % periodNs) < 1;
      const shotAtMs = known?.predictedAtElapsedMs ?? Number.NEGATIVE_INFINITY;
      const inFlight = elapsedMs - shotAtMs <= PREDICTION_MS || (undated && known?.state !== 'swing');
      // The server may not have seen a shot yet that is under way here.
      const keep = this._phase === 'playing' && hook.state === 'swing' && samePhase && inFlight;
      if (keep) this._hooks[slot] = known;
      else this._ingestHook(hook, state.elapsedNs);
    }
    for (const hook of this._hooks) {
      if (hook?.state === 'retract' && hook.targetOreId) this._ores.carry(hook.targetOreId, hook.memberId);
    }
    if (state.hooks.length === 0) {
      this._skip('snapshot', 'hooks_empty', { seq: snapshotSeq, phase: this._phase });
    }
  }

  /** Takes over a hook as the server had it at that time. */
  private _ingestHook(hook: MiningHook, atNs: number): void {
    const { memberId, state } = hook;
    const slot = this._slotOf(memberId, hook.anchor);
    if (slot === -1) {
      this._skip('hook', 'unknown_member', { memberId });
      return;
    }

    const old = this._hooks[slot];
    const anchor = isFinitePoint(hook.anchor) ? hook.anchor : SWING_ANCHORS[slot]!;
    const position = isFinitePoint(hook.position) ? hook.position : anchor;
    const aim = directionOf(Number.isFinite(hook.angle) ? hook.angle : 0);
    const { direction } =
      state === 'retract' ? ropeBetween(anchor, position, aim) : ropeBetween(ORIGIN, hook.direction, aim);

    const cargo = this._ores.cargoOf(memberId, hook.targetOreId);
    let { targetOreId, captureId } = hook;
    if (state === 'retract') {
      targetOreId ||= cargo?.oreId ?? (old?.state === 'retract' ? old.targetOreId : '');
      captureId ||= old?.targetOreId === targetOreId ? old.captureId : '';
    }
    const usualSpeed =
      state === 'extend' ? this._motionRule.extendSpeed : hookReturnSpeed(cargo?.weight ?? 0);
    this._hooks[slot] = {
      memberId,
      slot,
      anchor,
      state,
      angle: Number.isFinite(hook.angle) ? hook.angle : angleOf(direction.x, direction.y),
      direction,
      speed: hook.speed > 0 ? hook.speed : usualSpeed,
      targetOreId,
      captureId,
      swingStartedNs: hook.swingStartedNs,
      segmentEndsNs: hook.segmentEndsNs,
      position,
      positionElapsedNs: atNs || hook.segmentStartedNs,
    };
  }

  /** The hook of a catch that came without one. */
  private _hookAt(slot: number, memberId: string, position: Point): MiningHook {
    const old = this._hooks[slot];
    const anchor = old?.anchor ?? SWING_ANCHORS[slot] ?? ORIGIN;
    const angle = angleOf(position.x - anchor.x, position.y - anchor.y);
    return { ...NO_HOOK, memberId, anchor, angle, swingStartedNs: old?.swingStartedNs ?? 0 };
  }

  private _viewHook(hook: MiningRemoteHook, elapsedMs: number): MiningHookView {
    if (elapsedMs - (hook.predictedAtElapsedMs ?? elapsedMs) > PREDICTION_MS) bringHome(hook);
    return hook.state === 'swing'
      ? swingingHookView(hook, this._swingAngleOf(hook, elapsedMs))
      : movingHookView(hook, elapsedMs);
  }

  private _swingAngleOf({ slot, swingStartedNs }: MiningRemoteHook, elapsedMs: number): number {
    const elapsedNs = elapsedMs * 1e6;
    const ahead = swingStartedNs > elapsedNs + 1e6;
    if (ahead && !this._anchorWarned.has(slot)) {
      this._anchorWarned.add(slot);
      this._skip('hook', 'swing_anchor_ahead', { slot, startedNs: swingStartedNs, elapsedNs });
    }
    return hookSwingAngle(slot, elapsedMs, ahead ? 0 : swingStartedNs, this._motionRule.swingPeriodMs);
  }

  /** Takes over the server's list, and announces those whose return was missed. */
  private _takeHarvests(harvests: MiningHarvest[]): void {
    for (const harvest of harvests) {
      const { memberId, returnedAtNs } = harvest;
      const slot = this._players.indexOf(memberId);
      if (this._markHarvest(harvest) && this._hasHarvestBaseline && slot !== -1) {
        this._fx.push({ type: 'returned', atMs: returnedAtNs / 1e6, slot, memberId, success: true, harvest });
      }
    }
    if (harvests.length > 0) this._harvests = [...harvests];
  }

  private _storeHarvest(harvest: MiningHarvest): boolean {
    this._ores.collect(harvest.oreId);
    const key = harvestKey(harvest);
    if (this._harvests.some((stored) => harvestKey(stored) === key)) return false;
    this._harvests.push(harvest);
    return true;
  }

  /** False when the harvest was announced before. */
  private _markHarvest(harvest: MiningHarvest): boolean {
    const key = harvestKey(harvest);
    if (!key || this._harvestFxKeys.has(key)) return false;
    this._harvestFxKeys.add(key);
    return true;
  }
}

/** Whether a server state says nothing yet. */
export function isEmptyMiningState(state: MiningState | undefined): boolean {
  return !state || (state.availableOres.length === 0 && state.elapsedNs === 0);
}

function harvestKey(harvest: MiningHarvest): string {
  return harvest.captureId || harvest.oreId;
}

/** The hook swings again, in the swing's old phase. */
function bringHome(hook: MiningRemoteHook): void {
  hook.state = 'swing';
  hook.speed = 0;
  hook.targetOreId = '';
  hook.captureId = '';
  hook.position = hook.anchor;
  hook.predictedAtElapsedMs = undefined;
}

function isFinitePoint({ x, y }: Point): boolean {
  return Number.isFinite(x) && Number.isFinite(y);
}
