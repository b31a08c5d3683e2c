/*
 * Plays rounds on a mining board in a running game, and checks what the board reports and what the
 * screen shows. A round is set up with seeded random numbers; the tests then step game time, shoot
 * through taps or straight at a chosen ore, and compare the events heard, the texts read and the
 * round's result. Time moves on only by such steps, so the order of playing, firing and waiting
 * decides what each check sees. The running game is disposed of after each test, since it is
 * shared through `Game.running`.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { seededRandom } from '#apps/host/server/random';
import { Game } from '#engine/scene/Game';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { findShown } from '#engine/testing/shown';
import { Skeleton } from '#engine/view/Skeleton';
import { componentIn } from '#framework/ui/componentIn';
import { dataCenter } from '#games/mining/models';
import { MicState } from '#games/mining/room/mic/MicModel';
import { onTheBoard } from './onTheBoard';

afterEach(() => Game.running.dispose());

async function started(seconds: number, tier = '石场') {
  const mine = await onTheBoard();
  // Must come before the round starts, so that whatever the round draws from `Math.random` is the
  // same in each run.
  vi.spyOn(Math, 'random').mockImplementation(seededRandom(3));
  mine.board.setChallengeTier(tier);
  await mine.board.startRound(seconds);
  /** Puts an ore in the way of a hook, and fires it. */
  const fireAt = (slot: number, kind: string) => {
    const hook = mine.hooks[slot]!;
    const ore = mine.ores().find((item) => item.kind === kind)!;
    // A point 300 units along the rope's direction, in the hook's own space: at angle 0 this is
    // (0, -300), straight below. The ore has to lie there before the hook is fired.
    const at = hook.node.toWorld(Math.sin(hook.angle) * 300, -Math.cos(hook.angle) * 300);
    ore.follow(at);
    hook.fire();
    return ore;
  };
  return { ...mine, fireAt };
}

test('counts down once a second and times out once', async () => {
  const { game, heard, read, ores } = await started(3);
  expect([ores().length, read('Hud')]).toEqual([50, ['石场 · 得分 0 · 00:03']]);
  // Twice the round's length, so a second timeout or a tick below 0 would show up in the lists.
  await game.play(6);
  expect(heard).toMatchObject({ coins: [0], ticks: [3, 2, 1, 0], ends: ['timeout'] });
});

test('without seconds there are ores but no clock, and a hidden board starts nothing', async () => {
  const { game, board, heard, ores, scene } = await started(0);
  await game.play(2);
  expect([ores().length, heard.ticks]).toEqual([50, []]);
  board.clearOres();
  board.setRoundVisible(false);
  await board.startRound(10);
  expect([ores(), heard.ticks, findShown(scene, 'Miner_L')]).toEqual([[], [], null]);
});

test.each([
  ['石场', 4],
  ['晶钻秘境', 15],
])('the tier %s has %d diamonds', async (tier, diamonds) => {
  const { ores } = await started(0, tier);
  expect(ores().filter(({ kind }) => kind.startsWith('diamond'))).toHaveLength(diamonds);
});

test('taps fire the hooks in turn, which swing against each other', async () => {
  const { game, tap, hooks, read } = await started(60);
  await game.play(1);
  expect(hooks[0]!.angle).toBeCloseTo(-hooks[1]!.angle);
  const busy = [];
  // Each row holds whether either hook is busy, then the tip. The third tap finds no free hook and
  // changes neither flag.
  for (let taps = 0; taps < 3; taps++) {
    await tap();
    busy.push([...hooks.map((hook) => hook.busy), ...read('Tip')]);
  }
  expect(busy).toEqual([
    [true, false, '出钩！'],
    [true, true, '出钩！'],
    [true, true, '两只钩都在忙…'],
  ]);
});

test('a catch rides in the claw, and counts for its own slot when it has arrived', async () => {
  const { game, board, heard, hooks, miners, read, until, fireAt, scene } = await started(60);
  await game.play(0.1);
  const ore = fireAt(1, 'diamond_small');
  const glow = scene.find(`DiamondGlow_${ore.key}`)!;
  await until(() => hooks[1]!.caught);
  await game.play(0.1);
  // A precision of -1 allows a difference of less than 5 units.
  expect(ore.worldPos.y).toBeCloseTo(hooks[1]!.grabWorld.y, -1);
  // While the claw is still on its way up, the coins heard are only the initial 0.
  expect([componentIn(miners[1]!, 'Spine', Skeleton).animation, glow.active, heard.coins]).toEqual([
    'return',
    false,
    [0],
  ]);

  await until(() => !hooks[1]!.busy);
  expect(heard).toMatchObject({ coins: [0, 1800], sounds: ['shoot', 'clamp', 'coin'] });
  expect(['Value', 'GainText', 'SilverValue'].flatMap(read)).toEqual(['0', '1800', '+1800', '+50 银币']);
  expect([ore.isValid, glow.isValid]).toEqual([false, false]);
  const caught = {
    order: 1,
    kind: 'diamond_small',
    name: '小钻石',
    icon: '',
    coin: 1800,
    silver: 50,
    rare: true,
  };
  expect(board.getRoundResult()).toEqual({
    ores: [caught],
    coin: 1800,
    silver: 50,
    spectator: false,
    players: [
      { memberId: '', ores: [], coin: 0, silver: 0, count: 0 },
      { memberId: '', ores: [caught], coin: 1800, silver: 50, count: 1 },
    ],
  });
});

