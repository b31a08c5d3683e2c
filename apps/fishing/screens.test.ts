/*
 * Plays the fishing game from outside and checks the texts, nodes and host messages that come of
 * it. A test reaches its state in one of two ways: through the pretend server, with takePart, wish
 * and playUntil, or through learn, which cuts the line and patches the model itself. No test mixes
 * the two, because after learn the server's news no longer arrives. The object p, made from the
 * game's real profile, gives them all the screen, the server, the host and the toasts.
 */
import { describe, expect, test, vi } from 'vitest';
import { gameEvent } from '#apps/host/bridge/messages';
import { inSight } from '#apps/host/testing/inSight';
import { Network, OFFLINE } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { Skeleton } from '#engine/view/Skeleton';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { grouped } from '#framework/core/helpers/format';
import { asRecord, type Fields, parsed } from '#framework/core/helpers/record';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import { parseEnded } from '#games/fishing/core/net/parseEnded';
import { dataCenter } from '#games/fishing/models';
import { FishingFishResult } from '#games/fishing/screens/catch/FishingFishResult';
import { FishingFishShadowHint } from '#games/fishing/screens/rare/FishingFishShadowHint';
import { PreviewButtons } from '#games/fishing/screens/shell/debug/PreviewButtons';
import { matchOn, playUntil, takePart, wish } from './atThePond';
import { profile } from './profile';

const p = playEachTest(profile);

/** Changes the model as news of the server would. The line is cut, since the real room's state would undo it. */
async function learn(patch: Fields, seconds = 0.1): Promise<void> {
  new Network().usually = () => OFFLINE;
  // With an empty patch this is just a way to let time pass while the line stays cut.
  dataCenter().fishing.patch(patch);
  await p.game.play(seconds);
}

/**
 * The payload goes through parseEnded, so tests write the server's own field names. The second
 * argument is spread last and can override the defaults, such as the seat. The fixed roundId makes
 * every settlement in a test belong to the same game unless it says otherwise.
 */
const settle = (payload: Fields, more: Fields = {}) =>
  learn({ phase: 'Settle', selfSeat: 2, roundId: 'g1', ended: parseEnded(payload), ...more });

/** Collects the data of all that the game tells its host from now on. */
function overhear(): () => Fields[] {
  // The spy has to be in place before the action under test. What comes back is a function, not a
  // list, so each call of it also sees messages sent since the last one.
  const spy = vi.spyOn(GFM.NativeWebBridge, 'sendGameEvent');
  return () => spy.mock.calls.map(([, data]) => asRecord(data));
}

/**
 * Keeps the order of sending, so the last element is what the host believes now. With no such
 * message the list is empty, and at(-1) gives undefined, which matches neither true nor false.
 */
const teaserStates = (told: Fields[]) =>
  told
    .filter(({ event }) => event === 'fishing_rare_shadow_visible')
    .map(({ eventData }) => asRecord(parsed(eventData)).visible);

