/*
 * Lays out the detail popup as a bare shell with a mask and an empty DialogRoot, and apart from it
 * the three dialogs, one of which the popup loads into that root. The dialogs share one frame and
 * differ in tone, title and middle rows. The code that fills them finds nodes by name and takes a
 * missing one as a sign that the dialog has no such part, so names and presence both matter.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { progressBar } from '#framework/ui/kit/ProgressBar';
import { icon, mask, onTone, type ToneName, words } from '#framework/ui/kit/specs';
import { actionButton } from '#games/garden/buildings/actionButton';
import { growingPanel, tipStrip } from '#games/garden/buildings/growingPanel';
import {
  BLUE,
  BROWN,
  PINK,
  RED_PACKET_ICON,
  shopPicture,
  showcase,
  starredName,
  text,
} from '#games/garden/buildings/looks';
import { type BuildingDialogName, dialogPath } from './dialogRules';
import { GardenBuildingDetailPopup } from './GardenBuildingDetailPopup';

const field = (name: string, width: number, children: NodeSpec[]): NodeSpec => ({
  name,
  size: [width, 72],
  sprite: 'common/field',
  children: [row('Line', children, { gap: 4 })],
});

/**
 * Both fields and the gap make up the full row: 204 + 8 + 364 = 576. When the bonus is hidden,
 * showRewards widens RewardBg to 576, so these widths must change together with the ones there.
 */
const rewards = (caption: string): NodeSpec =>
  row(
    'BonusRewardArea',
    [
      field('BonusBg', 204, [
        text('BonusTitleLabel', 26, BROWN, '加成值：'),
        text('BonusValueLabel', 30, '#55891f'),
      ]),
      field('RewardBg', 364, [
        icon('RedPacketIcon', RED_PACKET_ICON, 48),
        text('RewardTitleLabel', 26, BROWN, caption),
        text('RewardValueLabel', 32, '#ff2c5f'),
      ]),
    ],
    { gap: 8 },
  );

/**
 * The area is as high as a flower card, 188, and its width of 552 is what showMaterials shrinks
 * the cards to.
 */
const materials: NodeSpec = {
  name: 'Materials',
  size: [576, 268],
  sprite: 'common/hollow',
  children: [
    words('BuildResourceTitleLabel', [0, 102, 520, 40], 28, { text: '建造资源：', color: BROWN, bold: true }),
    { name: 'BuildResourceArea', y: -22, size: [552, 188] },
  ],
};

/**
 * The friends icon is a first picture; showCondition replaces it according to the card's relation.
 * Finding this panel also makes fillDialog leave out the bonus.
 */
const condition: NodeSpec = {
  name: 'UnlockConditionPanel',
  size: [576, 132],
  children: [
    { name: 'UnlockConditionBg', size: [576, 132], sprite: 'common/hollow' },
    { ...icon('UnlockConditionIcon', shopPicture('garden_building_relation_friends_icon'), 80), x: -226 },
    words('UnlockConditionTitleLabel', [0, 24, 340, 42], 28, { color: BROWN, bold: true, align: 'left' }),
    words('UnlockConditionProgressLabel', [216, 24, 80, 42], 30, { color: PINK, bold: true, align: 'right' }),
    progressBar('UnlockConditionProgressBarBg', [44, -26, 420, 20], {
      tone: 'pink',
      fillName: 'UnlockConditionProgressBarFill',
    }),
  ],
};

/**
 * Belongs to the relation dialog alone, and showCondition hides it unless a mentor task is still
 * open.
 */
const mentorHelp = row(
  'MentorHelpTip',
  [text('Label', 28, BLUE, '如何完成出师任务'), text('Arrow', 28, BLUE, '>')],
  {
    gap: 8,
    padding: [24, 10],
    button: 0.95,
  },
);

const plainName = row('NameRow', [{ name: 'DialogTitleLabel', label: onTone('', 'green', 44) }]);
/**
 * Keeps the name DialogTitleLabel in the middle, as plainName does, so that one call can write
 * either title.
 */
const starred = (tone: ToneName) => starredName(['NameStarLeft', 'DialogTitleLabel', 'NameStarRight'], tone);

/**
 * The tip strip and the button are part of every dialog, and showFooter hides what a card doesn't
 * need. The column then closes up, as growingPanel is as high as the rows that show.
 */
const dialog = (tone: ToneName, title: NodeSpec, rows: NodeSpec[]): NodeSpec =>
  growingPanel(
    tone,
    [
      showcase(320),
      { name: 'DialogDescLabel', richText: { fontSize: 28, lineHeight: 42, color: BROWN, maxWidth: 576 } },
      ...rows,
      tipStrip('BuildResourceTipsBg', 'BottomTipsLabel'),
      actionButton(['ConfirmButton', 'ConfirmLabel'], 0, [368, 104], 36),
    ],
    title,
  );

/**
 * The record's type demands a layout for each dialog name, so a new name in dialogRules won't
 * compile until it has one here.
 */
const dialogs: Record<BuildingDialogName, NodeSpec> = {
  BuildDialog: dialog('green', plainName, [rewards('建造红包奖励:'), materials]),
  DisplayDialog: dialog('gold', starred('gold'), [rewards('建造红包奖励：')]),
  RelationBuildingDetailPopup: dialog('pink', starred('pink'), [
    rewards('建造红包奖励：'),
    condition,
    mentorHelp,
  ]),
};

/**
 * The dialog's own name must replace the one from growingPanel: the popup compares `dialog.name`
 * with 'BuildDialog' to decide whether to set up the guide. The keys come from dialogPath, which
 * the popup also uses for loading.
 */
export const prefabs: Record<string, NodeSpec> = {
  'prefab/GardenBuildingDetailPopup': {
    name: 'GardenBuildingDetailPopup',
    with: [GardenBuildingDetailPopup],
    children: [mask(150), { name: 'DialogRoot' }],
  },
  ...Object.fromEntries(Object.entries(dialogs).map(([name, spec]) => [dialogPath(name), { ...spec, name }])),
};
