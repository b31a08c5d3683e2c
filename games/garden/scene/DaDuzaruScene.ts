import { Game } from '#engine/scene/Game';
import { guarded } from '#engine/scene/loop';
import type { Node } from '#engine/scene/Node';
import { Pin } from '#engine/view/Pin';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { bootLog, bootTimed } from '#framework/core/BootTiming';
import { GFM } from '#framework/core/GFM';
import { toNumber } from '#framework/core/helpers/record';
import { GardenBuildingAreaCtrl } from '#games/garden/buildings/area/GardenBuildingAreaCtrl';
import { refreshSession } from '#games/garden/data/calls/refreshSession';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import {
  type GardenBuildingRecord,
  type GardenHomeData,
  type GardenPlot,
  GardenPlotStatus,
} from '#games/garden/data/records/GardenTypes';
import { GardenVisitorMockData } from '#games/garden/data/samples/GardenVisitorMockData';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import {
  comeHome,
  consumePendingOpenButler,
  DADUZARU_GARDEN_VISIBLE_INTERNAL,
  DADUZARU_OPEN_BUTLER_INTERNAL,
} from '#games/garden/hostEvents';
import { dataCenter } from '#games/garden/models';
import { GardenHarvester } from '#games/garden/scene/harvest/GardenHarvester';
import { GardenFunctionBarCtrl } from '#games/garden/scene/hud/GardenFunctionBarCtrl';
import { GardenTopHudCtrl } from '#games/garden/scene/hud/GardenTopHudCtrl';
import { GardenMapViewCtrl } from '#games/garden/scene/map/GardenMapViewCtrl';
import { GardenLandDragController } from '#games/garden/scene/plots/GardenLandDragController';
import { GardenPlantAreaCtrl } from '#games/garden/scene/plots/GardenPlantAreaCtrl';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import type { ButlerHostedLand } from '#games/garden/social/butler/ButlerTypes';
import { GardenButlerView } from '#games/garden/social/butler/GardenButlerView';
import { GardenPavilions } from '#games/garden/social/signIn/GardenPavilions';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';
import { GardenVisitorControls } from '#games/garden/social/visiting/GardenVisitorControls';
import { GardenTaskEntryCtrl } from '#games/garden/tasks/GardenTaskEntryCtrl';
import { GardenTaskEvents } from '#games/garden/tasks/GardenTaskModel';
import { GardenTaskService } from '#games/garden/tasks/GardenTaskService';
import { SignPavilionGuideController } from '#games/garden/tasks/guides/oneStep/SignPavilionGuideController';
import { GardenJumpRoute } from '#games/garden/tasks/routes/GardenJumpRoute';
import { fetchTargetShowIds } from './fetchTargetShowIds';
import { GardenDeferredPrefabLoader } from './GardenDeferredPrefabLoader';
import { GardenNativeFullScreenUtil } from './GardenNativeFullScreenUtil';
import { GardenScene } from './GardenScene';
import { DEFAULT_GARDEN_SCENE_PREVIEW_MODE } from './GardenSceneCapabilities';
import { GardenSceneModeEvents } from './GardenSceneModeModel';
import type { GardenSceneModeState } from './GardenSceneModeTypes';
import * as actions from './gardenActions';
import { bindTaps, gardenPart } from './gardenPart';

/** Where the plots rest when the garden opens: this far below the view's top, as a share of its height. */
const PLOTS_FROM_TOP = 0.783;
/** How far the plots move up to make room for the entries with the task below them, and for the bar of friends. */
const LIFT_FOR_ENTRIES = 128;
const LIFT_FOR_FRIENDS = 94;
/** Seconds between the tries to load a first garden. */
const FIRST_RELOAD_PAUSE = 4;
const LONGEST_RELOAD_PAUSE = 30;

const {
  EVENT_FLOWER_COIN_CLICKED,
  EVENT_RED_PACKET_CLICKED,
  EVENT_USER_INFO_CLICKED,
  EVENT_LEVEL_INFO_CLICKED,
} = GardenTopHudCtrl;

