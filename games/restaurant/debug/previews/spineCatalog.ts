/*
 * Lists the game's skeleton files for the preview, each with the scale, animations, skins and
 * slots to try. Paths and most scales come from the game's own constants, so a change there shows
 * up in the preview as well. `row` and `cookLoop` keep the table short. The table's order is the
 * order in which the preview plays it.
 */
import {
  COOK_BUG_SPINE_SCALE,
  COOK_FIRE_SPINE_SCALE,
  COOK_TOOL_SPINE_SCALE,
  CookBenchAssetPaths,
  type CookKind,
} from '#games/restaurant/bench/CookBenchAssets';
import { FLY_MONEY_SPINE_PATH } from '#games/restaurant/shell/money/FlyMoneyFxView';

export interface SpineWebpMockEntry {
  label: string;
  path: string;
  /** Tried in order; without any of them the skeleton's first plays. */
  anims: readonly string[];
  /** By default true. */
  loop?: boolean;
  /**
   * A factor on the figure's node; the preview takes 1 when it is absent.
   */
  scale?: number;
  /** Tried before the skeleton's own. */
  skins?: readonly string[];
  /** The part that each of these slots shows; null hides it. */
  slots?: Readonly<Record<string, string | null>>;
}

// Exported files may have stray signs after a name.
const DEFAULT_ANIMS = [
  'animation',
  'animation!',
  'animation ',
  'animation  ',
  'idle',
  'add',
  'appear',
  'move',
  'turnover',
  'fire',
];
/**
 * The tip skeleton holds the oil pot and the spatula together. Each tip row hides the slots of one
 * of them, so that the other shows alone.
 */
const WITHOUT_OIL = { you: null, you_g: null, you_g2: null };
const WITHOUT_SPATULA = { chan: null, chan_g: null };

const paths = CookBenchAssetPaths;
const tool = COOK_TOOL_SPINE_SCALE;
const fire = COOK_FIRE_SPINE_SCALE;

/**
 * `more` is spread last, so it can add `loop`, `skins` or `slots` and would also override the
 * fields before it.
 */
const row = (
  label: string,
  path: string,
  scale: number,
  anims: string[],
  more: Partial<SpineWebpMockEntry> = {},
): SpineWebpMockEntry => ({ label, path, scale, anims, ...more });

/**
 * The cooking loops share one scale and the long list of names, of which the first that the file
 * has is played.
 */
const cookLoop = (label: string, kind: CookKind) => row(label, paths.cookLoop(kind), 0.9, DEFAULT_ANIMS);

/**
 * The English word in a label is not the kind: "deepfry" is kind `fry`, while "fry" is kind `pan`.
 * Rows without `loop` repeat, so the worm's `appear` goes round while its `disappear` plays once,
 * with `appear` to fall back on.
 */
export const SPINE_WEBP_MOCK_CATALOG: readonly SpineWebpMockEntry[] = [
  row('飞币 flyMoney', FLY_MONEY_SPINE_PATH, 0.85, ['animation', 'animation  ', 'idle'], { loop: false }),
  cookLoop('循环·炸 deepfry', 'fry'),
  cookLoop('循环·煎 fry', 'pan'),
  cookLoop('循环·煮 boil', 'boil'),
  cookLoop('循环·蒸 evaporate', 'steam'),
  cookLoop('循环·烤 bake', 'roast'),
  row('摆盘 plate', paths.toolPlate, 2.2 * tool.plate, ['animation', 'idle']),
  row('调料 season', paths.toolSeason, tool.season, ['add', 'smoke', 'animation', 'idle'], {
    skins: ['green', 'red', 'cermic', 'default'],
  }),
  row('稀有鱼 endchess', paths.toolRareFish, 2.5 * tool.rareFish, ['animation', 'idle', 'add']),
  row('提醒 tip·铲', paths.toolTip, tool.tip, ['idle', 'animation'], { slots: WITHOUT_OIL }),
  row('提醒 tip·油壶', paths.toolTip, tool.tip, ['idle', 'animation'], { slots: WITHOUT_SPATULA }),
  row('提醒 tip·翻 turnover', paths.toolTip, tool.tip, ['turnover', 'idle', 'animation'], {
    slots: WITHOUT_OIL,
  }),
  row('加油 add_oil', paths.toolAddOil, tool.addOil, ['add', 'idle', 'oil', 'animation']),
  row('翻面 turnover', paths.toolFlipOp, tool.flipOp, ['animation', 'idle']),
  row('大火 big_fire', paths.fireBig, fire.big, ['animation', 'idle', 'fire', 'add']),
  row('小火 small_fire', paths.fireSmall, fire.small, ['animation', 'idle', 'fire_less', 'fire', 'add']),
  row('放虫 worm·appear', paths.bugWorm, COOK_BUG_SPINE_SCALE, ['appear']),
  row('放虫 worm·disappear', paths.bugWorm, COOK_BUG_SPINE_SCALE, ['disappear', 'appear'], { loop: false }),
  row('服务员 server·idle', paths.waiterSpine, 0.55, ['idle', 'animation']),
  row('服务员 server·move', paths.waiterSpine, 0.55, ['move', 'idle', 'animation']),
];
