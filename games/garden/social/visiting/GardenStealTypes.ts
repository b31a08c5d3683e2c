import type { GardenHomeData } from '#games/garden/data/records/GardenTypes';

/** One row of the friend list. */
export interface GardenStealFriend {
  userId: number;
  /** Enters the friend's garden. */
  hostUserId: number;
  nickname: string;
  avatar: string;
  /** 1 is female. */
  gender: number;
  /** 1 to 4, each with a tag of its own; 0 for none. */
  intimacyRelation: number;
  gardenLevel: number;
  wealthLevel: number;
  wealthClass: number;
  canSteal: boolean;
  todayAlreadyStolen: boolean;
  showStealIcon: boolean;
}

/** What changes on a friend's row once the player has taken their share. */
export const PLUCKED = { canSteal: false, todayAlreadyStolen: true, showStealIcon: false };

/** A friend's garden, ready to be shown. */
export interface GardenGuestHome {
  hostUserId: number;
  /** Names the host's page in the app; may be empty. */
  hostMemberInfoId: string;
  hostNickname: string;
  hostAvatar: string;
  hostLevel: number;
  homeData: GardenHomeData;
}

/** Whose garden a visitor is in. */
export interface GardenVisitorProfile {
  userId: string;
  /** Names the host's page in the app; may be empty. */
  memberInfoId: string;
  avatar: string;
  gardenName: string;
  level: number;
}

export interface GardenPluckedItem {
  landId: number;
  /** The plot's index. */
  index: number;
  flowerId: number;
  amount: number;
}

export interface GardenPluckResult {
  pluckedItems: GardenPluckedItem[];
  timeStolen: number;
  /** How often the visitor may still pluck today; null if the server didn't say. */
  dailyQuotaLeft: number | null;
  totalAmount: number;
}

/** Someone who plucked from the owner's garden. */
export interface GardenStealerRecord {
  stealerUserId: number;
  /** Enters their garden in turn. */
  hostUserId: number;
  nickname: string;
  avatar: string;
  /** Epoch seconds. */
  stolenAt: number;
  totalAmount: number;
  /** "玫瑰×2、百合×1" */
  summaryText: string;
  canSteal: boolean;
  showStealIcon: boolean;
}
