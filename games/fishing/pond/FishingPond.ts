/*
 * Builds the pond's node with its stage, water, fish school and presenters, and hands the stage to
 * the renderer that draws below the game. Water, school and effects are added at once; the
 * presenters that need the loaded stage follow in _build. That build and the water's loading go
 * into _loads, which built waits for, while stock runs beside them and is not counted. The quality
 * step decides on the water, the number of fish and whether stock fetches any.
 */
import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import { QUALITY_TUNING } from '#framework/core/quality/QualityTuning';
import { UILayer } from '#framework/ui/UILayer';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { HookedFish } from './catch/HookedFish';
import { FishingRodReel } from './rod/FishingRodReel';
import { fishModelName, supplyOf } from './scene/loadModel';
import { PondRenderer } from './scene/PondRenderer';
import { PondStage } from './scene/PondStage';
import { exposeSceneLayersDebug } from './scene/sceneLayers';
import { FishSchool } from './school/FishSchool';
import { FishingPondFxPresenter } from './theme/FishingPondFxPresenter';
import { FishingThemePresenter } from './theme/FishingThemePresenter';
import { FishingWorldVignette } from './theme/FishingWorldVignette';
import { World3DPresenter } from './World3DPresenter';
import { WaterSurfacePresenter } from './water/WaterSurfacePresenter';

const { fishHigh, fishLow, fishStatic } = QUALITY_TUNING;
/**
 * Indexed by quality step: 0 and 1 ask for the same number, and a step outside the list falls back
 * to fishStatic.
 */
const FISH_BY_STEP = [fishHigh, fishHigh, fishLow, fishStatic];
const STILL_WATER_STEP = 3;
/** The rarest fish are seen only on the hook. */
const AMBIENT_CATEGORIES = [1, 2, 3, 4];

/** Puts the 3D pond together. The match never waits for it: its presenters take up the state that they find. */
export class FishingPond extends Component {
  readonly stage = new PondStage();
  private readonly _world = new Node('World3D');
  private readonly _water = this._world.addComponent(WaterSurfacePresenter, { stage: this.stage });
  private readonly _school = this._world.addComponent(FishSchool, { stage: this.stage });
  private _loads: Promise<void>[] = [];
  private _step: number | null = null;

  /** Settles when all that was asked for so far is there, or can't be had. */
  get built(): Promise<unknown> {
    return Promise.all(this._loads);
  }

  override onLoad(): void {
    this.node.addChild(this._world);
    this.atEnd(() => this._world.destroy());
    const { model } = FishingSessionService.instance.sm;
    const uiRoot = App.instance.uiManager.getLayerRoot(UILayer.Scene).parent!;
    FishingWorldVignette.ensure(uiRoot);
    this._world.addComponent(FishingPondFxPresenter, { model, uiRoot });
    this._loads.push(this._build());
  }

  /** Chooses the water and the number of fish. */
  setQualityStep(step: number): void {
    this._school.setTargetCount(FISH_BY_STEP[step] ?? fishStatic);
    const isFirst = this._step === null;
    this._step = step;
    // The moving water is set up once, by a first step below 3. Step 3 brings the still water for
    // good: after 1, 3, 1 the target number of fish is back up, but the water stays still.
    if (step < STILL_WATER_STEP && !isFirst) return;
    this._loads.push(
      step < STILL_WATER_STEP ? this._water.showMoving() : this._water.applyLegacyStaticWater(),
    );
  }

  /** Fetches the school, which the first screen can do without. A kind that is late joins it when it has come. */
  async stock(): Promise<void> {
    if (this._step === STILL_WATER_STEP) return;
    const kinds = AMBIENT_CATEGORIES.map(fishModelName).map(supplyOf);
    await Promise.all(kinds.map((kind) => kind.inTime()));
    // The pond may have been destroyed during the wait.
    if (!this.isValid) return;
    this._school.stock(kinds.flatMap(({ value }) => value ?? []));
    const missing = kinds.filter(({ value }) => !value);
    // Runs again when the first of the missing kinds arrives, and passes on the whole list as it
    // then stands. With none missing, a race over an empty list never settles, so the rounds end.
    void Promise.race(missing.map(({ arrival }) => arrival)).then(() => this.stock());
  }

  private async _build(): Promise<void> {
    const { stage, _world: world } = this;
    const fish = world.addComponent(HookedFish, { stage, school: this._school });
    // Started before the stage's own loading, so that the two run side by side.
    void fish.syncHookedFishCategory(0);
    await stage.load();
    if (!this.isValid) return;
    const { model } = FishingSessionService.instance.sm;
    const { rod, reel } = stage;
    world.addComponent(World3DPresenter, { model, stage, fish, water: this._water });
    if (rod && reel) world.addComponent(FishingRodReel, { model, rod, reel });
    world.addComponent(FishingThemePresenter, { model, stage, fish, water: this._water });
    exposeSceneLayersDebug(this, stage.scene);
    this._draw();
  }

  private _draw(): void {
    const game = Game.running;
    // A pond renderer that is already there just gets the new stage. If making one throws, the
    // match goes on without the picture.
    if (game.underlay instanceof PondRenderer) game.underlay.stage = this.stage;
    else if (game.canvasBelow)
      try {
        game.underlay = new PondRenderer(game.canvasBelow(), this.stage, game.screen);
      } catch (error) {
        console.warn('[FishingPond] The pond cannot be drawn:', error);
      }
  }
}
