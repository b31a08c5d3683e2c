/*
 * Runs the butler who harvests and replants a garden's plots, within a daily quota that grows with
 * playmates and minutes on the mic. Two paths lead to a harvest: harvestFor serves a watching
 * owner and credits flowers and experience at once, while catchUp acts for an absent one and
 * stores them in butler.pending until confirmPending pays them out. Both count into
 * today.butlerHarvests, and hosting ends once the quota is used up. A hostingSince of 0 means that
 * he is not at work.
 */
import type { World } from '#apps/host/server/routes';
import type { Fields } from '#framework/core/helpers/record';
import { flowerOf, flowerPicture } from './catalogue';
import { type GardenState, gardenAt, type Land } from './GardenState';
import { harvest, isRipe, newCrop } from './lands';
import { gainExp } from './levels';
import { refuse } from './refuse';

/** The first bonus is the ten percent that the game promises for unlocking him. */
const levels = [
  { level: 1, name: '见习管家', playmates: 2, quota: 12, bonus: 10 },
  { level: 2, name: '金牌管家', playmates: 4, quota: 20, bonus: 15 },
  { level: 3, name: '首席管家', playmates: 7, quota: 32, bonus: 20 },
];
/** While the owner is there, their client has ripe flowers harvested sooner than this. */
const AWAY_SEC = 60;
/**
 * Flowers are due for the butler 60 seconds after ripening, so looking every 10 seconds takes them
 * soon after that.
 */
const LOOK_EVERY_MS = 10_000;
/** Time on the mic with a playmate adds to the quota: so many minutes for one, at most so many a day. */
export const MIC = { minutes: 10, eachPlaymate: 2, inAll: 6 };

/**
 * Takes the last level whose threshold is met, so the list must stay in ascending order: 5
 * playmates give level 2. Below 2 playmates the result is undefined, which means that he is still
 * locked.
 */
const butlerLevelOf = ({ butler }: GardenState) =>
  levels.filter((level) => butler.playmates.length >= level.playmates).at(-1);
/** What each playmate has added to today's quota. */
export const micBonus = ({ today }: GardenState) =>
  Math.min(MIC.eachPlaymate, Math.floor(today.micMinutes / MIC.minutes));

/**
 * The mic bonus counts once per playmate and is then capped. With 4 playmates and 25 minutes,
 * micBonus is 2, 2 * 4 = 8 is cut to 6, and the quota is 20 + 6 = 26. A locked butler has 0.
 */
function quotaToday(garden: GardenState): number {
  const level = butlerLevelOf(garden);
  return level ? level.quota + Math.min(MIC.inAll, micBonus(garden) * garden.butler.playmates.length) : 0;
}

/**
 * Worked out afresh on each call, so a new playmate or more minutes on the mic raise it at once.
 */
const quotaLeft = (garden: GardenState) => quotaToday(garden) - garden.today.butlerHarvests;

/**
 * The pending store holds base experience, and the bonus is added here at the level of the moment
 * of reading, not that of the harvest. Flower ids come back as strings from the object's keys,
 * hence the Number calls.
 */
function pendingSummary({ butler: { pending } }: GardenState, bonus: number): Fields | null {
  if (pending.times === 0) return null;
  return {
    host_times: pending.times,
    flowers: Object.entries(pending.flowers).map(([id, count]) => ({
      flower_id: Number(id),
      name: flowerOf(Number(id))?.name,
      icon_url: flowerPicture(Number(id)),
      count,
    })),
    exp_base: pending.exp,
    exp_bonus: Math.round((pending.exp * bonus) / 100),
  };
}

/** What the butler says after each of its harvests. */
const summary = (garden: GardenState): Fields => ({
  quota_remain: quotaLeft(garden),
  hosting: garden.butler.hostingSince > 0,
  pending_summary: pendingSummary(garden, butlerLevelOf(garden)?.bonus ?? 0),
});