describe('before a match', () => {
  test('a tap gets the player ready, and another takes it back', async () => {
    await wish(p, 'role', { role: 'reeler' });
    await p.tap('准备');
    expect([matchOn(p.server).ready.reeler, p.read('FishingMainActionBtn')]).toEqual([
      true,
      ['已准备', '等待玩家准备中'],
    ]);
    await p.tap('已准备');
    expect([matchOn(p.server).ready.reeler, p.read('FishingMainActionBtn')]).toEqual([false, ['准备']]);
  });

  // Seat 0 is the spectator's. The hint needs one player who is ready and one who isn't: an empty
  // seat or two ready players leave it out.
  test.each<[Fields, string[]]>([
    [{ casterId: '' }, []],
    [{ ready2: true }, ['等待玩家准备中']],
    [{ ready2: true, ready3: true }, []],
  ])('a spectator has no button, only the hint while a player dawdles: %o', async (patch, texts) => {
    await learn({ phase: 'Ready', selfSeat: 0, reelerId: '1', casterId: '2', ...patch });
    expect(p.read('FishingMainActionBtn')).toEqual(texts);
  });

  // The time left is rounded up, so 59.5 s into 60 s still reads 1s. Just past the end, at 60.5 s,
  // it stays at 0s, and by 61 s the other text has taken over.
  test.each([
    [59.5, '正在等待@ 小满到来，1s'],
    [60.5, '正在等待@ 小满到来，0s'],
    [61, '别着急，@小满 还没到达，正在推荐其他钓友'],
  ])('an invitation of %d s ago reads "%s", until the countdown', async (ago, text) => {
    // The clock stands still, or the time that learn plays would add to the age and blur the cases
    // that lie half a second apart.
    vi.spyOn(performance, 'now').mockReturnValue(100_000);
    await learn({ inviteWait: { nickname: '小满', remainingMs: 60_000, receivedAt: 100_000 - 1000 * ago } });
    expect(p.read('FishingInviteWait')).toEqual([text]);
    await learn({ phase: 'Countdown' });
    expect(inSight('FishingInviteWait')).toBeNull();
  });

  test('the banner of an invitation makes way for the settlement that is still being read', async () => {
    const seen = () => [inSight('FishingSettlePopup')?.name, p.node('FishingInviteWait').opacity];
    await settle({});
    await learn({ phase: 'Ready', inviteWait: { nickname: '小满', remainingMs: 60_000, receivedAt: 0 } }, 1);
    expect(seen()).toEqual(['FishingSettlePopup', 0]);
    await p.game.tap(inSight('CloseBtn'));
    // Right after the tap the popup is still on its way out, so the banner has to stay hidden
    // until it has really gone.
    expect(seen()).toEqual(['FishingSettlePopup', 0]);
    await p.game.play(1);
    expect(seen()).toEqual([undefined, 255]);
  });

  // After Ready the count starts at five, whatever time is left. After another phase it starts
  // from the time left, rounded up and at least one: 2300 ms gives 3, and -500 ms gives 1.
  test.each([
    ['Ready', 2000, 5],
    ['Idle', 2300, 3],
    ['Idle', -500, 1],
  ])('the countdown after %s, with %d ms left, counts from %d', async (phase, left, seconds) => {
    // The earlier phase needs an update of its own, since the count depends on which phase the
    // countdown follows.
    await learn({ phase });
    await learn({ phase: 'Countdown', phaseEndAt: Date.now() + left }, 0.2);
    expect(p.node('Spine').getComponent(Skeleton)?.partIn('digit')).toBe(`digit_${seconds}`);
    // With the 0.2 s already played, this stops 0.2 s before the end of the count; the next 0.5 s
    // goes 0.3 s past it.
    await p.game.play(seconds - 0.4);
    expect(inSight('CountdownCircle')).not.toBeNull();
    await p.game.play(0.5);
    expect(inSight('CountdownCircle')).toBeNull();
  });
});

test('the top bar counts coins and time during a match, unless the host has its own', async () => {
  expect(p.read('FishingTopBar')).toEqual(['本场鱼币', '未开始']);
  // No time is played here, so the 95 s still read 01:35. Coins are cut to whole ones, not
  // rounded: 12.7 shows as 12.
  await learn({ phase: 'Cast', currentFishCoin: 12.7, gameEndAt: Date.now() + 95_000 }, 0);
  expect(p.read('FishingTopBar')).toEqual(['本场剩余时长', '01:35', '本场鱼币', '12']);
  // Two seconds more than the match has left, to show that the timer stops at zero instead of
  // going negative.
  await p.game.play(97);
  expect(p.read('TimerValue')).toEqual(['00:00']);
  Object.assign(ApiConfig, { codetag: 'varno-3.0.940' });
  await learn({});
  expect(inSight('FishingTopBar')).toBeNull();
});

