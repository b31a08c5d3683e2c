import { MINING_CHALLENGE_TIERS, miningTierForScore } from './MiningChallengePolicy';

/**
 * The mining field's geometry, as the server has it: x grows to the right and y downward from the top edge,
 * where the hooks hang. Angles are radians from straight down, positive towards +x. Speeds are field units
 * per second.
 */

export const FIELD_WIDTH = 1000;
export const FIELD_HEIGHT = 1400;
/** Ores that lie wholly below this depth are in the deep zone. */
export const CHEST_ZONE_TOP = 0.7 * FIELD_HEIGHT;

export const SWING_MAX_ANGLE = (70 * Math.PI) / 180;
export const SWING_PERIOD_MS = 12000;
export const SWING_PHASE_OFFSET_MS = [0, 6000] as const;

export const HOOK_SHOOT_SPEED = 1200;
export const HOOK_RETURN_SPEED_EMPTY = 500;
export const HOOK_RETURN_SPEED_BASE = 500;
export const HOOK_WEIGHT_K = 0.12;
export const HOOK_MAX_ROPE = 1800;
export const HOOK_HEAD_RADIUS = 8;

/** The server lays out a new map when no more ordinary ores than this are left. */
export const REFRESH_THRESHOLD = 10;

export interface Point {
  x: number;
  y: number;
}

export interface MotionRule {
  swingPeriodMs: number;
  extendSpeed: number;
}

export const DEFAULT_MINING_MOTION_RULE: Readonly<MotionRule> = Object.freeze({
  swingPeriodMs: SWING_PERIOD_MS,
  extendSpeed: HOOK_SHOOT_SPEED,
});

/** The part of the board that the field is fitted into, in board units with y up. */
export interface FieldBand {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

export function angleOf(dx: number, dy: number): number {
  const hasDirection = Number.isFinite(dx) && Number.isFinite(dy) && (dx !== 0 || dy !== 0);
  return hasDirection ? Math.atan2(dx, dy) : 0;
}

export function directionOf(angle: number): Point {
  return { x: Math.sin(angle), y: Math.cos(angle) };
}

/** Board units per field unit. */
export function unitOf(band: FieldBand, scale = 1): number {
  const width = Math.max(1, band.right - band.left);
  const height = Math.max(1, band.top - band.bottom);
  return Math.min(width / FIELD_WIDTH, height / FIELD_HEIGHT) * (Number.isFinite(scale) ? scale : 1);
}

export function fieldToBoard(x: number, y: number, band: FieldBand, scale = 1): Point & { unit: number } {
  const unit = unitOf(band, scale);
  return { x: (band.left + band.right) / 2 + (x - FIELD_WIDTH / 2) * unit, y: band.top - y * unit, unit };
}

export function boardToField(bx: number, by: number, band: FieldBand, scale = 1): Point {
  const unit = unitOf(band, scale);
  if (unit <= 0) return { x: FIELD_WIDTH / 2, y: 0 };
  return { x: (bx - (band.left + band.right) / 2) / unit + FIELD_WIDTH / 2, y: (band.top - by) / unit };
}

export function hookReturnSpeed(weight: number): number {
  return HOOK_RETURN_SPEED_BASE / (1 + HOOK_WEIGHT_K * positiveOr(weight, 0));
}

export function inChestZone(y: number, radius: number): boolean {
  return Number.isFinite(y) && y - positiveOr(radius, 0) >= CHEST_ZONE_TOP;
}

export function resolveMiningMotionRule(rule: Partial<MotionRule> | undefined): MotionRule {
  const { swingPeriodMs = 0, extendSpeed = 0 } = rule ?? {};
  return {
    swingPeriodMs: Number.isSafeInteger(swingPeriodMs)
      ? positiveOr(swingPeriodMs, SWING_PERIOD_MS)
      : SWING_PERIOD_MS,
    extendSpeed: positiveOr(extendSpeed, HOOK_SHOOT_SPEED),
  };
}

/** The hook sweeps evenly from one side to the other in half a period, and back in the other half. */
export function swingAngleAt(
  elapsedNs: number,
  startedNs: number,
  offsetMs = 0,
  periodMs = SWING_PERIOD_MS,
): number {
  const period = positiveOr(periodMs, SWING_PERIOD_MS);
  const swungMs = Math.max(0, finiteOr0(elapsedNs) - finiteOr0(startedNs)) / 1e6 + finiteOr0(offsetMs);
  const halves = (((swungMs % period) + period) % period) / (period / 2);
  return SWING_MAX_ANGLE * (2 * (halves > 1 ? 2 - halves : halves) - 1);
}

/** The place of the mine tier that a stacking score opens. */
export function tierOfScore(score: number): number {
  return MINING_CHALLENGE_TIERS.indexOf(miningTierForScore(score)!);
}

export function positiveOr(value: number, fallback: number): number {
  return Number.isFinite(value) && value > 0 ? value : fallback;
}

function finiteOr0(value: number): number {
  return Number.isFinite(value) ? value : 0;
}
