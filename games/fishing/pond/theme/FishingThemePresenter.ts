import type { ShaderMaterial, Texture } from 'three';
import { Component } from '#engine/scene/Component';
import { FISHING_EVENT, type FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import type { HookedFish } from '#games/fishing/pond/catch/HookedFish';
import { Delay } from '#games/fishing/pond/scene/Delay';
import { materialsIn } from '#games/fishing/pond/scene/materials';
import type { PondStage } from '#games/fishing/pond/scene/PondStage';
import type { WaterSurfacePresenter } from '#games/fishing/pond/water/WaterSurfacePresenter';
import { loadRemoteFishingTexture } from './loadRemoteFishingTexture';

/** From a picture that couldn't be had to the next attempt. */
const RETRY_SECONDS = 10;
const REVEALING = [FishingPhase.Reel, FishingPhase.FishResult, FishingPhase.Settle];

/** Some themes name an animated background, which is no texture. */
const unlessAnimation = (url: string) => (/^[^?]*\.(skel|json|svga|zip)(\?|$)/i.test(url.trim()) ? '' : url);

/** The objects that each layer dresses. */
const LAYER_NODES = {
  pondBg: ['background'],
  water: ['WaterSurface3D', 'waterSurface'],
  boat: ['ship'],
  rod: ['fishing_rod'],
  rodJoystick: ['Crank'],
  rodSpooler: ['Wheel'],
  hookedFish: ['FishingFish3D'],
};
type Layer = keyof typeof LAYER_NODES;

/** Dresses the pond in the room's theme, the rod's skin and the fish's kind. What has no picture wears its model's own. */
export class FishingThemePresenter extends Component {
  model!: FishingModel;
  stage!: PondStage;
  fish!: HookedFish;
  water!: WaterSurfacePresenter;
  private readonly _defaults = new WeakMap<ShaderMaterial, Texture>();
  /** What each layer shows or is loading; empty for the model's own. */
  private readonly _urls = new Map<Layer, string>();
  private readonly _retry = new Delay(this);
  private _appliedFishCategory = 0;

  override onLoad(): void {
    this.listen(this.model, FISHING_EVENT, this._sync);
    this.fish.onHidden = () => this._syncFish();
    this.water.onAdded = () => this._refresh('water');
    this._sync();
  }

  /** For a layer whose objects have been replaced. */
  private _refresh(layer: Layer): void {
    void this._dress(layer, this._urls.get(layer) ?? '');
  }

  private _sync(): void {
    const { themeAssets, rodTexture, rodJoystick, rodSpooler } = this.model;
    this._apply('pondBg', unlessAnimation(themeAssets.pondBg));
    this._apply('water', themeAssets.water);
    this._apply('boat', themeAssets.boat);
    this._apply('rod', rodTexture);
    this._apply('rodJoystick', rodJoystick);
    this._apply('rodSpooler', rodSpooler);
    this._syncFish();
  }

  private _syncFish(): void {
    const { phase, fishCategory, fishTexture } = this.model;
    const isRevealed = REVEALING.includes(phase);
    const category = isRevealed ? fishCategory : 0;
    // The match goes on, or ends, while the catch still hangs on the line, where it must not turn into another fish.
    if (category === 0 && this.fish.isShown) return;
    if (category !== this._appliedFishCategory) {
      this._appliedFishCategory = category;
      void this.fish
        .syncHookedFishCategory(category)
        .then((swapped) => swapped && this._refresh('hookedFish'));
    }
    this._apply('hookedFish', isRevealed ? fishTexture : '');
  }

  private _apply(layer: Layer, source: string): void {
    const url = source.trim();
    if (url === (this._urls.get(layer) ?? '')) return;
    this._urls.set(layer, url);
    void this._dress(layer, url);
  }

  private async _dress(layer: Layer, url: string): Promise<void> {
    const texture = url ? await loadRemoteFishingTexture(url) : null;
    if (!this.isValid || url !== (this._urls.get(layer) ?? '')) return;
    if (!texture) {
      this._urls.delete(layer);
      this._retry.start(RETRY_SECONDS, () => this._sync());
    }
    const objects = LAYER_NODES[layer].flatMap((name) => this.stage.scene.getObjectsByProperty('name', name));
    const materials = objects.flatMap(materialsIn);
    if (texture && materials.length === 0)
      console.warn('[FishingTheme] 找不到可换肤材质', layer, LAYER_NODES[layer]);
    for (const material of materials) {
      const shown = material.uniforms.mainTexture!;
      if (!this._defaults.has(material)) this._defaults.set(material, shown.value);
      shown.value = texture ?? this._defaults.get(material);
    }
  }
}