/** The garden's only play scene: opens the player's garden or a friend's, and keeps the screen in step with it. */
export class DaDuzaruScene extends GardenScene {
  /** "visitor" shows a sample garden, without a host or a server. */
  previewMode = DEFAULT_GARDEN_SCENE_PREVIEW_MODE;

  private _isFirstScreenReady = false;
  private _isReloadDue = false;
  private readonly _harvester = new GardenHarvester(this);

  /** After all others of the scene, so that everything is there. */
  override get executionOrder(): number {
    return 1000;
  }

  override async onLoad(): Promise<void> {
    bootLog('DaDuzaru 场景 onLoad 开始');
    GardenScene.instance = this;
    GardenTimeUtil.watchDevice();
    this.listen(Game.running, 'hide', () => GardenTimeUtil.beginSleep());
    this.listen(Game.running, 'show', () => GardenTimeUtil.endSleep());
    GardenDeferredPrefabLoader.prefetch(GardenDeferredPrefabLoader.deferredPaths);
    this._setUp();
    GardenTaskService.init();
    ButlerService.init();
    GardenNativeFullScreenUtil.reset();
    this._followModels();
    this._followHost();

    this.opened = this.previewMode === 'visitor' ? Promise.resolve(this._previewVisit()) : this._open();
    bootLog(`DaDuzaru 场景 onLoad 结束（${await this.opened}）`);
  }

  override start(): void {
    this._focusMapOnPlantArea();
  }

  override onDestroy(): void {
    if (GardenScene.instance === this) GardenScene.instance = null;
    GardenNativeFullScreenUtil.reset();
  }

  override isVisitorMode(): boolean {
    return dataCenter().gardenSceneMode.isVisitorMode;
  }

  override getMapViewCtrl(): GardenMapViewCtrl | null {
    return this.node.child('MapView')?.getComponent(GardenMapViewCtrl) ?? null;
  }

  override getTopHudCtrl(): GardenTopHudCtrl | null {
    return this._topHud?.getComponent(GardenTopHudCtrl) ?? null;
  }

  override getRedPacketInfoNode(): Node | null {
    return this._topHud?.child('RedPacketInfo') ?? null;
  }

  override getLevelInfoNode(): Node | null {
    return this._topHud?.child('LevelInfo') ?? null;
  }

  override harvestPlot(plot: GardenPlot, { fromDrag = false } = {}): Promise<void> {
    return this._harvester.harvestPlot(plot, fromDrag);
  }

  override playButlerHostedRound(lands: readonly ButlerHostedLand[]): Promise<void> {
    return this._harvester.playButlerHostedRound(lands);
  }

  // --- the start

  private _setUp(): void {
    this.fixedOverlayRoot = this.node.child('FixedOverlayRoot');
    this.node.ensure(GardenLandDragController).setup({
      getMapCtrl: () => this.getMapViewCtrl(),
      getPlantArea: () => this._plantArea,
      harvestPlot: (plot) => this.harvestPlot(plot, { fromDrag: true }),
    });
    bindTaps(this, this._functionBar, { [GardenFunctionBarCtrl.EVENT_ENTRY_CLICKED]: actions.openEntry });
    bindTaps(this, this._topHud, {
      [EVENT_FLOWER_COIN_CLICKED]: actions.openFlowerCoins,
      [EVENT_RED_PACKET_CLICKED]: () => actions.openOwnerPage(GardenJumpRoute.MY_PACKAGE),
      [EVENT_USER_INFO_CLICKED]: () => actions.openOwnerPage(GardenJumpRoute.TAB_MINE),
      [EVENT_LEVEL_INFO_CLICKED]: actions.openLevelIntro,
    });
    bindTaps(this, this._mailbox, { click: actions.openMailbox });
  }

