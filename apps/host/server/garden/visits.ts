/*
 * Handles plucking in both directions: the player takes flowers from friends' gardens, and friends
 * take theirs from the player's. Both go through shareOf and takeShares, which mark each plucked
 * crop in its pluckedBy and log the visit in garden.visits. Other people's gardens are reached
 * through friendGarden, which replants unplayed ones before they are read. The player's own limit
 * lies in own.today.plucked, and what pluck brings in is reported to did for the tasks.
 */
import { findPerson, type Person, people } from '#apps/host/server/people';
import type { World } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { buildingsOnMap } from './buildings';
import { flowerOf, plots } from './catalogue';
import { type GardenState, gardenAt, growSec, type Land, levelOf } from './GardenState';
import { cropRecord, isRipe } from './lands';
import { levelRecord } from './levels';
import { refuse } from './refuse';
import { did } from './tasks';

/**
 * Counts gardens, not plots or flowers: one visit takes from all ripe plots at once.
 */
const PLUCKS_PER_DAY = 6;

/** What a visitor may still take from a plot. */
function shareOf(garden: GardenState, { crop }: Land, visitor: Person): number {
  // Nothing from an empty plot, an unripe crop, or one this visitor has already plucked. The share
  // depends on the flower alone, so earlier visitors do not make it smaller.
  if (!crop || !isRipe(garden, crop) || crop.pluckedBy.includes(visitor.member_id)) return 0;
  return flowerOf(crop.flowerId)!.forVisitors;
}

/**
 * Applies the same conditions as pluck, so the button is offered only where pluck would take
 * something.
 */
const canPluck = (own: GardenState, garden: GardenState) =>
  own.today.plucked.length < PLUCKS_PER_DAY &&
  !own.today.plucked.includes(garden.owner.member_id) &&
  garden.lands.some((land) => shareOf(garden, land, own.owner) > 0);

/** Gardens that no player looks after are kept in flower: some ripe, some growing. */
function tend(garden: GardenState, random: () => number): void {
  for (const land of garden.lands) {
    // Ripe for more than ten minutes. A crop that is growing or freshly ripe stays, and with it
    // the marks of who has plucked it.
    const isOld = land.crop && garden.now > land.crop.matureAt + 600;
    if (land.id === 0 || (land.crop && !isOld)) continue;
    // The garden needs at least one seed, or there is no flower to find.
    const flower = flowerOf(garden.seeds[Math.floor(random() * garden.seeds.length)])!;
    const seconds = growSec(garden, flower);
    // Planted up to two growing times ago, so about half come out ripe. With 100 seconds to grow,
    // a draw of 0.75 plants 150 seconds ago and is ripe since 50; a draw of 0.25 needs 50 more.
    const plantedAt = garden.now - Math.floor(random() * seconds * 2);
    land.crop = { flowerId: flower.id, plantedAt, matureAt: plantedAt + seconds, pluckedBy: [] };
  }
}

export function friendGarden(world: World, id: unknown, visitor: Person): GardenState {
  const friend = findPerson(id);
  // Compares objects, so the visitor must be the very entry that findPerson returns. One's own
  // garden is refused.
  if (!friend || friend === visitor) return refuse(5501);
  const garden = gardenAt(world, friend);
  if (!garden.isPlayed) tend(garden, world.random);
  return garden;
}

export function friendList(world: World, own: GardenState): Fields {
  return {
    friends: people
      .filter((person) => person !== own.owner)
      .map((person) => {
        // Opening the list therefore also tends each unplayed garden, before canPluck looks for
        // ripe plots.
        const garden = friendGarden(world, person.uid, own.owner);
        // Serves as wealth level too. The class rises every three levels: level 7 gives 3, and
        // from level 19 on it stays at 7.
        const level = levelOf(garden);
        return {
          user_id: person.member_id,
          nickname: person.nickname,
          avatar: person.avatar,
          gender: person.sex,
          relation: { intimacy_relation: person.intimacy },
          garden_level: level,
          wealth_lv: level,
          wealth_class: Math.min(7, Math.ceil(level / 3)),
          can_steal: canPluck(own, garden),
          today_already_stolen: own.today.plucked.includes(person.member_id),
        };
      }),
  };
}

