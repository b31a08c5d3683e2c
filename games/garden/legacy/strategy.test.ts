/*
 * Runs the garden's models and their helpers against small payloads, with expected numbers that
 * can be worked out by hand. Each test takes its models from `dataCenter()` after the fixture has
 * been started anew. Many tests repeat a call on purpose, to pin down that a second claim, opening
 * or completion has no further effect. Several expectations call methods inside an array literal,
 * where the calls run from left to right and later ones see the changes made by earlier ones.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { App } from '#framework/core/App';
import { startFixture } from '#framework/core/gameFixture';
import { dataCenter, models } from '#games/garden/models';
import { BuildingConfigHelper } from './BuildingConfigHelper';
import { FeatureUnlockManager } from './FeatureUnlockManager';
import { BattleResult, BattleType } from './models/BattleModel';
import { BuildingId } from './models/BuildingModel';
import { PlotState } from './models/MillModel';
import { PoolRegisterList } from './PoolRegisterList';

// `void` makes the hook return undefined; vitest would wait for a returned promise and run a
// returned function as cleanup.
beforeEach(() => void startFixture({}, { designSize: [828, 1840], models, userModel: 'user' }));

test('the user keeps what a record lacks, and pays only what he has', async () => {
  const { user } = dataCenter();
  await App.instance.startGame();
  // The null level and the unknown civilization must fall back to the held values, and the missing
  // food must stay 0.
  user.updateFromServer({ level: null, civilization: 'martian', resources: { ore: 10, gold: 3 } });
  // The first cost fails on gold, 4 against 3, and must leave the ore at 10. The second pays 5 ore
  // and ignores the `redPacket`, which isn't spendable.
  expect([
    user.consumeResources({ ore: 5, gold: 4 }),
    user.consumeResources({ ore: 5, redPacket: 9 }),
  ]).toEqual([false, true]);
  // The payload has no `userId`, so the '7' was set while the game started and has to survive the
  // update.
  expect(user.data).toMatchObject({ userId: '7', nickname: '', level: 1, civilization: 'european' });
  expect(user.data.resources).toEqual({ food: 0, ore: 5, gold: 3, redPacket: 0 });
});

test("the castle's level opens buildings and features", async () => {
  const { building } = dataCenter();
  // The null entry checks that a list with gaps is read without failing.
  await dataCenter().init({ buildingData: { buildings: [null, { buildId: 1, level: 4, state: 1 }] } });
  building.startUpgrade(BuildingId.Castle, 99);
  // Building 1 is the castle, whose upgrade has just begun; building 2 isn't in the payload.
  expect([1, 2].map((id) => building.canUpgrade(id).reason)).toEqual([
    'already_upgrading',
    'building_not_exist',
  ]);
  building.completeUpgrade(BuildingId.Castle);
  // An empty payload must not lose the castle, whose level of 5 the expectations below still need.
  building.updateFromServer({});
  expect([0, BuildingId.WatchTower, BuildingId.Arena, 8].map((id) => building.isUnlocked(id))).toEqual([
    false,
    true,
    false,
    false,
  ]);
  expect(FeatureUnlockManager.getLockedFeatures()).toEqual(['arena']);
  // `toString` exists on every plain object, so it shows that a feature is looked up by its own
  // key only. An unknown feature has no hint and counts as complete, 1 of 1.
  expect(
    ['arena', 'toString'].map((key) => [
      FeatureUnlockManager.getUnlockHint(key),
      FeatureUnlockManager.getUnlockProgress(key),
    ]),
  ).toEqual([
    ['城堡达到6级解锁', { current: 5, required: 6 }],
    ['', { current: 1, required: 1 }],
  ]);
});

// Each row holds the counts from tier 1 up, the loss and what stays. In the second, sharing 5 by
// size and rounding down takes 2 from each tier: 3 × 5 / 7 is 2.1 and 4 × 5 / 7 is 2.9. A tier
// with no soldiers left disappears from the list, and a loss above the total leaves none.
test.each([
  [[7, 3], 10, []],
  [[3, 4], 5, [1, 2]],
  [[3, 4], 70, []],
])('of the soldiers %j a loss of %i leaves %j', (counts, loss, left) => {
  const { barracks } = dataCenter();
  // Sent with the highest tier first, so the expected order can't come from the payload.
  barracks.updateFromServer({ soldiers: counts.map((count, i) => ({ tier: i + 1, count })).reverse() });
  barracks.applySoldierLoss(loss);
  expect(barracks.getAllSoldiers().map(({ count }) => count)).toEqual(left);
  expect(barracks.totalSoldiers).toBeGreaterThanOrEqual(0);
});

test('soldiers are trained once, fill the formation in order, and a battle ends in the history', () => {
  const { barracks, battle } = dataCenter();
  barracks.addTrainTask({ taskId: 't', tier: 2, count: 50, endTime: 9 });
  // The second completion must add nothing. With 100 soldiers instead of 50, hero 3 would get 30
  // below, not 20.
  for (const id of ['t', 't']) barracks.completeTrainTask(id);
  battle.updateFromServer({ formation: [1, null, 3], soldierAssignment: { 9: 5 } });
  // Hero 1 takes his full 30 and hero 3 the remaining 20. The empty place is passed over, and the
  // 5 soldiers that hero 9 had from the payload are gone.
  battle.autoAssignSoldiers(barracks.totalSoldiers, { 1: 30, 3: 30 });
  expect(['1', '3', '9'].map((hero) => battle.getAssignedSoldiers(hero))).toEqual([30, 20, 0]);
  battle.startBattle({ type: BattleType.PVE });
  battle.endBattle(BattleResult.Win);
  expect([battle.currentBattle, battle.battleHistory]).toEqual([null, [{ type: 'pve', result: 'win' }]]);
});

test('the bag frees the place of what is used up', () => {
  // Both additions go to one stack of 5, which takes one of 200 places. Asking for 6 is refused
  // without taking any; taking 5 empties the stack and frees its place.
  const { bag } = dataCenter();
  for (const count of [2, 3]) bag.addItem(8, count);
  expect([bag.remainingCount, bag.consumeItem(8, 6), bag.consumeItem(8, 5), bag.remainingCount]).toEqual([
    199,
    false,
    true,
    200,
  ]);
});

test('the mill lists nine plots, and a ripe one can be robbed six times', () => {
  const { mill } = dataCenter();
  mill.plant(4, 1, 0);
  expect(mill.getAllPlots().map(({ state }) => state)).toEqual([0, 0, 0, 0, PlotState.Growing, 0, 0, 0, 0]);
  mill.onPlotMature(4);
  // Twenty rounds go well past both limits: the plot leaves the stealable list after six thefts of
  // 2, which makes 12, and unlocking stops at nine.
  for (let i = 0; i < 20; i++) {
    for (const { index } of mill.getStealablePlots()) mill.onStolen(index, 2);
    mill.unlockPlot();
  }
  expect([mill.getAllPlots()[4]?.stolenAmount, mill.unlockedCount]).toEqual([12, 9]);
});

// In the first row the last draw clears only `srPity`, so `ssrPity` counts all ten. In the second
// both restart at the `SSR` and count the one draw after it.
test.each([
  ['R R R R R R R R R SR', { srPity: 0, ssrPity: 10, totalDraws: 10 }],
  ['R SSR R', { srPity: 1, ssrPity: 1, totalDraws: 3 }],
])('the pity after %s', (draws, counters) => {
  const { recruit } = dataCenter();
  recruit.recordDraw(draws.split(' ').map((rarity) => ({ rarity })));
  expect(recruit.data).toEqual(counters);
});

test('a cleared stage keeps its best result and opens the next', () => {
  const { expedition } = dataCenter();
  // The stages arrive in reverse order, and the results below expect them sorted by id.
  expedition.updateFromServer({
    stages: [
      { stageId: 2, status: 0 },
      { stageId: 1, status: 1 },
    ],
  });
  expedition.clearStage(1, 3, 40);
  // A worse second run: it may raise only the number of challenges, and must not push the current
  // stage beyond 2.
  expedition.clearStage(1, 1, 60);
  expect(expedition.getAllStages()).toMatchObject([
    { stars: 3, bestTime: 40, challengeCount: 2 },
    { status: 1 },
  ]);
  expect([expedition.currentStageId, expedition.getMaxClearedStage()]).toEqual([2, 1]);
});

test("the trial pays at most twelve hours, with the team's bonus, once", () => {
  const { trial } = dataCenter();
  // Of the 30 hours 12 count, and a team of 3 brings 1.5, so 7 gold an hour makes 126.
  trial.updateFromServer({ accumulatedHours: 30, teamSize: 3, hourlyReward: { gold: 7 } });
  expect(trial.claim()).toEqual({ gold: 126 });
  // The claim has just set `lastClaimTime`, so only moments have passed and the reward rounds down
  // to 0.
  trial.updateAccumulatedTime();
  expect(trial.claim()).toEqual({ gold: 0 });
});

test('arena and relations', () => {
  const { arena, relation } = dataCenter();
  arena.updateFromServer({ dailyUsedCount: 4, score: 10 });
  // Two defeats at -3 take the score from 10 to 4, and the later opponent comes first in the
  // history.
  for (const opponent of ['a', 'b']) arena.recordChallenge(opponent, false, -3);
  expect([arena.remainingFreeCount, arena.data.score, arena.data.history[0]?.opponentId]).toEqual([
    0,
    4,
    'b',
  ]);
  relation.updateFromServer({ relations: [{ partnerId: 1, type: 'bff', level: 2 }, { partnerId: 2 }] });
  // Replaces the partner that arrived as the number 2, since ids are read as text. Were it added
  // beside the old entry, the squad bonus would be 0.06.
  relation.updateRelation({ partnerId: '2', type: 'soulmate', level: 3 });
  expect([relation.getFoodBonus(), relation.getSquadBattleBonus(['2', '5']).damagePct]).toEqual([0.4, 0.03]);
});

test('a hero wears one thing in a slot', () => {
  const { equip } = dataCenter();
  // The ids are the list indexes 0 to 2, sent as numbers and looked up as text.
  equip.updateFromServer({
    equipments: ['weapon', 'armor', 'weapon'].map((slot, equipId) => ({ equipId, slot })),
  });
  // Item 2 is a second weapon, so it pushes out item 0, while the armor in its own slot stays on.
  for (const id of ['0', '1', '2']) equip.equip('hero', id);
  expect(equip.getAllEquipments().map((item) => item.equippedHeroId)).toEqual([null, 'hero', 'hero']);
});

test('packets and mail pay once', () => {
  const { redPacket, mail } = dataCenter();
  redPacket.onPacketDrop({ packetId: 'p' });
  expect([5, 5].map((amount) => redPacket.openPacket('p', amount).amount)).toEqual([5, 0]);
  // The balance is 5: 6 is too much, 5 empties it, and then even 1 is refused.
  expect([6, 5, 1].map((amount) => redPacket.withdraw(amount))).toEqual([false, true, false]);
  const claimedAll = vi.fn();
  mail.on('mail:claimedAll', claimedAll);
  // Mail 1 has no rewards, so once mail 0 is claimed only mail 2 counts as unclaimed.
  mail.updateFromServer({ mails: [['a'], [], ['b', 'c']].map((rewards, mailId) => ({ mailId, rewards })) });
  expect([mail.claimRewards('0'), mail.claimRewards('0'), mail.unclaimedCount]).toEqual([['a'], null, 1]);
  mail.claimAllRewards();
  mail.claimAllRewards();
  // Two calls but one event, as the second finds nothing to claim.
  expect(claimedAll.mock.calls).toEqual([[{ rewards: ['b', 'c'], mailIds: ['2'] }]]);
});

test('no payload leaves the dice entrance as it is', () => {
  const { monopoly } = dataCenter();
  monopoly.updateFromServer({ is_show_v2: 1, total_dice: 3 });
  // Were null read like an empty payload, the three dice would be lost.
  monopoly.updateFromServer(null);
  expect(monopoly.entrance).toMatchObject({ isShow: true, totalDice: 3, gameId: -1, rule: '' });
});

test('costs are rounded down, and only single plots are pooled by four', () => {
  expect([BuildingConfigHelper.calcUpgradeCost(2, 3), BuildingConfigHelper.calcUpgradeTime(3, 5)]).toEqual([
    { food: 195, ore: 97 },
    255,
  ]);
  // Fixes the size of the pool list, so adding or removing a pool means changing these counts as
  // well.
  expect([PoolRegisterList.length, PoolRegisterList.filter((pool) => pool.initialSize === 4).length]).toEqual(
    [44, 8],
  );
});