  /** Gives, for the log, whose garden it is. */
  private async _open(): Promise<string> {
    if (await this._openVisit()) {
      void GardenTaskService.loadCurrentTask();
      this._isFirstScreenReady = true;
      this._openButlerIfWanted();
      return '客态';
    }
    if (this.isValid) await this._openOwnGarden();
    return '主态，首屏数据已就绪';
  }

  private _previewVisit(): string {
    const homeData = GardenVisitorMockData.createMockVisitorHomeData();
    const { userId, avatar, nickname } = homeData.user;
    const { level } = homeData.level;
    const gardenName = nickname || 'TA的花园';
    const profile = { userId, memberInfoId: '', avatar, gardenName, level };
    dataCenter().gardenSceneMode.enterVisitorMode(homeData, profile, true);
    return '预览访客态';
  }

  /** Opens the garden of the member whom the host names. False when the player's own is to be shown. */
  private async _openVisit(): Promise<boolean> {
    const target = await bootTimed('DaDuzaru 获取客态目标用户', fetchTargetShowIds);
    const { encryptedUserId } = target;
    if (!this.isValid || !encryptedUserId) return false;
    if (encryptedUserId === ApiConfig.uid || encryptedUserId === ApiConfig.memberId) return false;
    const memberId = toNumber(target.memberId);
    const isOpen =
      memberId > 0 &&
      (await bootTimed('DaDuzaru 进入客态 enterGuest', () => GardenStealService.enterGuest(memberId)));
    if (!isOpen) console.error('[DaDuzaruScene] enterGuest failed, fallback owner mode. ids:', target);
    return isOpen;
  }

  private async _openOwnGarden(): Promise<void> {
    await bootTimed('DaDuzaru 拉取首页 refresh(profile/info)', () => this.refresh());
    await this._loadUntilThere();
    if (!this.isValid) return;
    void GardenTaskService.loadCurrentTask();
    await ButlerService.loadInfo();
    await this._loadPavilions();
    if (!this.isValid) return;
    this._isFirstScreenReady = true;
    await this._butler?.offerPendingHarvest();
    this._openButlerIfWanted();
    void SignPavilionGuideController.tryShowOnEnter('enter_scene');
  }

  async refresh(): Promise<void> {
    await GardenInfoRefreshService.refreshNow('scene:refresh');
  }

  /** After a lost first load there is no garden to play in, and no action that would load it again. */
  private async _loadUntilThere(): Promise<void> {
    const isMissing = () => this.isValid && !dataCenter().garden.homeData;
    for (let pause = FIRST_RELOAD_PAUSE; isMissing(); pause = Math.min(2 * pause, LONGEST_RELOAD_PAUSE)) {
      await this.wait(pause);
      if (isMissing()) await this.refresh();
    }
  }

  private async _loadPavilions(): Promise<void> {
    await this.node.getComponent(GardenPavilions)?.load();
    this._raisePlots();
  }

  /** The host may ask for the butler before there is a garden to show it in. */
  private _openButlerIfWanted(): void {
    if (!this._isFirstScreenReady || !consumePendingOpenButler()) return;
    guarded(
      async () => {
        const { butler, gardenSceneMode } = dataCenter();
        // After a start in a friend's garden nothing is known of him yet, not even whether he is unlocked.
        const info = gardenSceneMode.isVisitorMode && !butler.info ? ButlerService.loadInfo() : undefined;
        return (await comeHome(info)) && actions.openButler();
      },
      () => 'Opening the butler',
    );
  }

  // --- what changes the screen

  private _followModels(): void {
    const { garden, gardenTask, gardenSceneMode } = dataCenter();
    this.listen(garden, 'garden:updated', this._onGardenUpdated);
    this.listen(garden, 'garden:plotUpdated', this._onPlotUpdated);
    this.listen(gardenSceneMode, GardenSceneModeEvents.ModeChanged, this._onSceneModeChanged);
    this.listen(gardenTask, GardenTaskEvents.CurrentUpdated, this._refreshTaskEntry);
    this.listen(gardenTask, GardenTaskEvents.RewardClaimed, this._refreshTaskEntry);
  }

