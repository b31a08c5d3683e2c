import { GardenBuildingAreaCtrl } from '#games/garden/buildings/area/GardenBuildingAreaCtrl';
import type { GardenBuildReply } from '#games/garden/buildings/GardenBuildReply';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { dataCenter } from '#games/garden/models';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { GardenHarvestRewardEffect } from '#games/garden/scene/harvest/GardenHarvestRewardEffect';

/** Seconds that the map takes to get to the building, and that it rests there before the reveal. */
const [FOCUS, REST] = [0.35, 0.1];

/** Moves the map to a new building, reveals it, and lets its rewards fly to the top of the screen. */
export async function revealOnMap(reply: GardenBuildReply): Promise<void> {
  const { category_id: categoryId, placed_level: level } = reply;
  const [scene, area] = [GardenScene.instance, GardenBuildingAreaCtrl.instance];
  if (categoryId <= 0 || !scene || !area) return;
  const isAway = () => dataCenter().gardenSceneMode.isVisitorMode;
  const building = area.getBuildingNodeByCategoryId(categoryId);
  area.node.active = true;
  area.markPendingBuildReveal(categoryId);
  void area.preloadBuildReveal(categoryId, level);
  if (!isAway()) scene.getMapViewCtrl()?.scrollToNode(building, FOCUS);
  await area.wait(FOCUS + REST);
  if (area.isValid && !isAway()) await area.playBuildReveal(categoryId, level);
  if (!area.isValid) return;
  // Nothing is celebrated in a friend's garden; the way home loads building and rewards.
  if (isAway()) return area.cancelPendingBuildReveal(categoryId);
  GardenHarvestRewardEffect.playBuildRewards({
    expGained: reply.exp_gained,
    levelUp: reply.level_up,
    amountCents: reply.red_packet_amount,
    sentAt: reply.sentAt,
    sourceNode: building,
    flyParent: scene.fixedOverlayRoot,
    levelTarget: scene.getLevelInfoNode(),
    redPacketTarget: scene.getRedPacketInfoNode(),
    topHud: scene.getTopHudCtrl(),
  });
  area.after(1, () => GardenInfoRefreshService.requestRefresh('building:buildSuccessConfirm'));
}
