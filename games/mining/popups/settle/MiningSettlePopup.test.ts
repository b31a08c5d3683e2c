/*
 * Plays the settlement popup on a simulated screen, from opening to closing, and reads back what a
 * player would see. Before each test the screens start afresh and the count of finished openings
 * returns to zero. Opening is never awaited as such, because its promise resolves on closing; the
 * tests advance the game's clock instead and watch the count. Server figures take the same way as
 * in play, through the parser into the mining model, which the popup reads.
 */
import { beforeEach, expect, test } from 'vitest';
import { textsIn } from '#engine/testing/shown';
import { ScrollView } from '#engine/view/ScrollView';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import { buildDemoSettleData } from '#games/mining/match/demoSettleData';
import { ORE_DEFS } from '#games/mining/match/MiningOreConfig';
import { buildSettleRows } from '#games/mining/match/MiningSettleRows';
import type { MiningSettleData } from '#games/mining/match/MiningSettleTypes';
import { parseMiningSessionSettlement } from '#games/mining/match/parseMiningSessionSettlement';
import { type Screens, startScreens } from '#games/mining/ui/screenFixture';
import { prefabs } from './MiningSettlePopup.prefab';
import { openMiningSettle } from './openMiningSettle';

let s: Screens;
let closed: number;
beforeEach(async () => {
  s = await startScreens(prefabs);
  closed = 0;
});

/** By default until its buttons have come. */
function open(data: Partial<MiningSettleData> = {}, seconds = 1) {
  // The sums agree, 200 + 100 = 300, and the session id is the one that the settlements below must
  // carry to be taken.
  const figures = {
    sessionId: 'match',
    selfMemberId: '7',
    roundCoin: 300,
    baseCoin: 200,
    relationBonus: 100,
    roundSilver: 0,
  };
  // Not awaited, since it stays pending until the popup closes; every caller that is released adds
  // one to the count.
  void openMiningSettle(buildDemoSettleData({ ...figures, ...data })).then(() => closed++);
  return s.game.play(seconds);
}

const part = (name: string) => s.game.root.find(name)!;

/**
 * Member 7 is the player whom the opening data names as '7'. The second player's fixed 50 coins
 * make the round's total differ from the player's own: 3600 gives 3650.
 */
function settle(session_id: string, base_coin: number, revision = 1) {
  const players = [
    { member_id: 7, base_coin, silver: 20 },
    { member_id: 8, base_coin: 50 },
  ];
  const harvests = [
    { capture_id: 1, member_id: 7, mineral_id: 20, name: '大钻石', category: 5, spec: 4, coin: base_coin },
  ];
  s.mining.setSessionSettlement(
    parseMiningSessionSettlement({ session_id, revision, terminal_reason: 'NORMAL', players, harvests })!,
  );
}

// Silver raises the bar to 142, from 84 without a relation and from 126 with one. The tip moves
// down by the difference: -495 - 58 = -553, and -519 - 16 = -535.
test.each([
  ['none', 0, 'BarNone', '本局总矿分 300', 'DoubleBtn', -495],
  ['playmate', 2776, 'BarNone', '本局总矿分 300 本局获得银币 2,776', 'DoubleBtn', -553],
  ['friend', 0, 'BarFriend', '基础矿分 200 关系加成 +100 本局总矿分 300', 'ConfirmBtn', -519],
  ['cp', 5, 'BarFriend', '本局总矿分 200+100=300 本局获得银币 5', 'ConfirmBtn', -535],
] as const)('the relation %s with %i silver', async (relation, roundSilver, bar, totals, button, tipY) => {
  await open({ relation, roundSilver });
  expect(textsIn(part(bar)).join(' ')).toBe(totals);
  expect(['DoubleBtn', 'ConfirmBtn'].filter((name) => part(name).active)).toEqual([button]);
  expect(part('Relation').active).toBe(bar === 'BarFriend');
  expect(part('Tip').y).toBe(tipY);
});

