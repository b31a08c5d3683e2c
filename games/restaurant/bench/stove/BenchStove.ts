import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { latest } from '#framework/core/helpers/latest';
import { benchNode } from '#games/restaurant/bench/benchNode';
import { COOK_KIND_TO_POT_NODE, type CookKind } from '#games/restaurant/bench/CookBenchAssets';
import { cookFxLog } from '#games/restaurant/bench/CookFxGuard';
import { CookBenchFireFx, type CookFireMode } from '#games/restaurant/bench/fx/CookBenchFireFx';
import { CookBenchLoopFx } from '#games/restaurant/bench/fx/CookBenchLoopFx';
import { RestaurantSfx } from '#games/restaurant/sound/RestaurantSfx';
import { PotDish } from './PotDish';

/** The pot and its fire, with their sounds: the loop while an order cooks, else a still pot over a small fire. */
export class BenchStove {
  readonly dish: PotDish;

  private readonly _bench: Component;
  private readonly _pots: Node;
  private readonly _fireNode: Node;
  private readonly _loop: CookBenchLoopFx;
  private readonly _fire: CookBenchFireFx;
  private readonly _redraws = latest();
  private _kind: CookKind = 'pan';
  private _isLoopActive = false;
  private _eventFire: CookFireMode | null = null;
  /** The number of effects that play at the pot. It isn't redrawn under them. */
  private _potFxLock = 0;

  constructor(bench: Component) {
    this._bench = bench;
    this._pots = benchNode(bench, 'PotHost');
    this._fireNode = benchNode(bench, 'Fire');
    this._loop = new CookBenchLoopFx(benchNode(bench, 'SpineHost'), () => this._redraw());
    this._fire = new CookBenchFireFx(this._fireNode, () => this.syncFire());
    this.dish = new PotDish(bench);
    this.dish.layOut(this._kind);
  }

  get kind(): CookKind {
    return this._kind;
  }

  setKind(kind: CookKind): void {
    const isNew = kind !== this._kind;
    this._kind = kind;
    if (isNew) void this._redraw();
    else this.dressLoop();
  }

  async setLoopActive(isActive: boolean): Promise<void> {
    const isShown = isActive === this._isLoopActive && (!isActive || this._loop.playing);
    this._isLoopActive = isActive;
    this._syncLoopSound();
    if (isShown) this.dressLoop();
    else await this._redraw();
  }

  /** Gives the loop the dish's cut. */
  dressLoop(): void {
    this._loop.ensureFoodSkin(this.dish.meat);
  }

  setBurntVisible(isVisible: boolean): void {
    benchNode(this._bench, 'Burnt').active = isVisible && !this._isLoopActive;
  }

  setEventFire(mode: CookFireMode | null): void {
    this._eventFire = mode;
    void this.syncFire();
  }

  /** The loop brings its own flames, so over it only an event's fire is drawn. */
  async syncFire(): Promise<void> {
    if (!this._bench.isValid) return;
    const mode = this._eventFire ?? (this._pots.active ? 'small' : null);
    this._fireNode.active = mode !== null;
    RestaurantSfx.instance.playFire(mode);
    if (mode) await this._fire.play(mode);
    else this._fire.stop();
  }

  /** Holds the pot as it is while `effect` plays; changes that came meanwhile are drawn after the last effect. */
  async withPotFx(effect: () => Promise<unknown>): Promise<void> {
    this._potFxLock++;
    try {
      await effect();
    } finally {
      this._potFxLock--;
      void this._redraw();
    }
  }

  tick(seconds: number): void {
    if (this._loop.tick(seconds) === 'overload') {
      cookFxLog('bench loop overload → static pot', this._kind);
      this._showStillPot();
    }
    const place = this._loop.dishAt;
    if (place) this.dish.node.setPosition(place.x, place.y);
  }

  private async _redraw(): Promise<void> {
    if (this._potFxLock > 0 || !this._bench.isValid) return;
    const isLatest = this._redraws();
    const kind = this._kind;
    cookFxLog('bench refreshStove', kind, this._isLoopActive);
    this._syncLoopSound();
    // The right pot stands on the fire while its loop loads.
    if (this._pots.active) this._showPot(kind);
    const isLooping = this._isLoopActive && (await this._loop.play(kind, this.dish.meat));
    if (!isLatest() || !this._bench.isValid) return;
    if (!isLooping) return this._showStillPot();
    this.dish.layOut(kind);
    this.dressLoop();
    this._pots.active = false;
    this.setBurntVisible(false);
    void this.syncFire();
  }

  private _showStillPot(): void {
    this._loop.stop();
    this._pots.active = true;
    this._showPot(this._kind);
    void this.syncFire();
  }

  private _showPot(kind: CookKind): void {
    for (const pot of this._pots.children) pot.active = pot.name === COOK_KIND_TO_POT_NODE[kind];
    this.dish.layOut(kind);
  }

  private _syncLoopSound(): void {
    if (this._bench.isValid) RestaurantSfx.instance.playCookLoop(this._isLoopActive ? this._kind : null);
  }
}