test('gold comes up more slowly than a pebble', async () => {
  const { game, hooks, until, fireAt } = await started(60);
  await game.play(0.1);
  fireAt(0, 'gold_large');
  fireAt(1, 'stone_mini');
  await until(() => hooks.every(({ caught }) => caught));
  const before = hooks.map(({ ropeLength }) => ropeLength);
  await game.play(0.1);
  // Both ropes are measured over the same 0.1 seconds, so the ratio of the lengths pulled in is
  // the ratio of the speeds, about 0.757.
  const [gold, pebble] = hooks.map(({ ropeLength }, slot) => before[slot]! - ropeLength);
  expect(gold! / pebble!).toBeCloseTo(243.2 / 321.4, 2);
});

test('a shot straight down reaches the floor and comes back empty', async () => {
  const { game, board, heard, hooks, read, until, tap } = await started(0);
  board.clearOres();
  // The hook swings, so this time sets the angle of the shot.
  await game.play(2.25);
  await tap();
  await until(() => hooks[0]!.phase === 'pull');
  expect(hooks[0]!.grabWorld.y).toBeLessThan(board.node.worldBounds().y + 18);
  await until(() => !hooks[0]!.busy);
  expect([read('Tip'), heard.coins]).toEqual([['空钩…再试一次'], [0]]);
});

test.each([
  ['the last ore', 60, 'cleared'],
  ['the time', 2, 'timeout'],
])('when %s is gone, the round ends after the gain has been seen', async (_, seconds, how) => {
  const { game, heard, hooks, ores, until, fireAt } = await started(seconds);
  await game.play(0.9);
  const last = fireAt(0, 'gold_mini');
  // Marks all other ores as caught, which leaves the fired one as the last of the round.
  if (how === 'cleared') for (const ore of ores()) ore.caught = ore !== last;
  await until(() => !hooks[0]!.busy);
  await game.play(1);
  expect(heard.ends).toEqual([]);
  // The end has to come between 1 and 1.35 seconds after the hook is free again. The last tick is
  // 0 even if the board was cleared with time left.
  await game.play(0.35);
  expect([heard.ends, heard.ticks.at(-1)]).toEqual([[how], 0]);
});

test('an ore that was on its way up when the round ended does not count in the next', async () => {
  const { game, board, hooks, until, fireAt } = await started(60);
  await game.play(0.1);
  fireAt(0, 'gold_large');
  await until(() => hooks[0]!.caught);
  board.clearOres();
  board.setRoundVisible(false);
  board.setRoundVisible(true);
  await board.startRound(60);
  // Gives a pull left over from the first round time to deliver its gold, which would then show in
  // the new result.
  await game.play(3);
  expect(board.getRoundResult().coin).toBe(0);
});

test('miners look like those who sit on their seats, and go with the board', async () => {
  const { game, board, miners, scene } = await started(60);
  // Both seats carry sex 1 and differ in their state: the locked one still shows miner1, the
  // occupied one miner2.
  dataCenter().mic.applySeats([
    { micNum: 2, state: MicState.Locked, sex: 1 },
    { micNum: 3, state: MicState.Occupied, sex: 1 },
  ]);
  await game.play(0.1);
  expect(miners.map((miner) => [miner.parent?.name, componentIn(miner, 'Spine', Skeleton).path])).toEqual([
    ['MinerLayer', 'mining/spine/miner1/character_miner1'],
    ['MinerLayer', 'mining/spine/miner2/character_miner2'],
  ]);
  board.node.destroy();
  // The layer outlives the board, so the miners must be taken out of it when the board is
  // destroyed.
  expect(scene.find('MinerLayer')!.children).toEqual([]);
});

test.each([4, 90])(
  'still pictures stand in for skeletons that are silent for %d seconds',
  async (seconds) => {
    let isSilent = true;
    // A request made during the silence never settles, not even later. The skeletons can therefore
    // appear only if the game asks again once the loader answers.
    const text = (address: string) => (isSilent ? new Promise<string>(() => {}) : nodeLoader.text(address));
    const { game, miners } = await onTheBoard({ ...nodeLoader, text });
    const shown = () =>
      ['Full', 'Handle', 'StaticClaw', 'Spine'].filter((name) => findShown(miners[0]!, name));
    await game.play(seconds);
    expect(shown()).toEqual(['Full', 'Handle', 'StaticClaw']);
    isSilent = false;
    await game.play(20);
    expect(shown()).toEqual(['Spine']);
  },
);
