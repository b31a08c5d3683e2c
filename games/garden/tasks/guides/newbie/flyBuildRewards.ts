import { Node } from '#engine/scene/Node';
import { numberOf } from '#framework/core/helpers/record';
import { GardenBuildingAreaCtrl } from '#games/garden/buildings/area/GardenBuildingAreaCtrl';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { GardenHarvestRewardEffect } from '#games/garden/scene/harvest/GardenHarvestRewardEffect';

export interface GuidedBuild {
  categoryId: number;
  /** The server's answer. */
  reply: unknown;
  /** When the request was sent (monotonic clock), for `GardenModel.mayHoldExp`. */
  sentAt: number;
}

/** Flies the red packet and the experience from the new building to the top bar, above the dim on this layer. */
export async function flyBuildRewards(
  { categoryId, reply, sentAt }: GuidedBuild,
  layer: Node | null,
): Promise<void> {
  const scene = GardenScene.instance;
  if (!scene || !layer?.isValid) return;
  const flyParent = layer.addChild(new Node('GuideV2RewardFlyLayer'));
  const buildings = scene.buildingAreaRoot?.getComponent(GardenBuildingAreaCtrl);
  await GardenHarvestRewardEffect.playBuildRewardsAsync({
    expGained: numberOf(reply, 'exp_gained'),
    amountCents: numberOf(reply, 'red_packet_amount'),
    sentAt,
    sourceNode: buildings?.getBuildingNodeByCategoryId(categoryId) ?? flyParent,
    flyParent,
    levelTarget: scene.getLevelInfoNode(),
    redPacketTarget: scene.getRedPacketInfoNode(),
    topHud: scene.getTopHudCtrl(),
  });
  flyParent.destroy();
}
