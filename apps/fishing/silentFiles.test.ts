import type { Phase } from '#apps/host/server/fishing/Match';
import { isDrawn, playTillSoon, testSilentFiles } from '#apps/host/testing/silentFiles';
import { Angler } from './Angler';
import { matchOn, playUntil, takePart, wish } from './atThePond';
import { profile } from './profile';

/** What the reeler sees in each of the server's phases, up to the first fight. */
const PHASES: [Phase, string][] = [
  ['ready_wait', '准备'],
  ['countdown', 'CountdownCircle'],
  ['cast', 'CastGauge'],
  ['wait_hook', 'SpectatorGroup'],
  ['reel', 'ReelActionGroup'],
];

testSilentFiles(profile, async (playing) => {
  const match = matchOn(playing.server);
  const angler = new Angler(playing.game);
  const expectSoon = (sign: string) =>
    playTillSoon(
      playing,
      () => isDrawn(sign),
      () => `In "${match.phase}" there is still no ${sign}`,
    );
  await takePart(playing, 'reeler');
  for (const [phase, sign] of PHASES) {
    await playUntil(playing, phase);
    await expectSoon(sign);
    if (phase === 'ready_wait') await angler.act();
  }
  match.game!.round.fight!.hp = 1;
  while (match.phase === 'reel') await angler.act();
  await expectSoon('FishNameLabel');
  await playUntil(playing, 'reel');
  await wish(playing, 'escape');
  await expectSoon('FishingEscapeOverlay');
  await wish(playing, 'end');
  await expectSoon('CatchTitle');
});
