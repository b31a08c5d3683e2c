import { beforeEach, describe, expect, test, vi } from 'vitest';
import { inSight } from '#apps/host/testing/inSight';
import { Network } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { Skeleton } from '#engine/view/Skeleton';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { App } from '#framework/core/App';
import { listOf, recordOf, textOf } from '#framework/core/helpers/record';
import { CircleProgressBar } from '#framework/ui/kit/CircleProgressBar';
import { UILayer } from '#framework/ui/UILayer';
import { FISHING_PULL_TIP_EVENT } from '#games/fishing/core/FishingModel';
import type { FishingFloatHit } from '#games/fishing/core/FishingTypes';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { FishingSfxService } from '#games/fishing/core/sound/FishingSfxService';
import { FishingTimingBar } from '#games/fishing/screens/hud/gauge/FishingTimingBar';
import { HitBanner } from '#games/fishing/screens/marquee/HitBanner';
import { Angler } from './Angler';
import { matchOn, type Part, playUntil, takePart, wish } from './atThePond';
import { profile } from './profile';

const FRAME = 1 / 60;
const TURN_TIP = 2.6;

const playing = playEachTest(profile);
const play = (seconds: number) => playing.game.play(seconds);
const session = () => FishingSessionService.instance;
const model = () => session().sm.model;
const bar = () => playing.node('CastGauge').getComponent(FishingTimingBar)!;
const reelButton = () => playing.game.root.find('ReelActionGroup')?.child('Btn')?.getComponent(Skeleton);
/** How full the ring around the held button is. */
const ring = () => inSight('HoldRing')?.getComponent(CircleProgressBar)?.getProgress();
const hits = () => matchOn(playing.server).game?.round.fight?.hits;

/** Sounds that were played once, and loops that still run. */
let sounds: string[];
beforeEach(() => {
  sounds = [];
  vi.spyOn(FishingSfxService.instance, 'play').mockImplementation((name) => void sounds.push(name));
  vi.spyOn(FishingSfxService.instance, 'stop').mockImplementation((name) => {
    sounds = sounds.filter((other) => other !== name);
  });
});

async function begin(part: Part, phase: 'cast' | 'reel' | 'fish_result'): Promise<void> {
  await takePart(playing, part);
  if (part !== 'spectator') await playing.tap('准备');
  await playUntil(playing, phase);
  await play(0.1);
}

async function hold(seconds: number, finger = 0, group = 'ReelActionGroup'): Promise<void> {
  const { x, y } = playing.node(group).toWorld();
  playing.game.input.press(finger, x, y);
  await play(seconds);
}

/** Far from any button. */
async function lift(finger = 0): Promise<void> {
  playing.game.input.release(finger, 5, 5);
  await play(FRAME);
}

function expectNothingPressed(): void {
  expect(sounds).not.toContain('ui_button_hold');
  expect(reelButton()?.animation).not.toBe('push');
  expect(inSight('HoldRing')).toBeNull();
}

describe('the reeler', () => {
  beforeEach(() => begin('reeler', 'reel'));

  test('sends nothing with a short press, and is still asked to pull', async () => {
    await hold(0.45);
    expect([reelButton()?.animation, sounds.at(-1)]).toEqual(['push', 'ui_button_hold']);
    expect(ring()).toBeCloseTo(0.9, 1);
    await lift();
    await play(1);
    expectNothingPressed();
    expect([hits(), model().reelPressing, bar().swinging]).toEqual([0, false, true]);
    expect(playing.read('FishingReelPullTip')).toEqual(['拉!']);
  });

  test.each(['release', 'cancel'] as const)('stops the marker with a %s off the button', async (end) => {
    const sent = vi.spyOn(session(), 'doReel');
    const pullTip = vi.fn();
    sounds = [];
    model().on(FISHING_PULL_TIP_EVENT, pullTip);
    await hold(0.55);
    expect([inSight('FishingReelPullTip'), pullTip.mock.calls, ring()]).toEqual([null, [[false]], 1]);
    const { position } = bar();
    playing.game.input[end](0, 5, 5);
    await play(0.15);
    expect([sent.mock.calls, bar().position, reelButton()?.color]).toEqual([
      [[position]],
      position,
      '#a0a0a0',
    ]);
    await play(0.1);
    expect([hits(), bar().swinging, reelButton()?.color]).toEqual([1, true, '#ffffff']);
    expect(sounds.filter((name) => name.startsWith('tip_'))).toHaveLength(1);
    expectNothingPressed();
  });

  test('is not disturbed by a second finger', async () => {
    await hold(0.3);
    await hold(0.3, 1);
    await lift(1);
    expect([hits(), reelButton()?.animation]).toEqual([0, 'push']);
    await lift();
    await play(0.1);
    expect(hits()).toBe(1);
  });

  test.each([
    [0.6, 1],
    [0.75, 2],
  ])('who presses during the freeze and holds for %d s has made %d hits', async (seconds, count) => {
    await hold(0.6);
    await lift();
    await hold(0.1);
    expectNothingPressed();
    await play(seconds - 0.1);
    await lift();
    await play(0.1);
    expect(hits()).toBe(count);
  });

  describe.each([0.2, 0.7])('who has held the reel for %d s', (seconds) => {
    test.each<[string, () => unknown]>([
      ['the fish escapes', () => wish(playing, 'escape')],
      ['the match ends', () => wish(playing, 'end')],
      ['the fish is landed', () => model().patch({ hp: 0 })],
      ['the seat is lost', () => model().patch({ selfSeat: 0, reelPressing: false })],
      ['the room is left', () => session().leaveLiveRoom()],
    ])('leaves nothing pressed when %s', async (_, happen) => {
      const [armed, sent] = [vi.spyOn(session(), 'beginReelGesture'), vi.spyOn(session(), 'doReel')];
      await hold(seconds);
      armed.mockClear();
      await happen();
      await play(1);
      expectNothingPressed();
      await lift();
      expect([armed.mock.calls, sent.mock.calls, inSight('FishingReelPullTip')]).toEqual([[], [], null]);
    });

    test('and goes on holding it until the next bite has to press anew', async () => {
      await hold(seconds);
      await wish(playing, 'escape');
      await playUntil(playing, 'reel');
      await play(1);
      expectNothingPressed();
      expect([model().reelPressing, playing.read('FishingReelPullTip')]).toEqual([false, ['拉!']]);
      await lift();
      await play(0.1);
      expect(hits()).toBe(0);
      await hold(0.6, 1);
      await lift(1);
      await play(0.1);
      expect(hits()).toBe(1);
    });
  });
});

