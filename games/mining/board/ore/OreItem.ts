import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { orePicture } from '#games/mining/ui/specs';
import type { OrePlacement } from './orePlacements';

/** No ore is drawn smaller than this, or it could not be told from the soil. */
const MIN_SHOWN_RADIUS = 16;
const PICTURE_RADIUS = 40;
const GLOW_SCALE = 2.4;
const GLOW_DEGREES_PER_SECOND = 30;

export const oreSpec = (key: string): NodeSpec => ({
  name: `ore_${key}`,
  with: [OreItem],
  children: [{ name: 'Picture', size: [2 * PICTURE_RADIUS, 2 * PICTURE_RADIUS] }],
});

/** An ore that lies on the field or hangs in a claw. */
export class OreItem extends Component {
  kind = '';
  key = '';
  icon = '';
  radius = 30;
  weight = 1;
  coin = 0;
  silver = 0;
  caught = false;

  private _fieldParent: Node | null = null;
  /** A diamond's glow. It is no child of the ore, since it lies behind all ores. */
  private _glow: Node | null = null;

  get worldPos(): Point {
    return this.node.toWorld();
  }

  /** The game's own picture stands in while the server's loads, and where there is none. */
  setup({ key, def, icon = '', x, y, radius, weight, coin, silver }: OrePlacement): void {
    this.set<OreItem>({ key, kind: def.kind, icon: icon.trim(), radius, weight, coin, silver });
    this.node.setPosition(x, y);
    const shownRadius = Math.max(radius, MIN_SHOWN_RADIUS);
    const picture = this.node.child('Picture')!;
    picture.scale = shownRadius / PICTURE_RADIUS;
    void showPicture(picture, this.icon, this.icon, orePicture(def.kind));

    if (def.category !== 'diamond') return;
    this._glow ??= this._addGlow();
    const size = 2 * shownRadius * GLOW_SCALE;
    this._glow.setSize(size, (size * 101) / 102);
    this._glow.setPosition(x, y);
  }

  follow({ x, y }: Point): void {
    this.node.setWorldPosition(x, y);
  }

  mountToHook(hook: Node): void {
    this._fieldParent ??= this.node.parent;
    this._setCaught(true);
    this.node.setParent(hook, true);
  }

  releaseFromHook(): void {
    if (this.isValid && this._fieldParent?.isValid) this.node.setParent(this._fieldParent, true);
    this._fieldParent = null;
    this._setCaught(false);
  }

  override update(seconds: number): void {
    if (this._glow?.active) this._glow.angle = (this._glow.angle + GLOW_DEGREES_PER_SECOND * seconds) % 360;
  }

  private _setCaught(caught: boolean): void {
    this.caught = caught;
    if (!this._glow) return;
    this._glow.active = !caught;
    if (!caught) this._glow.setPosition(this.node.x, this.node.y);
  }

  private _addGlow(): Node {
    const glow = build({ name: `DiamondGlow_${this.key}`, sprite: MiningUiPaths.diamondGlow });
    this.atEnd(() => glow.destroy());
    return this.node.parent!.addChild(glow, 0);
  }
}
