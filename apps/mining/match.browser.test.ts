import { expect, test, vi } from 'vitest';
import { earningsOf } from '#apps/host/server/mining/books';
import { matchIn, Phase } from '#apps/host/server/mining/Match';
import { msUntilCentred } from '#apps/host/server/mining/StackServerGame';
import { idOf } from '#apps/host/server/mining/Stage';
import { type Person, people } from '#apps/host/server/people';
import { roomsInUse } from '#apps/host/server/room/Room';
import type { OpenGame } from '#apps/host/testing/browser';
import { browserEachTest } from '#apps/host/testing/browserHooks';
import { tapInBuild } from '#apps/host/testing/tapInBuild';
import { postsTo } from '#apps/host/testing/wishes';
import type { Fields } from '#framework/core/helpers/record';

const [first, second] = people as [Person, Person];
const PATIENCE = { timeout: 60_000 };

const browser = browserEachTest();

const ask = (person: Person, path: string, body: Fields = {}) =>
  postsTo(browser.standIn, 'mining', person)(`/stand-in/${path}`, body);
const match = () => matchIn([...roomsInUse(browser.standIn).values()][0]!);
const traffic = ({ page }: OpenGame, type: string) => page.locator('#traffic li', { hasText: type });

async function enter(as: Person, built = false): Promise<OpenGame> {
  const opened = await browser.open('mining', { as, built });
  await opened.whenLogged('PL_MiningRoomReady');
  return opened;
}

/** Runs code in a window, with the mirrors `tower` and `mine` at hand. As text, since the test runner rewrites imports. */
const inside = ({ frame }: OpenGame, code: string) =>
  frame.evaluate(`Promise.all([
    import('/games/mining/sync/MiningStackSync.ts'),
    import('/games/mining/sync/MiningGameSync.ts'),
  ]).then(([{ MiningStackSync }, { MiningGameSync }]) => {
    const tower = MiningStackSync.instance.session?.snapshot(), mine = MiningGameSync.instance.session?.sample();
    return ${code};
  })`);

test('two windows disagree, agree, and see one tower and one mine, also after a restart', async () => {
  const [left, right] = await Promise.all([enter(first), enter(second)]);
  const both = [left, right];
  const tapInBoth = (what: string) => Promise.all(both.map((window) => window.tap(what)));
  /** The server's side is read anew each time, since the game goes on. */
  const expectInBoth = async (code: string, onServer: () => unknown) => {
    const differences = async (window: OpenGame) => {
      const [seen, truth] = [await inside(window, code), onServer()].map((value) => JSON.stringify(value));
      return seen === truth ? '' : `${seen} is not ${truth}`;
    };
    for (const window of both) await expect.poll(() => differences(window), PATIENCE).toBe('');
  };

  await Promise.all([left.tap('Seat2'), right.tap('Seat3')]);
  await expect.poll(() => right.read('Seat2')).toContain(first.nickname);
  await expect.poll(() => left.read('Seat3')).toContain(second.nickname);
  await tapInBoth('准备');
  await Promise.all([left.tap('HigherButton'), right.tap('DefaultButton')]);
  for (const window of both) await window.whenStill('双方选择不一致，请重新确认');
  await right.tap('Close');
  await expect.poll(() => left.where('HigherButton')).toBeNull();
  await tapInBoth('准备');

  await tapInBoth('HigherButton');

  // The server's clock is held with the first block over the tower, so that no turn runs out on a busy machine.
  await expect.poll(() => match().phase, { interval: 10 }).toBe(Phase.Stacking);
  const stack = match().session!.stack!;
  const tower = () => stack.game.snapshot();
  vi.spyOn(stack, 'elapsedMs', 'get').mockReturnValue(msUntilCentred(tower().motion!, 0));
  await expectInBoth('tower?.turnId', () => 1);
  await right.tap('PlaceButton');
  await left.tap('PlaceButton');
  await expect.poll(() => tower().score).toBeGreaterThan(0);
  // The height, since the foundation is no block of the server's snapshots, which come every second.
  await expectInBoth('[tower.score, tower.blocks.at(-1).level]', () => {
    const { score, blocks } = tower();
    return [score, blocks.at(-1)!.level];
  });
  expect(await Promise.all(both.map((window) => traffic(window, 'realtime_input').count()))).toEqual([1, 0]);
  ask(first, 'mining/end');

  await Promise.all(both.map((window) => window.whenStill('Miner_L')));
  const { round } = match().session!.mining!;
  const shots = vi.spyOn(round, 'fire');
  const shotsOf = (person: Person) =>
    shots.mock.calls.filter(([id], i) => id === idOf(person) && shots.mock.results[i]!.value).length;
  /** A finger from outside the page can't aim, and a tap does nothing while the hook is out. */
  const fireUntil = (window: OpenGame, isDone: () => boolean) =>
    expect
      .poll(async () => isDone() || void (await window.tap('GameBoard')), { ...PATIENCE, interval: 300 })
      .toBe(true);
  await Promise.all([
    fireUntil(left, () => round.state().harvests.length > 0),
    fireUntil(right, () => shotsOf(second) > 0),
  ]);

  await Promise.all([right.frame.waitForNavigation(), right.page.locator('#restart').dispatchEvent('click')]);
  await right.whenStill('Miner_R');
  const before = shotsOf(second);
  await fireUntil(right, () => shotsOf(second) > before);
  await expectInBoth(
    '[mine.ores.map(({ oreId }) => oreId).sort(), mine.totals.map(({ coin }) => coin)]',
    () => {
      const { availableOres, personalTotals } = round.state();
      return [availableOres.map(({ oreId }) => oreId).sort(), personalTotals.map(({ coin }) => coin)];
    },
  );
  expect(both.flatMap(({ errors }) => errors)).toEqual([]);
});

test('the build plays a round through its settlement', async () => {
  const opened = await enter(first, true);
  const { page, errors, shoot } = opened;
  const tap = await tapInBuild(opened);
  ask(first, 'mining/seat', { seat: 2 });
  ask(first, 'room/companions', { awake: true });
  await tap('PrepareButton');
  await expect.poll(() => match().phase).toBe(Phase.Picking);
  await tap('DefaultButton');
  await expect.poll(() => match().phase).toBe(Phase.Mining);
  const ownCoins = () => match().session?.mining?.round.state().personalTotals[0]?.coin;
  await expect
    .poll(() => page.mouse.click(200, 600).then(ownCoins), { ...PATIENCE, interval: 500 })
    .toBeGreaterThan(0);

  ask(first, 'mining/end');
  await traffic(opened, 'MiningSettlePopup').first().waitFor({ state: 'attached' });
  await expect.poll(() => earningsOf(browser.standIn, first)).toHaveLength(1);
  await shoot('built-mining-settlement');
  expect(errors).toEqual([]);
});
