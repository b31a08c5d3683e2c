import { beforeEach, describe, expect, test } from 'vitest';
import { people } from '#apps/host/server/people';
import { stockOf } from '#apps/host/server/restaurant/Cook';
import { BUG, COUPON } from '#apps/host/server/restaurant/catalogue';
import { claimedOrders } from '#apps/host/server/restaurant/Restaurant';
import { isInCrisis, ratingOf } from '#apps/host/server/restaurant/rating';
import { homeFamily, rivalFamily } from '#apps/host/server/room/families';
import { inSight } from '#apps/host/testing/inSight';
import { Network } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { shownIn, textsIn } from '#engine/testing/shown';
import { grouped } from '#framework/core/helpers/format';
import { dataCenter } from '#games/restaurant/models';
import { cookOn, kitchenOf, revenueOn, skipWelcome, startCooking, wish } from './inTheKitchen';
import { profile } from './profile';

/** The contest between the families, by touch on the whole game, with the screens held against the stand-in server. */

function startPlaying(player = people[0]) {
  const playing = playEachTest(profile, { before: skipWelcome, player });
  return {
    playing,
    read: playing.read,
    tap: playing.tap,
    starsIn: (name: string) => shownIn(playing.node(name)).filter((node) => node.name === 'Lit').length,
    enter: (roomId: number) => Promise.all([playing.host.room.enter(roomId), playing.game.play(2)]),
    reviewsOfRival: () => ratingOf(playing.server, rivalFamily).received,
  };
}

describe('as a guest', () => {
  const { playing, read, tap, starsIn, enter, reviewsOfRival } = startPlaying();
  const { doubleTap } = playing;
  const bugsThere = () => claimedOrders(kitchenOf(playing)).filter(({ bug }) => bug);
  let network: Network;

  beforeEach(async () => {
    await enter(rivalFamily.id);
    for (const person of [...rivalFamily.roles.keys()].slice(0, 2)) await startCooking(playing, person);
    network = new Network();
    network.usually = () => ({ back: 0.3 });
  });

  test('without bugs: a pack is bought once and one bug is put, whatever is tapped twice', async () => {
    const { coins } = cookOn(playing);
    await tap('BtnOrder', 2);
    await tap('BtnPut');
    expect(read('GoodsCard')).toEqual(expect.arrayContaining(['5瓶虫子', '50家族币', '1瓶']));
    await doubleTap('BtnBuy');
    expect([coins - cookOn(playing).coins, stockOf(cookOn(playing), BUG), bugsThere().length]).toEqual([
      50, 4, 1,
    ]);

    const second = shownIn(playing.node('List')).filter(({ name }) => name === 'GuestPutBugRow')[1]!;
    const earned = cookOn(playing).revenue;
    for (const seconds of [0.1, 1, 1]) await tap(second.find('BtnPut')!, seconds);
    expect([network.timesSent('/put_bug'), stockOf(cookOn(playing), BUG), bugsThere().length]).toEqual([
      2, 3, 2,
    ]);
    expect(textsIn(second)).toContain(`已经获得 ${cookOn(playing).revenue - earned} 元`);
  });

  describe('on a quick line', () => {
    /** The fifth cook's button, which lies below the one that buys. */
    const fifth = () => shownIn(playing.node('List')).filter(({ name }) => name === 'BtnPut')[4]!;

    beforeEach(async () => {
      network.usually = () => ({});
      await wish(playing, 'full_house', { busy: true });
    });

    test.each([
      ['RatingEntry', () => playing.node('BtnConfirm')],
      ['BtnOrder', fifth],
    ])('a double tap in what %s opens buys nothing', async (entry, button) => {
      const { coins } = cookOn(playing);
      await tap(entry, 2);
      await doubleTap(button());
      expect([coins - cookOn(playing).coins, inSight('BtnBuy')?.name]).toEqual([0, 'BtnBuy']);
    });

    test('a double tap that buys puts one bug, and none on the cook below it', async () => {
      await tap('BtnOrder', 2);
      await tap('BtnPut');
      await doubleTap(fifth());
      expect([network.timesSent('/put_bug'), stockOf(cookOn(playing), BUG)]).toEqual([1, 4]);
    });
  });

  test("the host's profile page puts a bug too, and the attacker gets no card to catch it", async () => {
    await wish(playing, 'stock', { id: BUG.id, count: 2 });
    const [order] = claimedOrders(kitchenOf(playing));
    playing.host.tell({ type: 'qz_restaurant_put_bug', data: { targetMemberId: order?.cook.member_id } });
    await playing.game.play(2);
    expect([bugsThere(), stockOf(cookOn(playing), BUG)]).toEqual([[order], 1]);
    await tap(`Mic_${String(order?.stove?.number).padStart(2, '0')}`, 3);
    expect([inSight('Console') !== null, inSight('BugCatchCard')]).toEqual([true, null]);
  });

  test('a review is bought and given once; a second is refused', async () => {
    await tap('RatingEntry');
    await doubleTap('BtnConfirm');
    await doubleTap('BtnBuy');
    expect([reviewsOfRival().length, stockOf(cookOn(playing), COUPON)]).toEqual([1, 9]);
    expect(playing.toasts).toEqual([`已对 ${rivalFamily.name} 塞差评`]);
    await tap('RatingEntry');
    expect(read('BtnConfirm')).toEqual(['已差评']);
    await tap('BtnConfirm');
    expect(network.timesSent('/bad_review')).toBe(1);
  });

  test.each([
    ['BtnOrder', 'GuestPutBugPopup'],
    ['RatingEntry', 'GuestBadReviewPopup'],
  ])("a slow %s doesn't follow the player home", async (entry, popup) => {
    network.plan('/props_bag', { back: 3 });
    await tap(entry, 0.1);
    await enter(homeFamily.id);
    await playing.game.play(3);
    expect([network.timesSent('/props_bag'), inSight(popup)?.name]).toEqual([1, undefined]);
  });

  test('back home no seat, line or star of the rival remains, and the music plays', async () => {
    await wish(playing, 'crisis');
    await playing.game.play(1);
    expect(starsIn('RatingEntry')).toBe(3);
    expect(dataCenter().chat.messages.some(({ text }) => text?.includes('差评危机'))).toBe(true);
    // The rival's rating is still on its way when the player is home.
    network.plan('/rating', { back: 3 });
    dataCenter().restaurant.markRoomUpdated();
    const toldBefore = playing.host.traffic.length;
    await enter(homeFamily.id);
    await playing.game.play(3);

    const { chat, mic, cookSeatRoom } = dataCenter();
    const rivals = [...rivalFamily.roles.keys()].map(({ member_id }) => String(member_id));
    expect(starsIn('RatingEntry')).toBe(5);
    expect(
      [...mic.seats, ...cookSeatRoom.seats].filter(({ memberId }) => rivals.includes(memberId ?? '')),
    ).toEqual([]);
    expect(chat.messages.filter(({ text }) => text?.includes('差评'))).toEqual([]);
    const music = playing.host.traffic
      .slice(toldBefore)
      .filter((message) => JSON.stringify(message).includes('bgm_haibin'));
    expect(music.at(-1)?.type).toBe('PL_PlayEffect');
  });
});

