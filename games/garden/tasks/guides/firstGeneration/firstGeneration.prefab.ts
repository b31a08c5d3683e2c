import type { NodeSpec } from '#engine/view/build';
import { button, panel, plate, popup, words } from '#framework/ui/kit/specs';
import { catDialog, catWithBubble, gesture, skin } from '#games/garden/tasks/guides/skins/specs';
import {
  DaDuzaruNewbieGuideSkinPaths,
  DaDuzaruNewbieGuideSteps,
  type NewbieStepId,
} from './DaDuzaruNewbieGuideTypes';
import { GardenNewbieGiftPopup } from './GardenNewbieGiftPopup';

const gift = (x: number): NodeSpec => ({
  name: 'Gift',
  x,
  children: [plate('Plate', 0, 30, 150), words('NameLabel', [0, -76, 180, 40], 26, { bold: true })],
});

/** What the cat says above the target; the other steps have only the hand. */
const DIALOGS: Partial<Record<NewbieStepId, string>> = {
  land_click: '点击土地开始种花吧',
  seed_select: '选择花种开始种花',
  planted_flower_click: '试试点击幼苗',
  use_speed_card: '使用5分钟加速卡道具加快鲜花成熟',
  harvest_flower: '花朵成熟了，快来收获吧',
  build_entry: '花园长满了杂草，快来建造建筑吧',
};

function stepSkin(stepId: NewbieStepId): NodeSpec {
  if (stepId === 'enter_garden')
    return skin(
      catDialog('花园之旅现在开始，去种花吧～～', 160),
      button('EnterButton', '进入花园', { y: -60, size: [340, 104] }),
      gesture(140, -84),
    );
  const text = DIALOGS[stepId];
  return text ? skin(catDialog(text, 300), gesture(20, -20)) : skin(gesture());
}

export const prefabs: Record<string, NodeSpec> = {
  ...Object.fromEntries(
    DaDuzaruNewbieGuideSteps.map((id) => [DaDuzaruNewbieGuideSkinPaths[id], stepSkin(id)]),
  ),
  'prefab/daduzaru/guide/skins/DaDuzaruBuildEntryGuideSkin': skin(
    ...catWithBubble('', 420, -110, 260),
    gesture(),
  ),
  'prefab/daduzaru/popup/newbieGift/GardenNewbieGiftPopup': popup(
    GardenNewbieGiftPopup,
    panel(660, 520, '欢迎来到花园', [
      { name: 'Gifts', y: 40, children: [-190, 0, 190].map(gift) },
      button('ClaimButton', '开心收下', { y: -150, size: [300, 96] }),
    ]),
  ),
};
