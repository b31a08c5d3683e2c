import type { Phase } from '#apps/host/server/fishing/Match';
import { inSight } from '#apps/host/testing/inSight';
import { playTill } from '#apps/host/testing/playTill';
import { testSilentFiles } from '#apps/host/testing/silentFiles';
import type { Node } from '#engine/scene/Node';
import { Angler } from './Angler';
import { matchOn, playUntil, takePart, wish } from './atThePond';
import { profile } from './profile';

/** Two seconds, and what a push and a frame take. */
const SOON = 2.3;

/** What the reeler sees in each of the server's phases, up to the first fight. */
const PHASES: [Phase, string][] = [
  ['ready_wait', '准备'],
  ['countdown', 'CountdownCircle'],
  ['cast', 'CastGauge'],
  ['wait_hook', 'SpectatorGroup'],
  ['reel', 'ReelActionGroup'],
];

const isDrawn = (node: Node | null): boolean =>
  node !== null && !node.veiled && (!node.parent || isDrawn(node.parent));

testSilentFiles(profile, async (playing) => {
  const match = matchOn(playing.server);
  const angler = new Angler(playing.game);
  const expectSoon = (sign: string) =>
    playTill(playing, () => isDrawn(inSight(sign)), 0.1, SOON).catch(() => {
      throw new Error(`In "${match.phase}" there is still no ${sign}`);
    });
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
