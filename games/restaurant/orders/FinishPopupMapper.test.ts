import { expect, test } from 'vitest';
import { createDemoSettle } from '#games/restaurant/orders/DemoSettle';
import {
  type FinishPopupPayload,
  mapFinishPopupToSettleData,
} from '#games/restaurant/orders/FinishPopupMapper';
import { bugFeastLossPercent, settleCtaText } from '#games/restaurant/orders/OrderSettle';

test.each<[FinishPopupPayload, object]>([
  [
    {},
    { outcome: 'normal', finalAmount: 0, rarity: 'normal', heartCount: 1, ctaText: '开心收下', details: [] },
  ],
  [
    { seasoning_result: 4, final_amount: -50 },
    { outcome: 'normal', finalAmount: 0 },
  ],
  [
    { grade: 3, final_amount: '1234.9' },
    { finalAmount: 1234, rarity: 'immortal', heartCount: 3 },
  ],
  [{ grade: '2' }, { rarity: 'premium', heartCount: 2 }],
  [
    { seasoning_result: '3', grade: 1 },
    { outcome: 'premium_recipe', rarity: 'normal', heartCount: 3, ctaText: '立即交付（x3）' },
  ],
  [{ seasoning_result: 2 }, { outcome: 'hospital', ctaText: '含泪收下' }],
  [{ seasoning_result: 1 }, { outcome: 'burst_queue', ctaText: '立即交付（+10条鱼）' }],
  [{ seasoning_result: 1, burst_fish: { qty: 25 } }, { ctaText: '立即交付（+25条鱼）' }],
  [{ seasoning_result: 1, burst_fish: { qty: 0.5 } }, { ctaText: '立即交付（+1条鱼）' }],
])('settles %j', (payload, expected) => {
  expect(mapFinishPopupToSettleData(payload)).toMatchObject(expected);
});

test('lists what happened to the order', () => {
  const event_items = [
    { type: 'bug_penalty', title: ' 虫子 ', badge_text: '', description: '' },
    { type: 'constructor', title: '彩蛋', badge_text: '+1', description: '惊喜' },
    { type: 'dark', title: '  ' },
    null as never,
  ];
  expect(mapFinishPopupToSettleData({ event_items })?.details).toEqual([
    { label: '虫子', value: '', sub: undefined, icon: 'bug', tone: 'bad' },
    { label: '彩蛋', value: '+1', sub: '惊喜', icon: 'recipe', tone: 'neutral' },
  ]);
});

test('has nothing to settle without a record', () => {
  expect(mapFinishPopupToSettleData(undefined)).toBeUndefined();
  expect(mapFinishPopupToSettleData('done' as never)).toBeUndefined();
});

test('promises a whole multiple, at least the order itself', () => {
  expect(settleCtaText('premium_recipe', { multiplier: 2.7 })).toBe('立即交付（x2）');
  expect(settleCtaText('premium_recipe', { multiplier: 0 })).toBe('立即交付（x1）');
});

test('each bug caught saves a tenth of the order', () => {
  expect([0, 1, 2, 3].map(bugFeastLossPercent)).toEqual([30, 20, 10, 0]);
});

test('the demo takes its losses one after the other', () => {
  const muted = createDemoSettle('normal', { baseAmount: 1000, muteDiscount: true, bugCatchCount: 1 });
  expect(muted.finalAmount).toBe(640);
  expect(muted.details.map((row) => row.value)).toEqual(['-20%', '营业额-20%']);
  const free = createDemoSettle('hospital', { muteDiscount: true });
  expect(free.finalAmount).toBe(0);
  expect(free.details.map((row) => row.label)).toEqual(['黑暗料理', '闭麦打折']);
  expect(createDemoSettle('normal')).toMatchObject({ finalAmount: 1200, details: [], heartCount: 1 });
});

test('the demo puts the recipe first, and cleared bugs cost nothing', () => {
  const premium = createDemoSettle('premium_recipe', {
    baseAmount: 1001,
    crisisDiscount: true,
    bugCatchCount: 3,
  });
  expect(premium).toMatchObject({ finalAmount: 501, rarity: 'premium', heartCount: 3 });
  expect(premium.details.map((row) => row.label)).toEqual(['极品配方', '家族差评危机', '驱虫成功']);
  expect(createDemoSettle('burst_queue').details).toMatchObject([{ value: '再交付10条鱼' }]);
});
