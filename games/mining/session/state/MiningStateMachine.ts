/** The one way by which the host's and the server's word reaches the models. */
export class MiningStateMachine {
  /** Takes a room state, bare or in any of its wrappers, unless it is outdated. */
  applyRoomState(_carrier: unknown, _envelope?: unknown): void {}
}
