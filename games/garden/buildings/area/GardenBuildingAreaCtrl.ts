import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';
import { Toast } from '#framework/ui/Toast';
import { getBuildingCategoryMeta } from '#games/garden/data/BuildingTypes';
import { type GardenBuildingRecord, GardenBuildingStatus } from '#games/garden/data/GardenTypes';
import { dataCenter } from '#games/garden/models';

const FOUNTAIN = 'fountain';

/**
 * The buildings on the map, each on the node of its category. It shows them as they are; how a new one appears,
 * their badges and pictures from the server aren't there yet.
 */
export class GardenBuildingAreaCtrl extends Component {
  /** With the building's record. */
  static readonly EVENT_BUILDING_CLICKED = 'garden-building-clicked';

  static instance: GardenBuildingAreaCtrl | null = null;

  private _buildings: readonly GardenBuildingRecord[] = [];

  override onLoad(): void {
    GardenBuildingAreaCtrl.instance = this;
    for (const node of this.node.children) {
      node.ensure(Button).zoom = 0.92;
      this.listen(node, 'click', () => this._onClick(node));
    }
  }

  override onDestroy(): void {
    if (GardenBuildingAreaCtrl.instance === this) GardenBuildingAreaCtrl.instance = null;
  }

  getBuildingNodeByCategoryId(categoryId: number): Node | null {
    const category = getBuildingCategoryMeta(categoryId);
    return category && this.node.child(category.nodeName);
  }

  markPendingBuildReveal(_categoryId: number): void {}

  refresh(buildings: readonly GardenBuildingRecord[]): void {
    this._buildings = buildings;
    for (const building of buildings) {
      const node = this.node.child(building.id);
      if (node) this._draw(node, building);
    }
  }

  /** Whether a relation building, given by its node's name, has lost its shine. */
  isBuildingDusty(_nodeName: string): boolean {
    return false;
  }

  private _draw(node: Node, { id, status, level }: GardenBuildingRecord): void {
    const isBuilt = status === GardenBuildingStatus.Built;
    node.active = status !== GardenBuildingStatus.Locked;
    // The fountain's stone stays the same; its water rises with the level.
    const shownLevel = id === FOUNTAIN ? 1 : Math.max(1, level);
    const name = id === 'love_tree' && !isBuilt ? 'lovetree' : id;
    this._show(node, `garden_building_${name}_${isBuilt ? `lv${shownLevel}` : 'default'}`);
    if (id === FOUNTAIN) this._playWater(node.child('BuildingSpine'), isBuilt ? level : 0);
  }

  /** What can be touched is as large as the picture. */
  private _show(node: Node, picture: string): void {
    const frame = Game.running.assets.frame(`daduzaru/building/${picture}`);
    if (!frame) return;
    node.child('BuildingImage')?.ensure(Sprite).set({ frame, ownSize: true });
    node.setSize(frame.width, frame.height);
  }

  private _playWater(node: Node | null, level: number): void {
    if (!node) return;
    node.active = level > 0;
    const animation = `LV${Math.min(3, Math.max(1, level))}`;
    const water = node.ensure(Skeleton);
    if (!node.active || water.animation === animation) return;
    water.set({ path: 'spine/daduzaru/buildings/fountain/fountain', animation, loop: true });
    water.play(animation);
  }

  private _onClick(node: Node): void {
    if (dataCenter().gardenSceneMode.isVisitorMode) return;
    if (node.name.startsWith('reserved_')) Toast.show('敬请期待');
    const building = this._buildings.find(({ id }) => id === node.name);
    if (building) this.node.emit(GardenBuildingAreaCtrl.EVENT_BUILDING_CLICKED, building);
  }
}
