import {
  bonusBpToDamage,
  composeFloatText,
  type FishingAction,
  ratingBonusBp,
} from '#games/fishing/core/FishingHitLogic';
import type { FishingGrade } from '#games/fishing/core/FishingTypes';

/**
 * How a server plays a match, for whatever takes its place in development: the grades of the timing bar, damage and
 * healing, and the payloads that tell of them. Bonuses are basis points of the fish's hit points.
 */

export const MATCH_SECONDS = {
  countdown: 5,
  cast: 15,
  flight: 0.6,
  bite: 2,
  reel: 55,
  result: 2,
  match: 180,
};

export const DEFAULT_ROD_BONUS_BP = 500;
export const NORMAL_FISH_COIN = 120;
export const RARE_FISH_COIN = 3 * NORMAL_FISH_COIN;
/** One in so many fish is rare. */
const RARE_EVERY = 5;

const RARE_LEVELS = ['A', 'S', 'SS', 'SSS'] as const;
export type RareLevel = (typeof RARE_LEVELS)[number];
const SILVER: Record<RareLevel, number> = { A: 88, S: 388, SS: 888, SSS: 1888 };

const HEAL_BP = 500;

/** From the middle of the bar outwards. */
const ZONES: [grade: FishingGrade, from: number, to: number][] = [
  ['perfect', 0.42, 0.58],
  ['good', 0.3, 0.7],
  ['normal', 0.15, 0.85],
];

/** The grade of a stop at this place of the timing bar, from 0 to 1. */
export function gradeAt(cursor: number): FishingGrade {
  return ZONES.find(([, from, to]) => from <= cursor && cursor <= to)?.[0] ?? 'miss';
}

/** The level of the fish with this number, counted from 1; empty for a normal one. */
export function rareLevelOf(count: number): RareLevel | '' {
  return count % RARE_EVERY === 0 ? RARE_LEVELS[(count / RARE_EVERY) % RARE_LEVELS.length]! : '';
}

export function silverOf(rareLevel: string): number {
  const known = RARE_LEVELS.find((level) => level === rareLevel);
  return rareLevel ? SILVER[known ?? 'A'] : 0;
}

export const wireGrade = (grade: FishingGrade) => (grade === 'good' ? 'great' : grade);

/** A stop of the timing bar. */
interface Stop {
  grade: FishingGrade;
  barPosBp: number;
  actorId: number;
  rodBonusBp: number;
  hpMax: number;
}

/** The payload of "wait_hook". */
export function judgeCast({ grade, barPosBp, actorId, rodBonusBp, hpMax }: Stop) {
  const castBonusBp = ratingBonusBp(grade);
  const preview = bonusBpToDamage(Math.max(0, castBonusBp) + rodBonusBp, hpMax);
  return {
    cast_bar_pos_bp: barPosBp,
    cast_grade: wireGrade(grade),
    cast_bonus_bp: castBonusBp,
    floats: [gradeFloat('cast', grade), ...rodFloats(rodBonusBp)],
    ...bonusFields('cast', { grade, actorId, rodBonusBp }, preview),
  };
}

/** The payload of a hit. A miss heals the fish, and after a missed cast it heals before every hit. */
export function judgeHit(hit: Stop & { castGrade: FishingGrade; hp: number; hitSeq: number }) {
  const { grade, castGrade, rodBonusBp, hp, hpMax } = hit;
  const castBonusBp = ratingBonusBp(castGrade);
  const bonusBp = Math.max(0, castBonusBp + ratingBonusBp(grade) + rodBonusBp);
  const damage = grade === 'miss' ? 0 : bonusBpToDamage(bonusBp, hpMax);
  const heal = grade === 'miss' || castGrade === 'miss' ? bonusBpToDamage(HEAL_BP, hpMax) : 0;
  const hpLeft = Math.max(0, Math.min(hpMax, hp + heal) - damage);
  const castFloats = castGrade === 'perfect' ? [gradeFloat('cast', castGrade)] : [];
  return {
    hit_seq: hit.hitSeq,
    hp_max: hpMax,
    hp_left: hpLeft,
    damage,
    heal,
    reel_grade: wireGrade(grade),
    bar_pos_bp: hit.barPosBp,
    cast_bonus_bp: Math.max(0, castBonusBp),
    floats: [gradeFloat('reel', grade), ...castFloats, ...rodFloats(rodBonusBp)],
    finished: hpLeft === 0,
    ...bonusFields('reel', hit, damage),
  };
}

function gradeFloat(action: FishingAction, grade: FishingGrade) {
  const text = composeFloatText({ action, grade });
  return { style: action, text, grade: wireGrade(grade), bonus_bp: ratingBonusBp(grade) };
}

function rodFloats(rodBonusBp: number) {
  return rodBonusBp > 0 ? [{ style: 'rod_bonus', text: '鱼竿加成', bonus_bp: rodBonusBp }] : [];
}

function bonusFields(
  action: FishingAction,
  stop: Pick<Stop, 'grade' | 'actorId' | 'rodBonusBp'>,
  damage: number,
) {
  const rod = { has_rod_bonus: stop.rodBonusBp > 0, rod_bonus_bp: stop.rodBonusBp };
  const isPerfect = stop.grade === 'perfect';
  const float = { show: true, actor_id: stop.actorId, action, damage, preview_damage: damage, ...rod };
  return { ...rod, is_perfect: isPerfect, ...(isPerfect && { perfect_float: float }) };
}
