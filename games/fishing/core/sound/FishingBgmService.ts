import { program } from '#framework/core/program';
import { RoomMusic } from '#framework/room/sound/RoomMusic';
import { FISHING_EVENT, type FishingModel } from '#games/fishing/core/FishingModel';

export const DEFAULT_TRACK = 'fishing/audio/bgm_xihu';

/** The pond's music: the theme's track where the server names one, at the server's volume. */
export class FishingBgmService {
  static get instance(): FishingBgmService {
    return program.getInstance(FishingBgmService);
  }

  private readonly _music = new RoomMusic({ name: 'FishingBgm', hostTest: 'inPage' });
  private _model: FishingModel | null = null;

  initialize(model: FishingModel): void {
    this._model?.targetOff(this);
    this._model = model;
    model.on(FISHING_EVENT, () => this._follow(model), this);
    this._follow(model);
  }

  setPlaybackAllowed(isAllowed: boolean): void {
    this._music.setPlaybackAllowed(isAllowed);
  }

  dispose(): void {
    this._model?.targetOff(this);
    this._model = null;
    this._music.dispose();
  }

  private _follow({ bgmVolume, themeAssets }: FishingModel): void {
    this._music.setVolumeScale(bgmVolume);
    this._music.play(DEFAULT_TRACK, themeAssets.bgm);
  }
}