export function butlerInfo(garden: GardenState): Fields {
  const { playmates, hostingSince } = garden.butler;
  const current = butlerLevelOf(garden);
  // Levels count from 1 and the array from 0, so the current level number is the index of the next
  // one. At level 3 this is undefined, and so is next_level.
  const next = levels[current?.level ?? 0];
  const first = levels[0]!;
  return {
    ...summary(garden),
    unlocked: Boolean(current),
    entry_status: !current ? 1 : hostingSince ? 3 : 2,
    level: current?.level ?? 1,
    level_name: current?.name ?? first.name,
    level_icon: '',
    playmate_count: playmates.length,
    next_level: next && {
      level: next.level,
      name: next.name,
      playmate_threshold: next.playmates,
      base_quota: next.quota,
    },
    quota_today_total: quotaToday(garden),
    hosting_confirmed_today: garden.today.butlerStarted,
    unlock_conditions: [
      {
        key: 'playmate_count',
        desc: `拥有${first.playmates}位玩伴`,
        done: Boolean(current),
        current: playmates.length,
        target: first.playmates,
        jump_route: 'room_rec',
      },
    ],
    level_list: levels.map(({ level, name, playmates, quota, bonus }) => ({
      level,
      name,
      playmate_threshold: playmates,
      base_quota: quota,
      exp_bonus_percent: bonus,
      mic_minutes: MIC.minutes,
      peer_daily_limit: MIC.eachPlaymate,
      daily_total_limit: MIC.inAll,
    })),
    exp_bonus_percent: current?.bonus ?? 0,
    client_realtime_harvest_enabled: true,
    client_merge_window_ms: 300,
  };
}

/** It begins with a round: ripe plots are harvested, and bare ones planted with the owner's newest seed. */
export function startHosting(garden: GardenState, world: World): Fields {
  const { butler, today } = garden;
  if (!butlerLevelOf(garden)) return refuse(5701);
  // Set before the checks below, so asking while he is already at work still counts as today's
  // confirmation.
  today.butlerStarted = true;
  if (butler.hostingSince > 0) return refuse(5703);
  if (quotaLeft(garden) <= 0) return refuse(5702);
  butler.hostingSince = garden.now;
  // The garden is looked up again on every tick, and the stop function is kept for rest to call.
  butler.stopLooking = world.every(LOOK_EVERY_MS, () => catchUp(gardenAt(world, garden.owner)));
  // Plots with id 0 are skipped. Planting a bare plot costs no quota, but each harvest does, so
  // the quota is checked again for every ripe plot.
  const lands = garden.lands.flatMap((land): Fields[] => {
    if (land.id === 0) return [];
    if (!land.crop) return [sow(garden, land, garden.seeds.at(-1), garden.now)];
    return isRipe(garden, land.crop) && quotaLeft(garden) > 0 ? [harvestAndSow(garden, land)] : [];
  });
  // This may use up the quota and end the hosting, which is why the answer below reads
  // hostingSince again.
  endRound(garden, lands);
  return { hosting: butler.hostingSince > 0, immediate_actions: lands.length > 0 };
}

export function stopHosting(garden: GardenState): Fields {
  if (!butlerLevelOf(garden)) return refuse(5701);
  if (!garden.butler.hostingSince) return refuse(5704);
  rest(garden);
  return { hosting: false };
}

function rest({ butler }: GardenState): void {
  butler.hostingSince = 0;
  butler.stopLooking?.();
}

/**
 * The time of planting is passed in because catchUp plants in the past.
 */
function sow(garden: GardenState, land: Land, flowerId: number | undefined, at: number): Fields {
  land.crop = newCrop(garden, flowerOf(flowerId)!, at);
  return { land_id: land.id, planted: { flower_id: flowerId, mature_at: land.crop.matureAt } };
}

/** For an owner who is watching: flowers and experience are theirs at once. */
function harvestAndSow(garden: GardenState, land: Land): Fields {
  // Read before harvest, which leaves the plot without a crop.
  const flower = flowerOf(land.crop?.flowerId)!;
  // Rounded for each flower: a rose worth 14 at ten percent gives 1. In the pending store ten such
  // roses give 14, since there the sum is rounded.
  const bonus = Math.round((flower.exp * butlerLevelOf(garden)!.bonus) / 100);
  harvest(garden, land.id);
  gainExp(garden, bonus);
  garden.today.butlerHarvests++;
  return {
    harvested: { flower_id: flower.id, count: flower.harvest, exp_base: flower.exp, exp_bonus: bonus },
    ...sow(garden, land, flower.id, garden.now),
  };
}

