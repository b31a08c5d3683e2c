import { toId } from '#framework/core/helpers/record';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { calcBonusAmount, type PersonalEventState } from '#games/restaurant/events/PersonalEvent';
import { dataCenter } from '#games/restaurant/models';

export interface PersonalEventResult {
  /** What the order has gained. */
  delta: number;
}

const isDemoEvent = ({ eventId }: PersonalEventState): boolean => String(eventId).startsWith('demo-');

/** Answers an event and stages its gain. Null if that failed, and the viewer has been told. */
export async function completeEvent(
  station: CookStationPopup,
  event: PersonalEventState,
): Promise<PersonalEventResult | null> {
  const { order, earnings } = station;
  const ids = { orderId: order.id, eventId: toId(event.eventId) };
  const isKnown = ids.orderId !== '' && ids.eventId !== '';
  if (isDemoEvent(event) || (!isKnown && !event.assist)) return completeLocally(station, event);
  if (!isKnown) {
    station.showToast('协助信息未就绪，请稍后重试');
    return null;
  }

  earnings.begin();
  const before = earnings.amount;
  const answer = await (event.assist ? sendRescue(ids) : RestaurantCookApi.completeEvent(ids));
  if (!answer.ok) station.showToast(answer.error || (event.assist ? '协助失败' : '操作失败'));
  else if (!event.assist) dataCenter().cookEvent.markAnswered(ids.orderId, ids.eventId);
  if (station.isClosing || order.id !== ids.orderId) return null;
  if (!answer.ok) {
    earnings.cancel();
    return null;
  }

  const { delta = 0, currentAmount = 0 } = answer;
  const total = currentAmount > 0 ? currentAmount : before + delta;
  // Gains that were pushed while the answer was on its way aren't in its total.
  earnings.stage(delta < 0 ? total : Math.max(total, earnings.amount));
  if (delta < 1) earnings.apply();
  return { delta };
}

async function sendRescue(ids: { orderId: string; eventId: string }) {
  const answer = await RestaurantCookApi.completeRescue(ids);
  return { ...answer, delta: answer.bonusAmount };
}

function completeLocally(
  { earnings, demo, troubleDemo }: CookStationPopup,
  event: PersonalEventState,
): PersonalEventResult {
  const delta = calcBonusAmount(earnings.amount, event.bonusPercent);
  if (delta > 0) earnings.stage(earnings.amount + delta);
  if (!troubleDemo.startRescue(event.type)) demo.afterEvent('completed');
  return { delta };
}
