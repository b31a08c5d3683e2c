/*
 * Plays one track through RoomMusic, which is steered by the permission to play and the server's
 * volume factor. That factor may arrive raw, since it is normalized here.
 */
import { program } from '#framework/core/program';
import { RoomMusic } from '#framework/room/sound/RoomMusic';
import { normalizeAudioVolumeMul } from './normalizeAudioVolumeMul';

/**
 * music.art.ts registers its tune under this same path, so both must change together.
 */
export const RESTAURANT_BGM_PATH = 'restaurant/audio/bgm_haibin';

/** The restaurant's music. */
export class RestaurantBgmService {
  static get instance(): RestaurantBgmService {
    return program.getInstance(RestaurantBgmService);
  }

  private readonly _music = new RoomMusic({ name: 'RestaurantBgm', hostTest: 'inPage' });

  /** From now on it plays whenever it is allowed to. */
  initialize(): void {
    this._music.play(RESTAURANT_BGM_PATH);
  }

  setPlaybackAllowed(isAllowed: boolean): void {
    this._music.setPlaybackAllowed(isAllowed);
  }

  setServerVolumeMul(value: unknown): void {
    this._music.setVolumeScale(normalizeAudioVolumeMul(value));
  }

  dispose(): void {
    this._music.dispose();
  }
}
