import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { ok, slowly } from '#framework/core/gameFixture';
import { Toast } from '#framework/ui/Toast';
import { type BenchFixture, cookingPanel, startBench } from '#games/restaurant/bench/benchFixture';

let at: BenchFixture;
beforeEach(async () => {
  at = await startBench();
});
afterEach(() => at.game.dispose());

const sent = (path: string) => at.asked.filter((call) => call.path.endsWith(path)).map((call) => call.sent);
const results = () => at.host.onOverlayApplied.mock.calls.map(([result]) => result);

async function add(tool: string): Promise<void> {
  await at.tap(tool);
  await at.tap('BtnAdd');
  await at.game.play(3);
}

test.each<[string, string, () => unknown]>([
  ['Plates', '仅烹饪者可操作', () => at.bench.setHostToolsEnabled(false)],
  ['Spatula', '仅烹饪者可操作', () => at.bench.setHostToolsEnabled(false)],
  ['Spatula', '当前无法翻面', () => {}],
  ['Oil', '当前无法加油', () => {}],
  ['RareFish', '当前没有进行中的订单', () => Object.assign(at.order, { id: '0' })],
  ['RareFish', '烹饪数据加载失败', () => Object.assign(at.order, { cached: null, fresh: null })],
  ['Plates', '烹饪进行中才能操作', () => Object.assign(at.order, { fresh: cookingPanel({ state: 8 }) })],
  ['Plates', '本单已添加过盘子', () => Object.assign(at.order, { fresh: cookingPanel({ plate_id: 2 }) })],
  [
    'Seasoning',
    '本单已添加过调料',
    () => Object.assign(at.order, { cached: cookingPanel({ seasoning_id: 6 }), fresh: null }),
  ],
])('%s is refused with %s', async (tool, toast, prepare) => {
  prepare();
  await at.tap(tool);
  expect([at.toasts, at.bench.activeOverlayKind]).toEqual([[toast], null]);
});

test('one overlay opens at a time, and none for an order that ended while its panel loaded', async () => {
  await Promise.all([at.bench.openOverlay('plate'), at.bench.openOverlay('season')]);
  await at.tap('BtnMall');
  const opening = at.bench.openOverlay('rareFish');
  at.order.id = '';
  await opening;
  expect(at.host.onOverlayChanged.mock.calls).toEqual([['plate'], [null]]);
  expect(at.told('PL_Navigate')).toEqual([{ jump_route: '/family/shop?room_id=1187' }]);
});

test('a late answer leaves the overlay open that was opened meanwhile', async () => {
  at.answers['cooking/plate'] = slowly(ok({}));
  for (const name of ['Plates', 'BtnAdd', 'BtnClose', 'Seasoning']) await at.tap(name);
  await at.game.play(1);
  expect([at.toasts.length, at.bench.activeOverlayKind]).toEqual([1, 'season']);
});

describe('plates', () => {
  test.each([
    { reply: { delta: 90, current_amount: 1090 }, before: 1000, toast: '+90', amount: 1090, delta: 90 },
    { reply: { current_amount: 1080 }, before: 1000, toast: '+80', amount: 1080, delta: 80 },
    { reply: {}, before: 1000, toast: '+100', amount: 1100, delta: 100 },
    { reply: {}, before: 0, toast: '+10%', amount: undefined, delta: 0 },
  ])(
    'the first of the best is chosen; $reply on $before gives $toast',
    async ({ reply, before, toast, amount, delta }) => {
      at.answers['cooking/plate'] = ok(reply);
      Object.assign(at.order, { amount: before, fresh: null });
      await add('Plates');
      expect(sent('plate')).toMatchObject([{ order_id: 88, plate_id: 2 }]);
      expect(at.toasts).toEqual([`大师摆盘，订单金额${toast}`]);
      expect(results()).toMatchObject([{ kind: 'plate', currentAmount: amount, delta }]);
    },
  );

  test('a cook without any sees what there is to buy, and can choose none', async () => {
    at.order.fresh = cookingPanel({ plates: [] });
    for (const name of ['Plates', 'Card2', 'BtnAdd']) await at.tap(name);
    expect(at.labels(at.seen('Card2'))).toEqual({
      NameLab: '金边盘',
      CountLab: '剩余个数: 0',
      BonusLab: '+10%',
    });
    expect([at.toasts, sent('plate')]).toEqual([[], []]);
  });

  test('the overlay doesn’t wait for a picture that can’t be had', async () => {
    vi.spyOn(at.game.assets, 'loadImage').mockResolvedValue(null);
    const plates = [{ plate_id: 1, quantity: 2, icon: 'http://game.test/gone.png' }];
    at.order.fresh = cookingPanel({ plates });
    await at.tap('Plates');
    await at.game.play(0.2);
    expect(at.bench.activeOverlayKind).toBe('plate');
  });

  test('a request that hangs holds the button only until the overlay is opened again', async () => {
    at.answers['cooking/plate'] = () => new Promise(() => {});
    for (const name of ['Plates', 'BtnAdd', 'BtnAdd']) await at.tap(name);
    expect(sent('plate')).toHaveLength(1);
    for (const name of ['BtnClose', 'Plates', 'BtnAdd']) await at.tap(name);
    expect(sent('plate')).toHaveLength(2);
  });

  test('an answer for an order that has gone is told, but not handed to the next', async () => {
    at.answers['cooking/plate'] = () => {
      at.order.id = '89';
      return ok({ delta: 100, current_amount: 1100 });
    };
    await add('Plates');
    expect([at.toasts.length, results()]).toEqual([1, []]);
  });
});

