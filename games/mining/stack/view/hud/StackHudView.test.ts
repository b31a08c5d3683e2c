/*
 * Checks the HUD as a player meets it, by the texts, pictures and positions shown and by the taps
 * that get through. Each test starts with a fresh room in which seats 2 and 3 are taken and this
 * player sits on 3. The HUD isn't built at that point, so a test either asks for it or calls
 * something that builds it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { textsIn } from '#engine/testing/shown';
import { Label } from '#engine/view/Label';
import { MINING_CHALLENGE_TIERS as TIERS } from '#games/mining/match/MiningChallengePolicy';
import { type Screens, startScreens } from '#games/mining/ui/screenFixture';
import { StackHudView } from './StackHudView';

let s: Screens;
let hud: StackHudView;
beforeEach(async () => {
  s = await startScreens();
  s.seat([2, 3], 3);
  hud = s.room.addChild(new Node('StackHud')).addComponent(StackHudView);
  hud.applyLayout(720, 560, 1);
});

/**
 * Fails at the first use if the name isn't in the HUD yet, so the parts must be built before.
 */
const part = (name: string) => hud.node.find(name)!;

// The thresholds show in the numbers: 19 lies halfway between 10 and 28, so the cursor is halfway
// between -96 and 0. 104.9 counts as 104, which leaves 1 to 105. A null height means the cursor is
// hidden, as with no tiers.
test.each([
  [0, TIERS, '距铜矿区还差10分', -192],
  [19, TIERS, '距银矿区还差9分', -48],
  [104.9, TIERS, '距钻石矿区还差1分', 190.08],
  [105, TIERS, '已解锁钻石矿区', 192],
  [40, TIERS.slice(0, 2), '已解锁铜矿区', -96],
  [5, [], '矿区加载中', null],
])(
  'shows the score %d and the way to the next mine, also when told before it is built',
  async (score, tiers, gap, cursorY) => {
    // Both values are told before the parts exist, so this passes only if the HUD keeps them and
    // replays them on building.
    hud.setScore(score);
    hud.setMineTiers(tiers);
    await hud.ensureBuilt();
    expect(textsIn(part('Gap')).join('')).toBe(gap);
    expect(part('Cursor').active ? part('Cursor').y : null).toEqual(
      cursorY === null ? null : expect.closeTo(cursorY),
    );
    expect(textsIn(part('StackMineProgress'))).toEqual(
      tiers.flatMap(({ minScore, name }) => [`${minScore}`, name]),
    );
  },
);

// The second row is the player's own seat while the block settles: the card still says it is their
// turn, but the button is grey and a tap drops nothing.
test.each([
  [3, 'moving', false, 1, ['等待中', '轮到你'], '超时自动放置'],
  [3, 'settling', false, 0, ['等待中', '轮到你'], '轮到3号麦放置'],
  [2, 'moving', false, 0, ['放置中', '等待中'], '轮到2号麦放置'],
  [2, 'moving', true, 1, ['放置中', '等待中'], '超时自动放置'],
  [0, 'moving', false, 0, ['等待中', '等待中'], '等候队友放置'],
] as const)(
  'on seat 3, in the turn of seat %i (%s, both local: %s), a tap drops %i',
  async (mic, phase, bothLocal, drops, pills, subText) => {
    hud.onPlaceTap = vi.fn();
    await hud.ensureBuilt();
    hud.setActiveSeat(mic, phase, bothLocal);
    await s.tap('PlaceButton');
    expect(hud.onPlaceTap).toHaveBeenCalledTimes(drops);
    expect([2, 3].map((seat) => s.labels(part(`StackSeat${seat}`)).StateLabel)).toEqual(pills);
    expect(s.labels().SubText).toBe(subText);
    expect(s.pictureOn('Hand')).toBe(`mining/ui/stack/place_hand${drops ? '' : '_gray'}`);
  },
);

// With seat 2 in turn, the actor button stands for seat 2, hence 3 and then 2.
test('the cards follow the seats, and only somebody who sits there has a profile', async () => {
  const profiles: number[] = [];
  hud.onSeatProfile = (mic) => profiles.push(mic);
  await hud.ensureBuilt();
  hud.setActiveSeat(2);
  expect(textsIn(part('StackSeat2'))).toContain('乙同学');
  for (const name of ['StackSeat3', 'Actor']) await s.tap(name);

  // Seat 2 is now empty, so the next two taps must add nothing to `profiles`.
  s.seat([3], 3);
  for (const name of ['StackSeat2', 'Actor']) await s.tap(name);
  expect(textsIn(part('StackSeat2'))).toEqual(['2号麦', '2号麦', '等待中']);
  expect(profiles).toEqual([3, 2]);
});

// Seconds are rounded up, so 4.2 reads 5, and a negative time reads 0.
test("the turn's countdown shows once there is one, red when urgent", async () => {
  await hud.ensureBuilt();
  expect(part('Countdown').active).toBe(false);
  hud.setTurnTimer(4.2, false);
  expect(part('Number').getComponent(Label)).toMatchObject({ text: '5', color: '#00ffb2' });
  hud.setTurnTimer(-1, true);
  expect(s.labels().Number).toBe('0');
  expect(part('Number').getComponent(Label)?.color).toBe('#ff488a');
});

// A banner leaves after 3 seconds, so at 3.2 the first is sliding out, off its place. The second
// must still stand at 0 after 2.9 seconds and be gone after 3.4.
test('a second banner replaces one on its way out, stays its full time and stands in the middle', async () => {
  hud.showMineTierToast(TIERS[1]!);
  await s.game.play(3.2);
  hud.showMineTierToast(TIERS[2]!);
  await s.game.play(2.9);
  expect([s.labels().Title, part('StackMineTierToast').x]).toEqual(['恭喜进入银矿区', 0]);
  await s.game.play(0.5);
  expect(s.labels().Title).toBeUndefined();
});

// A gain is held between 1 and 999. The last character of each digit's picture path is the digit
// itself.
test.each([
  [0, '1'],
  [27, '27'],
  [1234, '999'],
])('a gain of %i shows as %s beside the tower, and goes', async (delta, digits) => {
  hud.showScoreDelta(delta, { x: 360, y: 500 });
  const gain = part('StackScoreDelta');
  const shown = gain.children.filter(({ active, name }) => active && name !== 'Plus');
  expect(shown.map(({ name }) => s.pictureOn(name)?.at(-1)).join('')).toBe(digits);
  expect(gain.toWorld()).toEqual({ x: 520, y: 536 });
  await s.game.play(1);
  expect(gain.active).toBe(false);
});
