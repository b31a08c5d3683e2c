import { program } from '#framework/core/program';
import { MiningStateMachine } from './state/MiningStateMachine';

/** The room's session with the host: joins, leaves and changes the room. */
export class MiningSessionService {
  static get instance(): MiningSessionService {
    return program.getInstance(MiningSessionService);
  }

  readonly stateMachine = new MiningStateMachine();

  ensureNativeRoomEventsBound(): void {}

  announceRoomProtocol(): void {}

  async startAfterLaunch(_request: { fetchServer?: boolean } = {}): Promise<void> {}

  markRoomUiReady(): void {}
}
