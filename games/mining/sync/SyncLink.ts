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

// WIRE(MiningBridge, MiningRoomStateApi, MiningSfx, MiningModel): the running game's link
export const roomLink: SyncLink = {
  roomId: () => -1,
  selfMemberId: () => '',
  sendInput: () => false,
  fetchRoomState: async () => undefined,
  invalidateRoomState() {},
  setVolumeScale() {},
};
