/*
 * Turns what the board draws into console lines and holds them back, since the same state may be
 * passed in again and again. Each kind of line has its own brake: a running count, the turn, the
 * time of the drop, or the time since the last line. The fields remember what was logged last and
 * have no part in the drawing.
 */
import type { StackBlock, StackPlacement, StackState } from '#games/mining/stack/StackTypes';
import type { StackCamera } from './StackCamera';

const DRAW_LINE_EVERY_MS = 1000;

/** The board's diagnostic lines, few enough to tell from a player's log why a tower looked wrong. */
export class StackBoardLog {
  private _rejected = 0;
  private _clampedTurnId = -1;
  private _placedAtMs = -1;
  private _drawnAtMs = -Infinity;
  private _loggedSample: StackBlock | null = null;

  rejected(kind: 'box' | 'ring' | 'pad', block: StackBlock): void {
    // The first five are logged, then every 60th. The count goes on in between and also appears in
    // the draw line.
    const count = ++this._rejected;
    if (count <= 5 || count % 60 === 0)
      console.warn(`[StackBoard] 跳过非法形状 ${JSON.stringify({ kind, count, ...placeOf(block) })}`);
  }

  clamped({ turnId, phase }: StackState, level: number, topLevel: number): void {
    if (turnId === this._clampedTurnId) return;
    this._clampedTurnId = turnId;
    log('[StackLevel] view_clamp', { turnId, phase, level, topLevel, lifted: topLevel + 1 });
  }

  placed(turnId: number, { atMs, kind, block, offcut }: StackPlacement, topLevel: number): void {
    // The time of a drop serves as its identity, so one placement gives one line however often it
    // is passed in.
    if (atMs === this._placedAtMs) return;
    this._placedAtMs = atMs;
    const { level, width } = block;
    const about = { turnId, kind, level, topLevel, onTop: level === topLevel, width };
    log('[StackBoard] placement', { ...about, offcut: offcut && placeOf(offcut) });
  }

  drawn(state: StackState, nowMs: number, sample: StackBlock | null, camera: StackCamera): void {
    // The start value of -Infinity lets the first call through.
    if (nowMs - this._drawnAtMs < DRAW_LINE_EVERY_MS) return;
    const { turnId, phase, blocks, motion, placement } = state;
    // moved is the distance from the sample of the previous line, not of the previous frame.
    // Without an earlier sample it is 0. A value near 0 can also mean that the block came back to
    // the same spot.
    const before = this._loggedSample ?? sample;
    this._drawnAtMs = nowMs;
    this._loggedSample = sample;
    log('[StackBoard] draw', {
      turnId,
      phase,
      blocks: blocks.length,
      motion: motion && {
        ...motion,
        startedAtMs: Math.round(motion.startedAtMs),
        block: placeOf(motion.block),
      },
      top: placeOf(blocks.at(-1)!),
      sample: sample &&
        before && { x: sample.x, z: sample.z, moved: Math.hypot(sample.x - before.x, sample.z - before.z) },
      now: Math.round(nowMs),
      sinceStartMs: motion && Math.round(nowMs - motion.startedAtMs),
      placedSecondsAgo: placement && Math.round((nowMs - placement.atMs) / 1000),
      zoom: camera.zoom,
      unitScale: camera.unitScale,
      baseY: camera.baseY,
      cameraY: camera.y,
      rejected: this._rejected,
    });
  }
}

const placeOf = ({ level, x, z, width, depth }: StackBlock) => ({ level, x, z, width, depth });

function log(tag: string, record: object): void {
  // Rounds numbers at any depth of the record to three decimals; JSON turns those that are not
  // finite into null.
  const rounded = (_: string, value: unknown) =>
    typeof value === 'number' ? Number(value.toFixed(3)) : value;
  console.log(`${tag} ${JSON.stringify(record, rounded)}`);
}
