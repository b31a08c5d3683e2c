import { GardenService } from '#games/garden/data/services/GardenService';
import { dataCenter } from '#games/garden/models';
import type { GuideStep } from '#games/garden/tasks/guides/GuideStep';

export const DaDuzaruGuideTargetKeys = {
  BuildEntry: 'daduzaru.function.build',
  TopLand: 'daduzaru.land.top',
} as const;

/** A guide of two steps that shows how one is written, without a skin and with one. Nothing starts it. */
export const DaDuzaruGuideSteps: readonly GuideStep[] = [
  {
    id: 'daduzaru_top_land_demo',
    targetKey: DaDuzaruGuideTargetKeys.TopLand,
    style: {
      highlight: { shape: 'diamond' },
      bubble: { textKey: 'guide_daduzaru_top_land', text: '点击这块土地，开始种植鲜花', maxWidth: 340 },
    },
  },
  {
    id: 'daduzaru_build_entry_demo',
    targetKey: DaDuzaruGuideTargetKeys.BuildEntry,
    skinPrefabPath: 'prefab/daduzaru/guide/skins/DaDuzaruBuildEntryGuideSkin',
    style: { bubble: { textKey: 'guide_daduzaru_build_entry', text: '点击建造入口，打开建筑建造与兑换' } },
    onTargetClick: () => dataCenter().gardenSceneMode.can('canBuild') && GardenService.openBuildingList(),
  },
];
