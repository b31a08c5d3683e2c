/*
 * Hands the server's two volumes on, each to the model and to its player. Either may come in snake
 * or camel case, and one can change without the other.
 */
import { textOf } from '#framework/core/helpers/record';
import { dataCenter } from '#games/restaurant/models';
import { normalizeAudioVolumeMul } from './normalizeAudioVolumeMul';
import { RestaurantBgmService } from './RestaurantBgmService';
import { RestaurantSfx } from './RestaurantSfx';

/** Takes the `audio` record of the center's answer. A volume that it doesn't name stays. */
export function applyRestaurantAudioVolume(audio: unknown): void {
  const { restaurant } = dataCenter();
  const music = textOf(audio, 'bgm_volume', 'bgmVolume');
  const effects = textOf(audio, 'sfx_volume', 'sfxVolume');
  if (music) {
    // The model needs the normalized factor, while the service takes the raw text and normalizes
    // it itself.
    restaurant.bgmVolume = normalizeAudioVolumeMul(music);
    RestaurantBgmService.instance.setServerVolumeMul(music);
  }
  if (effects) {
    restaurant.sfxVolume = normalizeAudioVolumeMul(effects);
    RestaurantSfx.instance.setServerVolumeMul(effects);
  }
}