describe('the catch card', () => {
  const fish = { phase: 'FishResult', lastResult: 'catch', fishCoinReward: 12_345.9, fishSilver: 1700 };

  // An ordinary fish shows its silver with a plus and a unit, a rare one the bare number. Levels
  // are put in capitals, and the unlisted B falls back to A. A missing name or duration gets a
  // default, and 7.8 s is cut to 7.
  test.each<[Fields, string[]]>([
    [{ reelDurationSec: 7.8 }, ['鱼儿上钩！', '未知鱼', '获得奖励', '12,345', '+1,700银币', '耗时7秒']],
    [
      { rare: true, rareLevel: 'sss', fishName: '锦鲤' },
      ['SSS级稀有鱼', '锦鲤', '获得奖励', '12,345', '1,700', '耗时0秒'],
    ],
    [{ rare: true, rareLevel: 'B' }, ['A级稀有鱼', '未知鱼', '获得奖励', '12,345', '1,700', '耗时0秒']],
  ])("shows %o for three seconds, in place of the host's controls", async (patch, texts) => {
    await learn({ ...fish, ...patch }, 2.8);
    expect([p.read('FishingFishResult'), NativeUiGuard.visible]).toEqual([texts, false]);
    await learn({}, 0.5);
    expect([inSight('FishingFishResult'), NativeUiGuard.visible]).toEqual([null, true]);
  });

  test('stays under a tap on itself, and is gone for good after one beside it', async () => {
    await learn(fish, 0.3);
    await p.tap('Card', 0);
    expect(inSight('Card')).not.toBeNull();
    await p.game.tap(p.node('Mask'), 0, 700);
    // The model still holds the same catch, so this further update would bring the card back if it
    // were shown for the state and not once for the news.
    await learn({});
    expect(inSight('FishingFishResult')).toBeNull();
  });

  test('the last of two that load wins, and none after a hide', async () => {
    const show = (fishName: string) => void FishingFishResult.show({ mode: 'normal', fishName });
    show('甲');
    show('乙');
    await p.game.play(0.1);
    // The whole layer is read, as a card left over from the first call would show up as a second
    // name.
    expect(p.read('DialogLayer').filter((text) => /[甲乙]/.test(text))).toEqual(['乙']);
    show('丙');
    // The hide comes while the card is still loading. It must cancel that load and also give the
    // host its controls back.
    FishingFishResult.hide();
    await p.game.play(0.2);
    expect([p.read('DialogLayer'), NativeUiGuard.visible]).toEqual([[], true]);
  });
});

test('the escape removes itself when its animation is over', async () => {
  await learn({ phase: 'FishResult', lastResult: 'escape' }, 2);
  expect(inSight('FishingEscapeOverlay')).not.toBeNull();
  await learn({}, 0.6);
  expect(inSight('FishingEscapeOverlay')).toBeNull();
});

