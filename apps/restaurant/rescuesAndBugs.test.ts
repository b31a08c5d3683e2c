import { beforeEach, describe, expect, test } from 'vitest';
import { relativesOf } from '#apps/host/server/restaurant/relatives';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { inSight } from '#apps/host/testing/inSight';
import { Network, OFFLINE } from '#apps/host/testing/Network';
import { PushLine } from '#apps/host/testing/PushLine';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { shownIn } from '#engine/testing/shown';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';
import { formatMoney } from '#games/restaurant/cook/CookStationState';
import { currentCookStation, openCookStationPopup } from '#games/restaurant/cook/openCookStationPopup';
import { BUG_CATCH_TTL_SEC } from '#games/restaurant/events/BugCatchEvent';
import { rescueBonusAmount } from '#games/restaurant/events/RescueEvent';
import { bugFeastLossPercent } from '#games/restaurant/orders/OrderSettle';
import { GlyphNumber } from '#games/restaurant/orders/settle/GlyphNumber';
import { cookOn, kitchenOf, orderOn, revenueOn, skipWelcome, startCooking, wish } from './inTheKitchen';
import { profile } from './profile';

/** Trouble at the pots, by touch on the whole game, with the screens held against the stand-in server. */

const playing = playEachTest(profile, { before: skipWelcome });
const { read, tap } = playing;

let network: Network;
let pushes: PushLine;

beforeEach(() => {
  network = new Network();
  pushes = new PushLine(playing.host);
});

const relative = () => relativesOf(kitchenOf(playing))[0]!;
const onBugCard = () => read('BugCatchCard');
const worms = () => shownIn(playing.node('BugWormHost')).filter((node) => node.getComponent(Skeleton));

async function cookAndOpenStation() {
  const order = await startCooking(playing);
  await tap('BtnCook');
  return order;
}

describe('a rescue', () => {
  async function visitRescue() {
    await wish(playing, 'invite', { who: 'relative', rescue: true });
    await playing.game.play(1);
    expect(read('CookPersonalEventCard')[0]).toMatch(/帮TA/);
    return orderOn(playing, kitchenOf(playing).slots.find(({ order }) => order?.event)?.order?.cook)!;
  }

  /** A tap on the banner, or a drag where the fire is to be turned down. */
  async function help(): Promise<void> {
    const knob = inSight('Knob');
    const from = (knob ?? playing.node('Banner')).toWorld();
    await playing.game.drag(from, { x: from.x - (knob ? 200 : 0), y: from.y });
  }

  test('the cook invites a relative once, who comes and helps: both gain', async () => {
    const order = await cookAndOpenStation();
    const [amount, revenue] = [order.amount, revenueOn(playing)];
    await wish(playing, 'event', { kind: 'rescue' });
    await tap('Banner');
    const [nick] = read('Nick');
    await tap('BtnInvite', 0.2);
    await tap('BtnInvite', 0.2);
    expect(network.timesSent('/rescue_invite')).toBe(1);
    expect(playing.toasts).toEqual([`已向 ${nick} 发送协作邀请`]);
    await tap('BtnClose', 8);
    const bonus = rescueBonusAmount(amount);
    expect([order.amount - amount, revenueOn(playing) - revenue]).toEqual([bonus, bonus]);
    expect(read('EarnValue')).toEqual([formatMoney(order.amount)]);
  });

  test.each([
    ['on time', [0]],
    ['late', [1]],
    ['lost', []],
  ])(
    "the player helps a relative, with pushes %s: both gain, and the card doesn't return",
    async (_, delays) => {
      const order = await visitRescue();
      const [amount, mine] = [order.amount, cookOn(playing).revenue];
      pushes.delaysOf = () => delays;
      await help();
      await playing.game.play(6);
      const bonus = rescueBonusAmount(amount);
      expect([order.amount - amount, cookOn(playing).revenue - mine]).toEqual([bonus, bonus]);
      expect(read('EarnValue')).toEqual([formatMoney(order.amount)]);
      expect(read('CookPersonalEventCard')).toEqual([]);
    },
  );

  test('help that comes after another has helped is refused, and earns nothing', async () => {
    const order = await visitRescue();
    const mine = cookOn(playing).revenue;
    network.plan('/cooking/rescue', { there: 2 });
    await help();
    await playing.game.play(1);
    await wish(playing, 'help');
    await playing.game.play(4);
    expect(playing.toasts).toContain('来晚了，求助已结束');
    expect([cookOn(playing).revenue, read('CookPersonalEventCard')]).toEqual([mine, []]);
    expect(read('EarnValue')).toEqual([formatMoney(order.amount)]);
  });

  test('a list of friends that fails shows its error and nobody', async () => {
    await cookAndOpenStation();
    network.plan('/invite_list', OFFLINE);
    await tap('BtnInvite');
    expect(playing.toasts).toEqual([expect.stringContaining('Request error')]);
    expect(read('ListBg')).toEqual(['暂无可邀请好友']);
    await tap('BtnClose');
    await tap('BtnInvite');
    await tap('BtnInvite');
    expect(playing.toasts[1]).toMatch(/发送上麦邀请$/);
    expect(orderOn(playing)?.invited.size).toBe(1);
  });
});