/** Tells the owner which lands it touched, if any. */
function endRound(garden: GardenState, lands: readonly Fields[]): void {
  // Comes before the message is built, so that its summary already tells that hosting is over.
  if (quotaLeft(garden) <= 0) rest(garden);
  if (lands.length === 0) return;
  const round_id = `round_${++garden.butler.rounds}`;
  garden.push({ msgType: 'QZ_GARDEN_BUTLER_HOSTED', round_id, lands, ...summary(garden) });
}

/** Harvests and replants the ripe plots that the owner's client names. */
export function harvestFor(garden: GardenState, landIds: unknown): Fields {
  if (!butlerLevelOf(garden)) return refuse(5701);
  if (quotaLeft(garden) <= 0) return refuse(5702);
  if (!garden.butler.hostingSince) return refuse(5704);
  const ids = Array.isArray(landIds) ? landIds.slice(0, 16) : [];
  // Each id gets its own answer, so one failure does not stop the rest. An id named twice finds
  // the new, unripe crop the second time and gets 5106.
  const items = ids.map((id) => {
    const land = garden.lands.find((land) => land.id === id && land.crop);
    if (!land?.crop) return { land_id: id, code: 5107 };
    if (!isRipe(garden, land.crop)) return { land_id: id, code: 5106 };
    if (quotaLeft(garden) <= 0) return { land_id: id, code: 5702 };
    return { code: 0, ...harvestAndSow(garden, land) };
  });
  if (quotaLeft(garden) <= 0) rest(garden);
  return { items, ...summary(garden) };
}

/** Does what the butler would have done by now for an absent owner, and keeps the harvest for them. */
export function catchUp(garden: GardenState): void {
  const { butler, now } = garden;
  if (!butler.hostingSince) return;
  const sown = new Map<Land, Fields>();
  for (const land of garden.lands) {
    while (land.crop && quotaLeft(garden) > 0) {
      // A flower that was ripe before he started counts from his start. Each replanting happens at
      // that moment and not now, so one call can go through several growths. With a 20 second
      // tulip planted at 0 and now at 100, the ones ripe at 20 and 40 are taken, and the one ripe
      // at 60 must wait until 120.
      const ripeSince = Math.max(land.crop.matureAt, butler.hostingSince);
      if (ripeSince + AWAY_SEC > now) break;
      const flower = flowerOf(land.crop.flowerId)!;
      butler.pending.times++;
      butler.pending.exp += flower.exp;
      butler.pending.flowers[flower.id] = (butler.pending.flowers[flower.id] ?? 0) + flower.harvest;
      garden.today.butlerHarvests++;
      // The map keeps the last planting of each plot, so the message names a plot once however
      // often it was replanted.
      sown.set(land, sow(garden, land, flower.id, ripeSince));
    }
  }
  endRound(garden, [...sown.values()]);
}

export const pendingHarvest = (garden: GardenState): Fields => {
  const pending_summary = pendingSummary(garden, butlerLevelOf(garden)?.bonus ?? 0) ?? refuse(5705);
  return { pending_summary };
};

export function confirmPending(garden: GardenState, requestId: unknown): Fields {
  const { butler } = garden;
  // A repeated request gets the first answer again instead of a second payout or a 5705. Just the
  // latest claim is remembered, and one without an id cannot be repeated.
  if (requestId && butler.claimed?.requestId === requestId) return butler.claimed.answer;
  // Must be read before the store is emptied below; with nothing pending it refuses with 5705.
  // Twelve tulips at level 1 give 120 + 12 = 132 experience.
  const { pending_summary } = pendingHarvest(garden) as { pending_summary: Record<string, number> };
  const granted_flowers = Object.entries(butler.pending.flowers).map(([id, count]) => {
    garden.flowers[Number(id)] = (garden.flowers[Number(id)] ?? 0) + count;
    return { flower_id: Number(id), count };
  });
  const exp_total = pending_summary.exp_base! + pending_summary.exp_bonus!;
  butler.pending = { times: 0, flowers: {}, exp: 0 };
  const answer = { granted_flowers, exp_total, level_up: gainExp(garden, exp_total) };
  butler.claimed = { requestId, answer };
  return answer;
}