describe('the settlement', () => {
  // The expected figures come from the server's own match, so the test holds for whichever fish
  // was caught.
  test("shows the server's figures", async () => {
    await takePart(p, 'spectator');
    await wish(p, 'rod', { rod: 'star' });
    await wish(p, 'level', { level: 'A' });
    await playUntil(p, 'fish_result');
    await wish(p, 'end');
    const { tallies, catches } = matchOn(p.server).game!;
    const { level, name, coin, silver } = catches[0]!.fish;
    for (const [panel, { perfect, good, damage }] of [
      ['CasterStats', tallies.caster],
      ['ReelerStats', tallies.reeler],
    ] as const) {
      const figures = ['PerfectCount', 'GoodCount', 'Hp'].flatMap((figure) => p.read(panel + figure));
      expect(figures).toEqual([`${perfect}次`, `${good}次`, grouped(damage)]);
    }
    expect([...p.read('ReelerStatsRodName'), ...p.read('ReelerStatsRodPct')]).toEqual([
      'Lv.3 星辰竿',
      '+13%',
    ]);
    expect(p.read('FishGrid')).toEqual([level, name, `${coin}`, `+${silver}`]);
    expect(p.read('CoinBar')).toEqual(['基础鱼币', grouped(coin), '本局获得银币', grouped(silver)]);
    expect(inSight('DoubleBtn')).toBeNull();
  });

  test("halves the coins of a pair with a relation, and makes up nothing that the server didn't send", async () => {
    // The 101 coins already include the bonus: half is shown as the base and half as the bonus,
    // 50.5 each. Without a relation, as in the next test, the full sum is the base and its double
    // is the offer.
    await settle({ relation_type: 'friend', fish_coin_reeler: 101, relation_double_eligible: true });
    expect(p.read('CoinBar')).toEqual(['基础鱼币', '50.5', '关系加成', '+50.5', '本局到账', '101']);
    expect([p.read('Relation'), p.read('ReelerStatsRodName'), p.read('CasterStatsHp')]).toEqual([
      ['密友'],
      [],
      ['0'],
    ]);
    expect(inSight('DoubleBtn')).toBeNull();
  });

  // The id is encoded, so a slash in it can't change the route. Without an id no route is sent,
  // and the player gets a toast instead.
  test.each([
    ['a/b', ['/keepsake/relation/bind?member_id=a%2Fb&bind_type=2'], []],
    ['', [], ['暂时无法绑定关系']],
  ])('leads to the binding of a relation with "%s"', async (id, routes, toasts) => {
    await settle({ fish_coin_reeler: 600, relation_double_eligible: true }, { caster: { member_id: 2, id } });
    expect(p.read('DoubleSum')).toEqual(['1,200', '(600×2)']);
    const told = overhear();
    await p.tap('DoubleBtn');
    expect([told().flatMap(({ jump_route }) => jump_route ?? []), p.toasts]).toEqual([routes, toasts]);
  });

  test('counts all catches, and scrolls through the first sixty, with a sign while there are more below', async () => {
    await settle({ fishes: Array(61).fill({ name: '鱼' }) });
    expect(inSight('MoreBelow')).not.toBeNull();
    const cards = p.node('Cards');
    const top = cards.y;
    const from = p.node('FishGrid').toWorld();
    // Four drags of 500 ask for 2000, more than the 1520 there is to scroll, so the list must stop
    // at its end.
    for (let i = 0; i < 4; i++) await p.game.drag(from, { x: from.x, y: from.y + 500 });
    expect([p.read('CatchTitle'), cards.children.length, cards.y - top]).toEqual([
      ['本局钓获（共61条）'],
      60,
      1520,
    ]);
    expect(inSight('MoreBelow')).toBeNull();
  });

  test('stays under the next press of a finger that was still reeling', async () => {
    await settle({});
    // The wait of 1.5 s gives a closing panel time to vanish, so one still in sight after the
    // first tap has truly ignored it.
    const tapBeside = () => p.game.tap(p.node('Mask'), 0, 790).then(() => p.game.play(1.5));
    await tapBeside();
    expect(inSight('PanelBg')).not.toBeNull();
    await tapBeside();
    expect(inSight('PanelBg')).toBeNull();
  });

  test.each([
    [1280, false],
    [1280, true],
    [1558, false],
    [1558, true],
  ])('%i high, it brings no button up under the finger that reels, promise: %s', async (height, nextRare) => {
    const { screen } = p.game;
    screen.resize(720, height);
    await learn({ phase: 'Reel', selfSeat: 2 }, 0.5);
    // Measured while reeling, before the settlement comes up, because this is where the finger
    // rests.
    const reel = p.node('ReelActionGroup').child('Btn')!.worldBounds();
    const pay = { fish_coin_reeler: 600, fish_silver_reeler: 8, relation_double_eligible: true };
    await settle({ reason: 'normal', ...pay }, { nextRare });
    expect(p.node('DoubleBtn').worldBounds().y).toBeGreaterThan(reel.y + reel.height);
    const close = p.node('CloseBtn').worldBounds();
    expect(close.y + close.height).toBeLessThan(screen.height);
  });

  test("leaves the host's controls alone until its result is known, and opens once for a game", async () => {
    // The phase alone, without a result, opens nothing.
    await learn({ phase: 'Settle', roundId: 'g1' }, 0.2);
    expect([inSight('PanelBg'), NativeUiGuard.visible]).toEqual([null, true]);
    await settle({});
    expect(NativeUiGuard.visible).toBe(false);
    await p.tap('CloseBtn');
    await learn({ phase: 'Ready' });
    // The same roundId again: a game whose settlement was closed doesn't get a second one, even
    // after another phase in between.
    await settle({});
    expect([inSight('PanelBg'), NativeUiGuard.visible]).toEqual([null, true]);
  });

  // The replay is for a seated player who closes the settlement himself, so each case breaks one
  // part of that.
  test.each<[string, number, () => unknown]>([
    ['a spectator closes it', 0, () => p.tap('CloseBtn')],
    ['the next countdown closes it', 2, () => learn({ phase: 'Countdown' })],
    ['the player leaves the room', 2, () => p.host.tell(gameEvent('qz_fishing_leave_room'))],
  ])('offers no rare replay when %s', async (_, selfSeat, close) => {
    await settle({ reason: 'normal' }, { nextRare: true, selfSeat });
    expect(p.read('RareFishBanner')).toEqual(['下局必中稀有鱼']);
    await close();
    // Long enough for the panel to close and for a replay popup, if one were coming, to appear.
    await p.game.play(1);
    expect([inSight('PanelBg'), inSight('再玩一局'), NativeUiGuard.visible]).toEqual([null, null, true]);
  });
});

