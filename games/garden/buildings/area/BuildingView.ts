import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';
import { clamp } from '#framework/core/helpers/numbers';
import { looksLikeHttpUrl } from '#framework/core/helpers/webAddress';
import { componentIn } from '#framework/ui/componentIn';
import { setPicture } from '#framework/ui/pictures/setPicture';

export const FOUNTAIN_SPINE = 'spine/daduzaru/buildings/fountain/fountain';
/** The colour that dims a relation building which has lost its shine. */
export const DUSTY_TINT = '#b4aca4';

/** The love tree's picture has a name of its own. */
export const toBeBuiltPicture = (nodeName: string) =>
  `daduzaru/building/garden_building_${nodeName === 'love_tree' ? 'lovetree' : nodeName}_default`;

export const builtPicture = (nodeName: string, level: number) =>
  `daduzaru/building/garden_building_${nodeName}_lv${level}`;

/** The look of one place on the map. Its node, and so what can be touched, is as large as its picture. */
export class BuildingView extends Component {
  /** The level that it shows, so that a refresh loads nothing twice; 0 while it is to be built. */
  private _level = 0;

  override onLoad(): void {
    const { node: image } = this._image;
    const takeSize = () => this.node.setSize(image.width, image.height);
    this.listen(image, 'resized', takeSize);
    takeSize();
  }

  showToBeBuilt(): void {
    if (this._level === 0) return;
    this._level = 0;
    if (this._water) this._water.active = false;
    void setPicture(this._image, toBeBuiltPicture(this.node.name));
  }

  /** The game's own picture stands in while the server's loads, and where it fails. */
  showBuilt(level: number, iconUrl = ''): void {
    const shown = Math.max(1, level);
    if (shown === this._level) return;
    this._level = shown;
    // The fountain's picture stays that of its first level; the skeleton in front of it grows.
    const own = builtPicture(this.node.name, this._water ? 1 : shown);
    if (this._water) void this._playWater(this._water);
    void setPicture(this._image, looksLikeHttpUrl(iconUrl) ? iconUrl : own, { meanwhile: own });
  }

  /** Fades the old picture out if asked to, has `change` put the new one in its place, and fades that in. */
  async fadeOver(change: () => void, fadesOutFirst = false): Promise<void> {
    const { node: image } = this._image;
    if (fadesOutFirst) await this.tween(image).to(0.3, { opacity: 0 }).run();
    if (!this.isValid) return;
    change();
    if (this._water) {
      image.opacity = 255;
      return;
    }
    image.opacity = 0;
    await this.tween(image).to(0.3, { opacity: 255 }).run();
  }

  setDusty(isDusty: boolean): void {
    this._image.color = isDusty ? DUSTY_TINT : '#ffffff';
  }

  private async _playWater(node: Node): Promise<void> {
    node.active = true;
    const water = node.ensure(Skeleton);
    await water.load(FOUNTAIN_SPINE);
    if (!this.isValid) return;
    const wanted = [`LV${clamp(Math.floor(this._level), 1, 3)}`, 'LV1', ...water.animations];
    const animation = wanted.find((name) => water.hasAnimation(name));
    if (animation) water.play(animation);
    else console.warn('[GardenBuildingArea] fountain spine animation missing');
  }

  private get _image(): Sprite {
    return componentIn(this.node, 'BuildingImage', Sprite);
  }

  /** Only the fountain has it. */
  private get _water(): Node | null {
    return this.node.child('BuildingSpine');
  }
}
