import { firstOf } from '#framework/core/helpers/record';
import { MiningRoomStateApi } from '#games/mining/api/MiningRoomStateApi';
import type { Match } from '#games/mining/flow/Match';
import { dataCenter } from '#games/mining/models';
import { MiningSessionService } from '#games/mining/session/MiningSessionService';
import { isOtherRoom } from '#games/mining/session/state/memberFields';
import { roomStateIn } from '#games/mining/sync/syncFields';

/** Fetches the room state, and hands it to the state machine. */
export class RoomStateFeed {
  private _isVisible = true;
  /** Raised to outdate the answers in flight. */
  private _generation = 0;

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
}
