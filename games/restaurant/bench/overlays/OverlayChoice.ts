import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { numberOf, optionalNumber, toId } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { RestaurantCookApi, SEASONING_ALREADY_ADDED } from '#games/restaurant/api/RestaurantCookApi';
import { benchNode } from '#games/restaurant/bench/benchNode';
import type { BenchToolEffects } from '#games/restaurant/bench/stove/BenchToolEffects';
import type { CookBenchOverlayHost, CookOverlayResult } from '#games/restaurant/cook/CookBenchOverlayHost';
import type { CookPanel } from '#games/restaurant/cook/CookPanel';
import type { FishItems } from './CookRareFishPopupView';

/** The tool on the bench that opens each overlay. */
const TOOL_NODES = { plate: 'Plates', season: 'Seasoning', rareFish: 'RareFish' } as const;

interface Setting {
  bench: Component;
  host: CookBenchOverlayHost;
  effects: BenchToolEffects;
  closeOverlay(): void;
}

/**
 * One choice of an overlay on its way: request, toast, effect, a fresh panel, and the report to the station. The station
 * is told totals, so it doesn't matter whether the server's push of the amount came first.
 */
export class OverlayChoice {
  private readonly _at: Setting;
  private readonly _orderId: string;

  constructor(setting: Setting) {
    this._at = setting;
    this._orderId = setting.host.getOrderId();
  }

  async plate(plateId: number): Promise<void> {
    const { host, effects } = this._at;
    if (!toId(this._orderId)) return Toast.show('订单已结束，无法摆盘');
    const before = Math.max(0, host.getOrderAmount());
    const percent = bonusOf(host.getCachedPanel(), plateId);
    const reply = await RestaurantCookApi.addPlate({ orderId: this._orderId, plateId });
    if (!reply.ok) return Toast.show(reply.error || '摆盘失败');

    const riseTo = (total: number | undefined) => Math.max(0, (total ?? 0) - before);
    const rise = reply.delta || riseTo(reply.currentAmount) || Math.floor((before * percent) / 100);
    const gain = rise > 0 ? rise : percent > 0 ? `${percent}%` : null;
    if (!this._announce(gain ? `大师摆盘，订单金额+${gain}` : '摆盘成功')) return;
    const toast = Toast.latestActiveNode;
    void effects.plate();

    const panel = await this._freshPanel();
    const total = totalOf(panel) ?? reply.currentAmount ?? (rise > 0 ? before + rise : undefined);
    const currentAmount = total === undefined ? undefined : Math.max(0, total);
    this._report({ kind: 'plate', currentAmount, delta: rise || riseTo(total), panel }, toast);
  }

  /** It brings no money now: what it does shows at the settlement. */
  async seasoning(seasoningId: number): Promise<void> {
    if (!toId(this._orderId)) return Toast.show('订单已结束，无法添加调料');
    const reply = await RestaurantCookApi.addSeasoning({ orderId: this._orderId, seasoningId });
    if (reply.ok) {
      if (!this._announce('调料已添加，完成时揭晓效果')) return;
      await this._at.effects.season();
      return this._report({ kind: 'season', panel: await this._freshPanel() });
    }
    const error = reply.error || '添加调料失败';
    if (reply.code !== SEASONING_ALREADY_ADDED && !error.includes('已加')) return Toast.show(error);
    const panel = this._announce(error) && (await this._freshPanel());
    if (panel) this._report({ kind: 'season', panel });
  }

  async fish(items: FishItems): Promise<void> {
    if (this._at.host.isLocalDemo()) return this._dropFishIn('（demo）稀有鱼辅料已添加');
    if (!toId(this._orderId)) return Toast.show('订单已结束，无法添加辅料');
    const reply = await RestaurantCookApi.addFish({ orderId: this._orderId, items });
    if (!reply.ok) return Toast.show(reply.error || '添加稀有鱼失败');
    await this._dropFishIn(reply.delta > 0 ? `添加辅料，订单金额+${reply.delta}` : '稀有鱼辅料已添加', reply);
  }

  private async _dropFishIn(
    text: string,
    reply: { currentAmount?: number; delta?: number; fishSupply?: CookPanel['fish_supply'] } = {},
  ): Promise<void> {
    if (!this._announce(text)) return;
    const toast = Toast.latestActiveNode;
    await this._at.effects.rareFish();
    const fresh = await this._freshPanel();
    const panel = fresh && reply.fishSupply ? { ...fresh, fish_supply: reply.fishSupply } : fresh;
    // The answer is seconds old by now, and must not take back what the order has earned since.
    const currentAmount = reply.currentAmount && Math.max(reply.currentAmount, totalOf(panel) ?? 0);
    this._report({ kind: 'rareFish', currentAmount, delta: reply.delta, panel }, toast);
  }

  /** False once the station has closed or gone on to another order. */
  private get _isCurrent(): boolean {
    return this._at.bench.isValid && this._at.host.getOrderId() === this._orderId;
  }

  /** Toasts the outcome and closes the overlay. Says whether there is still a pot to show it in. */
  private _announce(text: string): boolean {
    Toast.show(text);
    this._at.closeOverlay();
    return this._isCurrent;
  }

  private async _freshPanel(): Promise<CookPanel | null> {
    return this._isCurrent ? this._at.host.fetchPanel() : null;
  }

  /** The money flies off the toast that told of it, or off the tool if a slow line has outlasted the toast. */
  private _report(result: CookOverlayResult, toast: Node | null = null): void {
    if (!this._isCurrent) return;
    const { bench, host } = this._at;
    const flyFrom = toast?.isValid ? toast : benchNode(bench, TOOL_NODES[result.kind]);
    host.onOverlayApplied({ ...result, flyFrom });
  }
}

function bonusOf(panel: CookPanel | null, plateId: number): number {
  const plates = Array.isArray(panel?.plates) ? panel.plates : [];
  const plate = plates.find((entry) => numberOf(entry, ['plate_id', 'plateId']) === plateId);
  return Math.max(0, numberOf(plate, 'bonus_pct'));
}

function totalOf(panel: CookPanel | null): number | undefined {
  const total = optionalNumber(panel, 'current_amount');
  return total !== undefined && total >= 0 ? total : undefined;
}
