import { clamp } from '#framework/core/helpers/numbers';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase, isMatchPlaying } from '#games/fishing/core/FishingPhase';
import type { FishingRoomSnapshot } from '#games/fishing/core/FishingRoomSnapshot';
import type { FishingStateMachine } from '#games/fishing/core/FishingStateMachine';
import { FishingApi } from '#games/fishing/core/net/FishingApi';
import { FISHING_USE_MOCK } from '#games/fishing/projectDef';
import { isOffline } from './isOffline';

/** The moments at which pushes alone aren't trusted: they carry neither the balance nor the whole room. */
export type Occasion = 'fish_result' | 'countdown' | 'ended';

/** A match that has said nothing for so long has probably lost its pushes. */
const SILENCE_MS = 20_000;
/** How long after a phase's deadline the next phase may be in coming. */
const OVERDUE_MS = 2000;
const WAITING = { statusText: '等待对局快照' };

const isLobby = (phase: FishingPhase) => phase === FishingPhase.Idle || phase === FishingPhase.Ready;

/** Fetches the room's state into the model. A newer visit to a room makes all answers that are on their way stale. */
export class RoomLoader {
  private _refreshSeq = 0;
  /** The key for which each occasion was last fetched; a failure isn't tried again. */
  private readonly _probedFor = new Map<Occasion | 'deadline' | 'overdue' | 'silence', string>();
  /** The fetches in flight, whose own answers must not start the next. */
  private readonly _applying = new Set<Occasion>();
  private _silence: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly _sm: FishingStateMachine) {}

  /** Begins a visit. The result tells whether it is still the latest. */
  newVisit(): () => boolean {
    this._refreshSeq++;
    return this.thisVisit();
  }

  thisVisit(): () => boolean {
    const seq = this._refreshSeq;
    return () => seq === this._refreshSeq;
  }

  forgetProbes(): void {
    this._probedFor.clear();
    this._applying.clear();
    clearTimeout(this._silence);
  }

  /** Without a state to show, the ready stage is shown. */
  async load(roomId: number, reason: string): Promise<void> {
    const isCurrent = this.thisVisit();
    if (roomId > 0) {
      if ((await this._fetch(roomId, FISHING_USE_MOCK)) || !isCurrent()) return;
      this._sm.applyPhase(FishingPhase.Ready, { ...WAITING, nextRare: false });
    } else {
      console.warn('[FishingSession] 无效 room_id，跳过 room_state', { reason, roomId });
      this._sm.applyPhase(FishingPhase.Ready, WAITING);
    }
  }

  /** Fetches silently, once for each key. */
  async probe(occasion: Occasion, key: string): Promise<void> {
    if (!key) return console.warn(`[FishingSession] skip room_state after ${occasion}: 空 key`);
    if (!this._isNew(occasion, key)) return;
    this._applying.add(occasion);
    try {
      await this._fetch(FishingApi.getRoomId(), true);
    } finally {
      this._applying.delete(occasion);
    }
  }

  /** Starts the fetches that the model's present state calls for. */
  probeForModel(): void {
    const { model } = this._sm;
    if (isOffline(model)) return;
    const { phase, roundId } = model;
    const probe = (occasion: Occasion, key: string) =>
      this._applying.has(occasion) || void this.probe(occasion, key);
    if (phase === FishingPhase.FishResult && model.lastResult === 'catch') {
      probe('fish_result', [roundId, model.fishId, model.fishCoinReward].join('|'));
    }
    if (phase === FishingPhase.Countdown) probe('countdown', roundId || 'countdown');
    if (phase === FishingPhase.Settle && model.ended) probe('ended', roundId || 'ended');
    if (isMatchPlaying(phase) && model.gameEndAt <= 0) void this._ensureGameDeadline();
    this._watchForSilence();
  }

  /** The same fish may be caught again, and the same match counted down again. */
  leavePhase(phase: FishingPhase): void {
    if (phase === FishingPhase.FishResult) this._probedFor.delete('fish_result');
    if (phase === FishingPhase.Countdown) this._probedFor.delete('countdown');
  }

  /** After a match's last pushes no others come that could repair their loss, so the game would wait for ever. */
  private _watchForSilence(): void {
    clearTimeout(this._silence);
    const { phase, ver, phaseEndAt } = this._sm.model;
    if (isLobby(phase)) return;
    if (this._probedFor.get('silence') === `${ver}`) return;
    this._silence = setTimeout(async () => {
      const isCurrent = this.thisVisit();
      const snapshot = await this._fetch(FishingApi.getRoomId(), true);
      if (!isCurrent()) return;
      if (snapshot) this._probedFor.set('overdue', `${phaseEndAt}`);
      // A match in play must end some time; a settlement may stand for good.
      if (snapshot && phase === FishingPhase.Settle) this._probedFor.set('silence', `${ver}`);
      this._watchForSilence();
    }, this._patienceMs(this._sm.model));
  }

  /** Shorter for a turn with a deadline, until the server has answered: the device's clock may be wrong. */
  private _patienceMs({ phase, phaseEndAt }: FishingModel): number {
    const isAnswered = this._probedFor.get('overdue') === `${phaseEndAt}`;
    if (phaseEndAt <= 0 || phase === FishingPhase.Settle || isAnswered) return SILENCE_MS;
    return clamp(phaseEndAt - Date.now() + OVERDUE_MS, OVERDUE_MS, SILENCE_MS);
  }

  private async _ensureGameDeadline(): Promise<void> {
    const { model } = this._sm;
    const { phase, roundId } = model;
    if (!this._isNew('deadline', roundId || '(no-game-id)')) return;
    console.warn(
      '[FishingSession] 局内缺 end_deadline_ms（IM 未下发），补拉 room_state 校准整局倒计时',
      phase,
      roundId,
    );
    const snapshot = await this._fetch(FishingApi.getRoomId(), FISHING_USE_MOCK);
    if (!snapshot || model.gameEndAt > 0) return;
    console.error(
      '[FishingSession] room_state 的 game.end_deadline_ms 仍为 0，整局倒计时无法启动，请后端按契约在 cast 事件与快照里下发该字段',
      snapshot.game,
    );
  }

  private _isNew(kind: Occasion | 'deadline', key: string): boolean {
    if (this._probedFor.get(kind) === key) return false;
    this._probedFor.set(kind, key);
    return true;
  }

  /** The state that was applied; null if there was none, or it came too late. */
  private async _fetch(roomId: number, quiet: boolean): Promise<FishingRoomSnapshot | null> {
    const isCurrent = this.thisVisit();
    const snapshot = await FishingApi.fetchSnapshot(roomId, quiet, { shouldAbort: () => !isCurrent() });
    if (!snapshot || !isCurrent()) return null;
    const { model } = this._sm;
    const newest = model.ver;
    this._sm.applySnapshot(snapshot);
    // A push had overtaken this state, which has now undone it. In a lobby the next push may never come.
    if (model.ver < newest && isLobby(model.phase)) void this._fetch(roomId, true);
    return snapshot;
  }
}
