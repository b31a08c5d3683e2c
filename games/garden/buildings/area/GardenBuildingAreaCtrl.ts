import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import { Toast } from '#framework/ui/Toast';
import { AudioID } from '#games/garden/AudioID';
import { BuildingBadges } from '#games/garden/buildings/badges/BuildingBadges';
import { getBuildingCategoryMeta } from '#games/garden/data/records/BuildingTypes';
import { type GardenBuildingRecord, GardenBuildingStatus } from '#games/garden/data/records/GardenTypes';
import { GardenService } from '#games/garden/data/services/GardenService';
import { dataCenter } from '#games/garden/models';
import { GardenSceneModeEvents } from '#games/garden/scene/GardenSceneModeModel';
import { BuildingView, builtPicture, FOUNTAIN_SPINE } from './BuildingView';
import { BUILD_EFFECT_SPINE, playBuildEffect } from './playBuildEffect';

/** How long after a tap on the fishing badge the pond below it takes none. */
const CLICK_SUPPRESSION_MS = 200;

/** The buildings on the map, each on the node of its category. A new one keeps its old look until it is revealed. */
export class GardenBuildingAreaCtrl extends Component {
  /** With the building's record and its node. */
  static readonly EVENT_BUILDING_CLICKED = 'garden-building-clicked';
  static readonly CAN_BUILD_BADGE_DEBOUNCE_MS = 500;
  static instance: GardenBuildingAreaCtrl | null = null;

  private _buildings: readonly GardenBuildingRecord[] = [];
  /** The node names of those that are built, but not yet shown so. */
  private readonly _pendingReveals = new Set<string>();
  private _ignoreClicksUntil = 0;
  private _cancelBadgeRefresh = () => {};

  override onLoad(): void {
    GardenBuildingAreaCtrl.instance = this;
    for (const node of this.node.children) this.listen(node, 'click', () => this._onClick(node));
    const fishing = this.node.child('pond/FishingBadge');
    if (fishing) this.listen(fishing, 'click', this._onFishingClick);
    this.listen(dataCenter().gardenSceneMode, GardenSceneModeEvents.ModeChanged, this._syncBadges);
  }

  override onDestroy(): void {
    if (GardenBuildingAreaCtrl.instance === this) GardenBuildingAreaCtrl.instance = null;
  }

  refresh(buildings: readonly GardenBuildingRecord[]): void {
    this._buildings = buildings;
    for (const building of buildings) this._draw(building);
    this._syncBadges();
    this._cancelBadgeRefresh();
    this._cancelBadgeRefresh = this.after(
      GardenBuildingAreaCtrl.CAN_BUILD_BADGE_DEBOUNCE_MS / 1000,
      async () => {
        if (await this._badges.reload()) this._syncBadges();
      },
    );
  }

  /** Whether a relation building has lost its shine. */
  isBuildingDusty(nodeName: string): boolean {
    return this._badges.isDusty(nodeName);
  }

  isBuildingCanBuild(nodeName: string): boolean {
    return this._badges.canBuild(nodeName);
  }

  getBuildingNodeByCategoryId(categoryId: number): Node | null {
    const category = getBuildingCategoryMeta(categoryId);
    return category && this.node.child(category.nodeName);
  }

  markPendingBuildReveal(categoryId: number): void {
    const node = this.getBuildingNodeByCategoryId(categoryId);
    if (node) this._pendingReveals.add(node.name);
    this._syncBadges();
  }

  /** For a reveal that won't come: the building is shown as its record has it. */
  cancelPendingBuildReveal(categoryId: number): void {
    const building = this._recordOf(categoryId);
    if (!building || !this._pendingReveals.delete(building.id)) return;
    this._draw(building);
    this._syncBadges();
  }

  /** Settles when the reveal can begin, or is late. Never fails. */
  async preloadBuildReveal(categoryId: number, level: number): Promise<void> {
    const { assets } = Game.running;
    const name = getBuildingCategoryMeta(categoryId)?.nodeName;
    if (!name) return;
    // Asking for a picture starts its load.
    assets.frame(builtPicture(name, name === 'fountain' ? 1 : Math.max(1, level)));
    void App.instance.audioManager.preload([AudioID.SFX_BuildingBuild]);
    const figures = name === 'fountain' ? [FOUNTAIN_SPINE, BUILD_EFFECT_SPINE] : [BUILD_EFFECT_SPINE];
    await Promise.all(figures.map((path) => assets.skeleton(path)?.inTime()));
  }

