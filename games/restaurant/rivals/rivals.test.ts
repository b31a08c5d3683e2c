/*
 * Plays the rivals' popups in a made-up room and checks what the player sees and what the server
 * is sent. A test starts the room with the answers it needs, opens a popup, taps nodes by name,
 * and then compares texts, toasts and requests. Time moves only when the game is played on, so a
 * test can place a tap while an answer is still on its way. The tables of plain values need no
 * room at all.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { shownIn, textsIn } from '#engine/testing/shown';
import { ok, slowly } from '#framework/core/gameFixture';
import { AYOU, cookingSeat, DOUDOU, ME, roomWith } from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { GuestBadReviewPopup } from './badReview/GuestBadReviewPopup';
import { ClearCrisisConfirmPopup } from './crisis/ClearCrisisConfirmPopup';
import { ClearCrisisSuccessPopup } from './crisis/ClearCrisisSuccessPopup';
import { collectCookingPutBugTargets, formatPutBugReward } from './putBug/GuestPutBug';
import { GuestPutBugPopup } from './putBug/GuestPutBugPopup';
import { putBugOnTarget } from './putBug/putBugOnTarget';
import { RatingCrisisPopup } from './rating/RatingCrisisPopup';
import { bindRatingEntrySync } from './rating/RatingHintSync';
import { mapRatingDtoToPopupData } from './rating/RatingPanelLoader';
import { lossText } from './revenge/RevengeOpenData';
import { RevengePopup } from './revenge/RevengePopup';
import { stockAfterBuyPreview } from './stock/openRevengeStockPopup';
import { RevengeStockPopup } from './stock/RevengeStockPopup';

/** What the stand-in server never does: odd answers, refusals and races. */

const OFFER = { product_id: 302, cost_type: 3, buy_qty: '8', cost: '120', use_qty: 2 };
/**
 * The two ids come back in the put_bug request that the revenge test compares.
 */
const CULPRIT = { targetNick: '团子', clanName: '隔壁', fromFamilyId: 1190, fromMemberId: 21 };
/**
 * The code is the same for all refusals made here, so the text of the tips alone tells a shortage
 * from a review given already.
 */
const refusal = (tips: string) => ({ code: 5500, data: { tips } });
const bag = (coupons: number) => ok({ list: [{ prop_type: 3, quantity: coupons }] });

/**
 * Replaced by each start; the helpers below read whichever room is current.
 */
let room: RoomFixture;

/**
 * A test's own answers come last and so replace the usual ones. A list of answers is used up call
 * by call. The two screens are registered because the popups under test open them by themselves.
 */
async function start(answers: RoomFixture['answers'] = {}): Promise<void> {
  room = await startRoom(
    { 'pvp/buy_preview': ok(OFFER), goods_exchange: ok({}), ...answers },
    { room: roomWith({ 2: AYOU, 3: DOUDOU }), screens: { RevengeStockPopup, ClearCrisisSuccessPopup } },
  );
}
// The tables of plain values may run before any room has been started, hence the question mark.
afterEach(() => room?.game.dispose());

/**
 * Hidden nodes are left out, so a length of 0 means that the player does not see the node.
 */
const shown = (name: string) => shownIn(room.game.root).filter((node) => node.name === name);
const read = (name: string) => shown(name).flatMap(textsIn);
/**
 * What was sent, in the order of the requests, to paths with this ending.
 */
const sent = (path: string) => room.asked.filter((one) => one.path.endsWith(path)).map((one) => one.sent);

/**
 * Plays on after the tap, so that answers arrive and popups open or close. Tests of a race call
 * room.tap instead, to act before that.
 */
async function tap(name: string): Promise<void> {
  await room.tap(name);
  await room.game.play(1);
}

/**
 * A drag that ends where it began is a tap; this one is in the corner, outside the panel.
 */
async function tapMask(): Promise<void> {
  await room.game.drag({ x: 5, y: 5 }, { x: 5, y: 5 });
  await room.game.play(1);
}

