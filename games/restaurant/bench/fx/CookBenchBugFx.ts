import type { Node } from '#engine/scene/Node';
import { clamp, randomBetween } from '#framework/core/helpers/numbers';
import { COOK_BUG_SPINE_SCALE, CookBenchAssetPaths } from '#games/restaurant/bench/CookBenchAssets';
import { cookFxLog, cookFxUnblock } from '#games/restaurant/bench/CookFxGuard';
import { CookBenchToolFx, endAfter } from './CookBenchToolFx';

const PLACES = [
  { x: -18, y: -72 },
  { x: 2, y: -62 },
  { x: 20, y: -74 },
];
export const COOK_BUG_SLOT_COUNT = PLACES.length;

/** The worms on the pot. They come all at once and leave one after the other, the last first. */
export class CookBenchBugFx {
  private readonly _host: Node;
  private _worms: CookBenchToolFx[] = [];
  private readonly _leaving = new Set<CookBenchToolFx>();
  /**
   * How many worms there are to be. A catch that is still played removes none beyond it, so the worms of a newer bug
   * stay.
   */
  private _target = 0;

  constructor(host: Node) {
    this._host = host;
  }

  get remaining(): number {
    return this._worms.length;
  }

  async syncRemaining(count: number): Promise<void> {
    const target = clamp(Math.trunc(count) || 0, 0, COOK_BUG_SLOT_COUNT);
    if (target === this._target && this.remaining >= target) return;
    this._target = target;
    cookFxLog('bug remaining', target);
    await Promise.all(PLACES.slice(this.remaining, target).map((place) => this._appear(place)));
    while (this.remaining > this._target) await this._disappear(this._worms.pop()!);
  }

  playCatchOne(): void {
    void this.syncRemaining(this._target - 1);
  }

  clearAll(): Promise<void> {
    return this.syncRemaining(0);
  }

  stop(): void {
    this._target = 0;
    for (const worm of [...this._worms.splice(0), ...this._leaving]) worm.stop();
  }

  private async _appear(offset: { x: number; y: number }): Promise<void> {
    const onLate = () => void this.syncRemaining(this._target);
    const worm = new CookBenchToolFx(this._host, `BugWorm_${this.remaining}`, onLate);
    this._worms.push(worm);
    cookFxUnblock(CookBenchAssetPaths.bugWorm);
    const scale = COOK_BUG_SPINE_SCALE * randomBetween(0.88, 1);
    await worm.play(CookBenchAssetPaths.bugWorm, { anims: ['appear'], offset, scale });
    const { figure } = worm;
    if (!figure) {
      this._worms = this._worms.filter((other) => other !== worm);
      return;
    }
    // Each bug gets its own direction, angle and speed.
    if (Math.random() < 0.5) figure.node.scaleX = -scale;
    figure.node.angle = randomBetween(-6, 6);
    figure.timeScale = randomBetween(0.75, 1.25);
    figure.play('appear', true, randomBetween(0, figure.durationOf('appear')));
  }

  private async _disappear(worm: CookBenchToolFx): Promise<void> {
    const { figure } = worm;
    // It is caught where it has crawled to.
    const place = figure?.boneAt('crawl');
    if (!figure?.play('disappear', false)) return worm.stop();
    if (place) figure.holdBone('crawl', place);
    figure.timeScale = 1;
    this._leaving.add(worm);
    await endAfter(figure, clamp(figure.durationOf('disappear'), 0.35, 2.5));
    this._leaving.delete(worm);
  }
}
