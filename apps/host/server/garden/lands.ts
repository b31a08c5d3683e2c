/*
 * Takes the plots of a garden through their cycle: bought, planted, perhaps sped up, then
 * harvested and empty again. Requests name a plot by its id, except a purchase, which goes by
 * index. The actions refuse before they change the garden, so a refused request leaves plots,
 * coins and cards as they were. Ripeness comes from comparing times with garden.now, so no step
 * has to mark a crop as ripe.
 */
import type { Fields } from '#framework/core/helpers/record';
import { type Flower, flowerOf, flowerPicture, plots, wareOf } from './catalogue';
import { type Crop, type GardenState, growSec, type Land, landId, levelOf } from './GardenState';
import { bonusPercent, Direction } from './growthDirection';
import { gainExp } from './levels';
import { refuse } from './refuse';
import { did } from './tasks';

export const isRipe = (garden: GardenState, crop: Crop) => garden.now >= crop.matureAt;

/**
 * A locked plot has id 0, so the test for a positive id keeps a request for 0 from reaching one.
 * The comparison is strict: an id sent as text finds nothing and is refused.
 */
function landOf(garden: GardenState, id: unknown): Land {
  return garden.lands.find((land) => land.id === id && land.id > 0) ?? refuse(5100);
}

/** What the owner and visitors see of a plot alike. */
export function cropRecord(garden: GardenState, { id, crop }: Land): Fields {
  if (id === 0) return { status: 'locked' };
  if (!crop) return { status: 'idle' };
  return {
    status: isRipe(garden, crop) ? 'mature' : 'planted',
    flower_mature_url: flowerPicture(crop.flowerId),
    planted_at: crop.plantedAt,
    mature_at: crop.matureAt,
  };
}

export function landRecord(garden: GardenState, index: number): Fields {
  const land = garden.lands[index]!;
  const { level, coins } = plots[index]!;
  return {
    index,
    id: land.id || undefined,
    ...cropRecord(garden, land),
    seed_type: land.crop?.flowerId,
    flower_name: flowerOf(land.crop?.flowerId)?.name,
    unlock_level: coins ? level : undefined,
    unlock_cost_coins: coins || undefined,
  };
}

/** Buys a plot. Only the first locked one is for sale. */
export function unlockLand(garden: GardenState, index: unknown): Fields {
  const next = garden.lands.findIndex((land) => land.id === 0);
  if (next < 0) return refuse(5103);
  // An index below the first locked plot belongs to one already unlocked. Whatever else differs
  // from next, text included, gets 5100.
  if (typeof index === 'number' && index >= 0 && index < next) return refuse(5108);
  if (index !== next) return refuse(5100);
  const plot = plots[next]!;
  if (levelOf(garden) < plot.level) return refuse(5101);
  if (garden.coins < plot.coins) return refuse(5102);
  garden.coins -= plot.coins;
  const id = landId(garden.owner, next);
  garden.lands[next] = { id };
  did(garden, 'unlock');
  return { land: { index: next, id }, remaining_flower_coins: garden.coins };
}

/**
 * The Craft bonus is applied once, here, so choosing it later doesn't shorten crops that already
 * stand. With 600 seconds of growth and a bonus of 10 percent, a crop ripens after 540.
 */
export function newCrop(garden: GardenState, flower: Flower, plantedAt: number): Crop {
  const saved = bonusPercent(garden, Direction.Craft) / 100;
  const matureAt = plantedAt + Math.ceil(growSec(garden, flower) * (1 - saved));
  return { flowerId: flower.id, plantedAt, matureAt, pluckedBy: [] };
}

export function plant(garden: GardenState, id: unknown, flowerId: unknown): Fields {
  const land = landOf(garden, id);
  const flower = flowerOf(flowerId) ?? refuse(5113);
  if (land.crop) return refuse(5104);
  if (!garden.seeds.includes(flower.id)) return refuse(5105);
  land.crop = newCrop(garden, flower, garden.now);
  did(garden, 'plant');
  return { land: landRecord(garden, garden.lands.indexOf(land)) };
}

export function harvest(garden: GardenState, id: unknown): Fields {
  const land = landOf(garden, id);
  const { crop } = land;
  if (!crop) return refuse(5107);
  if (!isRipe(garden, crop)) return refuse(5106, { server_now: garden.now });
  const flower = flowerOf(crop.flowerId)!;
  land.crop = undefined;
  garden.flowers[flower.id] = (garden.flowers[flower.id] ?? 0) + flower.harvest;
  const level_up = gainExp(garden, flower.exp);
  did(garden, 'harvest', flower.harvest);
  return {
    rewards: [{ type: 'flower', flower_id: flower.id, count: flower.harvest }],
    exp_gained: flower.exp,
    level_up,
  };
}

export function speedUp(garden: GardenState, id: unknown, propId: unknown): Fields {
  const card = wareOf(propId);
  if (!card?.seconds) return refuse(5122);
  const { crop } = landOf(garden, id);
  if (!crop || isRipe(garden, crop)) return refuse(5121);
  const owned = garden.props[card.id] ?? 0;
  if (owned === 0) return refuse(5120);
  garden.props[card.id] = owned - 1;
  // A card worth more than the time left ripens the crop now, and the rest is lost: with 100
  // seconds to go, a card of 300 takes off 100.
  crop.matureAt = Math.max(garden.now, crop.matureAt - card.seconds);
  did(garden, 'speed');
  return { new_mature_at: crop.matureAt, remaining_prop_count: owned - 1 };
}

/** Growing flowers keep the share of their time that they have behind them. */
export function setPace(garden: GardenState, pace: GardenState['pace']): void {
  // Kept because the old growing time is still needed below, after garden.pace has changed.
  const before = garden.pace;
  garden.pace = pace;
  for (const { crop } of garden.lands) {
    if (!crop || isRipe(garden, crop) || pace === before) continue;
    const flower = flowerOf(crop.flowerId)!;
    // One factor scales both past and remaining time, so what cards and the Craft bonus saved
    // stays in proportion. If growth falls from 600 seconds to 60, the factor is 0.1, and a crop
    // 300 seconds old with 300 to go becomes 30 old with 30 to go.
    const factor = growSec(garden, flower) / growSec({ ...garden, pace: before }, flower);
    crop.plantedAt = garden.now - Math.round((garden.now - crop.plantedAt) * factor);
    crop.matureAt = garden.now + Math.ceil((crop.matureAt - garden.now) * factor);
  }
}