describe('the rating', () => {
  // A missing star means 5 but a null one means 0. Stars are cut to whole numbers and kept within
  // 5, and a count of -2 becomes 0. Without a count the received rows are counted, less the null
  // one.
  test.each([
    [{}, { score: 5, todayCount: 0 }],
    [
      { star: 7, today_received_count: -2 },
      { score: 5, todayCount: 0 },
    ],
    [
      { star: '3.9', received: [{}, null, {}] },
      { score: 3, todayCount: 2 },
    ],
    [
      { star: null, today_received_count: 'abc', received: [{}] },
      { score: 0, todayCount: 0 },
    ],
    [
      { received: [{ from_family_name: ' ', from_member_avatar: '', avatar: 'a.png', can_revenge: 0 }] },
      { received: [{ clanName: '未知家族', actorNick: '未知', avatarUrl: 'a.png', canRevenge: true }] },
    ],
  ])('%j is read as %j', (record, expected) => {
    // Compares only the fields that a row of the table names.
    expect(mapRatingDtoToPopupData(record)).toMatchObject(expected);
  });

  // A cleared crisis without a star sets 5, and 4.6 is cut to 4. The hint with another scene
  // carries no star, so its 1 is the rating the server is asked for. A hint that is mere text sets
  // nothing.
  test.each([
    [{ scene: 'crisis_clear', star: 2 }, [2]],
    [{ scene: 'crisis_clear' }, [5]],
    [{ Star: '4.6' }, [4]],
    [{ scene: 'other' }, [1]],
    ['text', []],
  ])('the hint %j sets the badge to %j', async (hint, scores) => {
    await start({ rating: ok({ star: 1 }) });
    const set: number[] = [];
    bindRatingEntrySync((score) => set.push(score));
    room.push('rating_hint', hint);
    await room.game.play(0.2);
    expect(set).toEqual(scores);
  });

  test('rows show names as typed, and revenge follows its row through a long list', async () => {
    await start();
    // The names hold tags, which must appear as typed and not be taken for markup. Row 0 is the
    // one without revenge.
    const received = Array.from({ length: 30 }, (_, i) => ({
      from_member_nickname: `<b>${i}</b>`,
      can_revenge: i > 0,
    }));
    const onRevenge = vi.fn();
    await room.open(RatingCrisisPopup, {
      ...mapRatingDtoToPopupData({ received, crisis: true }, 'sent'),
      onRevenge,
    });
    // It opens on the sent reviews, of which there are none, so the empty note shows and the
    // crisis tip does not.
    expect([shown('CrisisTip').length, shown('Empty').length]).toEqual([0, 1]);
    await tap('TabRecv');
    expect([read('CrisisTip').length, read('Action')[0]]).toEqual([1, '@<b>0</b> 对本家族塞差评 1 次']);
    expect(room.cell('Scroll', 0)?.find('Revenge')?.active).toBe(false);
    const from = shown('Scroll')[0]!.toWorld();
    // Far enough to bring the end of the list into view. Row 28 must then hand over its own
    // record, not that of a row shown earlier.
    await room.game.drag(from, { x: from.x, y: from.y + 3000 });
    await room.game.play(2);
    await room.tap('Revenge', room.cell('Scroll', 28));
    expect(onRevenge.mock.calls).toMatchObject([[{ actorNick: '<b>28</b>' }]]);
  });

  test.each(['TabRecv', 'TabSent'])('long names are shrunk, not cut: %s', async (tab) => {
    await start();
    const [nickname, family] = ['爱吃三文鱼的小猫咪咪', '海边最大的一家小馆子'];
    const review = { from_member_nickname: nickname, from_family_name: family, to_family_name: family };
    await room.open(RatingCrisisPopup, mapRatingDtoToPopupData({ received: [review], sent: [review] }));
    await tap(tab);
    const row = room.cell('Scroll', 0)!;
    expect(textsIn(row).join()).toContain(nickname);
    expect(textsIn(row).join()).toContain(family);
    // The two tabs have different nodes at the right of the row, and the text must end before
    // either.
    const [words, button] = ['Action', tab === 'TabRecv' ? 'Revenge' : 'SentTag'].map((name) =>
      row.find(name)!.worldBounds(),
    );
    expect(words!.x + words!.width).toBeLessThanOrEqual(button!.x);
  });

  test('a refused clearing can be tried again, and its result shows even if the mask has closed the question', async () => {
    // The first call is refused and the second succeeds slowly, which leaves time to close the
    // question in between.
    await start({ 'pvp/clear_crisis': [refusal('营业额不够'), slowly(ok({ star: 3, cost: 60000 }))] });
    const onCleared = vi.fn();
    await room.open(ClearCrisisConfirmPopup, { cost: 12000.7, onCleared });
    await tap('BtnConfirm');
    // The refusal leaves the question open, with its cost cut from 12000.7 to a whole number.
    expect([room.toasts, read('AmountLab')]).toEqual([['营业额不够'], ['12,000']]);
    // Tapped without playing on, so the mask is hit while the request is under way.
    await room.tap('BtnConfirm');
    await tapMask();
    expect([read('StarLab'), read('RowCost')[1], shown('Lit').length]).toEqual([['3星'], '60,000', 3]);
    // The opener hears of the success only once the result has been confirmed with BtnOk.
    expect(onCleared).not.toHaveBeenCalled();
    await tap('BtnOk');
    expect(onCleared.mock.calls).toEqual([[{ star: 3, cost: 60000 }]]);
  });
});