  /** Settles when the effect is over. */
  async playBuildReveal(categoryId: number, level: number): Promise<void> {
    const node = this.getBuildingNodeByCategoryId(categoryId);
    if (!node) return;
    this.markPendingBuildReveal(categoryId);
    await this.preloadBuildReveal(categoryId, level);
    if (!this.isValid) return;
    await playBuildEffect(this, node, () => {
      // The player has gone to a friend meanwhile, whose buildings these are.
      if (dataCenter().gardenSceneMode.isVisitorMode) return this.cancelPendingBuildReveal(categoryId);
      this._pendingReveals.delete(node.name);
      const built = { status: GardenBuildingStatus.Built, level: Math.max(1, level) };
      this._buildings = this._buildings.map((old) => (old.id === node.name ? { ...old, ...built } : old));
      this.showBuiltBuilding(categoryId, level);
      this._syncBadges();
    });
  }

  showBuiltBuilding(categoryId: number, level: number): void {
    if (this._recordOf(categoryId)?.status === GardenBuildingStatus.Built)
      this.playPlaceAnim(categoryId, level, 0);
  }

  /** Fades the built picture in; with `fadeOutFirst` above 0, after the old one has faded out. */
  playPlaceAnim(categoryId: number, level: number, fadeOutFirst: number): void {
    const view = this.getBuildingNodeByCategoryId(categoryId)?.getComponent(BuildingView);
    const iconUrl = this._recordOf(categoryId)?.iconUrl;
    if (view) void view.fadeOver(() => view.showBuilt(level, iconUrl), fadeOutFirst > 0);
    else console.warn('[GardenBuildingArea] playPlaceAnim 未知 category_id', categoryId);
  }

  private _draw({ id, status, level, iconUrl }: GardenBuildingRecord): void {
    const view = this.node.child(id)?.getComponent(BuildingView);
    if (!view) return;
    const isPending = this._awaitsReveal(id);
    view.node.active = isPending || status !== GardenBuildingStatus.Locked;
    if (isPending) return;
    if (status === GardenBuildingStatus.Built) view.showBuilt(level, iconUrl);
    else view.showToBeBuilt();
  }

  /** A friend's building in the same place doesn't. */
  private _awaitsReveal(nodeName: string): boolean {
    return this._pendingReveals.has(nodeName) && !dataCenter().gardenSceneMode.isVisitorMode;
  }

  private _syncBadges(): void {
    // The catalogue is the player's own, and says nothing of a friend's buildings.
    const { isVisitorMode } = dataCenter().gardenSceneMode;
    for (const building of this._buildings) {
      const view = this.node.child(building.id)?.getComponent(BuildingView);
      if (!view) continue;
      this._badges.sync(view.node, building, this._awaitsReveal(building.id));
      view.setDusty(!isVisitorMode && this.isBuildingDusty(building.id));
    }
  }

  private _onClick(node: Node): void {
    if (dataCenter().gardenSceneMode.isVisitorMode || performance.now() < this._ignoreClicksUntil) return;
    if (node.name.startsWith('reserved_')) Toast.show('敬请期待');
    const building = this._buildings.find(({ id }) => id === node.name);
    if (building) this.node.emit(GardenBuildingAreaCtrl.EVENT_BUILDING_CLICKED, building, node);
  }

  private _onFishingClick(): void {
    if (dataCenter().gardenSceneMode.isVisitorMode) return;
    this._ignoreClicksUntil = performance.now() + CLICK_SUPPRESSION_MS;
    GardenService.enterFishingRoom();
  }

  private _recordOf(categoryId: number): GardenBuildingRecord | undefined {
    const name = getBuildingCategoryMeta(categoryId)?.nodeName;
    return this._buildings.find(({ id }) => id === name);
  }

  private get _badges(): BuildingBadges {
    return this.node.ensure(BuildingBadges);
  }
}
