import type { Person } from '#apps/host/server/people';
import { findMember } from '#apps/host/server/room/Room';
import { type Fields, toNumber } from '#framework/core/helpers/record';
import { calcBonusAmount } from '#games/restaurant/events/PersonalEvent';
import type { FinishEventItem, FinishPopupPayload } from '#games/restaurant/orders/FinishPopupMapper';
import { bugFeastLossPercent } from '#games/restaurant/orders/OrderSettle';
import { clearPot, takeOffBoard } from './board';
import { booksOf, earn } from './books';
import { cookOf, type Sale, useUp } from './Cook';
import { ENDINGS, type Ending } from './catalogue';
import type { Bug, ClaimedOrder } from './Order';
import type { Restaurant } from './Restaurant';
import { isInCrisis } from './rating';
import { refuse } from './refuse';
import { announce, gradeOf, ownerFields } from './reports';
import { openStoves, startRelease } from './stoves';

const BURST_FISH = 10;
const RECIPE_MULTIPLE = 3;
const COINS_PER_ORDER = 20;

/** A line of the settlement, and the percent that it takes off. */
interface Entry extends FinishEventItem {
  loss: number;
}

const entry = (
  type: string,
  loss: number,
  title: string,
  badge_text: string,
  description: string,
): Entry => ({
  ...{ type, loss, title, badge_text, description },
});

const UNHAPPY = '客人不太满意，下次要更用心哦';
const MUTED = entry('mute_discount', 20, '闭麦打折', '-20%', '烹饪期间闭麦，顾客耐心下降');
const CRISIS = entry('crisis_discount', 50, '家族差评危机', '营业额-50%', UNHAPPY);
const FLAWLESS = entry('none', 0, '顺利出餐', '无损', '客人吃得很开心！');
const OF_ENDING: Record<Ending, Entry[]> = {
  normal: [],
  burst: [entry('burst', 0, '有客人排队加单', `再交付${BURST_FISH}条鱼`, '立即交付可解锁额外营业额')],
  dark: [entry('dark', 100, '黑暗料理', '本单免单', '这味道...客人吃完进医院了...')],
  premium: [entry('premium', 0, '极品配方', `订单金额x${RECIPE_MULTIPLE}`, '神秘调料，成就传世美味！')],
};

/** The cook was promised to hear what the seasoning has done, even if that is nothing. */
function ofSeasoning(ending: Ending, { seasoning }: ClaimedOrder): Entry[] {
  if (ending !== 'normal' || !seasoning) return OF_ENDING[ending];
  return [entry('seasoning', 0, `加了${seasoning.name}`, '无变化', '味道刚刚好，下次再碰碰运气')];
}

function ofBug({ catchers }: Bug): Entry {
  const loss = bugFeastLossPercent(catchers.length);
  return loss > 0
    ? entry('bug_penalty', loss, '虫子大吃特吃', `营业额-${loss}%`, UNHAPPY)
    : entry('bug_cleared', 0, '驱虫成功', '无损', '大家齐心协力，虫虫退散！');
}

function drawEnding({ world }: Restaurant, { cook, seasoning }: ClaimedOrder): Ending {
  const endings = seasoning?.endings ?? ['normal'];
  return cookOf(world, cook).fixedEnding ?? endings[Math.floor(world.random() * endings.length)]!;
}

export function finish(restaurant: Restaurant, order: ClaimedOrder, ending = drawEnding(restaurant, order)) {
  const { world, room, family } = restaurant;
  const cook = cookOf(world, order.cook);
  clearPot(restaurant, order);
  const entries = [
    ...ofSeasoning(ending, order),
    ...(order.wasMuted || findMember(room, order.cook)?.isMuted ? [MUTED] : []),
    ...(isInCrisis(restaurant) ? [CRISIS] : []),
    ...(order.bug ? [ofBug(order.bug)] : []),
  ];
  const amount = entries.reduce((left, { loss }) => calcBonusAmount(left, 100 - loss), order.amount);
  const popup: FinishPopupPayload = {
    final_amount: amount,
    grade: gradeOf(order),
    seasoning_result: ENDINGS.indexOf(ending),
    burst_pending: ending === 'burst',
    burst_fish: ending === 'burst' ? { qty: BURST_FISH } : undefined,
    event_items: (entries.length > 0 ? entries : [FLAWLESS]).map(({ loss: _, ...item }) => item),
  };

  takeOffBoard(restaurant, order);
  booksOf(world, family).orders++;
  cook.sales.unshift({ order, at: world.now(), ending, amount, isOpen: true });
  cook.ordersToday++;
  cook.coins += COINS_PER_ORDER;
  const payload = { ...ownerFields(order), to_member_id: order.cook.member_id, finish_popup: popup };
  announce(restaurant, 'order_finished', payload);
  startRelease(restaurant, order.cook);
  earn(restaurant, order.cook, amount);
  openStoves(restaurant);
}

function openSale({ world }: Restaurant, person: Person, orderId: unknown, ending: Ending): Sale {
  const sale = cookOf(world, person).sales.find(({ order }) => order.id === toNumber(orderId));
  if (sale?.ending !== ending) refuse('这一单不能这样交付');
  return sale.isOpen ? sale : refuse('这一单已经交付过了');
}

function close(home: Restaurant, person: Person, sale: Sale, extra: number): Fields {
  sale.isOpen = false;
  sale.amount += extra;
  earn(home, person, extra);
  return { ok: true, extra_amount: extra };
}

/** The extra fish are paid at the price of the others. */
export function deliverBurst(home: Restaurant, person: Person, orderId: unknown): Fields {
  const sale = openSale(home, person, orderId, 'burst');
  useUp(cookOf(home.world, person), sale.order.fish, BURST_FISH);
  return close(home, person, sale, Math.round((sale.amount * BURST_FISH) / sale.order.count));
}

export function sellRecipe(home: Restaurant, person: Person, orderId: unknown): Fields {
  const sale = openSale(home, person, orderId, 'premium');
  return { ...close(home, person, sale, sale.amount * (RECIPE_MULTIPLE - 1)), multiplier: RECIPE_MULTIPLE };
}
