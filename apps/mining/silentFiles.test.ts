/*
 * Plays a mining match from the seat to the settlement, and at each stage waits for both the step
 * that the client has reached and a node that the player needs there. The phase comes from the
 * server by playUntil, and the screen then has to follow soon. A second test compares the files in
 * use before and after the way from countdown to mining.
 */
import { expect, onTestFinished, test } from 'vitest';
import { startPlaying } from '#apps/host/testing/playEachTest';
import { playTill } from '#apps/host/testing/playTill';
import { isDrawn, playTillSoon, SilentFiles, testSilentFiles } from '#apps/host/testing/silentFiles';
import { matchOn, Phase, playUntil, wish } from './inTheMine';
import { Miner } from './Miner';
import { profile } from './profile';

/** What the player needs in each of the server's phases. */
const PHASES = [
  [Phase.Countdown, 'countdown', 'CountdownOverlay'],
  [Phase.Stacking, 'stack', 'PlaceButton'],
  [Phase.StackResult, 'stackResult', 'ScoreValue'],
  [Phase.Mining, 'mining', 'Miner_L'],
] as const;

testSilentFiles(profile, async (playing) => {
  const miner = new Miner(playing);
  // The step is awaited first, so a failure tells whether the stage never came or came without its
  // sign.
  const expectSoon = async (step: string, sign: string) => {
    await playTillSoon(
      playing,
      () => miner.step === step,
      () => `The screen is still at "${miner.step}", not at "${step}"`,
    );
    await playTillSoon(
      playing,
      () => isDrawn(sign),
      () => `At "${step}" there is still no ${sign}`,
    );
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
  // Asking to leave must bring up the exit choice while the step stays at mining; CancelBtn then
  // lets the match run to its end.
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
  // This copy is the mark to compare with, since files.used goes on growing. Anything in it later
  // but not here was first used after the countdown.
  const decoded = new Set(files.used);
  await miner.waitFor('mining');
  await playing.game.play(1);
  const late = [...files.used].filter((file) => !decoded.has(file));
  expect(late.filter((file) => /webp$|atlas$/.test(file))).toEqual([]);
});