export function enter(garden: GardenState, visitor: Person): Fields {
  const { member_id, uid, nickname, avatar } = garden.owner;
  return {
    host_profile: { user_id: member_id, ...levelRecord(garden) },
    user_info: { user_id: member_id, id: uid, nickname, avatar },
    lands: garden.lands.map((land, index) => ({
      index,
      ...cropRecord(garden, land),
      unlock_level: plots[index]?.level,
      land_id: land.id || undefined,
      flower_id: land.crop?.flowerId,
      remaining_harvest: shareOf(garden, land, visitor),
    })),
    buildings: buildingsOnMap(garden),
  };
}

/** Takes the visitor's share of every ripe plot. */
function takeShares(garden: GardenState, visitor: Person) {
  const taken = garden.lands.flatMap((land, index) => {
    const amount = shareOf(garden, land, visitor);
    if (amount === 0) return [];
    // Must follow shareOf, which gives 0 once the visitor is on the list. The mark lasts as long
    // as the crop, so a second visit takes nothing from it.
    land.crop!.pluckedBy.push(visitor.member_id);
    return { land_id: land.id, index, flower_id: land.crop!.flowerId, amount };
  });
  const flowers: Record<number, number> = {};
  for (const { flower_id, amount } of taken) flowers[flower_id] = (flowers[flower_id] ?? 0) + amount;
  // The newest goes in front; receiveFriends and the visitor list depend on that order. A visit
  // that took nothing is not logged.
  if (taken.length > 0) garden.visits.unshift({ visitor: visitor.member_id, at: garden.now, flowers });
  return taken;
}

export function pluck(own: GardenState, garden: GardenState): Fields {
  const { plucked } = own.today;
  // Asked before the daily limit, so a garden already plucked today gives 5512 even when the limit
  // is reached.
  if (plucked.includes(garden.owner.member_id)) return refuse(5512);
  if (plucked.length >= PLUCKS_PER_DAY) return refuse(5511);
  const taken = takeShares(garden, own.owner);
  // Leaves before the garden is noted, so a fruitless visit costs nothing of the day's six.
  if (taken.length === 0) return refuse(5510);
  plucked.push(garden.owner.member_id);
  for (const { flower_id, amount } of taken) own.flowers[flower_id] = (own.flowers[flower_id] ?? 0) + amount;
  // The task counts flowers: three plots with 2 each move it by 6.
  did(
    own,
    'pluck',
    taken.reduce((sum, { amount }) => sum + amount, 0),
  );
  return {
    plucked_items: taken,
    time_stolen: garden.now,
    daily_quota_left: PLUCKS_PER_DAY - plucked.length,
  };
}

/** Friends come by when something is ripe and take their share, which costs the owner nothing. */
function receiveFriends(world: World, garden: GardenState): void {
  for (const friend of people) {
    // The first match is the friend's latest visit, since new ones are put in front.
    const last = garden.visits.find((visit) => visit.visitor === friend.member_id);
    // A span of 24 hours back from now, not the calendar day.
    const hasComeToday = last && last.at > garden.now - 86_400;
    // A friend who may come does so four times in ten. The draw stands last, so the owner and
    // those who came already use up no random number.
    if (friend === garden.owner || hasComeToday || world.random() < 0.6) continue;
    takeShares(garden, friend);
  }
}

/** Who took flowers from the owner's garden, the latest first. */
export function visitorList(world: World, garden: GardenState): Fields {
  // Runs before the list is built, so those who come now are in the answer.
  receiveFriends(world, garden);
  return {
    items: garden.visits.map((visit) => {
      const visitor = findPerson(visit.visitor)!;
      const theirs = friendGarden(world, visitor.uid, garden.owner);
      const taken = Object.entries(visit.flowers);
      return {
        stealer_user_id: visitor.member_id,
        nickname: visitor.nickname,
        avatar: visitor.avatar,
        stolen_at: visit.at,
        total_amount: taken.reduce((sum, [, amount]) => sum + amount, 0),
        stolen_summary: taken.map(([id, amount]) => ({ flower_name: flowerOf(Number(id))?.name, amount })),
        can_steal: canPluck(garden, theirs),
      };
    }),
  };
}
