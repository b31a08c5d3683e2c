import type { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import { benchNode } from '#games/restaurant/bench/benchNode';
import {
  COOK_TOOL_SPINE_SCALE,
  CookBenchAssetPaths,
  cookKindFoodSkins,
} from '#games/restaurant/bench/CookBenchAssets';
import { cookFxUnblock } from '#games/restaurant/bench/CookFxGuard';
import { CookBenchEventTipFx, type CookTipKind } from '#games/restaurant/bench/fx/CookBenchEventTipFx';
import { CookBenchRareFlyFx } from '#games/restaurant/bench/fx/CookBenchRareFlyFx';
import { CookBenchToolFx } from '#games/restaurant/bench/fx/CookBenchToolFx';
import { RestaurantSfx } from '#games/restaurant/sound/RestaurantSfx';
import type { BenchStove } from './BenchStove';

const { toolAddOil, toolFlipOp, toolPlate, toolRareFish, toolSeason } = CookBenchAssetPaths;

/** What the five tools do, in picture and sound. Each effect settles when it is over or was stopped. */
export class BenchToolEffects {
  private readonly _bench: Component;
  private readonly _stove: BenchStove;
  private readonly _tip: CookBenchEventTipFx;
  private readonly _rareFly: CookBenchRareFlyFx;
  private readonly _players: Record<'plate' | 'season' | 'rareLand' | 'flip' | 'oil', CookBenchToolFx>;
  private _stops = 0;

  constructor(bench: Component, stove: BenchStove) {
    this._bench = bench;
    this._stove = stove;
    const tools = { flip: benchNode(bench, 'Spatula'), oil: benchNode(bench, 'Oil') };
    this._tip = new CookBenchEventTipFx(bench, tools, benchNode(bench, 'LayerStove'), stove.dish.node);
    this._rareFly = new CookBenchRareFlyFx(bench, benchNode(bench, 'RareFish'));
    this._players = {
      plate: new CookBenchToolFx(benchNode(bench, 'Plates'), 'PlateSpine'),
      season: new CookBenchToolFx(bench.node, 'SeasonSpine'),
      rareLand: new CookBenchToolFx(bench.node, 'RareLandSpine'),
      flip: new CookBenchToolFx(bench.node, 'FlipOpSpine'),
      oil: new CookBenchToolFx(bench.node, 'OilOpSpine'),
    };
  }

  setTip(kind: CookTipKind | null): void {
    if (!this._bench.isValid) return;
    this._tip.setActive(kind);
    // It is needed as soon as the cook answers.
    if (kind) void Game.running.assets.skeleton(kind === 'flip' ? toolFlipOp : toolAddOil)?.inTime();
    RestaurantSfx.instance.playTipRemind(kind !== null);
  }

  /** The spatula slides under the dish; halfway through its stroke the fish flies up. */
  flip(): Promise<void> {
    const { dish } = this._stove;
    const goesOn = this._untilStopped();
    this.setTip(null);
    return this._atPot(toolFlipOp, async () => {
      // The tap doesn't wait for this, which may have to fetch pictures.
      void dish.detectMeat().then(() => this._stove.dressLoop());
      const stroke = await this._tip.beginFlipAction(this._fromDish(22, 4));
      if (stroke) await Promise.race([this._bench.wait(stroke.duration / 2), stroke.done]);
      if (!goesOn()) return;
      RestaurantSfx.instance.playFlipOnce();
      const turnover = this._players.flip.playForDuration(toolFlipOp, ['animation', 'idle'], {
        scale: COOK_TOOL_SPINE_SCALE.flipOp,
        offset: dish.centre,
        skins: cookKindFoodSkins(this._stove.kind, dish.meat ?? 'white'),
        lockSingleFood: true,
        foodPicture: dish.picture,
      });
      await Promise.all([stroke?.done, turnover, dish.squash()]);
    });
  }

  oil(): Promise<void> {
    this.setTip(null);
    return this._atPot(toolAddOil, () => {
      RestaurantSfx.instance.playOilOnce();
      const options = { scale: COOK_TOOL_SPINE_SCALE.addOil, offset: this._fromDish(0.5, 8) };
      return this._players.oil.playSequenceThenRestore(toolAddOil, ['add', 'smoke'], options);
    });
  }

  async plate(): Promise<void> {
    RestaurantSfx.instance.playPlateOnce();
    const options = { scale: COOK_TOOL_SPINE_SCALE.plate, hideHostSprite: false };
    await this._players.plate.playOnceThenRestore(toolPlate, ['animation', 'idle'], options);
  }

  season(): Promise<void> {
    return this._atPot(toolSeason, () => {
      RestaurantSfx.instance.playSeasonOnce();
      return this._players.season.playSequenceThenRestore(toolSeason, ['add', 'smoke'], {
        scale: COOK_TOOL_SPINE_SCALE.season,
        offset: this._fromDish(0.5, 28),
        skins: ['green', 'red', 'cermic', 'default'],
      });
    });
  }

  async rareFish(): Promise<void> {
    const goesOn = this._untilStopped();
    await this._rareFly.play(this._stove.dish.centre);
    if (!goesOn()) return;
    await this._atPot(toolRareFish, () => {
      RestaurantSfx.instance.playRareFishOnce();
      const options = { scale: COOK_TOOL_SPINE_SCALE.rareFish, offset: this._fromDish(0.5, 0.7) };
      return this._players.rareLand.playOnceThenRestore(toolRareFish, ['animation', 'idle', 'add'], options);
    });
  }

  /** Also the steps of an effect that have yet to begin. */
  stop(): void {
    this._stops++;
    for (const player of [this._tip, this._rareFly, ...Object.values(this._players)]) player.stop();
    this._stove.dish.rest();
  }

  /** An answer to the cook's own tap is always shown, so the guard's block is lifted first. */
  private async _atPot(path: string, effect: () => Promise<unknown>): Promise<void> {
    if (!this._bench.isValid) return;
    cookFxUnblock(path);
    await this._stove.withPotFx(effect);
  }

  private _untilStopped(): () => boolean {
    const stops = this._stops;
    return () => stops === this._stops && this._bench.isValid;
  }

  private _fromDish(dx: number, dy: number): Point {
    const { x, y } = this._stove.dish.centre;
    return { x: x + dx, y: y + dy };
  }
}
