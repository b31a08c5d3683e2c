import { hostPresent } from '#framework/bridge/hostPresent';
import { program } from '#framework/core/program';
import { RoomMusic } from '#framework/room/sound/RoomMusic';
import { MINING_EVENT, type MiningModel } from '#games/mining/session/model/MiningModel';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';

export const TRACKS = { room: 'mining/audio/bgm_jinhaihu', mine: 'mining/audio/bgm_siwanggu' };

/** The music: one track for the mine and one for all else, silent while the room can't be seen. */
export class MiningBgm {
  static get instance(): MiningBgm {
    return program.getInstance(MiningBgm);
  }

  private readonly _music = new RoomMusic({ name: 'MiningBgm', hostTest: 'usable' });
  private _model: MiningModel | null = null;
  private _isVisible = true;

  initialize(model: MiningModel): void {
    this._model?.targetOff(this);
    this._model = model;
    model.on(MINING_EVENT, this._sync, this);
    void this._music.preload(Object.values(TRACKS));
    this._sync();
  }

  setPlaybackAllowed(isAllowed: boolean): void {
    this._music.setPlaybackAllowed(isAllowed);
  }

  setVisible(isVisible: boolean): void {
    this._isVisible = isVisible;
    this._sync();
  }

  private _sync(): void {
    const model = this._model;
    // The host's player would go on playing in whatever the member sees instead of a room.
    if (!model || !this._isVisible || (model.roomId <= 0 && hostPresent('usable'))) {
      this._music.stop();
      return;
    }
    const isInMine = model.phase === MiningPhase.Digging || model.phase === MiningPhase.LayerResult;
    this._music.setVolumeScale(model.bgmVolume);
    this._music.play(isInMine ? TRACKS.mine : TRACKS.room);
  }
}
