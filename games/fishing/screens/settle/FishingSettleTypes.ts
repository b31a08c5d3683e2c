import type { FishingCatchEntry, FishingEndedInfo } from '#games/fishing/core/FishingTypes';

export { amount as formatSettleNum } from '#games/fishing/ui/amount';

/** What one player did in the match. */
export interface FishingSettleSide {
  nick: string;
  avatarUrl: string;
  perfectCount: number;
  perfectBonusPct: number;
  goodCount: number;
  goodBonusPct: number;
  /** The hit points that this player took off the fish. */
  totalHp: number;
  /** The reeler's only, with its level. */
  rodName?: string;
  rodBonusPct?: number;
}

export interface FishingSettleData {
  caster: FishingSettleSide;
  reeler: FishingSettleSide;
  relation: FishingEndedInfo['relationType'];
  catches: FishingCatchEntry[];
  /** As credited, with the relation's bonus. */
  roundFishCoin: number;
  roundFishSilver: number;
  showDoubleBtn: boolean;
  /** The other player's encrypted id. */
  doublePeerMemberId?: string;
  /** Where the double button leads; empty for the host's page that binds a relation. */
  doubleJumpRoute: string;
  nextRare?: boolean;
  onClosed?: () => void;
}

export type FishingSettleInput = Partial<Omit<FishingSettleData, 'caster' | 'reeler'>> & {
  caster?: Partial<FishingSettleSide>;
  reeler?: Partial<FishingSettleSide>;
};

export const FISHING_RELATION_TEXT = { playmate: '玩伴', friend: '密友', cp: 'CP', none: '' } as const;

const DEMO_SIDE = {
  avatarUrl: '',
  perfectCount: 12,
  perfectBonusPct: 24,
  goodCount: 8,
  goodBonusPct: 16,
  totalHp: 12_397,
};
const DEMO_AMOUNT = 20_174;
const DEMO_FISHES = '星河幻影 紫霞仙鱼 碧海蓝鳍 红白锦鲤 小丑鱼 月光水母 翡翠神仙鱼 金鳞龙鱼 银月鲈'.split(
  ' ',
);
const DEMO_LEVELS = Object.entries({ SSS: 1888, SS: 888, S: 388, A: 88, '': 0 });

function demoCatch(fishName: string, index: number): FishingCatchEntry {
  const [rareLevel, silverReward] = DEMO_LEVELS[index % DEMO_LEVELS.length]!;
  return {
    order: index + 1,
    fishName,
    fishCoin: 800,
    rare: !!rareLevel,
    rareLevel,
    fishIcon: '',
    silverReward,
  };
}

/** A whole record: what the input leaves out is made up, for the developers' previews. */
export function buildDemoSettleData(input: FishingSettleInput = {}): FishingSettleData {
  return {
    relation: 'playmate',
    roundFishCoin: DEMO_AMOUNT,
    showDoubleBtn: true,
    doubleJumpRoute: '',
    ...input,
    caster: { nick: '小鱼儿', ...DEMO_SIDE, ...input.caster },
    reeler: { nick: '老船长', ...DEMO_SIDE, rodName: 'Lv.6 星辰竿', rodBonusPct: 12, ...input.reeler },
    catches: input.catches ?? DEMO_FISHES.map(demoCatch),
    roundFishSilver: input.roundFishSilver ?? DEMO_AMOUNT,
  };
}
