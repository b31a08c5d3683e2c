import { Game } from '#engine/scene/Game';
import { settledOrLate } from '#engine/scene/settledOrLate';
import { build } from '#engine/view/build';
import { picturesIn } from '#engine/view/picturesIn';
import { latest } from '#framework/core/helpers/latest';
import { numberOf, textOf } from '#framework/core/helpers/record';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import { isActivelyCooking, shouldShowPotDish } from '#games/restaurant/bench/CookAddOverlay';
import { COOK_BENCH_H, COOK_BENCH_W } from '#games/restaurant/bench/CookBenchAssets';
import { CookBenchSceneView } from '#games/restaurant/bench/CookBenchSceneView';
import { cookFxLog } from '#games/restaurant/bench/CookFxGuard';
import { meatKindFromFish } from '#games/restaurant/bench/meatKinds';
import type { CookToolKind } from '#games/restaurant/cook/CookBenchOverlayHost';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { type PersonalEventState, personalEventTypeToServer } from '#games/restaurant/events/PersonalEvent';
import { MicCookType } from '#games/restaurant/mic/MicCookType';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { UiPrefab } from '#games/restaurant/resources/UiPrefab';
import { benchOverlayHost } from './benchOverlayHost';
import { STAGE } from './stage';

/** Keeps the bench's pot, dish and effects in step with the station's order. */
export class StationBench {
  private readonly _station: CookStationPopup;
  private _built: CookBenchSceneView | null = null;
  /** The order that it was last made ready for, "" for none; null before the first time. */
  private _readyFor: string | null = null;
  private _isActing = false;
  private readonly _syncs = latest();

  constructor(station: CookStationPopup) {
    this._station = station;
  }

  /** Null until the bench is ready, and for good if it couldn't be made. */
  get view(): CookBenchSceneView | null {
    return this._readyFor !== null && this._built?.isValid ? this._built : null;
  }

  async build(): Promise<void> {
    const prefab = await UiPrefab.load(RestaurantPrefabPaths.cookBenchScene);
    if (!prefab) return;
    // Else a first opening shows the console over a dark hole.
    await Game.running.assets.loadPixelsInTime(picturesIn(prefab));
    if (!this._station.isValid) return;
    const node = this._station.consoleView.node.addChild(build(prefab));
    node.setPosition(0, STAGE.benchY);
    node.toBack();
    this._built = node.ensure(CookBenchSceneView);
    this._built.applySize(COOK_BENCH_W, COOK_BENCH_H);
  }

  /** For each order that the station has found. */
  async start(): Promise<void> {
    const station = this._station;
    const bench = this._built;
    if (!bench) return;
    const { id } = station.order;
    // This closes the overlays, in which the cook may be choosing while the station reads the same order again.
    if (id !== this._readyFor) await bench.ensureReady(station.consoleView.state?.cookType || undefined);
    if (station.isClosing) return;
    this._readyFor = id;
    bench.setOverlayHost(benchOverlayHost(station));
    bench.setHostToolsEnabled(station.order.isOwn);
    this.showEvent(station.events.pending);
    // A bug's worms can only be shown now.
    station.events.queueSync();
    // The server's pictures may be slow, and the station needn't wait for them.
    void this.sync();
  }

  async sync(): Promise<void> {
    const { view } = this;
    if (!view) return;
    const isLatest = this._syncs();
    const { panel } = this._station.order;
    const { cookType, remainSec = 0, paused } = this._station.consoleView.state ?? {};
    const isLooping = remainSec > 0 && !paused && (!panel || isActivelyCooking(panel));
    const hasDish = panel ? shouldShowPotDish(panel) : isLooping;
    const kind = cookType || numberOf(panel, 'cook_type');
    cookFxLog('popup syncBenchCookFx', { kind, remainSec, isLooping, hasDish });
    if (kind) view.applyCookType(kind);

    const fish = panel?.fish;
    const meat = meatKindFromFish(fish);
    if (fish) {
      const cooked = hasDish ? textOf(fish, 'meat_cooked_icon', 'meatCookedIcon') : '';
      const raw = textOf(fish, 'meat_raw_icon', 'meatRawIcon');
      await settledOrLate(view.applyFishMeatIcons(raw || null, cooked || null, meat));
      // A sync that waited for its pictures must not start the pot of an order that has ended since.
      if (!isLatest() || !view.isValid) return;
      if (!view.potMeatKind) console.warn(`[CookBench] meatKind unknown, fish=${JSON.stringify(fish)}`);
    } else if (!hasDish) view.clearPotDish();
    await view.setCookLoopActive(isLooping);
  }

  /** The order's time or its fish have run out. */
  emptyPot(): void {
    const { order } = this._station;
    if (order.panel) order.panel = { ...order.panel, remain_seconds: 0, pot_qty: 0 };
    this.view?.clearPotDish();
    void this.sync();
  }

  /** An idle pan, for a station without an order. */
  reset(): void {
    const { view } = this;
    if (!view) return;
    this._syncs();
    view.hideOverlays();
    void view.setCookLoopActive(false);
    view.clearPotDish();
    view.applyCookType(MicCookType.Pan);
    view.stopAllEventFx();
    view.setBugInvasionFx(false);
  }

  /** Lets the tool blink that an event asks for, or the fire flare up. */
  showEvent(event: PersonalEventState | null): void {
    const type = event && !event.waitOnly ? event.type : null;
    this.view?.setEventTipFx(type === 'fire_down' ? null : type);
    this.view?.setEventFireFx(type === 'fire_down' ? 'big' : null);
  }

  async playTool(kind: CookToolKind): Promise<void> {
    await (kind === 'flip' ? this.view?.playFlipCompleteFx() : this.view?.playOilCompleteFx());
  }

  /** A flip or oil that no event has asked for; one at a time. What it earns comes by a push. */
  async actUnasked(kind: CookToolKind): Promise<void> {
    const station = this._station;
    const { id: orderId, isOwn } = station.order;
    if (station.isClosing || this._isActing) return;
    if (!isOwn || !orderId) {
      station.showToast(isOwn ? '当前没有进行中的订单' : '仅烹饪者可操作');
      return;
    }
    this._isActing = true;
    try {
      const eventType = personalEventTypeToServer(kind);
      const result = await RestaurantCookApi.completeEvent({ orderId, eventId: 0, eventType });
      if (!result.ok) station.showToast(result.error || '操作失败');
      else if (station.order.id === orderId) await this.playTool(kind);
    } finally {
      this._isActing = false;
    }
  }
}
