import { firstOf } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { MiningRoomStateApi } from '#games/mining/api/MiningRoomStateApi';
import type { Match } from '#games/mining/flow/Match';
import { dataCenter } from '#games/mining/models';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';
import { MiningSessionService } from '#games/mining/session/MiningSessionService';
import { ServerPhase } from '#games/mining/session/model/MiningPhase';
import { isOtherRoom } from '#games/mining/session/state/memberFields';
import { conflicts } from '#games/mining/sync/SyncIdentity';
import { roomStateIn } from '#games/mining/sync/syncFields';

const POLL_SECONDS = 3;
const POLL_TRIES = 3;
/** A match that has said nothing for so long may be over, and nobody will say so again. */
const LONGEST_SILENCE = 10;
const SILENCE_STEP = 5;
/** A game that runs is heard of every second. */
const BROKEN_LINE_SECONDS = 4;

/** Fetches the room state, and polls for it a few times where the push that the match waits for may be lost. */
export class RoomStateFeed {
  private _isVisible = true;
  /** Raised to outdate the answers in flight. */
  private _generation = 0;
  private _stopTicks: (() => void) | undefined;
  private _triesLeft = 0;
  /** The last game whose frames have caused a fetch in this round. */
  private _heardGame = '';
  private _silentSeconds = 0;
  /** The same for a game that is on the screen. */
  private _missedSeconds = 0;

  constructor(private readonly _match: Match) {}

  /** False while the room loads or the page is hidden. Nothing is shown or acted on then. */
  get isVisible(): boolean {
    return this._isVisible;
  }

  setVisible(isVisible: boolean): void {
    this._isVisible = isVisible;
    if (isVisible) return;
    this._generation++;
    MiningRoomStateApi.invalidate();
    this.stopPolling();
  }

  reset(): void {
    this.stopPolling();
    this._heardGame = '';
  }

  async refresh(): Promise<void> {
    const { roomId } = dataCenter().mining;
    if (!this._isVisible || !(roomId > 0)) return;
    const generation = this._generation;
    const isCurrent = this._match.round.thisRound();
    const answer = await MiningRoomStateApi.fetch(roomId);
    if (isCurrent() && generation === this._generation && roomId === dataCenter().mining.roomId)
      this.apply(answer);
  }

  /** Hands the room state in any answer to the state machine. False if it holds none of this room. */
  apply(answer: unknown): boolean {
    const state = roomStateIn(answer);
    if (firstOf(state, 'room_id', 'phase') === undefined && !Array.isArray(state?.players)) return false;
    if (isOtherRoom(firstOf(state, 'room_id'), dataCenter().mining.roomId)) return false;
    const data = firstOf(answer, 'data') ?? answer;
    MiningSessionService.instance.stateMachine.applyRoomState(data, data);
    return true;
  }

  async applyOrRefresh(answer: unknown): Promise<void> {
    if (!this.apply(answer)) await this.refresh();
  }

  /**
   * Frames of a game that the room state has yet to name mean that its push was lost, and that the line works again.
   * The poll may have given up by then, so this fetches once for each game.
   */
  onGameHeard({ phase, sessionId }: { phase: number; sessionId: string }): void {
    const { round } = this._match;
    const { mining } = dataCenter();
    this._silentSeconds = 0;
    this._missedSeconds = 0;
    const isNextGame =
      phase !== mining.roomGamePhase &&
      (round.isAt('idle', 'countdown') ||
        (phase === ServerPhase.mining && round.isAt('stack', 'stackResult')));
    const isNews = isNextGame || conflicts(sessionId, mining.sessionId);
    const game = `${sessionId} ${phase}`;
    if (!isNews || game === this._heardGame || mining.isSessionFinished(sessionId)) return;
    this._heardGame = game;
    void this.refresh();
  }

  /** For as long as the flow lives: fetches now and then while a match is on and no frame of it comes. */
  watchForSilence(): void {
    this._match.room.owner.every(SILENCE_STEP, () => {
      const { round } = this._match;
      const isWaiting = !round.isAt('idle', 'settle') || dataCenter().mining.selfReady;
      this._silentSeconds = isWaiting ? this._silentSeconds + SILENCE_STEP : 0;
      if (this._silentSeconds < LONGEST_SILENCE) return;
      this._silentSeconds = 0;
      void this.refresh();
    });
  }

  /** For as long as the flow lives: says once that the line is broken, since the game on the screen goes on without it. */
  watchLine(): void {
    this._match.room.owner.every(1, () => {
      this._missedSeconds = this._match.round.isAt('stack', 'mining') ? this._missedSeconds + 1 : 0;
      if (this._missedSeconds === BROKEN_LINE_SECONDS) Toast.showOnce('网络异常，请稍后重试');
    });
  }

  /** Changes nothing while a poll runs. */
  startPolling({ atOnce = false } = {}): void {
    if (MINING_LOCAL_MOCK || !this._isVisible || this._stopTicks) return;
    this._triesLeft = POLL_TRIES;
    this._stopTicks = this._match.room.owner.every(POLL_SECONDS, () => this._tick());
    if (atOnce) this._tick();
  }

  stopPolling(): void {
    this._stopTicks?.();
    this._stopTicks = undefined;
  }

  private _tick(): void {
    const isWaiting = this._waitsForServer();
    if (!isWaiting || --this._triesLeft === 0) this.stopPolling();
    if (isWaiting) void this.refresh();
  }

  private _waitsForServer(): boolean {
    const { round, stack, mining, projection } = this._match;
    if (projection.isAwaitingGame || round.isAt('preparing', 'countdown', 'stackResult')) return true;
    return (round.step === 'stack' && !stack.hasTurn) || (round.step === 'mining' && mining.lacksMap);
  }
}
