import {
  asRecord,
  firstOf,
  isRecord,
  listOf,
  numberOf,
  textOf,
  toNumber,
} from '#framework/core/helpers/record';
import { QzGardenErrorCode } from '#games/garden/data/calls/QzGardenErrorCode';
import {
  type ButlerBatchHarvestResult,
  type ButlerHostedLand,
  type ButlerHostedRound,
  type ButlerInfo,
  type ButlerLevelEntry,
  type ButlerMicProgressItem,
  type ButlerNextLevel,
  type ButlerPendingSummary,
  type ButlerReport,
  type ButlerUnlockCondition,
  DEFAULT_MERGE_WINDOW_MS,
  QUOTA_NOT_GIVEN,
} from './ButlerTypes';

/** Reads the server's answers and pushes about the butler. */
export class ButlerDataMapper {
  static toInfo(data: unknown): ButlerInfo | null {
    if (!isRecord(data)) return null;
    const mergeWindow = numberOf(data, 'client_merge_window_ms');
    return {
      unlocked: data.unlocked === true,
      entryStatus: numberOf(data, 'entry_status'),
      level: numberOf(data, 'level'),
      levelName: textOf(data, 'level_name'),
      levelIcon: textOf(data, 'level_icon'),
      playmateCount: numberOf(data, 'playmate_count'),
      nextLevel: isRecord(data.next_level) ? toLevel(data.next_level) : null,
      quotaRemain: numberOf(data, 'quota_remain'),
      quotaTodayTotal: numberOf(data, 'quota_today_total'),
      hosting: data.hosting === true,
      hostingConfirmedToday: data.hosting_confirmed_today === true,
      unlockConditions: ButlerDataMapper.toUnlockConditions(listOf(data, 'unlock_conditions')),
      pending: ButlerDataMapper.toPendingSummary(data.pending_summary),
      levelList: ButlerDataMapper.toLevelList(listOf(data, 'level_list')),
      expBonusPercent: numberOf(data, 'exp_bonus_percent'),
      clientRealtimeHarvestEnabled: data.client_realtime_harvest_enabled !== false,
      clientMergeWindowMs: mergeWindow >= 50 && mergeWindow <= 5000 ? mergeWindow : DEFAULT_MERGE_WINDOW_MS,
    };
  }

  static toUnlockConditions(list: readonly unknown[]): ButlerUnlockCondition[] {
    return list.map((condition) => ({
      key: textOf(condition, 'key'),
      desc: textOf(condition, 'desc'),
      done: firstOf(condition, 'done') === true,
      current: numberOf(condition, 'current'),
      target: numberOf(condition, 'target'),
      jumpRoute: textOf(condition, 'jump_route'),
    }));
  }

  static toLevelList(list: readonly unknown[]): ButlerLevelEntry[] {
    const entries = list.map((entry) => ({
      ...toLevel(entry),
      iconUrl: textOf(entry, 'icon_url', 'icon'),
      expBonusPercent: numberOf(entry, 'exp_bonus_percent'),
      micMinutes: numberOf(entry, 'mic_minutes'),
      peerDailyLimit: numberOf(entry, 'peer_daily_limit'),
      dailyTotalLimit: numberOf(entry, 'daily_total_limit'),
    }));
    return entries.sort((a, b) => a.level - b.level);
  }

  /** Null if there is nothing to claim. */
  static toPendingSummary(data: unknown): ButlerPendingSummary | null {
    const flowers = listOf(data, 'flowers').map((flower) => ({
      flowerId: numberOf(flower, 'flower_id'),
      name: textOf(flower, 'name'),
      iconUrl: textOf(flower, 'icon_url'),
      count: numberOf(flower, 'count'),
    }));
    const [expBase, expBonus] = [numberOf(data, 'exp_base'), numberOf(data, 'exp_bonus')];
    const flowerCount = flowers.reduce((sum, { count }) => sum + count, 0);
    if (flowerCount <= 0 && expBase <= 0 && expBonus <= 0) return null;
    return {
      hostTimes: numberOf(data, 'host_times'),
      flowers,
      expBase,
      expBonus,
      expTotal: expBase + expBonus,
    };
  }