describe('a bug', () => {
  async function answerTheCall() {
    const order = await startCooking(playing, relative());
    await wish(playing, 'bug', { who: order.cook.member_id });
    await playing.game.play(1);
    expect(read('ChatPanel').filter((text) => text.startsWith('帮忙捉虫'))).toEqual(['帮忙捉虫(0/3)']);
    await tap('HelpBtn');
    expect(onBugCard()).toContain(`在@${order.cook.nickname}锅里`);
    return order;
  }

  test("in a relative's pot is caught once by the player, and two others end it", async () => {
    const order = await answerTheCall();
    const mine = cookOn(playing).revenue;
    network.plan('/catch_bug', { back: 0.5 });
    await tap('Target', 0.1);
    await tap('Target');
    expect(network.timesSent('/catch_bug')).toBe(1);
    expect(onBugCard()).toContain(`成功帮${order.cook.nickname}抓虫，挽救了损失`);
    expect(playing.toasts).toEqual([`好人有好报 +${cookOn(playing).revenue - mine}`]);
    await playing.game.play(2);
    for (const left of [2, 1]) {
      expect([worms().length, onBugCard()]).toEqual([left, []]);
      await wish(playing, 'catch');
      await playing.game.play(1);
    }
    expect(worms()).toEqual([]);
    expect([order.bug?.state, order.bug?.catchers[0], onBugCard()]).toEqual(['done', playing.player, []]);
  });

  test('the last catch is celebrated although its push comes before its answer', async () => {
    await answerTheCall();
    for (let i = 0; i < 2; i++) await wish(playing, 'catch');
    network.plan('/catch_bug', { back: 0.5 });
    await tap('Target');
    expect(onBugCard().join()).toContain('成功帮');
    await playing.game.play(2);
    expect(onBugCard()).toEqual([]);
  });

  test('a lost catch can be tried again, and one that the server has had already ends the card', async () => {
    const order = await answerTheCall();
    network.plan('/catch_bug', { back: 'lost' });
    await tap('Target');
    await tap('Target');
    expect(playing.toasts[1]).toBe('你已帮忙抓过虫了');
    expect([order.bug?.catchers.length, onBugCard()]).toEqual([1, []]);
  });

  test.each([0, 1, 2])(
    "in the player's pot survives a re-entry, and with %i catches costs what the settlement says",
    async (catches) => {
      const order = await startCooking(playing);
      await wish(playing, 'bug');
      await Promise.all([playing.host.room.enter(ROOM_IDS.restaurant), playing.game.play(2)]);
      await tap('BtnCook');
      expect(onBugCard().join()).toContain(`${order.bug?.attacker.nickname} 使坏,在你锅里`);
      const loss = bugFeastLossPercent(catches);
      for (let i = 0; i < catches; i++) await wish(playing, 'catch');
      if (catches > 0) expect(onBugCard()).toEqual([`已有${catches}人帮你抓虫`, `订单营业额-${loss}%`]);
      const revenue = revenueOn(playing);
      await wish(playing, 'finish');
      await playing.game.play(3);
      expect(read()).toContain(`营业额-${loss}%`);
      expect(revenueOn(playing) - revenue).toBe(Math.round(order.amount * (1 - loss / 100)));
      expect(settled()).toBe(`+${revenueOn(playing) - revenue}`);
    },
  );

  test('the victim is told of the last catch, also during the news of the one before', async () => {
    await cookAndOpenStation();
    await wish(playing, 'bug');
    for (let i = 0; i < 3; i++) await wish(playing, 'catch');
    await playing.game.play(1.5);
    expect([onBugCard(), worms()]).toEqual([['虫子全部抓光啦', '订单无损失'], []]);
    await playing.game.play(1.5);
    expect(onBugCard()).toEqual([]);
    await wish(playing, 'event', { kind: 'flip' });
    expect(read('CookPersonalEventCard')).toContain('点击翻面');
  });

  test('the victim is told that nobody has come', async () => {
    const order = await startCooking(playing);
    order.seconds = 600;
    await wish(playing, 'bug');
    // The card counts whole seconds, so it ends after the bug has gone.
    await playing.game.play(0.5);
    await tap('BtnCook', BUG_CATCH_TTL_SEC - 2);
    expect(onBugCard().join()).toContain('在你锅里');
    await playing.game.play(2.5);
    expect(onBugCard()).toEqual(['没人来帮忙抓虫', '订单营业额-30%']);
    await playing.game.play(2.5);
    expect(onBugCard()).toEqual([]);
  });

  test("the victim's revenge aims at the attacker, and the card stays away after it", async () => {
    const order = await cookAndOpenStation();
    await wish(playing, 'bug');
    await tap('RevengeBtn');
    expect(read('Nick')).toEqual([`@${order.bug?.attacker.nickname}`]);
    await tap('BtnClose');
    await wish(playing, 'catch');
    expect(onBugCard()).toEqual([]);
  });
});