  private _followHost(): void {
    const { EventMgr } = GFM;
    this.listen(EventMgr, DADUZARU_OPEN_BUTLER_INTERNAL, this._openButlerIfWanted);
    this.listen(EventMgr, DADUZARU_GARDEN_VISIBLE_INTERNAL, this._reload);
  }

  /** For a garden that shows again, perhaps on another day. During a visit it waits for the way home. */
  private async _reload(): Promise<void> {
    this._isReloadDue = !dataCenter().gardenSceneMode.can('canShowOwnerAssets');
    if (this._isReloadDue) return;
    const load = GardenInfoRefreshService.refreshNow('android:gardenVisible');
    // The rest waits until the host has named who plays, in whose name it is asked for, and for a first garden.
    await (dataCenter().garden.homeData ? refreshSession() : load);
    if (!this.isValid) return;
    void GardenTaskService.loadCurrentTask();
    await Promise.all([
      ButlerService.loadInfo().then(() => this._butler?.offerPendingHarvest()),
      this._loadPavilions(),
    ]);
    // A phone that wakes often has no connection yet. What has failed is loaded again with the next garden.
    if (!(await load)) this._isReloadDue = true;
  }

  private _onGardenUpdated(homeData: GardenHomeData): void {
    const { gardenSceneMode } = dataCenter();
    if (gardenSceneMode.isVisitorMode) return;
    // The first garden is drawn because the mode is announced.
    const isFirst = !gardenSceneMode.activeHomeData;
    gardenSceneMode.enterOwnerMode(homeData, { emitModeChanged: isFirst });
    if (!isFirst) void this._render();
    if (this._isReloadDue) void this._reload();
  }

  private _onPlotUpdated(plot: GardenPlot): void {
    const { garden, gardenSceneMode } = dataCenter();
    if (gardenSceneMode.isVisitorMode) return;
    gardenSceneMode.enterOwnerMode(garden.homeData, { emitModeChanged: false });
    this._plantArea?.refreshPlot(plot);
  }

  private async _onSceneModeChanged({ mode }: GardenSceneModeState): Promise<void> {
    const isVisiting = mode === 'visitor';
    if (isVisiting) GardenNativeFullScreenUtil.open('visitor');
    else GardenNativeFullScreenUtil.close('visitor');
    if (!isVisiting && this._isReloadDue) void this._reload();
    this._applySceneModeUi();
    await this._render();
    this._focusMapOnPlantArea();
  }

  // --- the screen

  /** Draws the garden as it is when its parts are there: a plot may have changed during the wait. */
  private async _render(): Promise<void> {
    const buildings = await gardenPart(this, this._map, 'BuildingArea', GardenBuildingAreaCtrl, {
      [GardenBuildingAreaCtrl.EVENT_BUILDING_CLICKED]: (building: GardenBuildingRecord) =>
        this._onBuildingClicked(building),
    });
    const plots = await gardenPart(this, this._map, 'PlantArea', GardenPlantAreaCtrl, {
      [GardenPlantAreaCtrl.EVENT_PLOT_CLICKED]: (plot: GardenPlot) =>
        plot.status === GardenPlotStatus.CanHarvest ? this.harvestPlot(plot) : actions.openPlot(plot),
    });
    const homeData = this.isValid && dataCenter().gardenSceneMode.activeHomeData;
    if (!homeData) return;
    this.buildingAreaRoot = buildings?.node ?? null;
    this.plantAreaRoot = plots?.node ?? null;
    buildings?.refresh(homeData.buildings);
    plots?.refresh(homeData.plots);
    this.getTopHudCtrl()?.refresh(homeData);
    this._functionBar?.getComponent(GardenFunctionBarCtrl)?.refresh(homeData);
    this._applySceneModeUi();
    this._raisePlots();
  }

