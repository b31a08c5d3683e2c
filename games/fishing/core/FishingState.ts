import { BaseModel } from '#framework/core/BaseModel';
import { FISH_HP_MAX_DEFAULT, FishingPhase } from './FishingPhase';
import type {
  FishingCatchEntry,
  FishingEvents,
  FishingGaugeAsset,
  FishingGrade,
  FishingInviteWaitInfo,
  FishingSeat,
  FishingSeatProfile,
  FishingThemeAssets,
} from './FishingTypes';
import {
  parseGaugeAsset,
  parseReelPressMinMs,
  parseReelResumeDelayMs,
  parseSeatProfile,
  parseThemeAssets,
} from './fishingFields';

/** The fields of the fishing model with what they hold until the server says more. */
export class FishingState extends BaseModel<FishingEvents> {
  readonly phase: FishingPhase = FishingPhase.Idle;
  /** Epoch milliseconds, like all times here; 0 for none. */
  readonly phaseEndAt: number = 0;
  readonly gameEndAt: number = 0;
  /** The server's id of the match. */
  readonly roundId: string = '';
  /** The round within the match. */
  readonly roundNo: number = 0;
  /** The version of the server's state. */
  readonly ver: number = 0;
  readonly inviteWait: FishingInviteWaitInfo | null = null;
  /** A rare fish is promised for the next round or match. */
  readonly nextRare: boolean = false;
  /** For developers. */
  readonly statusText: string = '';
  /** This device may play both seats; until the first room state it is not known who sits where. */
  readonly mockSolo: boolean = true;

  readonly selfSeat: FishingSeat = 0;
  readonly selfNick: string = '我';
  readonly selfAvatar: string = '';
  readonly hostId: string = '';
  readonly reelerId: string = '';
  readonly casterId: string = '';
  readonly reeler: FishingSeatProfile = parseSeatProfile(null);
  readonly caster: FishingSeatProfile = parseSeatProfile(null);
  /** The reeler, on seat 2, is ready. */
  readonly ready2: boolean = false;
  readonly ready3: boolean = false;

  readonly rodName: string = '';
  readonly rodTexture: string = '';
  readonly rodJoystick: string = '';
  readonly rodSpooler: string = '';
  /** A fraction; `rodBonusBp` is the same in basis points. */
  readonly rodBonus: number = 0.05;
  readonly rodBonusBp: number = 500;
  readonly castBonusBp: number = 0;

  readonly fishId: string = '';
  readonly fishName: string = '';
  readonly fishIcon: string = '';
  readonly fishTexture: string = '';
  /** Chooses the 3D model; 0 for none. */
  readonly fishCategory: number = 0;
  readonly fishCoinReward: number = 0;
  readonly fishSilver: number = 0;
  readonly rare: boolean = false;
  readonly rareLevel: string = '';
  readonly hp: number = FISH_HP_MAX_DEFAULT;
  readonly hpMax: number = FISH_HP_MAX_DEFAULT;

  readonly castAnimating: boolean = false;
  readonly reelPressing: boolean = false;
  readonly castRating: FishingGrade | '' = '';
  readonly lastReelRating: FishingGrade | '' = '';
  /** Counts the hits on one fish. */
  readonly hitSeq: number = 0;
  readonly lastDamage: number = 0;
  /** "catch", "escape" or empty. */
  readonly lastResult: string = '';
  readonly reelDurationSec: number = 0;

  /** The member's balance. */
  readonly currentFishCoin: number = 0;
  readonly roundFishCoin: number = 0;
  readonly catchList: FishingCatchEntry[] = [];

  readonly castGauge: FishingGaugeAsset = parseGaugeAsset(null);
  readonly reelGauge: FishingGaugeAsset = parseGaugeAsset(null);
  readonly castCursorSpeed: number = 1;
  readonly reelCursorSpeed: number = 1;
  /** How long a press must last before the reel arms. */
  readonly reelPressMinMs: number = parseReelPressMinMs(null);
  /** How long the marker stays frozen after a release. */
  readonly reelResumeDelayMs: number = parseReelResumeDelayMs(null);

  readonly pondId: string = 'xihu';
  /** 0 to 8: the pair's relation. */
  readonly intimacyLevel: number = 0;
  readonly themeBgName: string = '';
  readonly themeAssets: FishingThemeAssets = parseThemeAssets(null);
  readonly bgmVolume: number = 1;
  readonly sfxVolume: number = 1;
  readonly tipVolume: number = 1;
}
