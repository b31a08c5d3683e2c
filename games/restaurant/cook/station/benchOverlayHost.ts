import { optionalNumber, toId } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import type {
  CookBenchOverlayHost,
  CookOverlayResult,
  CookToolKind,
} from '#games/restaurant/cook/CookBenchOverlayHost';
import type { CookPanel } from '#games/restaurant/cook/CookPanel';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { mapPanelToOrder } from '#games/restaurant/cook/order/orderMappings';
import { ownerFields } from '#games/restaurant/cook/order/ownerProfile';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';

/** Seconds after which the bench goes on with what it knows of the order. */
const LONGEST_WAIT = 5;

/** The bench's way to its station. Its submits may end after the station has closed. */
export function benchOverlayHost(station: CookStationPopup): CookBenchOverlayHost {
  const { order } = station;
  return {
    getOrderId: () => order.id,
    getOrderAmount: () => (station.isClosing ? 0 : station.earnings.amount),
    getCachedPanel: () => order.panel,
    isLocalDemo: () => station.demo.isRareFishOn,
    fetchPanel: async () => (await Promise.race([fetchPanel(station), station.wait(LONGEST_WAIT)])) ?? null,
    onPersonalToolTap: (kind) => useTool(station, kind),
    onOverlayApplied: (result) => takeResult(station, result),
    onOverlayChanged: () => {
      if (!station.isClosing) station.frame.layOutEventCards();
    },
  };
}

/** A panel that news has overtaken may lack it, so it is asked for once more. */
async function fetchPanel(station: CookStationPopup, isRepeat = false): Promise<CookPanel | null> {
  const { order, earnings } = station;
  if (station.demo.isRareFishOn && order.panel) return order.panel;
  if (!order.isOwn) return null;
  const { id: orderId, panel, speed } = order;
  const { amount } = earnings;
  const result = await RestaurantCookApi.fetchPanel({ memberId: resolveOrderSessionIds().memberId, orderId });
  if (!result.ok || station.isClosing || order.id !== orderId) return null;
  if (!isRepeat && (order.panel !== panel || order.speed !== speed)) return fetchPanel(station, true);
  const hasNewAmount = earnings.amount !== amount;
  order.panel = hasNewAmount ? { ...result.data, current_amount: earnings.amount } : result.data;
  void station.bench.sync();
  return order.panel;
}

function useTool(station: CookStationPopup, kind: CookToolKind): boolean {
  const { card, pending } = station.events;
  if (card.tryCompleteForType(kind)) return true;
  // The second half of a double tap, whose request could overtake the first and take its reward.
  if (card.isAwaitingAnswer) return true;
  if (pending && !pending.waitOnly) return false;
  void station.bench.actUnasked(kind);
  return true;
}

function takeResult(
  station: CookStationPopup,
  { kind, panel, currentAmount, delta = 0, flyFrom }: CookOverlayResult,
): void {
  if (!station.hasOrder || !station.order.isOwn) return;
  const { order, consoleView, earnings } = station;
  if (toId(panel?.order_id) && toId(panel?.order_id) !== order.id) return;
  const shown = consoleView.earnAmount;
  if (panel) order.panel = panel;
  if (panel && kind === 'rareFish') {
    const { familyRevenue, familyRank } = consoleView.state ?? {};
    const found = mapPanelToOrder(panel, { ...ownerFields(order.options), familyRevenue, familyRank });
    order.speed = found.speed ?? order.speed;
    consoleView.applyHasOrder(true, { ...found.state, earnAmount: shown });
    station.stockEmpty.sync();
  }
  void station.bench.sync();

  const told =
    currentAmount ?? optionalNumber(panel, 'current_amount') ?? (delta > 0 ? shown + delta : undefined);
  if (told === undefined) return;
  // Without a panel it is an older answer's total, which lacks what was pushed since.
  const total = panel ? told : Math.max(told, earnings.amount);
  if (delta > 0 || told > shown) {
    earnings.stage(total);
    earnings.flyThenApply(flyFrom ?? Toast.latestActiveNode);
  } else earnings.update(total);
}
