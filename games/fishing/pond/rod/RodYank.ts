import type { Component } from '#engine/scene/Component';
import type { Easing } from '#engine/tween/easing';
import { stopTweens } from '#engine/tween/tweens';
import { randomBetween } from '#framework/core/helpers/numbers';

const ROD_YANK_TUNING = {
  /** At full yank: x, y and z, then the angles about them. */
  offsets: [95, -90, -160, 18, -10, 20],
  outSec: 0.38,
  holdSec: 0.22,
  backSec: 0.42,
  gapSec: 0.28,
  timeJitter: 0.35,
  dirJitter: 0.28,
} as const;
const { outSec, holdSec, backSec, gapSec, timeJitter, dirJitter } = ROD_YANK_TUNING;
const RETURN_SECONDS = 0.14;

interface YankMove {
  weight: number;
  /** Without one, the strength stays as it was. */
  scale?: [low: number, high: number];
  /** A step without a target is a pause. */
  steps: [seconds: number, k?: number, easing?: Easing][];
}

const YANK_MOVES: Record<'hard' | 'soft' | 'double' | 'stall' | 'rest', YankMove> = {
  hard: {
    weight: 3,
    scale: [0.85, 1],
    steps: [[0.8 * outSec, 1, 'quadOut'], [1.35 * holdSec], [backSec, 0, 'sineInOut'], [gapSec]],
  },
  soft: {
    weight: 2,
    scale: [0.35, 0.6],
    steps: [
      [1.2 * outSec, 1, 'sineInOut'],
      [0.5 * holdSec],
      [0.85 * backSec, 0, 'sineInOut'],
      [0.7 * gapSec],
    ],
  },
  double: {
    weight: 2,
    scale: [0.7, 0.95],
    steps: [
      [0.7 * outSec, 1, 'quadOut'],
      [0.3 * backSec, 0.45, 'sineIn'],
      [0.5 * outSec, 1, 'quadOut'],
      [holdSec],
      [backSec, 0, 'sineInOut'],
      [gapSec],
    ],
  },
  stall: {
    weight: 2,
    scale: [0.75, 1],
    steps: [
      [0.85 * outSec, 1, 'quadOut'],
      [holdSec],
      [0.45 * backSec, 0.4, 'sineOut'],
      [1.6 * holdSec],
      [0.7 * backSec, 0, 'sineInOut'],
      [0.8 * gapSec],
    ],
  },
  rest: { weight: 1, steps: [[2.2 * gapSec]] },
};

/** Each move as often as it weighs. */
const LOTS = Object.values(YANK_MOVES).flatMap((move) => Array<YankMove>(move.weight).fill(move));
const drawMove = () => LOTS[Math.floor(randomBetween(0, LOTS.length))]!;
const jitter = (share: number) => randomBetween(1 - share, 1 + share);

/** The fish's tugs at the rod while the reel is held: random moves, one after another. */
export class RodYank {
  private readonly _owner: Component;
  private readonly _progress = { k: 0 };
  private _amplitudes: readonly number[] = ROD_YANK_TUNING.offsets;

  constructor(owner: Component) {
    this._owner = owner;
  }

  /** What it adds to the rod's pose now: 0 to 2 are x, y and z, 3 to 5 the angles. */
  offset(axis: number): number {
    return this._progress.k * this._amplitudes[axis]!;
  }

  start(): void {
    void this._return(true)
      .call(() => this._step(null))
      .run();
  }

  stop(smooth: boolean): void {
    void this._return(smooth).run();
  }

  private _return(smooth: boolean) {
    stopTweens(this._progress);
    const tween = this._owner.tween(this._progress);
    if (smooth && this._progress.k > 0.001) return tween.to(RETURN_SECONDS, { k: 0 }, 'sineIn');
    this._progress.k = 0;
    return tween;
  }

  private _step(last: YankMove | null): void {
    let move = drawMove();
    if (move === last) move = drawMove();
    if (move.scale) {
      const scale = randomBetween(...move.scale);
      this._amplitudes = ROD_YANK_TUNING.offsets.map((offset) => offset * scale * jitter(dirJitter));
    }
    const tween = this._owner.tween(this._progress);
    for (const [seconds, k, easing] of move.steps) {
      tween.to(Math.max(0.05, seconds * jitter(timeJitter)), k === undefined ? {} : { k }, easing);
    }
    void tween.call(() => this._step(move)).run();
  }
}