test('a promised rare fish: the replay gets the player ready, and the teaser shows until the bite', async () => {
  await takePart(p, 'reeler');
  await p.tap('准备');
  await playUntil(p, 'cast');
  await wish(p, 'promise');
  await p.tap('CloseBtn');
  await p.tap('再玩一局');
  expect(App.instance.uiManager.isOpen('FishingRareReplayPopup')).toBe(false);
  // Listening starts after the replay is accepted, so only messages from the second game are
  // counted.
  const told = overhear();
  await playUntil(p, 'wait_hook');
  await p.game.play(0.2);
  expect([!!inSight('FishShadow'), teaserStates(told()).at(-1)]).toEqual([true, true]);
  await playUntil(p, 'reel');
  await p.game.play(0.2);
  expect([!!inSight('FishShadow'), teaserStates(told()).at(-1)]).toEqual([false, false]);
});

test('a teaser that is hidden while it loads never shows', async () => {
  const told = overhear();
  // The first toggle shows the teaser, the second hides it before it has loaded. The host is told
  // both, so it doesn't go on believing that a teaser is visible.
  FishingFishShadowHint.toggleMock();
  FishingFishShadowHint.toggleMock();
  await p.game.play(0.1);
  expect([inSight('FishShadow'), teaserStates(told())]).toEqual([null, [true, false]]);
});

test("the developer's buttons are absent inside the host; they preview screens, and a drag is no tap", async () => {
  expect(inSight('DebugCompressPanel')).toBeNull();
  PreviewButtons.show();
  expect(inSight('稀有SS')).toBeNull();
  await p.tap('Mock');
  const from = p.node('稀有SS').toWorld();
  // The drag starts on a button and goes much farther than the screen is wide. The panel must stop
  // at the left edge, and the button must not take the release for a tap.
  await p.game.drag(from, { x: from.x - 2000, y: from.y });
  expect([p.node('DebugCompressPanel').worldBounds().x, inSight('FishNameLabel')]).toEqual([0, null]);
  await p.tap('稀有SS');
  expect(p.read('FishNameLabel')).toEqual(['Mock 稀有SS']);
});
