import { expect, test } from 'vitest';
import { inSight } from '#apps/host/testing/inSight';
import { Network, OFFLINE } from '#apps/host/testing/Network';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { undrawn } from '#apps/host/testing/undrawn';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { shownIn } from '#engine/testing/shown';
import { Skeleton } from '#engine/view/Skeleton';
import { EWebGameState } from '#framework/bridge/messages';
import { GFM } from '#framework/core/GFM';
import { dataCenter } from '#games/fishing/models';
import { playUntil, takePart, wish } from './atThePond';
import { profile } from './profile';

const NONE = /^$/;
/** Which of the game's files are silent for now. */
let silent: RegExp;

const p = playEachTest(profile, {
  loader: {
    ...nodeLoader,
    async copy(address) {
      while (GFM.gameState === EWebGameState.GAMELAUNCH && silent.test(address))
        await new Promise((resolve) => setTimeout(resolve, 100));
      return { address, free() {} };
    },
  },
  before: () => {
    silent = /./;
  },
});

/** The line to the files is cut right at the launch. */
test('the ready button and the top bar stand there without files, and are drawn when these come back', async () => {
  await takePart(p, 'reeler');
  await p.game.play(7);
  expect([inSight('准备'), inSight('FishingTopBar')]).not.toContain(null);
  expect(undrawn()).not.toEqual([]);
  silent = NONE;
  await p.game.play(16);
  expect(undrawn()).toEqual([]);
});

test('a fish escapes in full view, though the line has just been cut', async () => {
  silent = NONE;
  await takePart(p, 'spectator');
  await playUntil(p, 'reel');
  silent = /./;
  await wish(p, 'escape');
  await p.game.play(0.5);
  const figure = inSight('FishingEscapeOverlay')?.child('Spine')?.getComponent(Skeleton);
  expect(figure?.state?.tracks[0]?.animation?.name).toBe('fishRun');
});

const FISH = { phase: 'FishResult', fishCoinReward: 5 };

test.each([
  ['countdown', { phase: 'Countdown' }, 'CountdownCircle', 5],
  ['escape', { ...FISH, lastResult: 'escape' }, 'FishingEscapeOverlay', 2],
  ['catch', { ...FISH, lastResult: 'catch' }, 'FishingFishResult', 3],
])('the %s goes on without its figure, which never comes too late', async (_, news, sign, seconds) => {
  silent = /\.(json|atlas)$/;
  await p.game.play(1);
  new Network().usually = () => OFFLINE;
  dataCenter().fishing.patch(news);
  await p.game.play(1.8);
  expect(inSight(sign)).not.toBeNull();
  await p.game.play(0.7);
  silent = NONE;
  await p.game.play(0.3);
  const figures = shownIn(p.game.root).map((node) => node.getComponent(Skeleton)?.path);
  // The pond's own is welcome at any time.
  expect(figures.filter(Boolean)).toEqual(['fishing/spine/pond_fx/xihu']);
  await p.game.play(seconds - 2.5);
  expect(inSight(sign)).toBeNull();
});