describe('revenge', () => {
  // A number in a string is tidied, so 12.50 loses its last zero. Text that already has a number
  // and the unit is only trimmed, and anything without a number becomes 0元.
  test.each([
    [12800, '12800元'],
    ['12.50', '12.5元'],
    [' 5 元 ', '5 元'],
    ['xxxx元', '0元'],
    ['abc', '0元'],
    [null, '0元'],
  ])('a loss of %j reads %s', (amount, text) => expect(lossText(amount)).toBe(text));

  test('nothing can be done while the options are unknown', async () => {
    await start({ 'pvp/revenge_options': { code: 1, error: '稍后再试' } });
    await room.open(RevengePopup, CULPRIT);
    // Both taps must come to nothing: the one toast is about the options, and no deed is sent.
    for (const name of ['BtnBug', 'BtnRate']) await tap(name);
    expect([room.toasts, sent('put_bug'), sent('bad_review')]).toEqual([['稍后再试'], [], []]);
  });

  test('a review that was given already turns its card off; a shortage of bugs leads to the shop and back', async () => {
    // Here 'yes' and 1 both switch a card on. The first bug is refused for want of stock, and the
    // second, after the purchase, goes through.
    await start({
      'pvp/revenge_options': ok({ put_bug_enabled: 'yes', bad_review_enabled: 1, star: 3.7 }),
      'pvp/bad_review': refusal('今日已差评'),
      'pvp/put_bug': [refusal('虫子库存不足'), ok({})],
    });
    await room.open(RevengePopup, CULPRIT);
    await tap('BtnRate');
    // The refused review leaves the popup open with its card off, and a star of 3.7 lights three.
    expect([read('BtnRate'), shown('TipBar').length, shown('Lit').length]).toEqual([['已差评'], 1, 3]);
    await tap('BtnBug');
    await tap('BtnBuy');
    expect(room.toasts).toEqual(['今日已差评', '虫子库存不足', '已对 团子 放虫']);
    // Index 1 is the try after the purchase; index 0 is the one that was refused.
    expect(sent('put_bug')[1]).toEqual({
      target_member_id: 21,
      target_family_id: 1190,
      member_id: Number(ME.member_id),
    });
    // The deed that succeeds closes the revenge popup, and the shop closes after handing over.
    expect([shown('RevengePopup'), shown('RevengeStockPopup')]).toEqual([[], []]);
  });
});

describe('the shop', () => {
  // The zeros of the second offer give way to the usual 10 and 1, while its cost is left without a
  // number.
  test.each([
    [OFFER, ['8张差评券', '120家族币', '2张']],
    [{ buy_qty: 0, cost: 0 }, ['10张差评券', '家族币', '1张']],
  ])('shows the offer %j', async (offer, texts) => {
    await start({ 'pvp/buy_preview': ok(offer) });
    await room.open(RevengeStockPopup, { kind: 'coupon' });
    expect(['BuyVal', 'CostVal', 'UseVal'].flatMap(read)).toEqual(texts);
  });

  // The last two columns are the final toast and the number of purchases sent. An offer that
  // cannot be bought is stopped before any purchase; a refused one has been sent once.
  test.each([
    ['a failed offer', { 'pvp/buy_preview': { code: 1, error: '没有报价' } }, '商品信息无效，请稍后重试', 0],
    [
      'an offer without goods',
      { 'pvp/buy_preview': ok({ ...OFFER, product_id: '0' }) },
      '商品信息无效，请稍后重试',
      0,
    ],
    ['a refused purchase', { goods_exchange: refusal('家族币不够') }, '家族币不够', 1],
  ])('after %s nothing is handed over, and it stays open', async (_, answers, toast, purchases) => {
    await start(answers);
    const [onBuy, onCancel] = [vi.fn(), vi.fn()];
    await room.open(RevengeStockPopup, { onBuy, onCancel });
    await tap('BtnBuy');
    await tap('BtnCancel');
    expect([room.toasts.at(-1), sent('goods_exchange').length]).toEqual([toast, purchases]);
    // That onCancel is called also shows that a failed purchase leaves the cancel button working.
    expect([onBuy.mock.calls.length, onCancel.mock.calls.length]).toEqual([0, 1]);
  });

  test('what was paid for is handed over even if the mask has closed the shop', async () => {
    // The slow answer lets the mask close the shop between the payment's start and its success.
    await start({ goods_exchange: slowly(ok({})) });
    const onBuy = vi.fn();
    await room.open(RevengeStockPopup, { onBuy });
    await room.tap('BtnBuy');
    await tapMask();
    expect(onBuy.mock.calls).toEqual([[OFFER]]);
  });

  // The stock never reads less than what is about to be used: 2 with a use of 3 gives 3, and an
  // empty offer gives 1. A stock of -4 counts as 0, so 6 bought make 6.
  test.each([
    [{}, 1],
    [{ stock_qty: 2, use_qty: 3 }, 3],
    [{ stock_qty: -4, buy_qty: '6' }, 6],
  ])('after buying %j the stock is %i', (offer, stock) => expect(stockAfterBuyPreview(offer)).toBe(stock));
});

