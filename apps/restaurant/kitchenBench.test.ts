import { describe, expect, test, vi } from 'vitest';
import { Network } from '#apps/host/testing/Network';
import { PushLine } from '#apps/host/testing/PushLine';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { findShown } from '#engine/testing/shown';
import { tweens } from '#engine/tween/tweens';
import { Skeleton } from '#engine/view/Skeleton';
import { Speaker } from '#framework/room/sound/Speaker';
import { formatMoney } from '#games/restaurant/cook/CookStationState';
import { currentCookStation, openCookStationPopup } from '#games/restaurant/cook/openCookStationPopup';
import { cookOn, orderOn, skipWelcome, startCooking, wish } from './inTheKitchen';
import { profile } from './profile';

/** The bench in the whole game, screen against server. */

const playing = playEachTest(profile, { before: skipWelcome });

async function openStation(): Promise<void> {
  void openCookStationPopup({ hasOrder: true });
  await playing.game.play(1);
}

const wares = () => [...cookOn(playing).bag].filter(([id]) => id !== orderOn(playing)?.fish.id);

describe.each([
  { first: 'the push', answerAfter: 2, pushesAfter: [0] },
  { first: 'the answer', answerAfter: 0, pushesAfter: [5] },
  { first: 'one of two pushes', answerAfter: 1, pushesAfter: [0, 5] },
])('when $first comes first', ({ answerAfter, pushesAfter }) => {
  test.each([
    { tool: 'Plates', path: '/cooking/plate', share: 0.1, again: '本单已添加过盘子' },
    { tool: 'Seasoning', path: '/cooking/seasoning', share: 0, again: '本单已添加过调料' },
    { tool: 'RareFish', path: '/cooking/fish', share: 1, again: null },
  ])(
    '$tool leave the stock once and count once, even on a double tap',
    async ({ tool, path, share, again }) => {
      const { amount } = await startCooking(playing);
      await openStation();
      const stock = new Map(wares());
      const network = new Network();
      network.plan(path, { back: answerAfter });
      new PushLine(playing.host).delaysOf = () => pushesAfter;

      await playing.tap(tool);
      const { x, y } = playing.node('BtnAdd').toWorld();
      for (let i = 0; i < 2; i++) await playing.game.drag({ x, y }, { x, y });
      const shown = new Set<string | undefined>();
      for (let i = 0; i < 40; i++) {
        await playing.game.play(0.2);
        shown.add(playing.read('EarnValue')[0]);
      }

      const total = amount + amount * share;
      expect(
        wares()
          .map(([id, count]) => stock.get(id)! - count)
          .filter(Boolean),
      ).toEqual([1]);
      expect([network.timesSent(path), orderOn(playing)?.amount]).toEqual([1, total]);
      shown.delete(formatMoney(amount));
      expect([...shown]).toEqual(share ? [formatMoney(total)] : []);
      expect(playing.read('EarnValue')).toEqual([formatMoney(total)]);

      await playing.tap(tool);
      if (again)
        expect([playing.toasts.at(-1), currentCookStation()?.bench.view?.activeOverlayKind]).toEqual([
          again,
          null,
        ]);
      else expect(playing.read('StockLab')).toEqual([`库存：${stock.get(21)! - 1}`]);
    },
  );
});

test('the float badge gives way to an open overlay, until the overlay or the station closes', async () => {
  await startCooking(playing);
  await openStation();
  const isBadgeShown = () => findShown(playing.game.root, 'StatusBadge') !== null;
  const seen = [isBadgeShown()];
  // The overlay's own close button comes first in the tree.
  for (const name of ['Plates', 'BtnClose', 'RareFish']) {
    await playing.tap(name);
    seen.push(isBadgeShown());
  }
  currentCookStation()?.closeSelf();
  await playing.game.play(1);
  expect([...seen, isBadgeShown()]).toEqual([true, false, true, false, true]);
});

/** The sounds that were started, and of the loops among them those that still play. */
function listen() {
  const heard = { started: 0, loops: new Set<object>() };
  const { play } = Speaker.prototype;
  vi.spyOn(Speaker.prototype, 'play').mockImplementation(function (this: Speaker, clip, options) {
    const voice = play.call(this, clip, options);
    if (options.audioType !== 'sfx') return voice;
    heard.started++;
    if (options.loop) heard.loops.add(voice);
    const stop = voice.stop.bind(voice);
    return Object.assign(voice, { stop: () => heard.loops.delete(voice) && stop() });
  });
  return heard;
}

const benchFigures = () =>
  [...playing.game.root.walk()]
    .filter(
      (node) =>
        /spine\/cook\//.test(node.getComponent(Skeleton)?.path ?? '') || node.name === 'RareFishFlyer',
    )
    .map(({ name }) => name);

const EFFECTS = [
  { taps: ['Spatula'], shows: 'FlipTipSpine' },
  { taps: ['Oil'], shows: 'OilOpSpine' },
  { taps: ['Plates', 'BtnAdd'], shows: 'PlateSpine' },
  { taps: ['Seasoning', 'BtnAdd'], shows: 'SeasonSpine' },
  { taps: ['RareFish', 'BtnAdd'], shows: 'RareFishFlyer' },
];

async function start({ taps, shows }: (typeof EFFECTS)[number]): Promise<void> {
  for (const name of taps) {
    const { x, y } = playing.node(name).toWorld();
    await playing.game.drag({ x, y }, { x, y });
    await playing.game.play(0.1);
  }
  expect(benchFigures()).toEqual(expect.arrayContaining(['Loop', shows]));
}

const ENDS = {
  closing: () => playing.tap('BtnClose', 0),
  finishing: () => wish(playing, 'finish', { who: 'me' }),
};

describe.each([1, 2, 3, 4, 5])('in the pot of type %i', (cookType) => {
  describe.each(Object.entries(ENDS))('%s', (_, end) => {
    test.each(EFFECTS)('during $shows leaves no loop, sound or node', async (effect) => {
      const heard = listen();
      await startCooking(playing, playing.player, cookType);
      await openStation();
      await start(effect);
      expect(heard.loops.size).toBeGreaterThan(0);
      const nodes = new Set<object>(currentCookStation()!.bench.view!.node.walk());

      await end();
      await playing.game.play(0.4);
      const { started } = heard;
      await playing.game.play(2);
      expect([benchFigures(), heard.loops.size, heard.started]).toEqual([[], 0, started]);
      expect([...tweens].filter(({ target }) => nodes.has(target))).toEqual([]);
      expect(console.error).not.toHaveBeenCalled();
    });
  });
});
