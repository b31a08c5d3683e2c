import type { Node } from '#engine/scene/Node';
import type { NodeSpec } from '#engine/view/build';
import { icon, words } from '#framework/ui/kit/specs';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { actionButton, type ButtonFace, showFace } from '#games/garden/buildings/actionButton';
import {
  BROWN,
  PINK,
  RED_PACKET_ICON,
  redPacketText,
  shopPicture,
  showBuildingPicture,
} from '#games/garden/buildings/looks';
import { GO_FIND, hasRelationUnlock, relationOf } from '#games/garden/buildings/relations';
import { t } from '#games/garden/ui/words';
import { BuildingDisplayStatus, type GardenBuildingExchangeItem } from './GardenBuildingExchangeItem';

export const BUILDING_CARD = [312, 460] as const;

const infoRow = (name: string, prefix: string, sprite: string, color: string): NodeSpec => ({
  name,
  size: [264, 42],
  graphics: (pen) => pen.box(21).fill('#915418', 22),
  children: [
    { ...icon(`${prefix}Icon`, sprite, 32), x: -108 },
    {
      ...words(`${prefix}TitleLabel`, [-86, 0, 98, 30], 22, { color: BROWN, align: 'left' }),
      anchor: [0, 0.5],
    },
    words(`${prefix}ValueLabel`, [70, 0, 96, 30], 24, { color, bold: true, align: 'right' }),
  ],
});

export const buildingCard: NodeSpec = {
  name: 'BuildingCard',
  size: BUILDING_CARD,
  sprite: 'common/card',
  button: 0.94,
  children: [
    { name: 'Lawn', y: 112, sprite: shopPicture('garden_building_card_lawn') },
    { name: 'BuildingIcon', y: 112, size: [260, 204] },
    words('NameLabel', [0, -18, 264, 40], 30, { color: '#974b10', bold: true }),
    infoRow('PrimaryInfoRow', 'Primary', shopPicture('garden_building_growth_leaf_icon'), '#55891f'),
    infoRow('RedPacketRow', 'RedPacket', RED_PACKET_ICON, PINK),
    actionButton(['ActionBg', 'ActionLabel'], -178, [248, 60], 26),
  ],
};

export function showBuildingCard(node: Node, card: GardenBuildingExchangeItem): void {
  const { redpacketAmount: cents = 0 } = card;
  showBuildingPicture(node, card);
  write(node, 'NameLabel', card.name);
  write(node, 'RedPacketTitleLabel', t('daduzaru_building_redpacket_income'));
  write(node, 'RedPacketValueLabel', redPacketText(cents));
  setShown(node, 'RedPacketRow', cents > 0);
  showPrimaryInfo(node, card);
  const rows = node.children.filter(({ name, active }) => active && name.endsWith('Row'));
  for (const [i, row] of rows.entries()) row.y = rows.length === 1 ? -92 : -68 - 48 * i;
  const button = node.child('ActionBg');
  if (button) showFace(button, 'ActionLabel', cardFace(card));
}

/** What the building asks for; else a core building's bonus. */
function showPrimaryInfo(node: Node, card: GardenBuildingExchangeItem): void {
  const { unlockConditionDesc: condition, unlockCondition, bonusValue } = card;
  const isMentor = unlockCondition?.conditionType === 'mentor_task_completed' || condition.includes('出师');
  const sign = condition ? (isMentor ? 'cond_mentor_task' : 'cond_close_friends') : 'growth_leaf';
  setShown(node, 'PrimaryInfoRow', condition !== '' || bonusValue > 0);
  void setPicture(node.find('PrimaryIcon'), shopPicture(`garden_building_${sign}_icon`));
  // A percentage leaves the title more room than a sum of money does.
  nodeIn(node, 'PrimaryTitleLabel')?.setSize(condition ? 206 : 126, 30);
  write(node, 'PrimaryTitleLabel', condition || t('daduzaru_building_growth_bonus'));
  write(node, 'PrimaryValueLabel', condition ? '' : `+${bonusValue}%`);
}

export function cardFace(card: GardenBuildingExchangeItem): ButtonFace {
  switch (card.displayStatus) {
    case BuildingDisplayStatus.Displaying:
      return { look: 'displaying', icon: 'check', text: card.displayStatusDesc };
    case BuildingDisplayStatus.Built:
      return {
        look: 'displaying',
        icon: 'check',
        text: t('daduzaru_building_already_built'),
      };
    case BuildingDisplayStatus.Locked:
      return { look: 'locked', icon: 'lock', text: lockedText(card) };
    default:
      return { look: 'build', icon: 'hammer', text: card.displayStatusDesc };
  }
}

function lockedText(card: GardenBuildingExchangeItem): string {
  if (card.buildingType !== 2 && !hasRelationUnlock(card))
    return t('daduzaru_building_unlock_level', { level: card.unlockLevel ?? 0 });
  const relation = relationOf(card);
  if (relation === 'mentor') return '完成出师任务解锁';
  return relation ? t(GO_FIND[relation]) : card.unlockConditionDesc || '未解锁';
}