// The first settlement is there before opening, the later ones come while the popup is open. The
// one for another session must change nothing, and revision 2 must replace the first: 4000 + 50 =
// 4050.
test("takes the server's figures, whether they came before or after it opened", async () => {
  settle('match', 3600);
  await open();
  expect(s.labels()).toMatchObject({
    BarValue: '3650',
    HeadC: '1',
    DoubleSubNum: '7200',
    DoubleSubRaw: '（3600x2）',
  });

  settle('another', 1);
  settle('match', 4000, 2);
  expect(s.labels(part('CasterCard'))).toMatchObject({
    PillValue: '4,000',
    Name: '大钻石 x1',
    Value: '4000',
  });
  expect(s.labels()).toMatchObject({ BarValue: '4050', SilverValue: '20' });
  expect(textsIn(part('OresScroll'))).toEqual(['大钻石x1']);
});

// Twelve ores in rows of five need three grid rows, 378 high, of which 126 lie out of view. The
// last ore has a name that belongs to no kind, so it gets the picture for unknown ores.
test('long lists scroll, and ores without an icon show the picture of their kind', async () => {
  const ores = [...ORE_DEFS.slice(0, 11), { name: '陨石', coin: 1 }];
  await open({ ores, caster: { ...buildDemoSettleData().caster, rows: buildSettleRows(ores) } });
  const wayOf = (name: string) => part(name).getComponent(ScrollView)?.maxOffset;
  expect([wayOf('OresScroll'), wayOf('RowsScroll')]).toEqual([126, 8 * 49]);
  expect(['Ore_4', 'Ore_11'].map((cell) => s.pictureOn('Icon', part(cell)))).toEqual([
    'mining/ore/copper_mini',
    'mining/ui/room/settle/settle_ore_unknown',
  ]);
  expect(s.pictureOn('Icon', part('Row0'))).toMatch(/^mining\/ore\/silver/);
});

// A route of its own goes before the one built from the peer's id, whose characters are escaped.
// With neither, a toast appears and nothing is sent to the host. The popup stays open in all three
// cases.
test.each([
  [{ doublePeerMemberId: 'a b&c' }, ['/keepsake/relation/bind?member_id=a%20b%26c&bind_type=2'], []],
  [{ doublePeerMemberId: 'a', doubleJumpRoute: '/own' }, ['/own'], []],
  [{}, [], ['暂时无法绑定关系']],
])('the double offer with %j', async (data, routes, toasts) => {
  await open(data);
  await s.tap('DoubleBtn');
  await s.game.play(0.3);
  const jumps = s.toHost.filter(({ type }) => type === 'DaDuzaru_Business_Event').map(({ data }) => data);
  expect(jumps).toEqual(routes.map((jump_route) => ({ event: 'qz_garden_jump_route', jump_route })));
  expect([s.toasts, closed]).toEqual([toasts, 0]);
});

// The three early taps end at 0.1 + 3 x 0.15 = 0.55 seconds, before the buttons come at 0.8. A tap
// beside the panel closes it later, so the early one failed for its time and not for its place.
test('a shot that comes too late closes nothing and offers nothing', async () => {
  await open({ doublePeerMemberId: 'a' }, 0.1);
  const shootAt = (y: number) => s.game.tap(part('Content'), 0, y).then(() => s.game.play(0.15));
  const beside = 790;
  for (const y of [part('DoubleBtn').y, part('CloseBtn').y, beside]) await shootAt(y);
  expect([closed, s.toHost.some(({ type }) => type === 'DaDuzaru_Business_Event')]).toEqual([0, false]);
  await s.game.play(1);
  await shootAt(beside);
  await s.game.play(0.1);
  expect(closed).toBe(1);
});

// The second opening joins the first, so its coin is ignored and 300 stays, yet both callers are
// released by one tap. Tapping the tip closes nothing. The third opening shows 1, which proves
// that no pending promise was left behind.
test.each(['ConfirmBtn', 'CloseBtn'])(
  "a spectator's %s ends it for all who wait, and a later one opens anew",
  async (button) => {
    await open({ spectator: true });
    await open({ roundCoin: 1 });
    await s.tap('Tip');
    expect([s.labels().BarValue, NativeUiGuard.visible]).toEqual(['300', false]);
    await s.tap(button);
    await s.game.play(0.3);
    expect([closed, NativeUiGuard.visible]).toEqual([2, true]);
    await open({ roundCoin: 1 });
    expect(s.labels().BarValue).toBe('1');
  },
);
