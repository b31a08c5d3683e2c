import type { PoolRegistration } from '#framework/core/legacy/utils/PoolManager';

const KEYS = `
  egg milkBox farmCustomerUI farmCustomer customer1 customer2 customer3 customer4 goose chaopiao pudding cow
  flour cleaner npc functionEnter springPlots summerPlots autumnPlots winterPlots springPlot summerPlot
  autumnPlot winterPlot springDecoratePlot summerDecoratePlot autumnDecoratePlot winterDecoratePlot
  springLand01 springLand02 summerLand01 summerLand02 autumnLand01 autumnLand02 winterLand01 winterLand02
  sowSeeds factoryBox levelUpGlow factoryCaomei factoryYumi factoryNangua factoryHuluobo hotAirBalloon`;

/** The prefabs that aren't named as their key. */
const PREFABS: Record<string, string> = {
  npc: 'Npc',
  factoryBox: 'box',
  factoryCaomei: 'caomei',
  factoryYumi: 'yumi',
  factoryNangua: 'nangua',
  factoryHuluobo: 'huluobo',
};

/** The node pools of a farm scene that no longer exists. Single plots come four at a time. */
export const PoolRegisterList: readonly PoolRegistration[] = KEYS.trim()
  .split(/\s+/)
  .map((key) => ({
    key,
    prefabPath: `prefab/${PREFABS[key] ?? key}`,
    initialSize: key.endsWith('Plot') ? 4 : 1,
    bundleName: 'resources',
  }));
