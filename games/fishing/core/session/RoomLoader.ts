import { FetchedState } from '#framework/core/helpers/FetchedState';
import { clamp } from '#framework/core/helpers/numbers';
import { toNumber } from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';
import { RoomStay } from '#framework/room/RoomStay';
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
const WAITING = { statusText: '等待对局快照', nextRare: false };
/** How long after a failed entry the room is tried again. */
const RETRY_MS = 3000;
/** A host that names no room is asked less and less often. */
const LONGEST_PAUSE_MS = 60_000;
/** A host that was too slow once gets more time, or it would be too slow for ever. */
const RETRY_TIMEOUT_MS = 30_000;

const isLobby = (phase: FishingPhase) => phase === FishingPhase.Idle || phase === FishingPhase.Ready;

/** Whether a countdown or a fight's result should have come between these phases of play. */
function isOccasionMissing(from: FishingPhase, to: FishingPhase): boolean {
  if (!isMatchPlaying(to)) return false;
  if (from === FishingPhase.Reel) return to !== FishingPhase.FishResult;
  return !isMatchPlaying(from) && from !== FishingPhase.Countdown;
}

/** Fetches the room's state into the model: on entering, and where pushes alone can't be trusted. */
export class RoomLoader {
  private readonly _state = new FetchedState<FishingRoomSnapshot>(
    () => this._fetch(),
    (snapshot) => {
      this._servedGame = snapshot.game;
      this._sm.applySnapshot(snapshot);
    },
    { versions: { of: ({ ver }) => toNumber(ver), inModel: () => this._sm.model.ver } },
  );
  private _servedGame: unknown;
  private _verOnEntry = 0;
  /** Whether the next fetch shows no toast when it fails. */
  private _isQuiet = true;
  /** The key for which each occasion was last fetched; a failure isn't tried again. */
  private readonly _probedFor = new Map<Occasion | 'deadline' | 'overdue' | 'silence', string>();
  private _silence: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly _sm: FishingStateMachine) {}

  /** Begins a stay in a room, or outside. Whatever is on its way for the last one counts no more. */
  beginStay(): RoomStay {
    this._state.forget();
    this._verOnEntry = this._sm.model.ver;
    return RoomStay.change();
  }

  /** The server has answered the player, mostly without a version. A room state asked for before may not know of it. */
  noteAnswer(): void {
    this._state.noteNews();
  }

  forgetProbes(): void {
    this._probedFor.clear();
    clearTimeout(this._silence);
  }

  /** Without a state to show, the ready stage is shown until one comes. */
  async load(roomId: number, reason: string): Promise<void> {
    const stay = RoomStay.current;
    if (roomId <= 0) console.warn('[FishingSession] 无效 room_id，跳过 room_state', { reason, roomId });
    else if ((await this._refresh(FISHING_USE_MOCK)) || stay.isOver) return;
    // Else pushes or answers have told how the match stands.
    if (!this._state.isBehind && this._sm.model.ver === this._verOnEntry)
      this._sm.applyPhase(FishingPhase.Ready, WAITING);
    void this.tryAgain();
  }

  /** Asks the host for its room and the server for its state until both have answered. The player hears nothing of it. */
  async tryAgain(): Promise<void> {
    const stay = RoomStay.current;
    let pauseMs = RETRY_MS;
    while (FishingApi.hasNativeBridge() && !isOffline(this._sm.model)) {
      await new Promise((resolve) => setTimeout(resolve, pauseMs));
      if (stay.isOver) return;
      const roomId = await FishingApi.resolveRoomIdFromNative(RETRY_TIMEOUT_MS);
      if (stay.isOver || (await this._refresh())) return;
      pauseMs = roomId > 0 ? RETRY_MS : Math.min(2 * pauseMs, LONGEST_PAUSE_MS);
    }
  }

  /** Fetches silently, once for each key. */
  async probe(occasion: Occasion, key: string): Promise<void> {
    if (!key) return console.warn(`[FishingSession] skip room_state after ${occasion}: 空 key`);
    if (this._isNew(occasion, key)) await this._refresh();
  }

  /** Starts the fetches that the model's present state calls for. */
  probeForModel(): void {
    const { model } = this._sm;
    if (isOffline(model)) return;
    const { phase, roundId } = model;
    if (phase === FishingPhase.FishResult && model.lastResult === 'catch') {
      void this.probe('fish_result', [roundId, model.fishId, model.fishCoinReward].join('|'));
    }
    if (phase === FishingPhase.Countdown) void this.probe('countdown', roundId || 'countdown');
    if (phase === FishingPhase.Settle && model.ended) void this.probe('ended', roundId || 'ended');
    if (isMatchPlaying(phase) && model.gameEndAt <= 0) void this._ensureGameDeadline();
    this._watchForSilence();
  }

  changePhase(from: FishingPhase, to: FishingPhase): void {
    // The same fish may be caught again, and the same match counted down again.
    if (from === FishingPhase.FishResult) this._probedFor.delete('fish_result');
    if (from === FishingPhase.Countdown) this._probedFor.delete('countdown');
    // Its push was lost, and with it the fetch that brings the coins.
    if (isOccasionMissing(from, to) && !isOffline(this._sm.model)) void this._refresh();
  }

  /** After a match's last pushes no others come that could repair their loss, so the game would wait for ever. */
  private _watchForSilence(): void {
    clearTimeout(this._silence);
    const { phase, ver, phaseEndAt } = this._sm.model;
    if (isLobby(phase)) return;
    if (this._probedFor.get('silence') === `${ver}`) return;
    this._silence = setTimeout(async () => {
      const stay = RoomStay.current;
      const isKnown = await this._refresh();
      if (stay.isOver) return;
      if (isKnown) this._probedFor.set('overdue', `${phaseEndAt}`);
      // A match in play must end some time; a settlement may stand for good.
      if (isKnown && phase === FishingPhase.Settle) this._probedFor.set('silence', `${ver}`);
      this._watchForSilence();
    }, this._patienceMs(this._sm.model));
  }

  /** Shorter for a turn with a deadline, until the server has answered: the device's clock may be wrong. */
  private _patienceMs({ phase, phaseEndAt }: FishingModel): number {
    const isAnswered = this._probedFor.get('overdue') === `${phaseEndAt}`;
    if (phaseEndAt <= 0 || phase === FishingPhase.Settle || isAnswered) return SILENCE_MS;
    return clamp(phaseEndAt - serverNow() + OVERDUE_MS, OVERDUE_MS, SILENCE_MS);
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
    if (!(await this._refresh(FISHING_USE_MOCK)) || model.gameEndAt > 0) return;
    console.error(
      '[FishingSession] room_state 的 game.end_deadline_ms 仍为 0，整局倒计时无法启动，请后端按契约在 cast 事件与快照里下发该字段',
      this._servedGame,
    );
  }

  private _isNew(kind: Occasion | 'deadline', key: string): boolean {
    if (this._probedFor.get(kind) === key) return false;
    this._probedFor.set(kind, key);
    return true;
  }

  /** Whether the model has the room's state by then. */
  private async _refresh(isQuiet = true): Promise<boolean> {
    this._isQuiet = isQuiet;
    return (await this._state.refresh()) && !this._state.isBehind;
  }

  private async _fetch(): Promise<FishingRoomSnapshot | null> {
    const stay = RoomStay.current;
    const isQuiet = this._isQuiet;
    this._isQuiet = true;
    this._sm.expectSnapshot();
    const snapshot = await FishingApi.fetchSnapshot(undefined, isQuiet, { shouldAbort: () => stay.isOver });
    // Here, since a state that pushes have overtaken isn't taken.
    if (snapshot) this._sm.applyUnpushed(snapshot);
    return snapshot;
  }
}