describe('a guest', () => {
  // Whole amounts lose their decimals, and others keep two. Negative or unreadable rewards read 0.
  test.each([
    [12.0000001, '12'],
    [7.5, '7.50'],
    [-3, '0'],
    ['x', '0'],
  ])('is shown a reward of %j as %s', (reward, text) => expect(formatPutBugReward(reward)).toBe(text));

  test("finds the room's cooks on their seats, without those who pause", async () => {
    await start();
    const seats = [
      cookingSeat(2, AYOU, 88, { cook_state: 'BUGGED', current_amount: 412.5 }),
      cookingSeat(3, DOUDOU, 89, { cook_state: 'PAUSED' }),
    ];
    for (const seat of seats) room.push('cook_seat_sync', { seat });
    // An array is matched by length too, so the paused cook must be missing altogether. The cook
    // who already has a bug stays in the list, marked as done.
    expect(collectCookingPutBugTargets()).toMatchObject([
      { nick: '阿柚', putDone: true, rewardAmount: 12.38 },
    ]);
  });

  test("sees the family's name as typed, and only rows that name a member", async () => {
    // The row with member 0 is dropped. The other has no nickname and is named after its id.
    const list = [{ member_id: 0 }, { member_id: 88, can_put: 'true' }];
    await start({ 'pvp/put_bug_targets': ok({ family_name: '<b>坏</b>', list }) });
    await room.open(GuestPutBugPopup, { bugStock: 1 });
    await tap('BtnPut');
    expect([read('TitleRt'), read('Nick'), sent('put_bug')]).toEqual([
      ['给【<b>坏</b>】家族的人放虫'],
      ['用户88'],
      [],
    ]);
  });

  test('puts one bug at a time, whoever asks', async () => {
    await start({ 'pvp/put_bug': slowly(ok({ reward_amount: 9 })) });
    // Both calls start before time moves on, so the second meets the first still waiting. They are
    // not awaited yet, as the slow answer comes only when the game is played.
    const results = Promise.all(
      [8, 9].map((targetMemberId) => putBugOnTarget({ targetMemberId, bugStock: 2 })),
    );
    await room.game.play(1);
    expect(await results).toMatchObject([
      { ok: true, rewardAmount: 9 },
      { ok: false, tips: 'busy' },
    ]);
    // The busy call is turned away without a request.
    expect(sent('put_bug')).toHaveLength(1);
  });

  // The last three columns are the reviews sent, the text left on BtnConfirm and the number of
  // shops open. An empty bag leads to the shop without a review, even though the popup was told of
  // 2 coupons. A bag that cannot be read does not hold the review back.
  test.each([
    ['an empty bag', bag(0), ok({}), 0, [], 1],
    ['a bag that fails', { code: 1 }, ok({}), 1, [], 0],
    ['a review given already', bag(1), refusal('今日已差评'), 1, ['已差评'], 0],
    ['a shortage', bag(1), refusal('差评券库存不足'), 1, [], 1],
    ['another refusal', bag(1), refusal('太快了'), 1, ['确定'], 0],
  ])('confirms a review and meets %s', async (_, props_bag, answer, reviews, button, shops) => {
    await start({ props_bag, 'pvp/bad_review': answer });
    await room.open(GuestBadReviewPopup, { couponStock: 2 });
    await tap('BtnConfirm');
    expect([sent('bad_review').length, read('BtnConfirm'), shown('BtnBuy').length]).toEqual([
      reviews,
      button,
      shops,
    ]);
  });

  test('who cancels while the bag is asked gives no review', async () => {
    await start({ props_bag: slowly(bag(1)) });
    await room.open(GuestBadReviewPopup, {});
    // No time passes after this tap, so the cancel comes before the bag's answer.
    await room.tap('BtnConfirm');
    await tap('BtnCancel');
    expect(sent('bad_review')).toEqual([]);
  });
});
