import { BuildingId } from './models/BuildingModel';

/** What other buildings need, as shares of the castle's. */
const SHARES: Record<number, { cost: number; time: number }> = {
  [BuildingId.Mill]: { cost: 0.65, time: 0.75 },
  [BuildingId.Barracks]: { cost: 0.75, time: 0.85 },
};

/** What a building's level costs, and how many seconds it takes. */
export const BuildingConfigHelper = {
  getCastleCost: (level: number) => ({ food: 100 * level, ore: 50 * level }),

  getCastleTime: (level: number): number => 60 * level,

  calcUpgradeCost(buildId: number, level: number): { food: number; ore: number } {
    const { food, ore } = BuildingConfigHelper.getCastleCost(level);
    const share = SHARES[buildId]?.cost ?? 1;
    return { food: Math.floor(food * share), ore: Math.floor(ore * share) };
  },

  calcUpgradeTime: (buildId: number, level: number): number =>
    Math.floor(BuildingConfigHelper.getCastleTime(level) * (SHARES[buildId]?.time ?? 1)),

  calcTrainLimit: (level: number): number => 100 + 20 * level,
};
