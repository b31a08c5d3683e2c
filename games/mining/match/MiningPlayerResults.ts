import { ORE_DEFS, oreDefOf, oreKindFromWire } from './MiningOreConfig';
import type { CaughtOre, MiningPlayerResult } from './MiningSettleTypes';
import { ORE_DISPLAY_NAME, UNKNOWN_ORE_NAME } from './miningSettleTexts';

/** A catch as the server reports it, in the settlement or during the round. */
export interface MiningSettledHarvest {
  captureId: string;
  oreId: string;
  memberId: string;
  mineralId: string;
  coin: number;
  silver: number;
  name: string;
  icon: string;
  /** "chest" marks a chest. */
  kind: string;
  /** The server's numbers; 0 when it gives none. */
  category: number;
  spec: number;
  chestReward?: { chestId: string; name: string } | null;
}

/** An ore of the round's map. */
interface MiningFieldOre {
  oreId: string;
  mineralId: string;
  kind: string;
  category: number;
  spec: number;
  radius: number;
  name: string;
  icon: string;
}

export interface MiningPlayerTotal {
  memberId: string;
  coin: number;
  silver: number;
  count?: number;
}

export interface MiningSettlementInput {
  /** Member ids in the order of display. */
  players: readonly string[];
  harvests: readonly MiningSettledHarvest[];
  totals: readonly MiningPlayerTotal[];
  ores: readonly MiningFieldOre[];
}

/** What each player brought home. The server's totals win over the sums of the catches. */
export function buildMiningPlayerResults(input: MiningSettlementInput): MiningPlayerResult[] {
  const byOreId = new Map(input.ores.map((ore) => [ore.oreId, ore]));
  const byMineralId = new Map(input.ores.map((ore) => [ore.mineralId, ore]));
  return input.players.map((memberId) => {
    const harvests = new Map<string, MiningSettledHarvest>();
    for (const harvest of input.harvests) {
      const key = harvest.captureId || harvest.oreId;
      if (harvest.memberId === memberId && !harvests.has(key)) harvests.set(key, harvest);
    }
    const ores = [...harvests.values()].map((harvest, index) =>
      caughtOreOf(harvest, byOreId.get(harvest.oreId) ?? byMineralId.get(harvest.mineralId), index + 1),
    );
    const total = input.totals.find((entry) => entry.memberId === memberId);
    return {
      memberId,
      ores,
      coin: total?.coin ?? ores.reduce((sum, ore) => sum + ore.coin, 0),
      silver: total?.silver ?? ores.reduce((sum, ore) => sum + (ore.silver ?? 0), 0),
      count: total?.count ?? ores.length,
    };
  });
}

function caughtOreOf(
  harvest: MiningSettledHarvest,
  ore: MiningFieldOre | undefined,
  order: number,
): CaughtOre {
  const { chestReward } = harvest;
  const kind = kindOf(harvest, ore);
  const def = oreDefOf(kind ?? '');
  return {
    order,
    kind,
    mineralId: chestReward?.chestId ? `chest:${chestReward.chestId}` : harvest.mineralId,
    name: harvest.name || chestReward?.name || ore?.name || ORE_DISPLAY_NAME[kind ?? ''] || UNKNOWN_ORE_NAME,
    icon: harvest.icon.trim() || ore?.icon.trim() || def?.spritePath || '',
    coin: harvest.coin,
    silver: harvest.silver,
    rare: def?.rare ?? false,
  };
}

/** A chest shows what it is only by the name of its reward. */
function kindOf(harvest: MiningSettledHarvest, ore: MiningFieldOre | undefined): string | undefined {
  const { category, spec, chestReward } = harvest;
  const chest = ORE_DEFS.find((def) => def.chest && def.name === chestReward?.name);
  if (chest) return chest.kind;
  if (category || harvest.kind === 'chest') return oreKindFromWire(category, spec, harvest.kind === 'chest');
  return ore && oreKindFromWire(ore.category, ore.spec, ore.kind === 'chest', ore.radius);
}
