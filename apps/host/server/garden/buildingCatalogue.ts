export interface Building {
  category: number;
  level: number;
  name: string;
  unlockLevel: number;
  /** How many flowers it costs, by their id. */
  cost: Record<number, number>;
  /** Money for building it, in cents. */
  redPacket: number;
  exp: number;
  description: string;
  condition?: Condition;
}

/** What a relation building asks of its owner in place of a level. */
interface Condition {
  type: 'close_friends_count' | 'mentor_task_completed' | 'cp_bound';
  required: number;
}

/** How far an owner is with what relation buildings ask for. */
export type Relations = Record<Condition['type'], number>;

/** Everybody starts with `some`. */
export const RELATIONS = {
  none: { close_friends_count: 0, mentor_task_completed: 0, cp_bound: 0 },
  some: { close_friends_count: 1, mentor_task_completed: 0, cp_bound: 1 },
  all: { close_friends_count: 3, mentor_task_completed: 1, cp_bound: 1 },
} as const satisfies Record<string, Relations>;

/** The fountain, whose bonus works in the direction that the owner chose. */
export const CORE_CATEGORY = 4;
export const corePercent = (level: number) => 10 * level;

type Tier = [name: string, unlockLevel: number, cost: Building['cost'], redPacket: number, exp: number];

const building = (category: number, description: string, tiers: Tier[], condition?: Condition['type']) =>
  tiers.map(
    ([name, unlockLevel, cost, redPacket, exp], i): Building => ({
      category,
      level: i + 1,
      name,
      unlockLevel,
      cost,
      redPacket,
      exp,
      description,
      condition: condition && { type: condition, required: i + 1 },
    }),
  );

/** In the order of the building list: what can be had first comes first. */
export const buildings: Building[] = [
  ...building(CORE_CATEGORY, '花园的心脏，决定成长方向的加成。', [
    ['小喷泉', 1, { 1001: 3 }, 188, 20],
    ['花瓣喷泉', 5, { 1003: 18, 1004: 16 }, 66, 160],
    ['水晶喷泉', 11, { 1006: 40, 1008: 30 }, 88, 520],
  ]),
  ...building(1, '风来的时候，它最先知道。', [
    ['小风车', 2, { 1001: 12 }, 18, 30],
    ['彩叶风车', 7, { 1002: 24, 1005: 24 }, 28, 220],
    ['云上风车', 13, { 1007: 50, 1009: 36 }, 58, 640],
  ]),
  ...building(8, '荡得高一点，再高一点。', [
    ['木秋千', 3, { 1002: 12, 1001: 9 }, 18, 60],
    ['花藤秋千', 8, { 1003: 30, 1006: 20 }, 28, 260],
    ['星光秋千', 14, { 1008: 50, 1009: 40 }, 58, 700],
  ]),
  ...building(3, '坐下来，喝杯花茶。', [
    ['野餐垫', 3, { 1003: 12 }, 18, 60],
    ['花荫茶座', 9, { 1004: 36, 1006: 24 }, 38, 300],
    ['玻璃花房', 15, { 1007: 60, 1008: 50 }, 58, 760],
  ]),
  ...building(5, '把花变成礼物的地方。', [
    ['小花坊', 4, { 1003: 12, 1004: 12 }, 28, 90],
    ['香氛花坊', 10, { 1006: 40, 1007: 30 }, 38, 360],
    ['锦绣花坊', 16, { 1008: 60, 1009: 60 }, 66, 820],
  ]),
  ...building(6, '咕噜咕噜，转呀转。', [
    ['小水车', 5, { 1004: 20, 1005: 12 }, 28, 130],
    ['双轮水车', 11, { 1005: 50, 1007: 36 }, 38, 420],
    ['琉璃水车', 17, { 1007: 80, 1009: 60 }, 66, 880],
  ]),
  ...building(7, '每一束都有它的主人。', [
    ['街角花店', 6, { 1002: 30, 1005: 20 }, 28, 170],
    ['橱窗花店', 12, { 1006: 50, 1008: 36 }, 48, 480],
    ['百花商行', 18, { 1008: 80, 1009: 80 }, 66, 940],
  ]),
  ...building(9, '听说塘里有大鱼。', [
    ['小池塘', 7, { 1004: 36, 1006: 16 }, 38, 220],
    ['荷叶池塘', 13, { 1007: 50, 1008: 40 }, 48, 560],
    ['月光池塘', 19, { 1009: 120 }, 88, 1000],
  ]),
];

/** Buildings for two, on their own tab. */
export const relationBuildings: Building[] = [
  ...building(
    2,
    '和密友一起躲雨的地方。',
    [
      ['竹亭', 1, { 1002: 12 }, 38, 80],
      ['花廊亭', 1, { 1005: 40 }, 58, 260],
      ['听雨亭', 1, { 1007: 60 }, 88, 520],
    ],
    'close_friends_count',
  ),
  ...building(10, '一日为师，满园春色。', [['师徒堂', 1, { 1004: 30 }, 58, 200]], 'mentor_task_completed'),
  ...building(11, '两个人的名字刻在树上。', [['爱情树', 1, { 1002: 33 }, 99, 260]], 'cp_bound'),
];
