import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import type { Skeleton } from '#engine/view/Skeleton';
import {
  COOK_LOOP_SPINE_HEAVY,
  CookBenchAssetPaths,
  type CookKind,
  cookKindFoodSkins,
  type MeatKind,
} from '#games/restaurant/bench/CookBenchAssets';
import { cookFxAllowed, cookFxBlock, cookFxEnforceOn, cookFxLog } from '#games/restaurant/bench/CookFxGuard';
import { CookBenchToolFx } from './CookBenchToolFx';
import { applyCookLoopFoodSkinFromList } from './CookSpineSkin';

const PLACE = { x: 2, y: -72 };

/** Seconds of one step of a heavy loop. */
const STEP = 1 / 12;
/** A step of so many milliseconds is slow, or an overload by itself. */
const BAD_MS = 45;
const KILL_MS = 90;
const MAX_BAD_STEPS = 3;
const STAT_MS = 3000;

const noStats = () => ({ since: Date.now(), count: 0, sum: 0, max: 0 });

/** The pot's animation while an order cooks. */
export class CookBenchLoopFx {
  private readonly _player: CookBenchToolFx;
  private _kind: CookKind | null = null;
  private _meat: MeatKind | null = null;
  private _unstepped = 0;
  private _badSteps = 0;
  private _stats = noStats();

  constructor(host: Node, onLate: () => void) {
    this._player = new CookBenchToolFx(host, 'Loop', onLate);
  }

  get playing(): boolean {
    return this._player.playing;
  }

  /** Where the moving pot holds its dish just now, on the host; null if the loop doesn't say. */
  get dishAt(): Point | null {
    const bone = this._player.figure?.boneAt('dish');
    return bone ? { x: PLACE.x + bone.x, y: PLACE.y + bone.y } : null;
  }

  /** True when the loop shows. The one that plays already goes on without a restart. */
  async play(kind: CookKind, meat: MeatKind | null = null): Promise<boolean> {
    const path = CookBenchAssetPaths.cookLoop(kind);
    if (!cookFxAllowed(path)) {
      this.stop();
      return false;
    }
    if (this._player.figure?.path === path) this._player.dropLoad();
    else {
      const figure = (await this._player.play(path, { offset: PLACE })) && this._player.figure;
      if (!figure) return false;
      figure.paused = COOK_LOOP_SPINE_HEAVY[kind];
      [this._kind, this._meat, this._unstepped, this._badSteps] = [kind, null, 0, 0];
      this._stats = noStats();
      cookFxLog('loop playing', kind, meat ?? 'meat?', `throttle=${figure.paused}`);
    }
    this.ensureFoodSkin(meat);
    return true;
  }

  /** An unknown cut is shown as white fish. */
  ensureFoodSkin(meat: MeatKind | null): void {
    const { figure } = this._player;
    const shown = meat ?? 'white';
    if (!figure || !this._kind || shown === this._meat) return;
    this._meat = shown;
    if (!applyCookLoopFoodSkinFromList(figure, cookKindFoodSkins(this._kind, shown)))
      cookFxLog('loop skin fail keep current', this._kind, shown);
  }

  /** Steps a heavy loop. Time beyond one step is dropped, so a slow device never has to catch up. */
  tick(seconds: number): 'idle' | 'ok' | 'overload' {
    const { figure } = this._player;
    if (!figure?.paused) return 'idle';
    this._unstepped += seconds;
    // Five frames of a sixtieth must make a step, however they round.
    if (this._unstepped < STEP - 1e-6) return 'ok';
    this._unstepped = 0;
    const overload = this._step(figure);
    if (overload) cookFxBlock(figure.path, overload);
    return overload ? 'overload' : 'ok';
  }

  stop(): void {
    if (this.playing) cookFxLog('loop stop', this._kind);
    this._player.stop();
  }

  /** Gives the reason why this device can't afford the loop, if it can't. */
  private _step(figure: Skeleton): string | null {
    const start = Date.now();
    try {
      figure.advance(STEP);
    } catch (error) {
      console.warn('[CookBenchLoopFx] tick fail', error);
      return `tick throw ${error}`;
    }
    const ms = Date.now() - start;
    this._count(ms);
    if (!cookFxEnforceOn()) return null;
    if (ms >= KILL_MS) return `单帧 ${ms}ms`;
    this._badSteps = Math.max(0, this._badSteps + (ms >= BAD_MS ? 1 : -1));
    return this._badSteps >= MAX_BAD_STEPS ? `连续重帧 ${ms}ms` : null;
  }

  private _count(ms: number): void {
    const stats = this._stats;
    stats.count++;
    stats.sum += ms;
    stats.max = Math.max(stats.max, ms);
    if (Date.now() - stats.since < STAT_MS) return;
    const mean = (stats.sum / stats.count).toFixed(1);
    cookFxLog('loop tick stat', this._kind, `n=${stats.count} avg=${mean}ms max=${stats.max}ms`);
    this._stats = noStats();
  }
}
