import type { GuideTargetKey } from '#games/garden/tasks/guides/GuideTargetKey';

/** What each step of the first-generation guide points at, in the order of the steps. */
export const DaDuzaruNewbieGuideTargetKeys = {
  newbie_gift_accept: 'popup.newbieGift.acceptButton',
  land_click: 'daduzaru.land.first_available',
  seed_select: 'popup.flowerSelect.firstSeed',
  task1_claim: 'hud.task.claimButton',
  flower_coin_reward_accept: 'popup.reward.acceptButton',
  planted_flower_click: 'daduzaru.land.planted',
  use_speed_card: 'popup.plantDetail.speed5MinButton',
  harvest_flower: 'daduzaru.land.harvestable',
  build_entry: 'daduzaru.function.build',
  first_buildable_card: 'popup.buildingExchange.firstBuildableCard',
  build_confirm: 'popup.buildDialog.confirmButton',
  build_success_confirm: 'popup.buildSuccess.confirmButton',
  level_up_confirm: 'popup.levelUp.confirmButton',
  growth_direction_confirm: 'popup.growthDirection.confirmButton',
  growth_direction_info_confirm: 'popup.growthDirectionInfo.confirmButton',
  enter_garden: 'daduzaru.map.center',
} as const satisfies Record<string, GuideTargetKey>;

export type NewbieStepId = keyof typeof DaDuzaruNewbieGuideTargetKeys;

export const DaDuzaruNewbieGuideSteps = Object.keys(DaDuzaruNewbieGuideTargetKeys) as NewbieStepId[];

const skin = (name: string) => `prefab/daduzaru/guide/skin/${name}GuideSkin`;

export const DaDuzaruNewbieGuideSkinPaths: Record<NewbieStepId, string> = {
  newbie_gift_accept: skin('01_NewbieGiftAccept'),
  land_click: skin('02_LandClick'),
  seed_select: skin('03_SeedSelect'),
  task1_claim: skin('04_Task1Claim'),
  flower_coin_reward_accept: skin('05_FlowerCoinRewardAccept'),
  planted_flower_click: skin('06_PlantedFlowerClick'),
  use_speed_card: skin('07_UseSpeedCard'),
  harvest_flower: skin('08_HarvestFlower'),
  build_entry: skin('09_BuildEntry'),
  first_buildable_card: skin('10_FirstBuildableCard'),
  build_confirm: skin('11_BuildConfirm'),
  build_success_confirm: skin('12_BuildSuccessConfirm'),
  level_up_confirm: skin('13_LevelUpConfirm'),
  growth_direction_confirm: skin('14_GrowthDirectionConfirm'),
  growth_direction_info_confirm: skin('15_GrowthDirectionInfoConfirm'),
  enter_garden: skin('16_EnterGarden'),
};
