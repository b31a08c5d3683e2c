import { expect, test } from 'vitest';
import { collectArt } from '#art/build/collectArt';
import { DEFAULT_TRACK } from '#games/fishing/core/sound/FishingBgmService';
import { FISHING_SFX_PATHS } from '#games/fishing/core/sound/FishingSfxService';
import { AudioID } from '#games/garden/AudioID';
import { TRACKS } from '#games/mining/sound/MiningBgm';
import { MINING_SFX_PATHS } from '#games/mining/sound/MiningSfx';
import { RESTAURANT_BGM_PATH } from '#games/restaurant/sound/RestaurantBgmService';
import { RESTAURANT_SFX_IDS, sfxPath } from '#games/restaurant/sound/RestaurantSfx';

const gardenCode = Object.values(
  import.meta.glob<string>(['/{games,apps}/garden/**/*.ts', '!**/*.test.ts'], {
    eager: true,
    query: '?raw',
    import: 'default',
  }),
).join('\n');

const ASKED_FOR = {
  // Most of its ids are an earlier game's, so only those count that the code names.
  garden: Object.entries(AudioID)
    .filter(([name]) => gardenCode.includes(`AudioID.${name}`))
    .map(([, id]) => `audio/${id}`),
  restaurant: [RESTAURANT_BGM_PATH, ...RESTAURANT_SFX_IDS.map(sfxPath)],
  mining: [...Object.values(TRACKS), ...MINING_SFX_PATHS],
  fishing: [DEFAULT_TRACK, ...FISHING_SFX_PATHS],
};

// A missing sound is only a line in the log, and nobody listens to a test.
test.each(Object.entries(ASKED_FOR))(
  '%s: every sound that it asks for exists and can be heard',
  (game, paths) => {
    const { sounds } = collectArt(game);
    const isAudible = (path: string) => sounds[path]?.().some((sample) => Math.abs(sample) > 0.05);
    expect(paths).not.toEqual([]);
    expect(paths.filter((path) => !isAudible(path))).toEqual([]);
  },
);