test('the caster casts with a tap, not by sliding off, and gets the grade once', async () => {
  await begin('caster', 'cast');
  expect(playing.read('FishingTurnTip')).toEqual(
    expect.arrayContaining([playing.player.nickname, '开始抛竿']),
  );
  await hold(0.1, 0, 'CastActionGroup');
  await lift();
  await play(0.5);
  expect([model().phase, bar().swinging]).toEqual(['Cast', true]);
  await new Angler(playing.game).act();
  model().patch({});
  expect([playing.read('RatingTip'), bar().swinging]).toEqual([['完美'], false]);
  await play(1);
  expect(sounds.filter((name) => name.startsWith('tip_'))).toEqual(['tip_perfect']);
  expect(inSight('CastGauge')).toBeNull();
  expect(playing.read('StatusBar')[0]).toMatch(/^等待鱼儿上钩 {2}剩余 \d s$/);
});

test('a double tap casts once, and who hears nothing of their cast can cast again', async () => {
  const network = new Network();
  network.usually = () => ({ there: 0.1, back: 0.1 });
  await begin('caster', 'cast');
  network.plan('/cast', { there: 60 });
  await playing.doubleTap('CastActionGroup');
  expect([network.timesSent('cast_gesture'), network.timesSent('/cast')]).toEqual([1, 1]);
  await play(1);
  await playing.doubleTap('CastActionGroup');
  expect([matchOn(playing.server).phase, network.timesSent('/cast'), playing.toasts]).toEqual([
    'wait_hook',
    2,
    [],
  ]);
});

test.each([
  ['reeler', 'cast', 'CastActionGroup', ['目前轮到对方抛竿']],
  ['caster', 'reel', 'ReelActionGroup', ['目前轮到对方拉竿']],
  ['spectator', 'cast', 'CastActionGroup', []],
  ['spectator', 'reel', 'ReelActionGroup', []],
] as const)("the %s can't %s", async (part, phase, group, toasts) => {
  await begin(part, phase);
  const calls = [vi.spyOn(session(), 'doCast'), vi.spyOn(session(), 'beginReelGesture')];
  await hold(0.6, 0, group);
  await playing.tap(group, 0.1);
  expect([...new Set(playing.toasts)]).toEqual(toasts);
  for (const call of calls) expect(call).not.toHaveBeenCalled();
});

test("a spectator's button and marker follow the reeler", async () => {
  await begin('spectator', 'reel');
  let barPosBp = 0;
  playing.server.listen(playing.player.uid, ({ data }) => {
    barPosBp = Number(recordOf(data, 'payload').bar_pos_bp ?? barPosBp);
  });
  const animations = new Set<string | undefined>();
  for (; !hits(); await play(0.05)) animations.add(reelButton()?.animation);
  expect([...animations, reelButton()?.animation]).toEqual(['idle', 'push', 'idle']);
  expect([bar().position, bar().swinging]).toEqual([barPosBp / 10_000, false]);
  expect(playing.read('RatingTip')).toHaveLength(1);
});

