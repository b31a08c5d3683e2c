/*
 * Lists the entries that open popups and cards, for the most part on fixed demo data. Small
 * helpers turn a label and a few options into an entry, so that related rows show only what sets
 * them apart. Two entries start from the live session instead: one requests the hall rewards for
 * the viewer's family, the other invites helpers to a real order. Both tell by toast when the
 * session lacks what they look for.
 */
import { Toast } from '#framework/ui/Toast';
import { MOCK_CHAT_AVATAR_URL } from '#games/restaurant/chat/ChatMessage';
import {
  type CookSeatPopupOptions,
  openCookSeatPopup,
} from '#games/restaurant/cook/seatPopup/openCookSeatPopup';
import { openCookStockEmptyPopup } from '#games/restaurant/cook/stockEmpty/openCookStockEmptyPopup';
import { BoostEntryBarView } from '#games/restaurant/events/boost/BoostEntryBarView';
import type { BoostEntryData } from '#games/restaurant/events/boost/boostText';
import { openNewbieGuidePopup } from '#games/restaurant/guide/openNewbieGuidePopup';
import { openHubOrderHistoryPopup } from '#games/restaurant/hub/openHub';
import { openInviteMicArrive } from '#games/restaurant/mic/InviteMicArrive';
import { openInviteMicPopup } from '#games/restaurant/mic/invite/openInviteMicPopup';
import { openUnlockTipCard } from '#games/restaurant/mic/tiers/UnlockTipCard';
import { openOrderPopup } from '#games/restaurant/orders/board/openOrderPopup';
import { openPutBackOrderPopup } from '#games/restaurant/orders/confirm/openConfirmations';
import {
  HALL_REWARDS_MOCK_FAMILY_ID,
  mockHallRewardsHttp,
  runHallRewardsEnterFlow,
} from '#games/restaurant/rewards/HallRewardsFlow';
import {
  openNewcomerRewardPopup,
  openYesterdayReportPopup,
} from '#games/restaurant/rewards/openRewardPopups';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { logFailure } from '#games/restaurant/shell/entries/logFailure';
import { DEMO_FISH, DEMO_REPORT, makeDemoExpiredOrders, makeDemoPutBackOrder } from './demoRecords';
import { item } from './items';
import { resolveRescueInviteTarget } from './resolveRescueInviteTarget';

const FRIEND = { nick: '阿柚', avatarUrl: MOCK_CHAT_AVATAR_URL };
const OFF_MIC = { footerMode: 'hasOrderOffMic', hasOrder: true, matchedCookKind: 'pan' } as const;
/**
 * Replaces the footer mode of `OFF_MIC` and adds the seat state: on a mic, but not on one for
 * cooking.
 */
const ON_WRONG_SEAT = { ...OFF_MIC, footerMode: 'switchCookSeat', onMic: true, onCookSeat: false } as const;

/**
 * Handed to the reward flow as a callback, by the demo and the real request alike; `logFailure`
 * takes care of the opening's result.
 */
const openOrder = () => logFailure(openOrderPopup({ isLeader: false }));

/**
 * The count goes in twice, within the order and beside it, and the two must agree: 2 shows putting
 * back, 0 abandoning.
 */
const putBack = (label: string, putBackRemain: number) =>
  item(label, () => openPutBackOrderPopup({ order: makeDemoPutBackOrder(putBackRemain), putBackRemain }));

/**
 * The nick comes from `FRIEND`, hence its absence from the type. A negative `deltaSec` is cooking
 * time saved, as -14 beside the text '耗时-14秒'.
 */
const boost = (label: string, bar: Omit<BoostEntryData, 'nick'>) =>
  item(label, () => BoostEntryBarView.show({ ...FRIEND, ...bar }, { staySec: 2.5 }));

const seats = (label: string, options: CookSeatPopupOptions) => item(label, () => openCookSeatPopup(options));

/**
 * `requestHallRewards` and `inviteToRealRescue` are passed by name while this list is built, which
 * works because function declarations are hoisted; as `const` arrows below the list they would
 * throw when the module loads.
 */
