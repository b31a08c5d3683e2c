import { MiningRoomStateApi } from '#games/mining/api/MiningRoomStateApi';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { dataCenter } from '#games/mining/models';
import { MiningSfx } from '#games/mining/sound/MiningSfx';

/** All that a sync needs of the room, the host and the server. */
export interface SyncLink {
  /** Not above 0 outside a room. */
  roomId(): number;
  selfMemberId(): string;
  /** False when the input didn't go out. */
  sendInput(routeGameId: number, logicId: number, input: Uint8Array): boolean;
  fetchRoomState(roomId: number): Promise<unknown>;
  /** Makes the next fetch a request of its own, whatever is in flight. */
  invalidateRoomState(): void;
  setVolumeScale(scale: number): void;
}

/** The running game's link. */
export const roomLink: SyncLink = {
  roomId: () => dataCenter().mining.roomId,
  selfMemberId: () => dataCenter().mining.selfMemberId,
  sendInput: (routeGameId, logicId, input) => MiningBridge.sendRealtimeInput(routeGameId, logicId, input),
  fetchRoomState: (roomId) => MiningRoomStateApi.fetch(roomId),
  invalidateRoomState: () => MiningRoomStateApi.invalidate(),
  setVolumeScale: (scale) => MiningSfx.instance.setVolumeScale(scale),
};