test.each([
  { answer: { code: 5550, error: '不行' }, stays: null, reports: 1 },
  { answer: { code: 1, error: '已加过了' }, stays: null, reports: 1 },
  { answer: { code: 1, error: '库存不足' }, stays: 'season', reports: 0 },
])('a seasoning refused with $answer leaves the overlay $stays', async ({ answer, stays, reports }) => {
  at.answers['cooking/seasoning'] = answer;
  for (const name of ['Seasoning', 'Card0', 'Card1', 'BtnAdd']) await at.tap(name);
  expect(sent('seasoning')).toMatchObject([{ seasoning_id: 6 }]);
  expect(at.toasts).toEqual(['本单已加过该调料', answer.error]);
  expect([at.bench.activeOverlayKind, results().length, at.seen('SeasonSpine')]).toEqual([
    stays,
    reports,
    null,
  ]);
});

describe('rare fish', () => {
  test('quantities keep within stock and quota, and survive a refusal', async () => {
    const supply = { supreme: { stock: 3 } };
    at.answers['cooking/fish'] = [
      slowly({ code: 1, error: '稍后再试' }),
      ok({ delta: 700, current_amount: 1700, fish_supply: supply }),
    ];
    await at.tap('RareFish');
    for (const card of ['CardSupreme', 'CardSupreme', 'CardRainbow']) await at.tap('BtnPlus', at.seen(card));
    await at.tap('BtnAdd');
    await at.game.play(0.5);
    expect(at.labels().ConfirmLab).toBe('确认使用2条至尊鱼，1条七彩鱼');

    // Something else is earned while the fish fly.
    at.order.fresh = cookingPanel({ current_amount: 1750 });
    await at.tap('BtnAdd');
    await at.game.play(3);
    const items = [
      { fish_id: 101, qty: 2 },
      { fish_id: 102, qty: 1 },
    ];
    expect(sent('fish')).toMatchObject([{ items }, { items }]);
    expect(at.toasts).toEqual(['最多可加 2 条', '稍后再试', '添加辅料，订单金额+700']);
    expect(results()).toMatchObject([{ currentAmount: 1750, delta: 700, panel: { fish_supply: supply } }]);
  });

  test('more can be added while the first still fly, and each is reported', async () => {
    at.answers['cooking/fish'] = ok({ delta: 100 });
    await at.tap('RareFish');
    await at.tap('BtnAdd');
    await at.tap('RareFish');
    await at.tap('BtnPlus', at.seen('CardRainbow'));
    expect(results()).toEqual([]);
    await at.tap('BtnAdd');
    await at.game.play(3);
    expect(sent('fish')).toMatchObject([{ items: [{ qty: 1 }] }, { items: [{ qty: 1 }, { qty: 1 }] }]);
    expect(results()).toHaveLength(2);
  });

  test.each([
    [0, 'Toast'],
    [1, 'RareFish'],
  ])('when the panel takes %i s, the money flies off the %s', async (seconds, start) => {
    const toast = at.game.root.addChild(new Node('Toast'));
    vi.spyOn(Toast, 'latestActiveNode', 'get').mockReturnValue(toast);
    at.answers['cooking/fish'] = ok({ delta: 100 });
    await at.tap('RareFish');
    at.host.fetchPanel.mockImplementation(() => at.bench.wait(seconds).then(() => at.order.fresh));
    await at.tap('BtnAdd');
    await at.game.play(2.5);
    toast.destroy();
    await at.game.play(2);
    expect(results()[0].flyFrom.name).toBe(start);
  });

  test('a flight that was stopped lands nowhere, and leaves the next one alone', async () => {
    at.host.isLocalDemo.mockReturnValue(true);
    for (const name of ['RareFish', 'BtnAdd']) await at.tap(name);
    await at.game.play(0.4);
    at.bench.stopAllEventFx();
    for (const name of ['RareFish', 'BtnAdd']) await at.tap(name);
    await at.game.play(0.7);
    expect(['RareFishFlyer', 'RareLandSpine'].filter(at.seen)).toEqual(['RareFishFlyer']);
  });

  test('the demo sends nothing', async () => {
    at.host.isLocalDemo.mockReturnValue(true);
    await add('RareFish');
    expect([sent('fish'), results().length]).toEqual([[], 1]);
  });
});

test.each([
  ['Plates', '订单已结束，无法摆盘'],
  ['Seasoning', '订单已结束，无法添加调料'],
  ['RareFish', '订单已结束，无法添加辅料'],
])('%s sends nothing once the order has ended', async (tool, toast) => {
  await at.tap(tool);
  at.order.id = '0';
  at.asked.length = 0;
  await at.tap('BtnAdd');
  expect([at.toasts, at.asked]).toEqual([[toast], []]);
});
