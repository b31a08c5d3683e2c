/*
 * Puts together a whole settlement from made-up figures, so that it can be drawn without a
 * finished match. Given fields are laid over the defaults, at the top level and again within each
 * side, while a given ore list replaces the demo one as a whole. The demo ores go through a short
 * cycle of kinds and take coin, silver and picture from the ore definitions. The totals are fixed
 * figures, not sums of the ores or rows.
 */
import { withoutGaps } from '#framework/core/helpers/record';
import { oreDefOf } from './MiningOreConfig';
import type { MiningOreItem, MiningSettleData, MiningSettleRow } from './MiningSettleTypes';
import { ORE_DISPLAY_NAME, RARE_ORE_KINDS } from './miningSettleTexts';

const KINDS = [
  'diamond_large',
  'gold_large',
  'silver_medium',
  'copper_small',
  'stone_small',
  'chest_unknown',
];
/**
 * One stack for each count. The kinds start over after six, so the seventh stack is diamond_large
 * again, now with 99.
 */
const COUNTS = [2, 1, 1, 4, 2, 99, 99, 2, 2, 99];

type PartialSettleData = Partial<Omit<MiningSettleData, 'caster' | 'reeler'>> & {
  caster?: Partial<MiningSettleData['caster']>;
  reeler?: Partial<MiningSettleData['reeler']>;
};

/** A settlement to look at when there is none; given fields replace the made-up ones. */
export function buildDemoSettleData(given: PartialSettleData = {}): MiningSettleData {
  // The sides and the ores must come after the spread of `given`, or a side given in part would
  // push out all the defaults of that side.
  return {
    sessionId: '',
    selfMemberId: '',
    spectator: false,
    relation: 'playmate',
    roundCoin: 20174,
    roundSilver: 2776,
    baseCoin: 20174,
    relationBonus: 0,
    showDoubleBtn: true,
    doubleJumpRoute: '',
    ...withoutGaps(given),
    ores: given.ores ?? COUNTS.map(demoOre),
    caster: {
      nick: '小矿工',
      oreCount: 18,
      rareCount: 3,
      coin: 1850,
      rows: rowsOf(['金矿 x99', 1200], ['银矿 x6', 400], ['铜矿 x4', 200], ['石头 x99', 50]),
      ...given.caster,
    },
    reeler: {
      nick: '挖宝达人',
      oreCount: 15,
      rareCount: 2,
      coin: 12397,
      rows: rowsOf(['鎏金宝箱 x1', 1200], ['晶钻宝箱 x1', 400], ['大钻石 x1', 200], ['钻石 x4', 50]),
      ...given.reeler,
    },
  };
}

function demoOre(count: number, index: number): MiningOreItem {
  const kind = KINDS[index % KINDS.length]!;
  const def = oreDefOf(kind);
  return withoutGaps({
    order: index + 1,
    kind,
    name: ORE_DISPLAY_NAME[kind],
    icon: def?.spritePath ?? '',
    coin: def?.coin ?? 5,
    silver: def?.silver || undefined,
    rare: RARE_ORE_KINDS.has(kind),
    count,
  });
}

/**
 * The order of the pairs matters, since index 0 alone becomes the row that stands out.
 */
function rowsOf(...rows: [name: string, coin: number][]): MiningSettleRow[] {
  return rows.map(([name, coin], index) => ({ name, coin, icon: '', mint: index === 0 }));
}
