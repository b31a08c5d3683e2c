import {
  asRecord,
  type Fields,
  firstOf,
  ifPresent,
  listOf,
  recordOf,
  textOf,
  toCount,
  toNumber,
  toText,
} from '#framework/core/helpers/record';
import { FISH_HP_MAX_DEFAULT } from './FishingPhase';
import type { FishingFloatColor, FishingFloatHit, FishingFloatSource, FishingGrade } from './FishingTypes';

/**
 * Reads the grade, the damage and the marquee lines of a cast or a reel hit. The server has decided them all;
 * this labels, colours and shares out what it sent. Bonuses are basis points of the fish's hit points.
 */

export type FishingAction = 'cast' | 'reel';
export type ServerGrade = FishingGrade | 'danger';

export const RATING_BONUS: Readonly<Record<FishingGrade, number>> = {
  perfect: 0.1,
  good: 0.05,
  normal: 0,
  miss: -0.05,
};

const GRADES: Record<ServerGrade, { label: string; color: FishingFloatColor }> = {
  perfect: { label: '完美', color: 'orange' },
  good: { label: '优秀', color: 'yellow' },
  normal: { label: '普通', color: 'green' },
  miss: { label: '失误', color: 'red' },
  danger: { label: '危险', color: 'red' },
};

const ROD_BONUS_TEXT = '鱼竿加成';
const MAX_FLOATS = 3;

interface FloatItem {
  style: FishingFloatSource;
  text: string;
  grade?: string;
  bonusBp?: number;
}

export function mapServerGrade(value: unknown): ServerGrade | '' {
  const grade = toText(value).toLowerCase();
  if (grade === 'great') return 'good';
  return Object.hasOwn(GRADES, grade) ? (grade as ServerGrade) : '';
}

export function gradeFloatLabel(value: unknown): string {
  const grade = mapServerGrade(value);
  return grade && GRADES[grade].label;
}

export function composeFloatText({ action, grade }: { action: FishingAction; grade?: unknown }): string {
  return (gradeFloatLabel(grade) || GRADES.normal.label) + (action === 'cast' ? '抛竿' : '拉杆');
}

/** Takes the game's own grades; the server's "great" and "danger" earn nothing here. */
export function ratingBonusBp(grade: string): number {
  return Object.hasOwn(RATING_BONUS, grade) ? Math.round(10_000 * RATING_BONUS[grade as FishingGrade]) : 0;
}

export function bonusBpToDamage(bonusBp: unknown, hpMax: number): number {
  return Math.floor((maximumOf(hpMax) * Math.floor(toNumber(bonusBp))) / 10_000);
}

function maximumOf(hpMax: number): number {
  return hpMax > 0 ? hpMax : FISH_HP_MAX_DEFAULT;
}

export function pickHitSeq(payload: unknown): number {
  return toNumber(firstOf(payload, 'hit_seq', 'hitSeq'));
}

export function pickHpMax(payload: unknown): number | undefined {
  return ifPresent(firstOf(payload, 'hp_max', 'hpMax') ?? recordOf(payload, 'hp').max, toNumber);
}

export function pickHpLeft(payload: unknown): number | undefined {
  return ifPresent(firstOf(payload, 'hp_left', 'hpLeft') ?? recordOf(payload, 'hp').left, toNumber);
}

export function pickDamage(payload: unknown): number {
  return toCount(asRecord(payload).damage);
}

export function pickHeal(payload: unknown): number {
  return toCount(asRecord(payload).heal);
}

export function pickReelGrade(payload: unknown): string {
  return toText(firstOf(payload, 'reel_grade', 'grade'));
}

export function pickFloatText(payload: unknown): string {
  return toText(firstOf(payload, 'float_text', 'floatText'));
}

export function pickPerfectFloat(payload: unknown): Fields {
  return recordOf(payload, 'perfect_float', 'perfectFloat');
}

export function pickHasRodBonus(payload: unknown): boolean {
  const perfect = pickPerfectFloat(payload);
  const field = (...names: string[]) => firstOf(payload, ...names) ?? firstOf(perfect, ...names);
  return Boolean(field('has_rod_bonus', 'hasRodBonus') ?? toNumber(field('rod_bonus_bp', 'rodBonusBp')) > 0);
}

export function pickCastFloatDamage(payload: unknown, hpMax: number): number {
  const preview = firstOf(pickPerfectFloat(payload), 'damage', 'preview_damage', 'previewDamage');
  if (preview !== undefined) return toCount(preview);
  const cast = Math.max(0, toNumber(firstOf(payload, 'cast_bonus_bp', 'castBonusBp')));
  const rod = Math.max(0, toNumber(firstOf(payload, 'rod_bonus_bp', 'rodBonusBp')));
  return Math.floor((maximumOf(hpMax) * (cast + rod)) / 10_000);
}

