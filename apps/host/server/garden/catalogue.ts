/** What there is in a garden, and the numbers that set its pace. */

export type Grade = 'low' | 'mid' | 'high';

export interface Flower {
  id: number;
  name: string;
  picture: string;
  bagPicture: string;
  /** Level from which its seed can be made, and the fragments that takes; the first one needs none. */
  unlockLevel: number;
  grade: Grade;
  fragments: number;
  /** Seconds until ripe at the quick pace. */
  growSec: number;
  /** Flowers for the owner, and as many again for each visitor who comes by. */
  harvest: number;
  forVisitors: number;
  price: number;
  exp: number;
  description: string;
}

const flower = (
  id: number,
  [name, resource]: [string, string],
  unlockLevel: number,
  [grade, fragments]: [Grade, number],
  growSec: number,
  [harvest, forVisitors]: [number, number],
  price: number,
  exp: number,
  description: string,
): Flower => ({
  id,
  name,
  picture: `/pictures/garden/daduzaru/flowers/${resource}.png`,
  bagPicture: `/pictures/garden/daduzaru/warehouse/garden_warehouse_flower_${resource}.png`,
  unlockLevel,
  grade,
  fragments,
  growSec,
  harvest,
  forVisitors,
  price,
  exp,
  description,
});

export const flowers: Flower[] = [
  flower(1001, ['郁金香', 'tulip'], 1, ['low', 0], 20, [3, 1], 8, 10, '春天的第一抹颜色，种下就会笑。'),
  flower(1002, ['红玫瑰', 'red_rose'], 1, ['low', 3], 28, [3, 1], 13, 14, '热烈又骄傲，别忘了它有刺。'),
  flower(1003, ['粉玫瑰', 'pink_rose'], 2, ['low', 5], 34, [3, 1], 17, 18, '像傍晚的云，软软的。'),
  flower(1004, ['白百合', 'white_lily'], 3, ['low', 8], 42, [4, 1], 16, 24, '安静地开，满园都是香气。'),
  flower(1005, ['金盏花', 'calendula'], 4, ['mid', 4], 48, [4, 1], 20, 29, '把太阳掰成小块，种在土里。'),
  flower(1006, ['薰衣草', 'lavender'], 6, ['mid', 6], 58, [4, 2], 26, 36, '闻一闻，今晚好梦。'),
  flower(1007, ['铃兰', 'lily_of_the_valley'], 8, ['mid', 9], 66, [5, 2], 24, 43, '风一吹，就听见铃声。'),
  flower(1008, ['向日葵', 'sunflower'], 10, ['high', 5], 78, [5, 2], 31, 52, '它总知道光在哪里。'),
  flower(1009, ['鸢尾', 'iris'], 12, ['high', 8], 90, [6, 2], 33, 62, '蓝紫色的蝴蝶停在枝头。'),
];

export const flowerOf = (id: unknown) => flowers.find((flower) => flower.id === id);
export const flowerPicture = (id: number) => flowerOf(id)?.picture;

/** How much slower flowers grow when times are real: minutes for seconds. */
export const REAL_PACE = 60;

/** Experience at which a level begins. */
export const expAtLevel = (level: number) => 30 * level * (level - 1) + 4 * (level - 1) ** 3;
export const MAX_LEVEL = 40;

/** The level and coins that each of the sixteen plots asks for; the first four are there from the start. */
export const plots: { level: number; coins: number }[] = [
  ...Array.from({ length: 4 }, () => ({ level: 1, coins: 0 })),
  { level: 2, coins: 60 },
  { level: 3, coins: 120 },
  { level: 4, coins: 260 },
  { level: 5, coins: 450 },
  { level: 6, coins: 800 },
  { level: 7, coins: 1300 },
  { level: 8, coins: 2000 },
  { level: 10, coins: 3200 },
  { level: 12, coins: 5000 },
  { level: 14, coins: 8000 },
  { level: 16, coins: 13000 },
  { level: 18, coins: 20000 },
];

export interface Ware {
  id: number;
  name: string;
  price: number;
  dailyLimit: number;
  /** What it is: seed fragments of a grade, or a card that takes seconds off a flower's growth. */
  grade?: Grade;
  seconds?: number;
  /** Names of the client's own pictures, in the shop and in the warehouse. */
  shopPicture: string;
  bagPicture: string;
  description: string;
}

const ware = (
  id: number,
  name: string,
  price: number,
  dailyLimit: number,
  kind: Pick<Ware, 'grade' | 'seconds'>,
  [shopPicture, bagPicture]: [string, string],
  description: string,
): Ware => ({
  id,
  name,
  price,
  dailyLimit,
  ...kind,
  shopPicture: `${shopPicture}.png`,
  bagPicture: `garden_warehouse_${bagPicture}.png`,
  description,
});

export const wares: Ware[] = [
  ware(101, '基础种子碎片', 30, 20, { grade: 'low' }, ['frag_a', 'fragment_basic'], '集齐后可合成基础花种。'),
  ware(
    102,
    '中级种子碎片',
    90,
    15,
    { grade: 'mid' },
    ['frag_b', 'fragment_middle'],
    '集齐后可合成中级花种。',
  ),
  ware(
    103,
    '高级种子碎片',
    240,
    10,
    { grade: 'high' },
    ['frag_c', 'fragment_advanced'],
    '集齐后可合成高级花种。',
  ),
  ware(
    4,
    '5分钟加速卡',
    20,
    10,
    { seconds: 300 },
    ['accel_5min', 'prop_speed_5min'],
    '使花朵提前5分钟成熟。',
  ),
  ware(
    5,
    '15分钟加速卡',
    50,
    10,
    { seconds: 900 },
    ['accel_15min', 'prop_speed_15min'],
    '使花朵提前15分钟成熟。',
  ),
  ware(6, '立即成熟卡', 120, 5, { seconds: 1e9 }, ['mature_now', 'prop_speed_instant'], '使花朵立即成熟。'),
];

export const wareOf = (id: unknown) => wares.find((ware) => ware.id === id);
