import { hostPresent } from '#framework/bridge/hostPresent';
import type { MiningModel } from '#games/mining/session/model/MiningModel';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';
import { call, refuseRoom, withToast } from './call';
import { MiningAPI } from './MiningAPI';

const dig = withToast(
  call<[roomId: number]>({
    send: 'json',
    path: MiningAPI.DIG,
    refusal: refuseRoom,
    fields: (roomId) => ({ room_id: roomId }),
  }),
);

/** Digs layer by layer, as the game did before it had hooks. Nothing creates it. */
export class MiningPlayController {
  private _model: MiningModel | null = null;
  private _isAsking = false;

  bind(model: MiningModel): void {
    this._model = model;
  }

  unbind(): void {
    this._model = null;
  }

  /** The new depth comes with the server's push; without a host there is none, so it is counted here. */
  async requestDig(): Promise<void> {
    const model = this._model;
    if (!model || this._isAsking) return;
    if (model.phase === MiningPhase.Idle) model.setPhase(MiningPhase.Digging);
    if (!hostPresent()) return model.setDepth(model.depth + 1);
    this._isAsking = true;
    await dig(model.roomId);
    this._isAsking = false;
  }
}
