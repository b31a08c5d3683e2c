/*
 * Lists the entries for bad reviews, bugs and revenge between families. `crisis` and `revenge` lay
 * a row's data over shared defaults, and the guest rows do the same with `GUEST`, so a row names
 * just what it changes or adds. The first two entries load the real rating and open its popup only
 * if that succeeds; the others run on made-up data.
 */
import { Toast } from '#framework/ui/Toast';
import {
  openGuestBadReviewEntry,
  openGuestBadReviewPopup,
} from '#games/restaurant/rivals/badReview/guestBadReview';
import { openClearCrisisConfirmPopup } from '#games/restaurant/rivals/crisis/openClearCrisis';
import { createDemoGuestPutBugTargets } from '#games/restaurant/rivals/putBug/GuestPutBug';
import {
  openGuestPutBugEntry,
  openGuestPutBugPopup,
} from '#games/restaurant/rivals/putBug/openGuestPutBugPopup';
import {
  openRatingCrisisPopup,
  type RatingCrisisOpenData,
} from '#games/restaurant/rivals/rating/openRatingCrisisPopup';
import { RatingPanelLoader, type RatingTab } from '#games/restaurant/rivals/rating/RatingPanelLoader';
import { openRevengePopup } from '#games/restaurant/rivals/revenge/openRevengePopup';
import type { RevengeOpenData } from '#games/restaurant/rivals/revenge/RevengeOpenData';
import { openRevengeStockPopup } from '#games/restaurant/rivals/stock/openRevengeStockPopup';
import { item } from './items';

/**
 * Stock is left to the row, as it decides the case: 5 or 3 for a guest who has some, 0 for one who
 * has none.
 */
const GUEST = { useDemo: true, clanName: '隔壁厨房' };
const RECEIVED = {
  clanName: '隔壁厨房',
  actorNick: '捣蛋鬼',
  count: 1,
  timeText: '今天 09:23',
  canRevenge: true,
};
const SENT = { actorNick: '阿柚', targetClan: '隔壁厨房', count: 1, timeText: '今天 09:23' };
/**
 * Shared by the crisis popup and its confirmation, so that both name the same price.
 */
const LOCK_COST = 12000;

/**
 * `data` is spread last, so a row could also replace the score or the tab; the rows below leave
 * them at 3 and 'received'.
 */
const crisis = (label: string, data: RatingCrisisOpenData) =>
  item(label, () =>
    openRatingCrisisPopup({ score: 3, todayCount: 4, crisis: true, tab: 'received', ...data }),
  );

/**
 * Row data wins over these defaults. The disabled row turns both actions off and changes only the
 * bug label, so '珀洛岚之家' stays; the out-of-stock row keeps both enabled and sets the two `needBuy`
 * flags instead.
 */
const revenge = (label: string, data: RevengeOpenData) =>
  item(label, () =>
    openRevengePopup({
      useDemo: true,
      putBugEnabled: true,
      badReviewEnabled: true,
      putBugLabel: '正在烹饪中',
      badReviewLabel: '珀洛岚之家',
      ...data,
    }),
  );

/**
 * The row for overlong text pairs a record of long names and a count of 99 with a plain one, so
 * that both can be compared in one list.
 */
export const rivalItems = [
  item('差评·收到', () => openRealRating('received')),
  item('差评·我方', () => openRealRating('sent')),
  crisis('差评·危机族长', {
    canClear: true,
    crisisLockCost: LOCK_COST,
    received: [RECEIVED],
    sent: [SENT],
    onClearCrisis: () => openClearCrisisConfirmPopup({ cost: LOCK_COST, useDemo: true }),
  }),
  crisis('差评·危机成员', { canClear: false, received: [RECEIVED], sent: [] }),
  crisis('差评·文案过长', {
    canClear: true,
    crisisLockCost: LOCK_COST,
    received: [
      {
        ...RECEIVED,
        clanName: '隔壁那家永远在排队的大厨房',
        actorNick: '一个名字特别特别长的捣蛋鬼今天又来了',
        count: 99,
      },
      RECEIVED,
    ],
    sent: [
      {
        ...SENT,
        actorNick: '每天都要吃三碗饭的小帮厨呀',
        targetClan: '街角那家从来不打烊的深夜小食堂',
        count: 99,
      },
      SENT,
    ],
  }),
  revenge('去报复', { putBugLossAmount: 12800, badReviewLossAmount: 5600, stars: 5 }),
  revenge('去报复·不可点', { putBugEnabled: false, badReviewEnabled: false, putBugLabel: '对方暂未烹饪' }),
  revenge('去报复·无库存', {
    needBuyBug: true,
    needBuyBadReview: true,
    putBugLossAmount: 0,
    badReviewLossAmount: 0,
  }),
  item('无虫子库存', () => openRevengeStockPopup({ kind: 'bug', useDemo: true })),
  item('无差评券库存', () => openRevengeStockPopup({ kind: 'coupon', useDemo: true })),
  item('客态·塞差评确认', () => openGuestBadReviewPopup({ ...GUEST, couponStock: 5, stars: 5 })),
  item('客态·无券买券释放', () => openGuestBadReviewEntry({ ...GUEST, couponStock: 0, stars: 5 })),
  item('客态·有券入口', () => openGuestBadReviewEntry({ ...GUEST, couponStock: 3, stars: 5 })),
  item('客态·放虫列表', () => openGuestPutBugPopup({ ...GUEST, bugStock: 5 })),
  item('客态·放虫·无库存点放', () => openGuestPutBugPopup({ ...GUEST, bugStock: 0 })),
  item('客态·放虫入口', () => openGuestPutBugEntry({ ...GUEST, bugStock: 3 })),
  item('客态·放虫行·已放/可放', () =>
    openGuestPutBugPopup({ ...GUEST, bugStock: 5, targets: createDemoGuestPutBugTargets() }),
  ),
];

/**
 * A failed load opens nothing; the toast shows the loader's error, or a general text if that is
 * empty.
 */
async function openRealRating(tab: RatingTab): Promise<void> {
  const rating = await RatingPanelLoader.load(tab);
  if (rating.ok) await openRatingCrisisPopup(rating.data);
  else Toast.show(rating.error || 'rating 加载失败');
}
