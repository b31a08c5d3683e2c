/*
 * Writes a card into a dialog that has already been built. One function serves all three dialogs:
 * it looks for the materials area and the condition panel and fills those that exist. The wording
 * comes from dialogRules, the flower cards from materials, and this code sets texts, widths and
 * visibility. The garden's growth direction is read from GardenContext at the time of filling, so
 * a later change needs another call.
 */
import type { Node } from '#engine/scene/Node';
import type { TextRun } from '#engine/text/TextRun';
import { RichText } from '#engine/view/RichText';
import { yuan } from '#framework/core/helpers/format';
import { componentIn } from '#framework/ui/componentIn';
import { ProgressBar } from '#framework/ui/kit/ProgressBar';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { showFace } from '#games/garden/buildings/actionButton';
import type { GardenBuildingExchangeItem } from '#games/garden/buildings/list/GardenBuildingExchangeItem';
import {
  BLUE,
  savedFlowersTip,
  shopPicture,
  showBuildingPicture,
  writeInRow,
} from '#games/garden/buildings/looks';
import { isRelationConditionMet, shownRelationOf } from '#games/garden/buildings/relations';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { GrowthDirection } from '#games/garden/data/records/BuildingTypes';
import { conditionProgress, conditionTitle, type DialogFooter, footerOf, isCardOwned } from './dialogRules';
import { savedFlowers, showMaterials } from './materials';

type Card = GardenBuildingExchangeItem;

/**
 * A growth direction without an entry here adds nothing to the description.
 */
const DIRECTIONS = new Map([
  [GrowthDirection.Craft, { name: '匠心花园', hint: '（建造可减少种植时间）' }],
  [GrowthDirection.Prosperity, { name: '繁荣花园', hint: '（建造可提升售卖价格）' }],
  [GrowthDirection.Inspiration, { name: '灵感花园', hint: '（建造可节省花朵材料）' }],
]);

/** Shows a card in any of the three dialogs, with its own footer or the one given. */
export function fillDialog(dialog: Node, card: Card, footer?: DialogFooter): void {
  const materials = dialog.find('BuildResourceArea');
  const condition = dialog.find('UnlockConditionPanel');
  writeInRow(dialog, 'DialogTitleLabel', card.name, 350);
  showBuildingPicture(dialog, card);
  componentIn(dialog, 'DialogDescLabel', RichText).runs = descriptionRuns(card);
  // The bonus is for core buildings, and a dialog with a condition panel leaves it out even for
  // those.
  showRewards(dialog, card, card.isCoreBuilding && !condition);
  if (materials) showMaterials(materials, card.materialCost);
  if (condition) showCondition(dialog, card);
  // A footer from the caller is taken whole. Otherwise saved flowers replace the card's own tip:
  // with 10 listed and 8 needed, the tip speaks of 2. Spreading `false` adds nothing, so with no
  // saving the tip stays.
  const saved = materials ? savedFlowers(card.materialCost) : 0;
  showFooter(dialog, footer ?? { ...footerOf(card), ...(saved > 0 && { tip: savedFlowersTip(saved) }) });
}

/**
 * The growth direction is added for core buildings only. The line break depends on the
 * description, so that an empty one leaves no blank line at the top.
 */
function descriptionRuns({ description, isCoreBuilding }: Card): TextRun[] {
  const direction = isCoreBuilding && DIRECTIONS.get(GardenContext.growthDirection);
  if (!direction) return [{ text: description }];
  return [
    { text: description ? `${description}\n成长方向：` : '成长方向：' },
    { text: direction.name, color: BLUE },
    { text: direction.hint, size: 22 },
  ];
}

/** The red packet takes the whole width unless the bonus stands beside it. */
function showRewards(
  dialog: Node,
  { bonusValue, redpacketAmount: cents = 0 }: Card,
  hasBonus: boolean,
): void {
  // The area is hidden as a whole when it has neither part, so that no empty row is left in the
  // panel.
  setShown(dialog, 'BonusRewardArea', hasBonus || cents > 0);
  setShown(dialog, 'BonusBg', hasBonus);
  setShown(dialog, 'RewardBg', cents > 0);
  // 364 is what the bonus field of 204 and the gap of 8 leave of 576.
  const rewardWidth = hasBonus ? 364 : 576;
  dialog.find('RewardBg')?.setSize(rewardWidth, 72);
  writeInRow(dialog, 'BonusValueLabel', `${bonusValue}%`, 184);
  // The limit follows the width chosen above: 340 beside the bonus, 552 without it.
  writeInRow(dialog, 'RewardValueLabel', `${yuan(cents)}元`, rewardWidth - 24);
}

/**
 * Couples share the friends icon, as only the mentor relation has one of its own.
 */
function showCondition(dialog: Node, card: Card): void {
  const isMentor = shownRelationOf(card) === 'mentor';
  const [done, total] = conditionProgress(card);
  const sign = isMentor ? 'garden_building_relation_task_icon' : 'garden_building_relation_friends_icon';
  // `void` marks that the picture isn't waited for; the texts are written at once.
  void setPicture(dialog.find('UnlockConditionIcon'), shopPicture(sign));
  write(dialog, 'UnlockConditionTitleLabel', conditionTitle(card));
  write(dialog, 'UnlockConditionProgressLabel', `${done}/${total}`);
  componentIn(dialog, 'UnlockConditionProgressBarBg', ProgressBar).show(done, total);
  // The help is of use only while the task is still to be done, so a met condition or an owned
  // building hides it.
  setShown(dialog, 'MentorHelpTip', isMentor && !isRelationConditionMet(card) && !isCardOwned(card));
}

/**
 * Only undefined hides a part. A hidden tip is also emptied, so that no earlier words remain in
 * its label.
 */
function showFooter(dialog: Node, { button, tip }: DialogFooter): void {
  const confirm = dialog.find('ConfirmButton');
  setShown(dialog, 'ConfirmButton', button !== undefined);
  if (confirm && button) showFace(confirm, 'ConfirmLabel', button);
  setShown(dialog, 'BuildResourceTipsBg', tip !== undefined);
  write(dialog, 'BottomTipsLabel', tip ?? '');
}
