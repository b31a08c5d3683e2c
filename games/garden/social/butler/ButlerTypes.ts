/** `entryStatus` as the server numbers it. */
export const BUTLER_ENTRY_STATUS_LOCKED = 1;
export const BUTLER_ENTRY_STATUS_HAS_QUOTA = 2;
export const BUTLER_ENTRY_STATUS_HOSTING = 3;

/** The most lands that one batch harvest may name. */
export const BUTLER_BATCH_SIZE = 16;
export const DEFAULT_MERGE_WINDOW_MS = 300;
/** Stands for the quota in an answer or a push that names none. */
export const QUOTA_NOT_GIVEN = -1;

export const BUTLER_TRACK_KEY = {
  ENTRY_SHOW: 'qz_garden_butler_entry_show',
  START: 'qz_garden_butler_start',
  STOP: 'qz_garden_butler_stop',
  PENDING_CONFIRM: 'qz_garden_butler_pending_confirm',
  MIC_PROGRESS_SHOW: 'qz_garden_butler_mic_progress_show',
} as const;

/** How the butler's entry looks. */
export enum ButlerEntryStatus {
  Locked = 'locked',
  HasQuota = 'hasQuota',
  Hosting = 'hosting',
  Hidden = 'hidden',
}

export enum ButlerPopupState {
  Normal = 'normal',
  Hosting = 'hosting',
  NoQuota = 'noQuota',
}

export enum ButlerPendingState {
  Empty = 'empty',
  Ready = 'ready',
  Confirming = 'confirming',
  Failed = 'failed',
}

/** The owner's butler. "Hosting" means that he looks after the plots; the quota counts his harvests of a day. */
export interface ButlerInfo {
  unlocked: boolean;
  entryStatus: number;
  level: number;
  levelName: string;
  levelIcon: string;
  playmateCount: number;
  /** Null at the highest level. */
  nextLevel: ButlerNextLevel | null;
  quotaRemain: number;
  quotaTodayTotal: number;
  hosting: boolean;
  /** False while he still hosts from an earlier day. */
  hostingConfirmedToday: boolean;
  unlockConditions: ButlerUnlockCondition[];
  pending: ButlerPendingSummary | null;
  /** Lowest first. */
  levelList: ButlerLevelEntry[];
  expBonusPercent: number;
  clientRealtimeHarvestEnabled: boolean;
  /** How long a ripe land waits for others to be sent with. */
  clientMergeWindowMs: number;
}

export interface ButlerNextLevel {
  level: number;
  name: string;
  playmateThreshold: number;
  baseQuota: number;
}

export interface ButlerLevelEntry extends ButlerNextLevel {
  iconUrl: string;
  expBonusPercent: number;
  /** Minutes on the mic with a playmate that add one to the quota. */
  micMinutes: number;
  /** How much one playmate, and all of them, can add in a day. */
  peerDailyLimit: number;
  dailyTotalLimit: number;
}

export interface ButlerUnlockCondition {
  key: string;
  desc: string;
  done: boolean;
  current: number;
  target: number;
  jumpRoute: string;
}

/** The key of the condition that counts playmates. */
export const PLAYMATE_CONDITION = 'playmate_count';

/** What the butler harvested while the owner was away, and keeps until it is claimed. */
export interface ButlerPendingSummary {
  hostTimes: number;
  flowers: ButlerPendingFlower[];
  expBase: number;
  expBonus: number;
  expTotal: number;
}

export interface ButlerPendingFlower {
  flowerId: number;
  name: string;
  /** An address or a resource path. */
  iconUrl: string;
  count: number;
}

/** Today's time on the mic with one playmate. */
export interface ButlerMicProgressItem {
  peerMemberId: number;
  nickname: string;
  avatar: string;
  minutes: number;
  targetMinutes: number;
  grantedTimes: number;
  peerDailyLimit: number;
}

/** What every report of the butler's work says of him. */
export interface ButlerReport {
  lands: ButlerHostedLand[];
  pending: ButlerPendingSummary | null;
  quotaRemain: number;
  /** Null if the report doesn't say. */
  hosting: boolean | null;
}

/** One turn of the butler through the garden. */
export interface ButlerHostedRound extends ButlerReport {
  /** Tells a repeated push from a new one; may be empty. */
  roundId: string;
}

/** One land that the butler touched: harvested, planted, or both. */
export interface ButlerHostedLand {
  landId: number;
  harvested: ButlerHarvestYield | null;
  planted: ButlerPlantedCrop | null;
}

export interface ButlerHarvestYield {
  flowerId: number;
  count: number;
  expBase: number;
  expBonus: number;
}

export interface ButlerPlantedCrop {
  flowerId: number;
  /** Epoch seconds; 0 if not given. */
  matureAt: number;
}

/** `lands` are those that succeeded. */
export interface ButlerBatchHarvestResult extends ButlerReport {
  /** 0 if the server took the batch; -1 if it was never asked. */
  code: number;
  failedLandIds: number[];
  /** Those among the failed that aren't ripe yet. */
  notMatureLandIds: number[];
  quotaExhausted: boolean;
}

/** A member whom the owner might ask to be a playmate. */
export interface PlaymateRecommendItem {
  /** What the host knows them by; may be empty. */
  id: string;
  memberId: number;
  nickname: string;
  avatarUrl: string;
  isLive: boolean;
  isOnline: boolean;
  sex: number;
  identity: string;
  gardenLevel: number;
  /** The host has sent the request. */
  applied: boolean;
}
