/*
 * Holds the words, colours and measures in which the four settlements differ, for
 * `settle.prefab.ts` to build one popup from each. The record is keyed by outcome, so a new
 * outcome doesn't compile until it has a look.
 */
import type { ToneName } from '#framework/ui/kit/specs';
import type { SettleOutcome } from '#games/restaurant/orders/OrderSettle';

type Point = readonly [x: number, y: number];

/** How the settlement of one ending looks. Places are from the middle of its panel, which is 700 wide. */
export interface SettleLook {
  /** Ends the names of its pictures. */
  art: string;
  title: string;
  tone: ToneName;
  /** How many bits are thrown. */
  confetti: number;
  height: number;
  /**
   * The ribbon, the cat and the window's top are placed from this y as well.
   */
  dish: Point;
  hintY: number;
  digitsY: number;
  /**
   * The width is that of the plate behind the label.
   */
  rarity: readonly [x: number, y: number, width: number];
  heartsX: number;
  eventsY: number;
  /**
   * The window ends 90 below this.
   */
  buttonY: number;
  close: Point;
}

/**
 * The key and `art` can differ: `premium_recipe` uses the pictures that end in `premium`.
 */
export const SETTLE_LOOKS: Record<SettleOutcome, SettleLook> = {
  normal: {
    ...{ art: 'normal', title: '订单完成', tone: 'red', confetti: 27 },
    ...{ height: 1002, dish: [-150.5, 117], hintY: 169, digitsY: 116, rarity: [20, 51, 148] },
    ...{ heartsX: 160, eventsY: -176, buttonY: -415, close: [250, 399] },
  },
  premium_recipe: {
    ...{ art: 'premium', title: '极品配方', tone: 'gold', confetti: 54 },
    ...{ height: 1244, dish: [-149, 88.5], hintY: 160.5, digitsY: 107.5, rarity: [20, 42.5, 130] },
    ...{ heartsX: 160, eventsY: -183.5, buttonY: -431.5, close: [256, 354.5] },
  },
  burst_queue: {
    ...{ art: 'burst', title: '爆单啦', tone: 'pink', confetti: 42 },
    ...{ height: 1106, dish: [-149, 30], hintY: 102, digitsY: 49, rarity: [20, -16, 130] },
    ...{ heartsX: 160, eventsY: -242, buttonY: -490, close: [256, 296] },
  },
  hospital: {
    ...{ art: 'hospital', title: '黑暗料理', tone: 'violet', confetti: 0 },
    ...{ height: 1044, dish: [-153, 100], hintY: 154, digitsY: 102, rarity: [30, 36, 150] },
    ...{ heartsX: 170, eventsY: -167, buttonY: -404, close: [256, 348] },
  },
};
