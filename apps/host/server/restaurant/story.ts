/*
 * Tells how an order went, as rows for the finish popup, each with the percent that it takes off
 * the amount. storyOf gathers them from the ending, the cook's muting, the family's crisis, the
 * bug, the additions and the help. The rows do more than inform: finish in settling.ts computes
 * the final amount from their losses and removes that field before sending them. Changing a loss
 * here thus changes what is paid.
 */
import type { Person } from '#apps/host/server/people';
import { findMember } from '#apps/host/server/room/Room';
import type { FinishEventItem } from '#games/restaurant/orders/FinishPopupMapper';
import { bugFeastLossPercent } from '#games/restaurant/orders/OrderSettle';
import { type Ending, rareFishes } from './catalogue';
import { type Bug, type ClaimedOrder, countOf, savedSeconds } from './Order';
import type { Restaurant } from './Restaurant';
import { isInCrisis } from './rating';

/** The settlement's rows. Three are seen at once, so what was taken off comes before what was added. */

export const BURST_FISH = 10;
/**
 * Used for the wording here and for the payment in sellRecipe, so that both agree.
 */
export const RECIPE_MULTIPLE = 3;

/** A row, and the percent that it takes off. */
interface Entry extends FinishEventItem {
  /**
   * From 0 to 100; a row with 0 is there only to be read.
   */
  loss: number;
}

/** The client knows a type by its icon and colour only; a new one would look like a loss. */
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
/**
 * The loss and its badge are written separately and must be changed together.
 */
const MUTED = entry('mute_discount', 20, '闭麦打折', '-20%', '烹饪期间闭麦，顾客耐心下降');
const CRISIS = entry('crisis_discount', 50, '家族差评危机', '营业额-50%', UNHAPPY);
const FLAWLESS = entry('none', 0, '顺利出餐', '无损', '客人吃得很开心！');
/**
 * Only "dark" costs anything, and it costs everything. "burst" and "premium" take nothing off,
 * since their extra is paid later, when the sale is closed.
 */
const OF_ENDING: Record<Ending, Entry[]> = {
  normal: [],
  burst: [entry('burst', 0, '有客人排队加单', `再交付${BURST_FISH}条鱼`, '立即交付可解锁额外营业额')],
  dark: [entry('dark', 100, '黑暗料理', '本单免单', '这味道...客人吃完进医院了...')],
  premium: [entry('premium', 0, '极品配方', `订单金额x${RECIPE_MULTIPLE}`, '神秘调料，成就传世美味！')],
};

/** The cook was promised to hear what the seasoning has done, even if that is nothing. */
function ofSeasoning(ending: Ending, { seasoning }: ClaimedOrder): Entry[] {
  // Only a seasoned order that ended "normal" gets the row saying that nothing changed; an
  // unseasoned one gets no row.
  if (ending !== 'normal' || !seasoning) return OF_ENDING[ending];
  return [entry('none', 0, `加了${seasoning.name}`, '无变化', '味道刚刚好，下次再碰碰运气')];
}

/**
 * A person who helped twice is named once, in the place where they first appear.
 */
const namesOf = (people: Person[]) => [...new Set(people)].map(({ nickname }) => nickname).join('、');

function ofAdditions(order: ClaimedOrder): Entry[] {
  const { plate, rareFish, gains } = order;
  // Rare fish that weren't added are dropped, so the text names only kinds with a count above 0.
  const fish = Object.values(rareFishes).flatMap((kind) => {
    const count = countOf(order, kind);
    return count > 0 ? `${kind.name}×${count}` : [];
  });
  // The gains shown are already part of the order, so these rows carry no loss and change no
  // amount.
  return [
    ...(plate ? [entry('premium', 0, `用了${plate.name}`, `+${gains.plate}`, '大师摆盘，客人先拍了照')] : []),
    ...(rareFish.length > 0
      ? [entry('premium', 0, '加了稀有鱼', `+${gains.rareFish}`, fish.join('，'))]
      : []),
  ];
}

function ofHelp(order: ClaimedOrder): Entry[] {
  const { rescuers, helpers, gains } = order;
  // Without helpers this is an empty string, which leaves out the row below.
  const company = namesOf(helpers.map(({ person }) => person));
  return [
    ...(rescuers.length > 0
      ? [entry('none', 0, '有人来救场', `+${gains.help}`, `多亏了${namesOf(rescuers)}`)]
      : []),
    ...(company
      ? [entry('none', 0, '好友在麦上', `快了${savedSeconds(order)}秒`, `${company}陪你一起做菜`)]
      : []),
  ];
}

function ofBug({ catchers }: Bug): Entry {
  // The number of catchers alone decides the loss, and with it whether the row reads as a penalty
  // or as a success.
  const loss = bugFeastLossPercent(catchers.length);
  return loss > 0
    ? entry('bug_penalty', loss, '虫子大吃特吃', `营业额-${loss}%`, UNHAPPY)
    : entry('bug_cleared', 0, '驱虫成功', '无损', '大家齐心协力，虫虫退散！');
}

export function storyOf(restaurant: Restaurant, order: ClaimedOrder, ending: Ending): Entry[] {
  // Muting counts if it was noted during cooking or if the cook is muted at this moment. A cook
  // who has left the room is judged by the note alone.
  const isMuted = order.wasMuted || findMember(restaurant.room, order.cook)?.isMuted;
  const outcome = ofSeasoning(ending, order);
  const incidents = [
    ...(isMuted ? [MUTED] : []),
    ...(isInCrisis(restaurant) ? [CRISIS] : []),
    ...(order.bug ? [ofBug(order.bug)] : []),
  ];
  // Additions and help don't count here: an order with a plate but no seasoning and no incident
  // still gets the flawless row. A seasoned order has an outcome row already, so it doesn't.
  const isFlawless = outcome.length + incidents.length === 0;
  return [...(isFlawless ? [FLAWLESS] : outcome), ...incidents, ...ofAdditions(order), ...ofHelp(order)];
}