test('status and legend follow the turn tip; names are no markup, and the host has no legend', async () => {
  await begin('reeler', 'reel');
  expect([inSight('StatusBar'), inSight('RatingLegend')]).toEqual([null, null]);
  await play(TURN_TIP);
  model().patch({ hostId: '0' });
  expect(playing.read('StatusBar')[0]).toMatch(/^剩余 \d+ s$/);
  expect(playing.read('RatingLegend')).toEqual(['完美拉杆', '优秀拉杆', '普通拉杆', '失误拉杆']);
  model().patch({ phaseEndAt: 0 });
  expect(inSight('StatusBar')).toBeNull();
  model().patch({ selfSeat: 0, hostId: ApiConfig.memberId, reeler: { nickname: '<b>&lt;</b>' } });
  expect([playing.read('StatusBar'), inSight('RatingLegend')]).toEqual([['<b>&lt;</b> 正在拉杆'], null]);
});

test.each([
  [3200, 5000, '3200 / 5000', 464 * 0.64],
  [7000, 5000, '5000 / 5000', 464],
  [1.9, 100.7, '1 / 100', 24],
])('%d of %d hit points read "%s"', async (hp, hpMax, text, width) => {
  await begin('reeler', 'reel');
  model().patch({ hp, hpMax });
  expect([playing.read('HpBar'), playing.node('Fill').width]).toEqual([[text], 464]);
  await play(0.6);
  expect(playing.node('Fill').width).toBeCloseTo(width);
});

describe('the marquee', () => {
  const banners = () =>
    App.instance.uiManager
      .getLayerRoot(UILayer.Dialog)
      .children.filter((node) => node.getComponent(HitBanner));
  const emit = (floatText: string, more: Partial<FishingFloatHit> = {}) =>
    model().emitHit({ source: 'reel', color: 'red', floatText, damage: 0, nick: '', ...more });

  test.each<Part>(['caster', 'reeler', 'spectator'])(
    'shows the %s each line of two rounds once',
    async (part) => {
      const told: string[] = [];
      playing.server.listen(playing.player.uid, ({ data }) => {
        told.push(...listOf(recordOf(data, 'payload'), 'floats').map((float) => textOf(float, 'text')));
      });
      const shown = vi.spyOn(HitBanner.prototype, 'prepare');
      await begin(part, 'cast');
      const angler = new Angler(playing.game);
      while (matchOn(playing.server).game!.catches.length < 2) await angler.act();
      await play(3);
      expect(told.length).toBeGreaterThan(10);
      expect(shown.mock.calls.map(([hit]) => hit.floatText)).toEqual(told);
    },
  );

  test('keeps the newest six of a flood, in three rows and one after the other', async () => {
    await begin('caster', 'cast');
    const shown = vi.spyOn(HitBanner.prototype, 'prepare');
    const flown = vi.spyOn(HitBanner.prototype, 'fly');
    for (let i = 0; i < 10; i++) emit(`${i}`);
    for (const count of [1, 2, 3, 3]) {
      await play(0.14);
      expect(banners()).toHaveLength(count);
    }
    await play(5);
    expect(shown.mock.calls.map(([hit]) => hit.floatText).join('')).toBe('0456789');
    expect(flown.mock.calls.slice(0, 4).flat()).toEqual([0.25, -167, 0.25, -255, 0.25, -343, 0.25, -167]);
    expect(banners()).toEqual([]);
  });

  test.each([
    [-30, ['d_minus', 'd_3', 'd_0']],
    [12.9, ['d_plus', 'd_1', 'd_2']],
    [0, []],
  ])('spells a damage of %d inside a banner that stays for two seconds', async (damage, glyphs) => {
    await begin('caster', 'cast');
    emit('很长'.repeat(20), { damage });
    await play(1.9);
    const digits = playing.node('AttackDigits');
    expect(digits.children.map(({ name }) => name)).toEqual(glyphs);
    expect(digits.x + digits.width).toBeLessThan(140);
    await play(0.2);
    expect(banners()).toEqual([]);
  });

  test('never covers the catch card', async () => {
    await begin('spectator', 'fish_result');
    await play(0.3);
    emit('完美');
    await play(0.3);
    expect(banners()[0]!.siblingIndex).toBeLessThan(playing.node('FishingFishResult').siblingIndex);
  });

  test('ends with the match', async () => {
    await begin('caster', 'cast');
    for (let i = 0; i < 5; i++) emit('完美');
    await wish(playing, 'end');
    await play(0.3);
    expect(banners()).toEqual([]);
  });
});

test("the developer's panel reels on a release but not after a cancel, and sums a match up", async () => {
  await begin('reeler', 'reel');
  void App.instance.uiManager.open('FishingPlayPanel');
  await play(0.1);
  await hold(0.1, 0, 'Hold');
  playing.game.input.cancel(0);
  await lift();
  await play(0.1);
  expect(hits()).toBe(0);
  await playing.tap('Hold');
  expect(hits()).toBe(1);
  model().patch({ phase: 'Settle', roundFishCoin: 880, catchList: [{}, {}, {}] });
  expect(playing.read('Panel')[0]).toBe('结算 · 鱼币 880 · 3条');
});