describe('the leader', () => {
  const { playing, read, tap, starsIn, reviewsOfRival } = startPlaying();

  test('sees four reviews bring the crisis, which halves an order, and clears it for the cost shown', async () => {
    const stars: number[] = [];
    for (let i = 0; i < 4; i++) {
      await wish(playing, 'review');
      stars.push(starsIn('RatingEntry'));
    }
    expect(stars).toEqual([5, 4, 4, 3]);
    const [{ amount }, before] = [await startCooking(playing), revenueOn(playing)];
    await wish(playing, 'finish');
    await playing.game.play(3);
    expect([read().includes('营业额-50%'), revenueOn(playing) - before]).toEqual([true, amount / 2]);
    await tap('BtnCta');

    await tap('RatingEntry');
    expect([read('LabScore'), read('LabToday'), read('CrisisTip')]).toEqual([
      ['3星'],
      ['4'],
      ['差评危机中，订单营业额-50%'],
    ]);
    await tap('BtnClear');
    const [shown, revenue] = [read('AmountLab'), revenueOn(playing)];
    const network = new Network();
    network.plan('/clear_crisis', { back: 0.5 });
    await tap('BtnConfirm', 0.1);
    await tap('BtnConfirm', 1.5);
    expect(network.timesSent('/clear_crisis')).toBe(1);
    expect(revenueOn(playing)).toBeLessThan(revenue);
    expect([shown, read('RowCost').slice(1)]).toEqual(Array(2).fill([grouped(revenue - revenueOn(playing))]));
    await tap('BtnOk');
    expect([inSight('RatingBar'), starsIn('RatingEntry'), isInCrisis(kitchenOf(playing))]).toEqual([
      null,
      5,
      false,
    ]);
  });

  test('takes revenge with a review, which then stands among the sent ones and is offered no more', async () => {
    await wish(playing, 'review');
    await tap('RatingEntry');
    await tap('Revenge');
    expect(read('Status')).toEqual(['对方暂未烹饪']);
    await tap('BtnRate');
    await tap('BtnBuy', 2);
    expect([reviewsOfRival().map(({ from }) => from), inSight('RateCard')]).toEqual([[playing.player], null]);
    await tap('Revenge');
    expect(read('BtnRate')).toEqual(['已差评']);
    for (const name of ['BtnClose', 'BtnClose', 'RatingEntry', 'TabSent']) await tap(name);
    expect(read('Action')).toEqual([`本家族 @${playing.player.nickname} 对 ${rivalFamily.name} 塞差评 1 次`]);
  });
});

describe.each([
  ['the deputy', 1, false],
  ['a plain member', 2, true],
])('%s', (_, rank, staysInCrisis) => {
  const { playing, tap } = startPlaying([...homeFamily.roles.keys()][rank]);

  test(staysInCrisis ? "can't clear the crisis" : 'can clear the crisis', async () => {
    await wish(playing, 'crisis');
    await tap('RatingEntry');
    await tap('BtnClear');
    expect(inSight('BtnConfirm') === null).toBe(staysInCrisis);
    if (!staysInCrisis) await tap('BtnConfirm');
    expect(isInCrisis(kitchenOf(playing))).toBe(staysInCrisis);
  });
});
