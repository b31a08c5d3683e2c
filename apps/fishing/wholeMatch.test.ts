import { beforeEach, describe, expect, test } from 'vitest';
import { gameEvent } from '#apps/host/bridge/messages';
import type { Match, Phase } from '#apps/host/server/fishing/Match';
import { seededRandom } from '#apps/host/server/random';
import { Network, OFFLINE } from '#apps/host/testing/Network';
import { PushLine } from '#apps/host/testing/PushLine';
import { playEachTest } from '#apps/host/testing/playEachTest';
import type { Node } from '#engine/scene/Node';
import { textsIn } from '#engine/testing/shown';
import { App } from '#framework/core/App';
import { grouped } from '#framework/core/helpers/format';
import { type Fields, isRecord, listOf, recordOf, textOf } from '#framework/core/helpers/record';
import { UILayer } from '#framework/ui/UILayer';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase, phaseFromServer } from '#games/fishing/core/FishingPhase';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { Angler } from './Angler';
import { matchOn, type Part, takePart, wish } from './atThePond';
import { profile } from './profile';

const PARTS: Part[] = ['caster', 'reeler', 'spectator'];
const PHASES: Phase[] = ['ready_wait', 'countdown', 'cast', 'wait_hook', 'reel', 'fish_result', 'ended'];
const LONGEST_WAIT = 200;

const playing = playEachTest(profile);
let match: Match;
let model: FishingModel;
let angler: Angler;
let network: Network;
let line: PushLine;
/** Marquee lines and fishes' ends, as the server told them and as the game showed them. */
let told: { lines: string[]; results: string[] };
let shown: typeof told;

beforeEach(() => {
  match = matchOn(playing.server);
  ({ model } = FishingSessionService.instance.sm);
  angler = new Angler(playing.game);
  network = new Network();
  line = new PushLine(playing.host);
  told = { lines: [], results: [] };
  shown = { lines: [], results: [] };

  numberTheLines();
  playing.server.listen(playing.player.uid, ({ data }) => {
    const payload = recordOf(data, 'payload');
    const round = `${textOf(data, 'game_id')} ${textOf(data, 'round_no')}`;
    for (const float of listOf(payload, 'floats')) told.lines.push(textOf(float, 'text'));
    if (payload.result) told.results.push(`${round} ${payload.result} ${payload.fish_name}`);
  });
  const round = () => `${model.roundId} ${model.roundNo}`;
  const dialogs = App.instance.uiManager.getLayerRoot(UILayer.Dialog);
  const seen = new WeakSet<Node>();
  playing.game.on('after-update', () => {
    for (const node of dialogs.children.filter((child) => !seen.has(child))) {
      const isBanner = node.name === 'FishingHitMarquee';
      // A banner counts once all of it has flown in.
      if (isBanner && (node.opacity === 0 || node.x > (playing.game.screen.width - node.width) / 2)) continue;
      seen.add(node);
      if (isBanner) shown.lines.push(...textsIn(node.child('Text')!));
      if (node.name === 'FishingFishResult')
        shown.results.push(`${round()} catch ${playing.read('FishNameLabel')}`);
      if (node.name === 'FishingEscapeOverlay') shown.results.push(`${round()} escape ${model.fishName}`);
    }
  });
});

/** Many marquee lines read alike. A number behind each keeps one shown twice from passing for one that was lost. */
function numberTheLines(): void {
  const { server } = playing;
  const push = server.push.bind(server);
  const numbered = new Set<Fields>();
  server.push = (person, record, game) => {
    for (const float of listOf(recordOf(recordOf(record, 'data'), 'payload'), 'floats').filter(isRecord)) {
      if (!numbered.has(float)) float.text = `${float.text}${numbered.add(float).size}`;
    }
    push(person, record, game);
  };
}

async function playUntil(isDone: () => unknown, check?: () => void): Promise<void> {
  for (const end = playing.game.time + LONGEST_WAIT; !isDone(); check?.()) {
    if (playing.game.time > end) throw new Error(`Stuck in "${match.phase}", showing ${model.phase}`);
    await angler.act();
  }
}

const catches = () => match.game?.catches.map(({ fish }) => fish) ?? [];
const coins = () => catches().reduce((sum, { coin }) => sum + coin, 0);

function expectPresentState(): void {
  const fight = ['reel', 'fish_result'].includes(match.phase) ? match.game?.round.fight : undefined;
  expect(model).toMatchObject({
    phase: phaseFromServer(match.phase),
    ready2: match.ready.reeler,
    ready3: match.ready.caster,
    nextRare: match.nextRare,
    currentFishCoin: coins(),
    ...(fight && { fishName: fight.fish.name }),
  });
  expect(playing.read('HpBar')).toEqual(fight?.hp ? [`${fight.hp} / ${fight.fish.hp}`] : []);
}

function expectSettlement(): void {
  // The player and the partner are a couple, so what they caught together counts twice.
  const paid = coins() * (model.isPlayerSeat ? 2 : 1);
  expect([model.phase, model.selfFishCoin, model.currentFishCoin]).toEqual(['Settle', paid, coins()]);
  expect(playing.read('CatchTitle')).toEqual([`本局钓获（共${catches().length}条）`]);
  expect(playing.read('CoinBlock').at(-1)).toBe(grouped(paid));
  expect(model.ended?.fishes).toMatchObject(
    catches().map(({ name, coin, level }) => ({ fishName: name, fishCoin: coin, rareLevel: level })),
  );
}

