/*
 * Supplies the made-up rewards, report and orders that the popup entries show. The rewards and the
 * report are constants shared by their users, while the orders are made anew on each call. The
 * expired ones start as raw rows and go through `mapOrderBagList`, so the popup receives mapped
 * items.
 */
import { MOCK_CHAT_AVATAR_URL } from '#games/restaurant/chat/ChatMessage';
import { mapOrderBagList } from '#games/restaurant/orders/OrderBagMapper';
import type { OrderItem } from '#games/restaurant/orders/OrderItem';
import type { HallNewcomerReward, HallYesterdayReport } from '#games/restaurant/rewards/HallRewardsData';

const NAMES = ['掌勺大厨', '二当家', '老饕', '小帮厨', '阿柚', '汤圆', '小米辣', '葱花'];

export const DEMO_FISH: HallNewcomerReward[] = [...'ABCDEFGHI'].map((letter, i) => ({
  fish_id: i + 1,
  name: `鱼${letter}`,
  icon: '',
  quantity: 15,
}));

// More than three, to show that the boards scroll.
const winners = [3333, 2222, 1111, 888, 666, 555, 444, 333].map((reward_amount, i) => ({
  avatar: '',
  nickname: NAMES[i] ?? '',
  reward_amount,
  rank: i + 1,
}));

export const DEMO_REPORT: HallYesterdayReport = {
  family_reward_total: 10000,
  family_top3: winners,
  personal_winner_count: 8,
  personal_reward_total: 10000,
  personal_top3: winners,
};

/**
 * A remainder above zero names the dish '鲭鱼' and zero names it '煎蛋', which tells the two popups
 * apart.
 */
export const makeDemoPutBackOrder = (putBackRemain: number): OrderItem => ({
  id: 'mock_putback',
  kind: 'normal',
  state: 'ready',
  tab: 'all',
  dishName: putBackRemain > 0 ? '鲭鱼' : '煎蛋',
  qty: 10,
  revenue: 9999,
  remainSec: 480,
  claimed: true,
  claimerAvatarUrl: '',
  isMine: true,
  putBackRemain,
});

/** Orders that ended in each way, with and without a member to blame. */
export function makeDemoExpiredOrders(): OrderItem[] {
  // The index `k` sets the mix: rows 2 and 5 have order type 1, rows 1 and 5 lack a member, so row
  // 5 combines both.
  const rows = [6, 6, 4, 5, 7, 4].map((state, k) => ({
    order_id: `mock-invalid-${k}`,
    state,
    order_type: [2, 5].includes(k) ? 1 : 2,
    cook_type: 2,
    fish: { name: '鲭鱼', count: 10 },
    base_amount: 9999,
    invalid_member: [1, 5].includes(k)
      ? undefined
      : { member_id: `mock-member-${k}`, nickname: NAMES[k], avatar: MOCK_CHAT_AVATAR_URL },
  }));
  return mapOrderBagList(rows, { listTab: 'expired' });
}
