import { expect, test } from 'vitest';
import { profile } from '#apps/garden/profile';
import { gardenAt } from '#apps/host/server/garden/GardenState';
import { currentTask, resourceTasks } from '#apps/host/server/garden/tasks';
import { people } from '#apps/host/server/people';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { listOf, textOf } from '#framework/core/helpers/record';
import { GardenDataMapper } from '#games/garden/data/records/GardenDataMapper';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { FlowerService } from '#games/garden/data/services/FlowerService';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { GardenService } from '#games/garden/data/services/GardenService';
import { PlantService } from '#games/garden/data/services/PlantService';
import { ShopService } from '#games/garden/data/services/ShopService';
import { WarehouseService } from '#games/garden/data/services/WarehouseService';
import { dataCenter } from '#games/garden/models';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';
import { GardenTaskService } from '#games/garden/tasks/GardenTaskService';
import { GardenTaskRouteUtil } from '#games/garden/tasks/routes/GardenTaskRouteUtil';

const playing = playEachTest(profile);

const home = () => dataCenter().garden.homeData!;
const landsThatAre = (status: GardenPlotStatus) =>
  home().plots.flatMap((plot) => (plot.status === status ? Number(plot.cropId) : []));

/** Plants all empty plots, waits for the flowers and takes them in. */
async function growOnce(): Promise<void> {
  for (const land of landsThatAre(GardenPlotStatus.Purchased)) await PlantService.plant(land, 1001, '郁金香');
  await playing.game.play(25);
  await GardenInfoRefreshService.refreshNow();
  for (const land of landsThatAre(GardenPlotStatus.CanHarvest)) await PlantService.harvest(land);
  await playing.game.play(1);
}

test("after a newcomer's first minutes the client has the same garden as the server", async () => {
  const friend = people[3]!;
  expect(home().user.nickname).toBe(playing.player.nickname);

  await growOnce();
  const task = dataCenter().gardenTask.currentTask!;
  expect(task.status).toBe('finished');
  expect(await GardenTaskService.claimReward(task.taskId)).toBe(true);
  await growOnce();
  expect(home().level.level).toBe(2);

  const shop = await ShopService.fetchShop();
  const card = shop!.speedItems.find((item) => item.canBuy)!;
  await ShopService.purchaseItem(card.shop_item_id, 1);
  const [tulips] = (await WarehouseService.fetchBag())!.flowers;
  await WarehouseService.sellFlower(tulips!.flower_id!, 5);
  await FlowerService.synthesize(1002);
  const forSale = home().plots.find((plot) => plot.status === GardenPlotStatus.Unlockable)!;
  await PlantService.unlockLand(forSale.index);
  const [first, second] = landsThatAre(GardenPlotStatus.Purchased);
  await PlantService.plant(first!, 1002, '红玫瑰');
  await PlantService.plant(second!, 1001, '郁金香');
  await PlantService.useProp(second!, 6);

  expect((await GardenService.findNextHigherLevelBuilding('fountain', 0))?.id).toBe('fountain_lv1');

  // The garden wasn't loaded since these actions: what the client knows of them is its own work.
  const { data } = await playing.call('/live/v1/qz_garden/profile/info');
  const server = GardenDataMapper.toHomeData(data);
  const facts = ({ resource, unlocked_seeds, plots }: typeof server) => ({
    resource,
    unlocked_seeds,
    plots: plots.filter((plot) => plot.unlocked),
  });
  expect(facts(home())).toEqual(facts(server));

  expect(await GardenStealService.enterGuest(friend.member_id)).toBe(true);
  expect((await GardenStealService.pluck(friend.member_id))?.totalAmount).toBeGreaterThan(0);
  // The tasks that this moved are loaded anew.
  await playing.game.play(0.1);
  expect(playing.toasts).toEqual(['购买成功 获得 1 个道具', '售卖成功 获得 40 花朵币']);
});

test('no task of the stand-in server points to a screen that the game lacks', async () => {
  const garden = gardenAt(playing.server, playing.player);
  const tasks = ['flower_coin', 'fragment', 'prop'].flatMap((type) =>
    listOf(resourceTasks(garden, type, ''), 'tasks'),
  );
  for (; currentTask(garden); garden.tasksClaimed++) tasks.push(currentTask(garden));
  const routes = new Set(tasks.flatMap((task) => textOf(task, 'jump_route') || []));
  expect(routes.size).toBeGreaterThan(3);
  for (const route of routes) {
    const [isOnTheWay] = await Promise.all([GardenTaskRouteUtil.jump(route), playing.game.play(1)]);
    expect(isOnTheWay, route).toBe(true);
  }
});
