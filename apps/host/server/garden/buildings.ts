/*
 * Works out what a member can do with each building of the garden, builds it, and describes it for
 * the client's list and map. A status is derived afresh from the garden's record of what was
 * built, the owner's level or relations, and the flowers in stock. The cards show this status and
 * `build` decides by the same one, so the two can't disagree about the same garden. Building pays
 * the flowers first, then records the time and adds the rewards.
 */
import { people } from '#apps/host/server/people';
import type { Fields } from '#framework/core/helpers/record';
import { type Building, buildings, CORE_CATEGORY, corePercent, relationBuildings } from './buildingCatalogue';
import { flowerOf, flowerPicture } from './catalogue';
import { type GardenState, levelOf } from './GardenState';
import { bonusPercent, Direction, levelOnShow } from './growthDirection';
import { gainExp } from './levels';
import { refuse } from './refuse';

/** The states of a building's card. `Dull` is on show, but its relation has ended. */
export const Status = { CanBuild: 1, OnShow: 2, FlowersMissing: 3, Locked: 4, Built: 5, Dull: 6 } as const;

/**
 * Category numbers don't repeat across the two lists, so a category and a level together name one
 * building.
 */
const all = [...buildings, ...relationBuildings];
const couple = people.filter((person) => person.intimacy === 1);

/**
 * A condition takes the place of the level. The second pavilion asks for 2 close friends, so an
 * owner with 1 finds it locked at any level.
 */
const isOpen = (garden: GardenState, { condition, unlockLevel }: Building) =>
  condition ? garden.relations[condition.type] >= condition.required : levelOf(garden) >= unlockLevel;

/**
 * One level per category is on show at a time; the other owned ones count as stored.
 */
const isOnShow = (garden: GardenState, { category, level }: Building) =>
  levelOnShow(garden, category) === level;

/** The flowers that a building costs this owner. */
export function materialsOf(garden: GardenState, building: Building) {
  // The saving applies to each kind of flower and is rounded up in the garden's favour. At 10
  // percent, 12 flowers come to 10.8, so 11 are needed.
  const saved = bonusPercent(garden, Direction.Inspiration) / 100;
  return Object.entries(building.cost).map(([flowerId, count]) => ({
    flower: flowerOf(Number(flowerId))!,
    count,
    needed: Math.ceil(count * (1 - saved)),
    owned: garden.flowers[Number(flowerId)] ?? 0,
  }));
}

export function buildingStatus(garden: GardenState, building: Building): number {
  // Ownership is checked first, so a building stays owned when its relation ends or the flowers
  // run out. The stored value is the time of building, which counts as true.
  if (garden.built[`${building.category}_${building.level}`]) {
    if (!isOnShow(garden, building)) return Status.Built;
    return building.condition && !isOpen(garden, building) ? Status.Dull : Status.OnShow;
  }
  // A locked building is reported as locked even if its flowers are missing too.
  if (!isOpen(garden, building)) return Status.Locked;
  const isAffordable = materialsOf(garden, building).every((item) => item.owned >= item.needed);
  return isAffordable ? Status.CanBuild : Status.FlowersMissing;
}

export const canBuild = (garden: GardenState) =>
  all.some((building) => buildingStatus(garden, building) === Status.CanBuild);

/** What the card and the map say of a building alike. */
function describe({ category, level, description }: Building): Fields {
  const isCore = category === CORE_CATEGORY;
  // At the highest level of a category there is no next one, and `next_unlock_level` is undefined.
  // The first fountain gives 5 here and a bonus of 10 percent.
  return {
    category_id: category,
    level,
    desc: description,
    is_core_building: isCore,
    core_bonus_percent: isCore ? corePercent(level) : 0,
    next_unlock_level: all.find((other) => other.category === category && other.level === level + 1)
      ?.unlockLevel,
  };
}

function cardRecord(garden: GardenState, building: Building, i: number): Fields {
  const { category, level, condition } = building;
  const status = buildingStatus(garden, building);
  const isOwned = Boolean(garden.built[`${category}_${level}`]);
  // Category 4 at level 2 has the `config_id` 402 whether owned or not, and the `building_id` 4002
  // once it is owned, 0 before.
  return {
    ...describe(building),
    config_id: category * 100 + level,
    building_id: isOwned ? category * 1000 + level : 0,
    placed: isOnShow(garden, building),
    name: building.name,
    sort_order: i + 1,
    unlock_level: building.unlockLevel,
    display_status: status,
    building_type: condition ? 2 : 1,
    unlock_condition: condition && {
      condition_type: condition.type,
      current_value: garden.relations[condition.type],
      required_value: condition.required,
      is_met: isOpen(garden, building),
    },
    material_cost_items: materialsOf(garden, building).map(({ flower, count, needed, owned }) => ({
      name: flower.name,
      image_url: flowerPicture(flower.id),
      count,
      final_count: needed,
      owned_count: owned,
    })),
    redpacket_amount: building.redPacket,
    exp_reward: building.exp,
    related_members:
      condition?.type === 'cp_bound' && isOpen(garden, building)
        ? [garden.owner, ...couple].map(({ uid, member_id, avatar }) => ({
            id: uid,
            member_id,
            avatar_url: avatar,
          }))
        : undefined,
  };
}

export function buildingList(garden: GardenState): Fields {
  return {
    items: buildings.map((building, i) => cardRecord(garden, building, i)),
    limited_items: relationBuildings.map((building, i) => cardRecord(garden, building, i)),
    level_config: [],
    user_level: levelOf(garden),
    growth_direction: garden.growthDirection,
  };
}

/** The owned buildings, as the map shows them. */
export function buildingsOnMap(garden: GardenState): Fields[] {
  return all.flatMap((building) => {
    const builtAt = garden.built[`${building.category}_${building.level}`];
    // An empty array makes `flatMap` leave the building out, while the record below is added as
    // one item.
    if (!builtAt) return [];
    return {
      ...describe(building),
      state: isOnShow(garden, building) ? 'placed' : 'stored',
      placed_at: builtAt,
    };
  });
}

export function build(garden: GardenState, category: unknown, level: unknown): Fields {
  // The comparison is strict, so a category or level sent as text matches nothing and is refused.
  const building =
    all.find((building) => building.category === category && building.level === level) ?? refuse(5310);
  const status = buildingStatus(garden, building);
  if (status === Status.Locked) return refuse(5301);
  if (status === Status.FlowersMissing) return refuse(5303);
  // What remains here is a building that is owned already, on show or not. Every refusal comes
  // before the first change to the garden.
  if (status !== Status.CanBuild) return refuse(5302);
  // Taken once, before anything changes, so that the payment and the reported saving rest on the
  // same numbers. The status has made sure that `owned` covers `needed`, so no stock goes below
  // zero.
  const materials = materialsOf(garden, building);
  for (const { flower, owned, needed } of materials) garden.flowers[flower.id] = owned - needed;
  garden.built[`${category}_${level}`] = garden.now;
  garden.redPacket += building.redPacket;
  const level_up = gainExp(garden, building.exp);
  // The level on show is read after the new building is recorded. The saving is counted in
  // flowers: costs of 18 and 16 at 10 percent become 17 and 15, which reports 2.
  return {
    category_id: category,
    placed_level: levelOnShow(garden, building.category),
    red_packet_amount: building.redPacket,
    exp_gained: building.exp,
    level_up,
    inspiration_saved_count: materials.reduce((sum, { count, needed }) => sum + count - needed, 0),
  };
}