/** A catch, an escape and another catch; the clock is then put forward to the game's last second. */
async function playGame(check?: () => void): Promise<void> {
  await playUntil(() => match.phase === 'countdown', check);
  await playUntil(() => match.phase === 'cast' && catches().length === 1, check);
  angler.reels = false;
  await playUntil(() => match.phase === 'reel', check);
  await wish(playing, 'escape');
  angler.reels = true;
  await playUntil(() => catches().length === 2, check);
  match.game!.endsAt = playing.server.now();
  await playUntil(() => match.phase === 'ended', check);
  await playing.game.play(3);
  expectSettlement();
}

/** What was shown more often than it was told. */
function surplus(kind: keyof typeof told): string[] {
  const left = [...told[kind]];
  return shown[kind].filter((item) => !left.includes(item) || !left.splice(left.indexOf(item), 1));
}

describe.each(PARTS)('the %s', (part) => {
  beforeEach(() => takePart(playing, part));

  test('goes through two games, the second with a rare fish, in step with the server', async () => {
    await playGame(expectPresentState);
    await wish(playing, 'promise');
    await playGame(expectPresentState);
    expect(catches()[0]?.level).not.toBe('');
    expect(shown).toEqual(told);
    expect([told.results.length, playing.toasts]).toEqual([6, []]);
  });

  test.each([2, 4, 6])('never goes back to an older state when the room takes %d s to tell', async (back) => {
    const expectNewest = () =>
      expect([model.phase, model.ready2, model.ready3]).toEqual([
        phaseFromServer(match.phase),
        match.ready.reeler,
        match.ready.caster,
      ]);
    network.usually = (path) => (path.endsWith('room_state') ? { back } : {});
    await playUntil(() => match.phase === 'fish_result', expectNewest);
    await wish(playing, 'end');
    await playing.game.play(1);
    // A spectator's players go on by themselves.
    for (let seconds = 0; seconds < 12 && ['ended', 'ready_wait'].includes(match.phase); seconds++) {
      expectNewest();
      expect(playing.read('CatchTitle')).toEqual([`本局钓获（共${catches().length}条）`]);
      await playing.game.play(1);
    }
    await playUntil(() => match.phase === 'reel', expectNewest);
  });

  test.each([1, 2, 3])(
    'sees everything once when pushes come late, doubled and out of order (%d)',
    async (seed) => {
      const random = seededRandom(seed);
      line.delaysOf = () => Array.from({ length: random() < 0.3 ? 2 : 1 }, () => 2.5 * random());
      await playGame();
      await playGame();
      expect(shown.results).toEqual(told.results);
      expect([...shown.lines].sort()).toEqual([...told.lines].sort());
    },
  );

  test.each([
    ['answers overtake their pushes', [0.8]],
    ['each push comes again behind later ones', [0.3, 2.5]],
  ])('sees everything once when %s', async (_, delays) => {
    line.delaysOf = () => delays;
    await playGame();
    expect(shown).toEqual(told);
  });

  test.each(PHASES)('is in step again after the line was cut for ten seconds in "%s"', async (phase) => {
    await playUntil(() => match.phase === phase || (phase === 'ended' && match.phase === 'fish_result'));
    network.usually = () => OFFLINE;
    line.delaysOf = () => [];
    if (phase === 'ended') await wish(playing, 'end');
    const backAt = playing.game.time + 10;
    await playUntil(() => playing.game.time > backAt);
    network.usually = () => ({});
    line.delaysOf = () => [0];

    const caught = told.results.length;
    await playUntil(() => told.results.length > caught && match.phase === 'cast');
    expectPresentState();
    await wish(playing, 'end');
    expectSettlement();
    expect([surplus('lines'), surplus('results')]).toEqual([[], []]);
  });
});

test.each([
  ['caster', 'cast'],
  ['reeler', 'reel'],
] as const)('the %s whose turn was never announced gets it soon after it was due', async (part, turn) => {
  await takePart(playing, part);
  line.delaysOf = (push) => (textOf(push.data, 'event') === turn ? [] : [0]);
  await playUntil(() => match.phase === turn);
  const begun = playing.game.time;
  await playUntil(() => model.phase === phaseFromServer(turn));
  expect(playing.game.time - begun).toBeLessThan(4);
});

test.each(PHASES)('whoever enters in "%s" sees the present state', async (phase) => {
  await takePart(playing, 'spectator');
  playing.host.tell(gameEvent('qz_fishing_leave_room'));
  line.delaysOf = () => [];
  await playUntil(() => catches().length > 0 && match.phase === 'cast');
  if (['ended', 'ready_wait', 'countdown'].includes(phase)) await wish(playing, 'end');
  await playUntil(() => match.phase === phase && (phase !== 'reel' || match.game?.round.fight?.hits));
  expect(model.phase).toBe(FishingPhase.Idle);
  playing.host.tell(gameEvent('qz_fishing_reenter_room'));
  await playing.game.play(0.1);
  expectPresentState();
});
