import type { Fields } from '#framework/core/helpers/record';
import { flowerOf, flowerPicture } from './catalogue';
import type { GardenState } from './GardenState';
import { harvest, newCrop } from './lands';
import { gainExp } from './levels';
import { refuse } from './refuse';

const levels = [
  { level: 1, name: '见习管家', playmates: 2, quota: 12, bonus: 5 },
  { level: 2, name: '金牌管家', playmates: 4, quota: 20, bonus: 10 },
  { level: 3, name: '首席管家', playmates: 7, quota: 32, bonus: 15 },
];
/** While the owner is there, their client has ripe flowers harvested sooner than this. */
const AWAY_SEC = 60;

const levelOf = ({ butler }: GardenState) =>
  levels.filter((level) => butler.playmates.length >= level.playmates).at(-1);
const quotaLeft = (garden: GardenState) => (levelOf(garden)?.quota ?? 0) - garden.today.butlerHarvests;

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
  pending_summary: pendingSummary(garden, levelOf(garden)?.bonus ?? 0),
});

export function butlerInfo(garden: GardenState): Fields {
  const { playmates, hostingSince } = garden.butler;
  const current = levelOf(garden);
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
    quota_today_total: current?.quota ?? 0,
    hosting_confirmed_today: garden.today.butlerStarted,
    unlock_conditions: [
      {
        key: 'playmate_count',
        desc: `拥有${first.playmates}位玩伴`,
        done: Boolean(current),
        current: playmates.length,
        target: first.playmates,
        jump_route: 'live_room',
      },
    ],
    level_list: levels.map(({ level, name, playmates, quota, bonus }) => ({
      level,
      name,
      playmate_threshold: playmates,
      base_quota: quota,
      exp_bonus_percent: bonus,
      mic_minutes: 10,
      peer_daily_limit: 2,
      daily_total_limit: 6,
    })),
    exp_bonus_percent: current?.bonus ?? 0,
    client_realtime_harvest_enabled: true,
    client_merge_window_ms: 300,
  };
}

export function setHosting(garden: GardenState, hosting: boolean): Fields {
  if (!levelOf(garden)) return refuse(5701);
  if (garden.butler.hostingSince > 0 === hosting) return refuse(hosting ? 5703 : 5704);
  if (hosting && quotaLeft(garden) <= 0) return refuse(5702);
  garden.butler.hostingSince = hosting ? garden.now : 0;
  garden.today.butlerStarted ||= hosting;
  return { hosting, immediate_actions: false };
}

/** Harvests and replants ripe plots for an owner who is watching. */
export function harvestFor(garden: GardenState, landIds: unknown): Fields {
  const level = levelOf(garden) ?? refuse(5701);
  if (!garden.butler.hostingSince) return refuse(5704);
  if (quotaLeft(garden) <= 0) return refuse(5702);
  const ids = Array.isArray(landIds) ? landIds.slice(0, 16) : [];
  const items = ids.map((id) => {
    const land = garden.lands.find((land) => land.id === id && land.crop);
    if (!land?.crop) return { land_id: id, code: 5107 };
    if (land.crop.matureAt > garden.now) return { land_id: id, code: 5106 };
    if (quotaLeft(garden) <= 0) return { land_id: id, code: 5702 };
    const flower = flowerOf(land.crop.flowerId)!;
    const bonus = Math.round((flower.exp * level.bonus) / 100);
    harvest(garden, id);
    gainExp(garden, bonus);
    garden.today.butlerHarvests++;
    land.crop = newCrop(garden, flower, garden.now);
    return {
      land_id: id,
      code: 0,
      harvested: { flower_id: flower.id, count: flower.harvest, exp_base: flower.exp, exp_bonus: bonus },
      planted: { flower_id: flower.id, mature_at: land.crop.matureAt },
    };
  });
  if (quotaLeft(garden) <= 0) garden.butler.hostingSince = 0;
  return { items, ...summary(garden) };
}

/** Does what the butler would have done by now for an absent owner, and keeps the harvest for them. */
export function catchUp(garden: GardenState): void {
  const { butler, now } = garden;
  if (!butler.hostingSince) return;
  for (const land of garden.lands) {
    while (land.crop && quotaLeft(garden) > 0) {
      const ripeSince = Math.max(land.crop.matureAt, butler.hostingSince);
      if (ripeSince + AWAY_SEC > now) break;
      const flower = flowerOf(land.crop.flowerId)!;
      butler.pending.times++;
      butler.pending.exp += flower.exp;
      butler.pending.flowers[flower.id] = (butler.pending.flowers[flower.id] ?? 0) + flower.harvest;
      garden.today.butlerHarvests++;
      land.crop = newCrop(garden, flower, ripeSince);
    }
  }
  if (quotaLeft(garden) <= 0) butler.hostingSince = 0;
}

export const pendingHarvest = (garden: GardenState): Fields => {
  const pending_summary = pendingSummary(garden, levelOf(garden)?.bonus ?? 0) ?? refuse(5705);
  return { pending_summary };
};

export function confirmPending(garden: GardenState, requestId: unknown): Fields {
  const { butler } = garden;
  if (requestId && butler.claimed?.requestId === requestId) return butler.claimed.answer;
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
