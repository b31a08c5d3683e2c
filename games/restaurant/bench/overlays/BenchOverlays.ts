import type { Component } from '#engine/scene/Component';
import { settledOrLate } from '#engine/scene/settledOrLate';
import { firstOf, toId } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { Toast } from '#framework/ui/Toast';
import {
  ensurePlateRows,
  ensureSeasoningRows,
  isActivelyCooking,
  mapRareFishRows,
  panelHasPlate,
  panelHasSeasoning,
} from '#games/restaurant/bench/CookAddOverlay';
import type { BenchToolEffects } from '#games/restaurant/bench/stove/BenchToolEffects';
import type { CookBenchOverlayHost, CookBenchOverlayKind } from '#games/restaurant/cook/CookBenchOverlayHost';
import type { CookPanel } from '#games/restaurant/cook/CookPanel';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { CookAddItemPopupView } from './CookAddItemPopupView';
import { CookRareFishPopupView } from './CookRareFishPopupView';
import { OverlayChoice } from './OverlayChoice';

export const ONLY_THE_COOK = '仅烹饪者可操作';

/** The three overlays: whether one may open, what it lists, and where its choice goes. */
export class BenchOverlays {
  host: CookBenchOverlayHost | null = null;
  /** False on another member's station. */
  areToolsEnabled = true;

  private readonly _bench: Component;
  private readonly _overlays: {
    plate: CookAddItemPopupView;
    season: CookAddItemPopupView;
    rareFish: CookRareFishPopupView;
  };
  private _shown: CookBenchOverlayKind | null = null;
  private _isOpening = false;

  constructor(bench: Component, effects: BenchToolEffects) {
    this._bench = bench;
    const plate = componentIn(bench.node, 'CookAddPlatePopup', CookAddItemPopupView);
    const season = componentIn(bench.node, 'CookAddSeasonPopup', CookAddItemPopupView);
    const rareFish = componentIn(bench.node, 'CookRareFishPopup', CookRareFishPopupView);
    this._overlays = { plate, season, rareFish };

    const onClose = () => this.show(null);
    const onMall = () => {
      onClose();
      RestaurantBridge.openFamilyShop();
    };
    const submit = () => {
      const chosenIn = this._shown;
      // By the time of the answer the cook may have opened another one.
      const closeOverlay = () => this._shown === chosenIn && onClose();
      return this.host && new OverlayChoice({ bench, host: this.host, effects, closeOverlay });
    };
    plate.setCallbacks({ onClose, onMall, onConfirm: (id) => submit()?.plate(id) });
    season.setCallbacks({ onClose, onMall, onConfirm: (id) => submit()?.seasoning(id) });
    rareFish.setCallbacks({ onClose, onConfirm: (items) => submit()?.fish(items) });
  }

  get shown(): CookBenchOverlayKind | null {
    return this._shown;
  }

  show(kind: CookBenchOverlayKind | null): void {
    if (kind === this._shown || !this._bench.isValid) return;
    for (const [name, overlay] of Object.entries(this._overlays)) overlay.node.active = name === kind;
    this._shown = kind;
    this.host?.onOverlayChanged(kind);
  }

  /** Fills the overlay from a fresh panel and shows it, or toasts why not. Ignored while another one opens. */
  async open(kind: CookBenchOverlayKind): Promise<void> {
    if (this._isOpening) return;
    this._isOpening = true;
    try {
      const refusal = await this._open(kind);
      if (refusal) Toast.show(refusal);
    } finally {
      this._isOpening = false;
    }
  }

  private async _open(kind: CookBenchOverlayKind): Promise<string | null> {
    const { host } = this;
    if (!this.areToolsEnabled) return ONLY_THE_COOK;
    if (!host) return '烹饪台未就绪';
    const orderId = host.getOrderId();
    if (!toId(orderId)) return '当前没有进行中的订单';
    const isWanted = () => this._bench.isValid && this.areToolsEnabled && host.getOrderId() === orderId;

    const panel = (await host.fetchPanel()) ?? host.getCachedPanel();
    if (!isWanted()) return null;
    if (!panel) return '烹饪数据加载失败';
    if (kind !== 'rareFish' && !isActivelyCooking(panel)) return '烹饪进行中才能操作';
    if (kind === 'plate' && panelHasPlate(panel)) return '本单已添加过盘子';
    if (kind === 'season' && panelHasSeasoning(panel)) return '本单已添加过调料';
    await settledOrLate(this._fill(kind, panel));
    if (isWanted()) this.show(kind);
    return null;
  }

  private _fill(kind: CookBenchOverlayKind, panel: CookPanel): Promise<void> {
    const { plate, season, rareFish } = this._overlays;
    if (kind === 'plate') return plate.applyRows(ensurePlateRows(panel.plates));
    if (kind === 'rareFish') return rareFish.applyRows(mapRareFishRows(panel));
    return season.applyRows(
      ensureSeasoningRows(panel.seasonings, firstOf(panel, 'seasoning_id', 'seasoningId')),
    );
  }
}
