import type { MotionRule, Point } from '#games/mining/match/MiningMath';
import type { MiningHookView } from './MiningHookMotion';
import type { MiningHarvest, MiningOre, MiningState, PersonalTotal } from './MiningMessages';
import type { MiningOreCounts } from './MiningOreMap';

/** What the mirror of a mining round hands to the board. Times are milliseconds since the round began. */

export type MiningRoundPhase = MiningState['phase'];

/** The round at one moment. Hooks and totals are in the order of the slots. */
export interface MiningRoundView extends MiningOreCounts {
  motionRule: MotionRule;
  backgroundUrl: string;
  phase: MiningRoundPhase;
  elapsedMs: number;
  /** 0 when not known. */
  deadlineMs: number;
  remainingMs: number;
  /** 0 while there is no ore map. */
  mapRevision: number;
  ores: MiningOre[];
  carriedOres: MiningOre[];
  hooks: MiningHookView[];
  totals: PersonalTotal[];
  myCoin: number;
  mySilver: number;
  myCount: number;
  myHookIdle: boolean;
  controllable: boolean;
}

/** Something that happened once, for the board to show. */
export type MiningRoundFx = { atMs: number } & (
  | { type: 'caught'; slot: number; memberId: string; oreId: string; captureId: string; position: Point }
  | { type: 'returned'; slot: number; memberId: string; success: boolean; harvest?: MiningHarvest }
  | { type: 'refreshed'; added: number; removed: number; mapRevision: number }
  | { type: 'ended' }
);

export interface MiningRoundSettlement {
  players: string[];
  harvests: MiningHarvest[];
  totals: PersonalTotal[];
  /** Every ore seen in the round. */
  ores: MiningOre[];
}
