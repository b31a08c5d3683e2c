import { MiningRelationApi } from '#games/mining/api/MiningRelationApi';
import { dataCenter } from '#games/mining/models';
import type { MicSeatView } from '#games/mining/room/mic/seat/MicSeatView';
import { ownUid } from '#games/mining/room/ownUid';

/** Asks the server how the own member stands to each seated one, for the seats' relation buttons. */
export class RelationButtons {
  private _key = '';

  /** Asks anew only when members, their relations or the stage have changed. */
  resolve(seats: readonly MicSeatView[], skipsPlayers: boolean): void {
    const { mic, mining } = dataCenter();
    const { roomId } = mining;
    const oneId = ownUid();
    const otherIds = seats.map(({ micNum }) => mic.occupantAt(micNum)?.encId ?? '');
    const key = JSON.stringify([roomId, oneId, otherIds, mic.relationRevision, skipsPlayers]);
    if (key === this._key) return;
    this._key = key;
    seats.forEach(async (seat, index) => {
      const otherId = otherIds[index];
      seat.setRelationAction(null);
      if (!oneId || !otherId || otherId === oneId || (seat.big && skipsPlayers)) return;
      const action = await MiningRelationApi.resolveAction({ roomId, oneId, otherId });
      if (seat.isValid && key === this._key) seat.setRelationAction(action);
    });
  }
}