function settled(): string | undefined {
  return [...playing.node('OrderSettlePopup').walk()]
    .map((node) => node.getComponent(GlyphNumber))
    .find(Boolean)?.text;
}

test('the deputy mutes the cook: one notice, the icon follows, and the settlement lists the loss', async () => {
  const order = await startCooking(playing);
  const icon = () => playing.node('BtnMic').getComponent(Sprite)?.frame;
  await playing.game.play(1);
  const open = icon();
  pushes.delaysOf = () => [0, 0.3];
  await playing.host.room.call('/stand-in/room/deed', { deed: 'mute' });
  await playing.game.play(1);
  expect(read('Message')).toEqual([expect.stringMatching(/^副族长 @.+ 替你闭麦了$/)]);
  await tap('BtnConfirm');
  expect(inSight('Message')).toBeNull();
  expect(icon()).not.toBe(open);
  expect(icon()).toBe(playing.game.assets.frame('restaurant/ui/input/btn_voice_off'));

  pushes.delaysOf = () => [0];
  await wish(playing, 'finish');
  await playing.game.play(3);
  expect(read()).toEqual(expect.arrayContaining(['闭麦打折', '-20%']));
  expect(settled()).toBe(`+${Math.round(order.amount * 0.8)}`);
});

test("the developer's chain runs from an event through rescue and settlement to the bug, and asks no server", async () => {
  const takeOrder = async () => {
    const demos = { demoPersonalEvent: true, demoRescue: true, demoBugCatch: true };
    void openCookStationPopup({ useDemo: true, hasOrder: true, ...demos });
    await playing.game.play(1);
    await tap('Banner', 2);
    await tap('Card', 3);
  };
  await takeOrder();
  expect(read()).toEqual(expect.arrayContaining(['闭麦打折', '开心收下']));
  await tap('BtnCta', 2);
  await tap('Target', 3.5);
  expect(playing.toasts).toEqual([
    '（demo）已切客态，可点帮忙',
    expect.stringMatching(/^抢救成功 · 双方各\+\d+ 元$/),
    '（demo）已切客态，点虫子抓虫',
    '抓虫 1/3',
    expect.stringMatching(/^抓虫结束 1\/3 · 订单-20% \(−\d+\)$/),
  ]);
  expect(read('CookPersonalEventCard')).toContain('点击加油');
  await takeOrder();
  expect(read()).toEqual(expect.arrayContaining(['极品配方', '立即交付（x3）']));
  expect(network.sent.filter((path) => /event|rescue|bug/.test(path))).toEqual([]);
  currentCookStation()?.demo.mockFinishCurrentOrder();
  await playing.game.play(2);
  expect(currentCookStation()).toBeNull();
});
