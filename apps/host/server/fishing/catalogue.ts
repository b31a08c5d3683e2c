/*
 * Holds the fixed data of the fishing game: the fish that can bite, the rods, the pond's themes
 * and the timing bars. The fish are built once, as the module loads, from short rows that leave
 * out whatever can be derived. Picture addresses come from one helper, so the names of fish and
 * gauges have to match the keys of the art recipes.
 */
import { hostPicture } from '#apps/host/hostPicture';
import type { Fields } from '#framework/core/helpers/record';
import {
  DEFAULT_ROD_BONUS_BP,
  NORMAL_FISH_COIN,
  RARE_FISH_COIN,
  type RareLevel,
  silverOf,
} from '#games/fishing/core/mock/matchRules';

const pictureAt = (name: string) => hostPicture(`fishing/${name}`);

export interface Fish {
  /** Also chooses the client's 3D model. */
  id: number;
  name: string;
  /**
   * Empty for an ordinary fish, which brings no silver.
   */
  level: RareLevel | '';
  hp: number;
  coin: number;
  silver: number;
  icon: string;
}

/**
 * The order counts: a row's position gives the fish its id and picture, so the fifth row is fish 5
 * with fish_5. A row put in between renumbers those after it.
 */
const rows: [name: string, level: Fish['level'], hp: number, coin: number][] = [
  ['小丑鱼', '', 5000, NORMAL_FISH_COIN],
  ['樱花鲷', '', 4000, 100],
  ['金带鱼', '', 6000, 150],
  ['红白锦鲤', 'A', 8000, RARE_FISH_COIN],
  ['碧海蓝鳍', 'S', 10_000, 480],
  ['紫霞仙鱼', 'SS', 12_000, 660],
  ['星河幻影', 'SSS', 16_000, 880],
];

export const fishes: Fish[] = rows.map(([name, level, hp, coin], i) => ({
  ...{ name, level, hp, coin },
  id: i + 1,
  silver: silverOf(level),
  icon: pictureAt(`fish_${i + 1}`),
}));

export interface Rod {
  name: string;
  level: number;
  bonusBp: number;
  /** Without pictures, the client shows its own. */
  skin: Fields;
}

const starRod = pictureAt('star_rod');

export const rods = {
  bamboo: { name: '青竹竿', level: 1, bonusBp: DEFAULT_ROD_BONUS_BP, skin: {} },
  star: {
    name: '星辰竿',
    level: 3,
    bonusBp: 1250,
    skin: { rod_texture: starRod, rod_joystick: starRod, rod_spooler: starRod },
  },
} satisfies Record<string, Rod>;

/** As the clients read them. */
export const themes = {
  day: { intimacy_level: 1, bg_name: '西湖', assets: {} },
  dusk: {
    intimacy_level: 5,
    bg_name: '西湖',
    assets: {
      pond_bg: pictureAt('dusk_shore'),
      water: pictureAt('dusk_water'),
      boat: pictureAt('dusk_boat'),
    },
  },
} satisfies Record<string, Fields>;

export const gauge = {
  cast: { id: 1, url: pictureAt('gauge_cast') },
  reel: { id: 2, url: pictureAt('gauge_reel') },
  cast_cursor_speed: 0.8,
  reel_cursor_speed: 0.9,
  reel_press_min_ms: 500,
  reel_resume_delay_ms: 200,
};