  private _onBuildingClicked(building: GardenBuildingRecord): unknown {
    const area = this.buildingAreaRoot?.getComponent(GardenBuildingAreaCtrl);
    return actions.openBuilding(building, area?.isBuildingDusty(building.id) ?? false);
  }

  /** Shows what belongs to the mode, and hides the rest. */
  private _applySceneModeUi(): void {
    const { capabilities } = dataCenter().gardenSceneMode;
    const { canOpenShop, canOpenWarehouse, canBuild, canOpenFlowerCollection, canOpenFriendPopup } =
      capabilities;
    if (this._topHud) this._topHud.scale = capabilities.canShowOwnerAssets ? 1 : 0;
    if (this._functionBar)
      this._functionBar.active =
        canOpenShop || canOpenWarehouse || canBuild || canOpenFlowerCollection || canOpenFriendPopup;
    if (this._mailbox) this._mailbox.active = capabilities.canOpenInbox;
    this._fitMapView();
    void this._refreshTaskEntry();
    void this.node.getComponent(GardenVisitorControls)?.refresh();
  }

  /** The map's window ends behind the bar at the bottom, high enough for the front plots to stay in sight. */
  private _fitMapView(): void {
    const pin = this.node.child('MapView')?.getComponent(Pin);
    if (!pin) return;
    const liftForEntries = this._functionBar?.active ? LIFT_FOR_ENTRIES + Game.running.screen.safeArea.y : 0;
    const lift = dataCenter().gardenSceneMode.showGuestFriendBar ? LIFT_FOR_FRIENDS : liftForEntries;
    pin.bottom = lift / PLOTS_FROM_TOP;
    pin.align();
  }

  private async _refreshTaskEntry(): Promise<void> {
    const entry = await gardenPart(this, this.fixedOverlayRoot, 'TaskEntry', GardenTaskEntryCtrl, {
      [GardenTaskEntryCtrl.EVENT_CLAIM_CLICKED]: actions.claimTask,
      [GardenTaskEntryCtrl.EVENT_GO_CLICKED]: actions.goToTask,
      [GardenTaskEntryCtrl.EVENT_ICON_CLICKED]: actions.openTasks,
    });
    const { gardenTask, gardenSceneMode } = dataCenter();
    entry?.refresh(gardenSceneMode.can('canShowTaskEntry') ? gardenTask.currentTask : null);
  }

  /** The plots draw over the buildings, and the button that plucks them over the plots. */
  private _raisePlots(): void {
    this.plantAreaRoot?.toFront();
    this._map?.child('GardenOneClickPluckButton')?.toFront();
  }

  private _focusMapOnPlantArea(): void {
    const view = this.getMapViewCtrl();
    if (!view) return;
    const [x, y] = GardenDeferredPrefabLoader.ROOT_POS.PlantArea ?? [0, 0];
    const middle = this._plantArea?.getCenter() ?? view.content?.toWorld(x, y) ?? { x: 0, y: 0 };
    view.scrollToWorldPoint({ x: middle.x, y: middle.y + (PLOTS_FROM_TOP - 0.5) * view.node.height }, 0);
  }

  private get _butler(): GardenButlerView | null {
    return this.node.getComponent(GardenButlerView);
  }

  private get _map(): Node | null {
    return this.node.child('MapView/Content');
  }

  private get _mailbox(): Node | null {
    return this._map?.child('OtherArea/Mailbox') ?? null;
  }

  private get _plantArea(): GardenPlantAreaCtrl | null {
    return this.plantAreaRoot?.getComponent(GardenPlantAreaCtrl) ?? null;
  }

  private get _topHud(): Node | null {
    return this.fixedOverlayRoot?.child('GardenTopHud') ?? null;
  }

  private get _functionBar(): Node | null {
    return this.fixedOverlayRoot?.child('GardenFunctionBar') ?? null;
  }
}