  static toMicProgressItems(list: readonly unknown[]): ButlerMicProgressItem[] {
    return list.map((item) => ({
      peerMemberId: numberOf(item, 'peer_member_id'),
      nickname: textOf(item, 'nickname'),
      avatar: textOf(item, 'avatar'),
      minutes: numberOf(item, 'minutes'),
      targetMinutes: numberOf(item, 'target_minutes'),
      grantedTimes: numberOf(item, 'granted_times'),
      peerDailyLimit: numberOf(item, 'peer_daily_limit'),
    }));
  }

  /** Null without a land id. */
  static toHostedLand(data: unknown): ButlerHostedLand | null {
    const landId = numberOf(data, 'land_id');
    if (landId <= 0) return null;
    const { harvested, planted } = asRecord(data);
    return {
      landId,
      harvested: isRecord(harvested)
        ? {
            flowerId: numberOf(harvested, 'flower_id'),
            count: numberOf(harvested, 'count'),
            expBase: numberOf(harvested, 'exp_base'),
            expBonus: numberOf(harvested, 'exp_bonus'),
          }
        : null,
      planted: isRecord(planted)
        ? { flowerId: numberOf(planted, 'flower_id'), matureAt: numberOf(planted, 'mature_at') }
        : null,
    };
  }

  static toHostedRound(push: unknown): ButlerHostedRound | null {
    if (!isRecord(push)) return null;
    const lands = listOf(push, 'lands').flatMap((land) => ButlerDataMapper.toHostedLand(land) ?? []);
    return { roundId: textOf(push, 'round_id'), ...toReport(push, lands) };
  }

  static toBatchHarvestResult(data: unknown, code = 0): ButlerBatchHarvestResult {
    const items = listOf(data, 'items');
    const failed = items
      .map((item) => ({ landId: numberOf(item, 'land_id'), code: codeOf(item) }))
      .filter((item) => item.landId > 0 && item.code !== 0);
    const lands = items.flatMap((item) => ButlerDataMapper.toBatchHarvestItem(item) ?? []);
    return {
      code,
      ...toReport(data, lands),
      failedLandIds: failed.map(({ landId }) => landId),
      notMatureLandIds: failed.flatMap((item) =>
        item.code === QzGardenErrorCode.LandHarvest5106 ? item.landId : [],
      ),
      quotaExhausted: [code, ...items.map(codeOf)].includes(QzGardenErrorCode.Butler5702),
    };
  }

  /** Null for an item that failed. */
  static toBatchHarvestItem(item: unknown): ButlerHostedLand | null {
    return codeOf(item) === 0 ? ButlerDataMapper.toHostedLand(item) : null;
  }
}

const codeOf = (item: unknown) =>
  toNumber(firstOf(firstOf(item, 'error_msg'), 'code') ?? firstOf(item, 'code'));

function toLevel(level: unknown): ButlerNextLevel {
  return {
    level: numberOf(level, 'level'),
    name: textOf(level, 'name'),
    playmateThreshold: numberOf(level, 'playmate_threshold'),
    baseQuota: numberOf(level, 'base_quota'),
  };
}

function toReport(data: unknown, lands: ButlerHostedLand[]): ButlerReport {
  const { pending_summary, quota_remain, hosting } = asRecord(data);
  return {
    lands,
    pending: ButlerDataMapper.toPendingSummary(pending_summary),
    // Here a null or an empty text is not a gap: it says that none is left.
    quotaRemain: quota_remain === null || quota_remain === '' ? 0 : toNumber(quota_remain, QUOTA_NOT_GIVEN),
    hosting: typeof hosting === 'boolean' ? hosting : null,
  };
}
