/*
 * Tells which flowers a player can grow and turns fragments into new seeds. One status per flower,
 * worked out by showcaseStatus from seeds, level and fragments, drives the lists, the
 * recommendation and synthesize alike, so what a screen offers agrees with what the server
 * accepts. Only synthesize changes the garden.
 */
import type { Fields } from '#framework/core/helpers/record';
import { buildings } from './buildingCatalogue';
import { buildingStatus, materialsOf, Status } from './buildings';
import { type Flower, flowerOf, flowerPicture, flowers } from './catalogue';
import { type GardenState, growSec, levelOf } from './GardenState';
import { coreBonus } from './growthDirection';
import { refuse } from './refuse';
import { did } from './tasks';

/**
 * The order of the checks matters: an owned seed stays unlocked whatever the fragments, and a
 * level that is too low is reported before missing fragments. Lavender needs level 6 and then 6
 * fragments of the middle grade.
 */
function showcaseStatus(garden: GardenState, flower: Flower): string {
  if (garden.seeds.includes(flower.id)) return 'unlocked';
  if (levelOf(garden) < flower.unlockLevel) return 'level_locked';
  return garden.fragments[flower.grade] >= flower.fragments ? 'synthesizable' : 'fragment_lacking';
}

export const canSynthesize = (garden: GardenState) =>
  flowers.some((flower) => showcaseStatus(garden, flower) === 'synthesizable');

/**
 * The growing time depends on this garden and not just on the catalogue, and owned_count counts
 * harvested flowers, not seeds.
 */
function seedRecord(garden: GardenState, flower: Flower): Fields {
  return {
    flower_id: flower.id,
    name: flower.name,
    description: flower.description,
    image_seed_url: flowerPicture(flower.id),
    image_mature_url: flowerPicture(flower.id),
    unlock_level: flower.unlockLevel,
    fragment_type: flower.grade,
    fragment_count: flower.fragments,
    grow_sec: growSec(garden, flower),
    yield_min: flower.harvest,
    yield_steal: flower.forVisitors,
    sell_price: flower.price,
    owned_count: garden.flowers[flower.id] ?? 0,
  };
}

export function showcase(garden: GardenState): Fields {
  return {
    items: flowers.map((flower) => ({
      ...seedRecord(garden, flower),
      status: showcaseStatus(garden, flower),
      my_fragment_count: garden.fragments[flower.grade],
    })),
    growth_direction: garden.growthDirection,
    growth_bonus_percent: coreBonus(garden),
  };
}

export function seedList(garden: GardenState): Fields {
  return {
    items: flowers.map((flower, i) => ({
      ...seedRecord(garden, flower),
      sort_order: i + 1,
      status: 'active',
      showcase_status: showcaseStatus(garden, flower),
      unlocked: garden.seeds.includes(flower.id),
    })),
  };
}

/** What to plant next: the flowers that the next building still needs, then the other seeds. */
export function recommend(garden: GardenState): Fields {
  // The first building in catalogue order that lacks nothing but flowers, by its status. Without
  // one, building is undefined and building_flowers is empty.
  const target = buildings.find((building) => buildingStatus(garden, building) === Status.FlowersMissing);
  // Materials already covered drop out, so shortage_count is above zero: 12 needed and 5 owned
  // leave 7. These flowers may include seeds that the player does not own yet.
  const missing = (target ? materialsOf(garden, target) : []).filter((item) => item.owned < item.needed);
  const record = (flower: Flower) => ({
    ...seedRecord(garden, flower),
    unlocked: garden.seeds.includes(flower.id),
    showcase_status: showcaseStatus(garden, flower),
  });
  return {
    building: target && { name: target.name, redpacket_amount: target.redPacket },
    building_flowers: missing.map(({ flower, needed, owned }) => ({
      ...record(flower),
      shortage_count: needed - owned,
    })),
    other_flowers: flowers
      .filter(({ id }) => garden.seeds.includes(id) && !missing.some(({ flower }) => flower.id === id))
      .map(record),
  };
}

export function synthesize(garden: GardenState, flowerId: unknown): Fields {
  // An unknown id is refused here, so the status below is worked out for a real flower.
  const flower = flowerOf(flowerId) ?? refuse(5113);
  const status = showcaseStatus(garden, flower);
  if (status === 'unlocked') return refuse(5110);
  if (status === 'level_locked') return refuse(5112);
  if (status === 'fragment_lacking') return refuse(5111);
  // The status check has made sure that there are enough fragments, so the count cannot fall below
  // zero.
  garden.fragments[flower.grade] -= flower.fragments;
  // Added at the end, since the butler takes the last seed in this list as the newest. The task is
  // told afterwards, when the seed is already there.
  garden.seeds.push(flower.id);
  did(garden, 'synthesize');
  return { flower_id: flower.id };
}
