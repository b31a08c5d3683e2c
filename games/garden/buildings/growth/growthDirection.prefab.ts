/*
 * Lays out the two growth direction popups as trees of node specs: the chooser with its three
 * options, and the info popup with its facts. Both windows come from frame, which adds the title,
 * the garland and the close button around the children it is given. Node names tie the layout to
 * the code: the info popup finds its labels, icon and button by them, so a rename must be made on
 * both sides.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { icon, ink, mask, words } from '#framework/ui/kit/specs';
import { BLUE, BROWN, greenButton, shopPicture, text } from '#games/garden/buildings/looks';
import { meadow } from '#games/garden/ui/specs';
import { DIRECTIONS } from './directions';
import { GardenBuildingGrowthDirectionV2Popup } from './GardenBuildingGrowthDirectionV2Popup';
import { GardenGrowthDirectionInfoPopup } from './GardenGrowthDirectionInfoPopup';

const picture = (name: string) => shopPicture(`garden_growth_direction_${name}`);

/** Its title is too long for a ribbon, and stands above a garland. */
const frame = (height: number, children: NodeSpec[]): NodeSpec => ({
  name: 'Content',
  size: [724, height],
  sprite: 'common/window',
  blocksTouch: true,
  children: [
    words('TitleLabel', [0, height / 2 - 86, 570, 60], 40, { color: BLUE, bold: true }),
    { name: 'Divider', y: height / 2 - 146, size: [600, 46], sprite: 'daduzaru/popup/garland' },
    ...children,
    { name: 'CloseButton', x: 348, y: height / 2 - 14, sprite: 'common/close', button: true },
  ],
});

const confirm = (y: number) => greenButton('ConfirmButton', 'ConfirmLabel', y);

/** Both looks of an option; the selected one is larger. */
const option = ({ nodeName, icon: sprite }: (typeof DIRECTIONS)[number], i: number): NodeSpec => ({
  name: nodeName,
  x: (i - 1) * 204,
  size: [196, 294],
  button: 0.95,
  children: [
    {
      name: 'Normal',
      size: [184, 240],
      sprite: 'common/card',
      children: [
        { ...icon('Icon', sprite, 136), y: 31 },
        words('Label', [0, -70, 164, 40], 28, { color: '#7e5222', bold: true }),
      ],
    },
    {
      name: 'Selected',
      size: [208, 294],
      sprite: 'daduzaru/popup/card_on',
      children: [
        { ...icon('Icon', sprite, 176), y: 33 },
        words('Label', [0, -95, 184, 44], 32, { color: '#a65a17', bold: true }),
        { ...icon('SelectedIcon', picture('check'), 64), x: 84, y: 131 },
      ],
    },
  ],
});

/**
 * Positions count from the middle of the window, whose upper and lower edges lie at 450 and -450.
 * The options stand at x -204, 0 and 204, from (i - 1) * 204; a fourth direction would land at
 * 408, beyond the window's side edge at 362.
 */
const chooser = frame(900, [
  { name: 'OptionGroup', y: 96, children: DIRECTIONS.map(option) },
  {
    name: 'DescBox',
    y: -128,
    size: [600, 92],
    sprite: 'common/hollow',
    children: [words('DescLabel', [0, 0, 550, 60], 30, { color: BROWN, bold: true })],
  },
  confirm(-266),
  words('TipsLabel', [0, -356, 560, 38], 26, { color: ink.soft }),
]);

/**
 * Builds one fact as a row that starts at the left and grows to the right. The name becomes part
 * of the node names: Intro gives IntroPrefixLabel and IntroValueLabel, which the popup writes to.
 * The tip is a whole sentence without a prefix, so its prefix label is switched off.
 */
const line = (name: string, y: number): NodeSpec =>
  row(
    `${name}Row`,
    [
      icon('Bullet', picture('bullet'), 26),
      { ...text(`${name}PrefixLabel`, 28, BROWN), active: name !== 'Tips' },
      text(`${name}ValueLabel`, 28, BLUE),
    ],
    { x: -268, y, anchor: [0, 0.5], gap: 8 },
  );

/**
 * The prosperity picture is only a start; the popup replaces it with the one for the actual
 * direction when it opens. The three facts lie 60 units apart around the middle of their box.
 */
const info = frame(980, [
  meadow(140, 600, 320),
  { name: 'Rays', y: 140, size: [330, 330], sprite: 'common/rays' },
  { ...icon('DirectionIcon', picture('prosperity_big_icon'), 290), y: 140 },
  {
    name: 'Facts',
    y: -152,
    size: [600, 220],
    sprite: 'common/hollow',
    children: [line('Intro', 60), line('Bonus', 0), line('Tips', -60)],
  },
  confirm(-356),
]);

/**
 * The keys must equal the prefabPath of the popup classes. Each class sits on the root node, so
 * the names it looks up lie below its own node.
 */
export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/popup/buildingShop/innerDialog/GrowthDirectionV2Popup': {
    name: 'GardenBuildingGrowthDirectionV2Popup',
    with: [GardenBuildingGrowthDirectionV2Popup],
    children: [mask(160), chooser],
  },
  'prefab/daduzaru/popup/buildingShop/innerDialog/GrowthDirectionInfoPopup': {
    name: 'GardenGrowthDirectionInfoPopup',
    with: [GardenGrowthDirectionInfoPopup],
    children: [mask(160), info],
  },
};
