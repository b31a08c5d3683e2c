import { hostPicture } from '#apps/host/hostPicture';
import { fishes as pondFishes } from '#apps/host/server/fishing/catalogue';
import { MicCookType } from '#games/restaurant/mic/MicCookType';

const picture = (name: string) => hostPicture(`restaurant/${name}`);

/** Something that a member can own. The ids of all kinds differ, so one bag holds them all. */
export interface Item {
  id: number;
  name: string;
  icon: string;
}

/** How a fish is cut, in the order in which the client numbers it, from 1. */
const MEATS = ['white', 'skin', 'red', 'tri'] as const;

export interface Fish extends Item {
  coin: number;
  /** 0 normal, up to 4 for SSS. */
  rarity: number;
}

/** A fish that guests order. */
export interface TableFish extends Fish {
  meat: (typeof MEATS)[number];
}

const fromThePond = pondFishes.map(
  ({ id, name, icon, coin, level }): Fish => ({
    ...{ id, name, icon, coin },
    rarity: ['', 'A', 'S', 'SS', 'SSS'].indexOf(level),
  }),
);

export const tableFishes: TableFish[] = [
  { id: 11, name: '三文鱼', icon: picture('fish_salmon'), coin: 120, rarity: 0, meat: 'tri' },
  { ...fromThePond[1]!, meat: 'white' },
  { id: 12, name: '金枪鱼', icon: picture('fish_tuna'), coin: 140, rarity: 0, meat: 'red' },
  { ...fromThePond[2]!, meat: 'skin' },
];

export interface RareFish extends Fish {
  /** What each adds, in percent of the order's base amount. */
  percent: number;
  /** How many an order takes, as the client's overlay names it. */
  max: number;
}

export const rareFishes = {
  supreme: {
    id: 21,
    name: '至尊三文鱼',
    icon: picture('fish_supreme'),
    coin: 720,
    rarity: 3,
    percent: 100,
    max: 5,
  },
  rainbow: {
    id: 22,
    name: '七彩三文鱼',
    icon: picture('fish_rainbow'),
    coin: 990,
    rarity: 4,
    percent: 500,
    max: 3,
  },
} satisfies Record<string, RareFish>;

export const fishes: Fish[] = [
  ...tableFishes,
  ...fromThePond.filter(({ id }) => !tableFishes.some((fish) => fish.id === id)),
  ...Object.values(rareFishes),
];

/** What the family shop sells: `pack` of them for `cost` family coins. */
export interface Ware extends Item {
  pack: number;
  cost: number;
}

export interface Plate extends Ware {
  percent: number;
}

export const plates: Plate[] = [
  { id: 101, name: '蓝格盘', icon: picture('plate_grid'), pack: 3, cost: 10, percent: 3 },
  { id: 102, name: '花漾盘', icon: picture('plate_flower'), pack: 3, cost: 10, percent: 3 },
  { id: 103, name: '金边盘', icon: picture('plate_gold'), pack: 3, cost: 40, percent: 10 },
];

/** In the order in which the client numbers them, from 0. */
export const ENDINGS = ['normal', 'burst', 'dark', 'premium'] as const;
export type Ending = (typeof ENDINGS)[number];

export interface Seasoning extends Ware {
  /** One of them is drawn when the order is done. */
  endings: Ending[];
}

const seasoning = (id: number, name: string, icon: string, endings: Ending[]): Seasoning => ({
  ...{ id, name, endings },
  icon: picture(icon),
  pack: 3,
  cost: 20,
});

export const seasonings = [
  seasoning(201, '黄油', 'butter', ['burst', 'burst', 'burst', 'premium', 'normal']),
  seasoning(202, '芥末', 'wasabi', ['premium', 'premium', 'dark', 'dark', 'burst']),
  seasoning(203, '迷迭香', 'rosemary', ['premium', 'premium', 'burst', 'normal', 'dark']),
];

export const COUPON: Ware = { id: 301, name: '差评券', icon: picture('coupon'), pack: 10, cost: 50 };
export const BUG: Ware = { id: 302, name: '虫子', icon: picture('bug_jar'), pack: 5, cost: 50 };

/** By the props bag's `prop_type`, from 1. */
export const PROPS: Ware[][] = [plates, seasonings, [COUPON], [BUG]];
export const wares = PROPS.flat();

const WAYS = {
  [MicCookType.Fry]: { key: 'fry', word: '酥炸' },
  [MicCookType.Pan]: { key: 'pan', word: '香煎' },
  [MicCookType.Boil]: { key: 'boil', word: '水煮' },
  [MicCookType.Steam]: { key: 'steam', word: '清蒸' },
  [MicCookType.Roast]: { key: 'roast', word: '炭烤' },
};

export type CookType = keyof typeof WAYS;
export const COOK_TYPES = Object.keys(WAYS).map(Number) as CookType[];

/** A fish cooked one way: its name, and its pictures as served, raw and in the pot. */
export function dishOf({ name, meat }: TableFish, cookType: CookType) {
  const { key, word } = WAYS[cookType];
  return {
    name: word + name,
    icon: picture(`dish_${meat}_${key}`),
    meat_raw_icon: picture(`meat_${meat}`),
    meat_cooked_icon: picture(`cooked_${meat}_${key}`),
    meat_skin: MEATS.indexOf(meat) + 1,
  };
}