export const popupItems = [
  item('新手引导·五步', () => openNewbieGuidePopup({ force: true })),
  item('新人福利·demo', () => openNewcomerRewardPopup({ rewards: DEMO_FISH })),
  item('昨日战绩·demo', () => openYesterdayReportPopup({ report: DEMO_REPORT })),
  item('hall_rewards·队列demo', () => {
    const mockData = { newcomer_rewards: DEMO_FISH, yesterday_report: DEMO_REPORT };
    // Not awaited: the entry returns at once and the flow goes on by itself.
    void runHallRewardsEnterFlow({ openOrder, mockData });
  }),
  item('hall_rewards·真接口', requestHallRewards),
  putBack('放回订单', 2),
  putBack('遗弃订单', 0),
  item('邀请上麦', () => openInviteMicPopup({ useDemo: true })),
  item('邀请上麦·空', () => openInviteMicPopup({ friends: [], useDemo: true })),
  item('邀请帮忙·demo', () => openInviteMicPopup({ mode: 'rescue', eventId: 89, useDemo: true })),
  item('邀请帮忙·联调', inviteToRealRescue),
  item('邀请到达选麦', () => openInviteMicArrive({ inviteFrom: { ...FRIEND, relation: 'cp' } })),
  item('解锁·神秘单', () => openUnlockTipCard('vip_order')),
  item('解锁·麦位', () => openUnlockTipCard('mic_seat')),
  item('库存空·一锅完', () =>
    openCookStockEmptyPopup({
      orderId: '964',
      title: '烹饪完成',
      content: '烤30条斑马鱼已完成3条，剩余27条待烤，当前暂无库存。',
      putBackRemain: 2,
    }),
  ),
  boost('进场条·CP上麦', { relation: 'cp', joined: true, deltaSec: -12 }),
  boost('进场条·密友下麦', { relation: 'friend', joined: false, deltaSec: 8 }),
  boost('进场条·服文案', {
    relation: 'friend',
    joined: true,
    deltaSec: -14,
    barText: `密友 @${FRIEND.nick} 上麦，本订单烹饪耗时-14秒`,
  }),
  seats('选麦·有单未上麦', { ...OFF_MIC, isOwnFamily: true }),
  seats('选麦·他家上麦烹饪(灰)', { ...OFF_MIC, isOwnFamily: false }),
  seats('选麦·无单未上麦', { footerMode: 'noOrderOffMic', hasOrder: false }),
  seats('选麦·无单已上麦', { footerMode: 'noOrderOnMic', hasOrder: false, onMic: true }),
  seats('选麦·切换烹饪麦', { ...ON_WRONG_SEAT, isOwnFamily: true }),
  seats('选麦·他家切换烹饪麦(灰)', { ...ON_WRONG_SEAT, isOwnFamily: false }),
  seats('选麦·邀请加速', { footerMode: 'invite', inviteFrom: { nick: FRIEND.nick, relation: 'cp' } }),
  item('订单弹窗', () => openOrderPopup({ isLeader: false, useDemo: true })),
  item('失效订单·头像与状态', () => openOrderPopup({ tab: 'expired', orders: makeDemoExpiredOrders() })),
  item('订单·族长删除', () => openOrderPopup({ isLeader: true, useDemo: true })),
  item('我的历史订单', () => openHubOrderHistoryPopup({ useDemo: true })),
];

async function requestHallRewards(): Promise<void> {
  const own = resolveOrderSessionIds().familyId;
  // Without a family in the session the request is still made, for the fallback id, and the toast
  // names the id in use.
  const familyId = own || HALL_REWARDS_MOCK_FAMILY_ID;
  Toast.show(own ? `请求 hall_rewards family_id=${own}` : `无会话，用兜底 family_id=${familyId} 请求`);
  if (!(await mockHallRewardsHttp({ familyId, openOrder })))
    Toast.show('hall_rewards 失败/空数据，看控制台 [HallRewardsApi]');
}

async function inviteToRealRescue(): Promise<void> {
  const target = await resolveRescueInviteTarget();
  // Null means that the lookup has already shown its own toast.
  if (!target) return;
  if (!target.eventId) Toast.show('无进行中抢救事件：可看列表，点邀请需先触发料理异常');
  // `eventId` must follow the spread, so that the "" of no running rescue becomes undefined; the
  // list opens even then.
  await openInviteMicPopup({ ...target, mode: 'rescue', eventId: target.eventId || undefined });
}
