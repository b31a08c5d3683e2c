/** Mic seat 2 is the reeler's, seat 3 the caster's; every other member is a spectator. */
export type FishingSeat = 0 | 2 | 3;

export type FishingGrade = 'perfect' | 'good' | 'normal' | 'miss';

export interface FishingSeatProfile {
  /** Empty for a free seat. */
  memberId: string;
  /** For routes into the host. */
  encryptedId: string;
  nickname: string;
  avatar: string;
  rodTexture: string;
  /** The crank's picture. */
  rodJoystick: string;
  /** The spool wheel's picture. */
  rodSpooler: string;
}

/** The skin of a timing bar. */
export interface FishingGaugeAsset {
  id: string;
  url: string;
}

export interface FishingThemeAssets {
  pondBg: string;
  water: string;
  boat: string;
  bgm: string;
}

/** An invited member who is being waited for. */
export interface FishingInviteWaitInfo {
  nickname: string;
  /** When the information arrived, until the invitation goes public. */
  remainingMs: number;
  /** `performance.now()` on arrival. */
  receivedAt: number;
}

export interface FishingGestureEvent {
  kind: 'cast_start' | 'reel_press' | 'reel_release';
  /** This device's own input, not the server's news of another member. */
  local: boolean;
  hitSeq?: number;
  /** 0 to 10000 along the timing bar. */
  barPosBp?: number;
}

export type FishingFloatSource = 'cast' | 'reel' | 'rodBonus';
export type FishingFloatColor = 'purple' | 'orange' | 'yellow' | 'green' | 'red';

/** One line of the hit marquee. */
export interface FishingFloatHit {
  source: FishingFloatSource;
  color: FishingFloatColor;
  floatText: string;
  /** Negative for hit points healed; 0 shows no number. */
  damage: number;
  nick: string;
  avatarUrl?: string;
}

/** What one player did in a match. Bonuses are basis points. */
export interface FishingContributionSide {
  perfectCnt: number;
  greatCnt: number;
  perfectBonusBp: number;
  greatBonusBp: number;
  rodName: string;
  rodLevel: number;
  rodBonusBp: number;
  totalDamage: number;
}

export interface FishingCatchEntry {
  /** From 1. */
  order: number;
  fishName: string;
  fishCoin: number;
  rare: boolean;
  /** "A", "S", "SS", "SSS" or empty. */
  rareLevel: string;
  fishIcon: string;
  silverReward: number;
}

export interface FishingEndedInfo {
  /** Who broke the match off, if anyone did; empty when the server gives no reason. */
  reason: 'peer_abort' | 'host_quit' | 'normal' | '';
  fishCoinReeler: number;
  fishCoinCaster: number;
  fishSilverReeler: number;
  fishSilverCaster: number;
  contribution: { reeler: FishingContributionSide; caster: FishingContributionSide } | null;
  fishes: FishingCatchEntry[];
  /** The pair may bind a relation to double the reward. */
  doubleEligible: boolean;
  /** 0 for no limit. */
  doubleDeadlineMs: number;
  relationType: 'friend' | 'cp' | 'playmate' | 'none';
}

/** What the model tells its listeners, with what each event carries. */
export type FishingEvents = {
  'fishing:updated': [];
  'fishing:hit': [hit: FishingFloatHit];
  'fishing:gesture': [gesture: FishingGestureEvent];
  'fishing:pullTip': [visible: boolean];
};
