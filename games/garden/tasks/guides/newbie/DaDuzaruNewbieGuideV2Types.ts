import type { GuideTargetKey } from '#games/garden/tasks/guides/GuideTargetKey';

export const DaDuzaruNewbieGuideV2Steps = [
  'plant_seed',
  'harvest_flower',
  'fountain_build',
  'withdraw_entry',
] as const;
export type GuideV2StepId = (typeof DaDuzaruNewbieGuideV2Steps)[number];

/** What a newcomer has to get done. A step that was shown isn't done until the server says so. */
export const DaDuzaruNewbieGuideV2ProgressNodes = ['plant', 'harvest', 'build'] as const;
export type GuideV2ProgressNode = (typeof DaDuzaruNewbieGuideV2ProgressNodes)[number];

export const DaDuzaruNewbieGuideV2StepToProgressNode: Partial<Record<GuideV2StepId, GuideV2ProgressNode>> = {
  plant_seed: 'plant',
  harvest_flower: 'harvest',
  fountain_build: 'build',
};

export const DaDuzaruNewbieGuideV2TargetKeys: Record<GuideV2StepId, GuideTargetKey> = {
  plant_seed: 'daduzaru.land.first_available',
  harvest_flower: 'daduzaru.land.harvestable',
  fountain_build: 'popup.buildDialog.confirmButton',
  withdraw_entry: 'hud.redPacket.withdrawBadge',
};

export const GUIDE_V2_PLANT_SEED_FLOWER_TARGET = 'popup.guideFlowerSelect.firstSeed';

export const DaDuzaruNewbieGuideV2SkinPaths: Record<GuideV2StepId, string> = {
  plant_seed: 'prefab/daduzaru/guide_v2/skin/01_PlantSeedGuideSkin',
  harvest_flower: 'prefab/daduzaru/guide_v2/skin/02_HarvestGuideSkin',
  // The build card is a screen of its own.
  fountain_build: '',
  withdraw_entry: 'prefab/daduzaru/guide_v2/skin/04_WithdrawEntryGuideSkin',
};

export const NEWBIE_RED_PACKET_PROGRESS_BAR_PREFAB =
  'prefab/daduzaru/guide_v2/skin/NewbieRedPacketProgressBar';

export const DaDuzaruNewbieGuideV2I18nKeys = {
  progressWith188: 'daduzaru_guide_v2_progress_withdraw_188',
  progressGeneric: 'daduzaru_guide_v2_progress_generic',
  withdraw188Resident: 'daduzaru_guide_v2_withdraw_188_resident',
} as const;

/** How long the session's dim and a step's overlay take to hand over to each other. */
export const GUIDE_V2_FADE_SEC = 0.15;

export const GUIDE_V2_TRACK_KEY = 'varno_garden_guide';

/** The numbers by which the analytics know what was shown and tapped. */
export enum GuideV2TrackStep {
  plantShow = 101,
  plantClick = 102,
  harvestShow = 103,
  harvestClick = 104,
  buildShow = 105,
  buildClick = 106,
  withdrawShow = 107,
  withdrawClick = 108,
  signPavilionShow = 111,
  signPavilionClick = 112,
}

export const GuideV2TrackStepByShow: Record<GuideV2StepId, GuideV2TrackStep> = {
  plant_seed: GuideV2TrackStep.plantShow,
  harvest_flower: GuideV2TrackStep.harvestShow,
  fountain_build: GuideV2TrackStep.buildShow,
  withdraw_entry: GuideV2TrackStep.withdrawShow,
};

export const GuideV2TrackStepByClick = {
  plant_seed: GuideV2TrackStep.plantClick,
  harvest_flower: GuideV2TrackStep.harvestClick,
  withdraw_entry: GuideV2TrackStep.withdrawClick,
} as const;
