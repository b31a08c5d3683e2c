import { expect, onTestFinished, test } from 'vitest';
import { inSight } from '#apps/host/testing/inSight';
import { startPlaying } from '#apps/host/testing/playEachTest';
import { playTill } from '#apps/host/testing/playTill';
import { SilentFiles, testSilentFiles } from '#apps/host/testing/silentFiles';
import type { Node } from '#engine/scene/Node';
import { matchOn, Phase, playUntil, wish } from './inTheMine';
import { Miner } from './Miner';
import { profile } from './profile';

/** Two seconds, and what a push and a frame take. */
const SOON = 2.3;

/** What the player needs in each of the server's phases. */
const PHASES = [
  [Phase.Countdown, 'countdown', 'CountdownOverlay'],
  [Phase.Stacking, 'stack', 'PlaceButton'],
  [Phase.StackResult, 'stackResult', 'ScoreValue'],
  [Phase.Mining, 'mining', 'Miner_L'],
] as const;

const isDrawn = (node: Node | null): boolean =>
  node !== null && !node.veiled && (!node.parent || isDrawn(node.parent));

testSilentFiles(profile, async (playing) => {
  const miner = new Miner(playing);
  const expectSoon = async (step: string, sign: string) => {
    await playTill(playing, () => miner.step === step, 0.1, SOON).catch(() => {
      throw new Error(`The screen is still at "${miner.step}", not at "${step}"`);
    });
    await playTill(playing, () => isDrawn(inSight(sign)), 0.1, SOON).catch(() => {
      throw new Error(`At "${step}" there is still no ${sign}`);
    });
  };
  await wish(playing, 'round', { seconds: 5 });
  await miner.sitDown();
  await miner.getReady();
  await expectSoon('choosing', 'HigherButton');
  await playing.tap('HigherButton', 0.1);
  for (const [phase, step, sign] of PHASES) {
    await playUntil(playing, phase);
    await expectSoon(step, sign);
  }
  playing.host.room.askToLeave();
  await expectSoon('mining', 'ExitBtn');
  await playing.tap('CancelBtn', 0.5);
  await playTill(playing, () => matchOn(playing).session?.mining?.isOver);
  await expectSoon('settle', 'CasterCard');
});

test('the stages find their looks decoded', async () => {
  const files = new SilentFiles([]);
  const playing = await startPlaying(profile, { loader: files.loader });
  onTestFinished(playing.end);
  const miner = new Miner(playing);
  await miner.reach('countdown');
  await playing.game.play(1);
  const decoded = new Set(files.used);
  await miner.waitFor('mining');
  await playing.game.play(1);
  const late = [...files.used].filter((file) => !decoded.has(file));
  expect(late.filter((file) => /webp$|atlas$/.test(file))).toEqual([]);
});