export function mapFloatStyle(style: unknown): FishingFloatSource | undefined {
  const name = toText(style).toLowerCase().replaceAll('-', '_');
  if (name === 'cast' || name === 'reel') return name;
  return name === 'rod_bonus' || name === 'rodbonus' ? 'rodBonus' : undefined;
}

export function resolveFloatSource(
  action: FishingAction,
  hasRodBonus: boolean,
  text: string,
): FishingFloatSource {
  return hasRodBonus || text.includes(ROD_BONUS_TEXT) ? 'rodBonus' : action;
}

export function resolveMarqueeColor(line: {
  source: FishingFloatSource;
  grade?: unknown;
  text: string;
}): FishingFloatColor {
  if (line.source === 'rodBonus' || line.text.includes(ROD_BONUS_TEXT)) return 'purple';
  const grade = mapServerGrade(line.grade);
  if (grade) return GRADES[grade].color;
  // The server has a second word for a normal hit.
  const text = line.text.replace('正常', GRADES.normal.label);
  return Object.values(GRADES).find(({ label }) => text.includes(label))?.color ?? 'green';
}

export function hasFloatPayload(payload: unknown): boolean {
  return sentFloatItems('reel', payload).length > 0;
}

/** The lines to show: those that the server wrote, else one made from the grade. */
export function pickFloatItems(action: FishingAction, payload: unknown): FloatItem[] {
  const items = sentFloatItems(action, payload);
  if (items.length > 0) return items.slice(0, MAX_FLOATS);
  const grade =
    action === 'cast' ? toText(firstOf(payload, 'cast_grade', 'castGrade')) : pickReelGrade(payload);
  return [{ style: action, text: composeFloatText({ action, grade }), grade }];
}

function sentFloatItems(action: FishingAction, payload: unknown): FloatItem[] {
  const floats = listOf(payload, 'floats')
    .map((float) => {
      const text = textOf(float, 'text');
      return {
        style: mapFloatStyle(asRecord(float).style) ?? resolveFloatSource(action, false, text),
        text,
        grade: ifPresent(asRecord(float).grade, toText),
        bonusBp: ifPresent(firstOf(float, 'bonus_bp', 'bonusBp'), (bonus) => Math.floor(toNumber(bonus))),
      };
    })
    .filter(({ text }) => text);
  if (floats.length > 0) return floats;
  const texts = listOf(payload, 'float_texts', 'floatTexts').map(toText).filter(Boolean);
  if (texts.length > 0)
    return texts.map((text) => ({ style: resolveFloatSource(action, false, text), text }));
  const text = pickFloatText(payload);
  return text ? [{ style: resolveFloatSource(action, pickHasRodBonus(payload), text), text }] : [];
}

export function buildFloatHits(hit: {
  action: FishingAction;
  payload: unknown;
  nick: string;
  avatarUrl?: string;
  hpMax?: number;
}): FishingFloatHit[] {
  const { action, payload, nick, avatarUrl } = hit;
  const hpMax = hit.hpMax || pickHpMax(payload) || FISH_HP_MAX_DEFAULT;
  const damage = action === 'cast' ? pickCastFloatDamage(payload, hpMax) : pickDamage(payload);
  const heal = pickHeal(payload);
  if (action === 'reel' && damage === 0 && heal === 0 && !hasFloatPayload(payload)) return [];

  const items = pickFloatItems(action, payload);
  const actionItem = items.find(({ style }) => style === action) ?? items[0];
  const failed = items.filter(({ grade }) => ['miss', 'danger'].includes(mapServerGrade(grade)));
  const healItem = failed.find(({ style }) => style === action) ?? failed[0] ?? actionItem;
  const anyBonus = items.some(({ bonusBp }) => bonusBp);
  /** A line shows its own bonus; else the action's line shows the whole damage, or a failed one the healing. */
  const damageOf = (item: FloatItem): number => {
    if (item.bonusBp) return bonusBpToDamage(item.bonusBp, hpMax);
    if (heal > 0) return item === healItem ? -heal : 0;
    return item === actionItem && !anyBonus ? damage : 0;
  };
  return items.map((item) => ({
    source: item.style,
    color: resolveMarqueeColor({ source: item.style, grade: item.grade, text: item.text }),
    floatText: item.text,
    damage: damageOf(item),
    nick,
    avatarUrl,
  }));
}
