/*
 * Lays out the planting popup that recommends flowers: one panel for those a building needs, and
 * below it another for the rest. Both lists use the same seed card, the upper as a grid of four
 * columns and the lower as a single row that scrolls sideways. A ribbon across the top has room
 * for the building's title and a red packet amount.
 */
import type { NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { ink, mask, onTone } from '#framework/ui/specs';
import { GardenPlantRecommendPopup } from '#games/garden/flowers/GardenPlantRecommendPopup';
import { SEED_CARD } from '#games/garden/flowers/seedCard';
import { roundButton, words } from '#games/garden/flowers/specs';

/**
 * Shared by both panels and the content that holds them, so that they stay flush.
 */
const WIDTH = 720;

/**
 * The list is pinned to all four sides, which leaves it 660 by 240: 720 less 30 twice, and 400
 * less 132 and 28.
 */
const buildingPanel: NodeSpec = {
  name: 'BuildingPanel',
  size: [WIDTH, 400],
  pin: { top: 0 },
  sprite: 'common/window',
  blocksTouch: true,
  children: [
    {
      ...words('BuildingSectionTitle', [0, 0, 300, 44], 30, { text: '建造所需', bold: true }),
      pin: { top: 82 },
    },
    {
      name: 'BuildingFlowerList',
      pin: { left: 30, right: 30, top: 132, bottom: 28 },
      mask: { radius: 20 },
      with: [[ListView, { cell: SEED_CARD, gap: [14, 14], columns: 4, padding: [8, 8], centred: true }]],
      children: [{ name: 'Content' }],
    },
  ],
};

/**
 * The list has its own ScrollView to make it horizontal. It ends at 280 either side of the centre,
 * and the arrows, centred at 308 and 60 wide, take up the space from there to within 22 of the
 * panel's edge.
 */
const otherPanel: NodeSpec = {
  name: 'OtherPanel',
  size: [WIDTH, 430],
  pin: { bottom: 0 },
  sprite: 'common/window',
  blocksTouch: true,
  children: [
    words('OtherSectionTitle', [0, 160, 560, 40], 30, { bold: true }),
    {
      name: 'OtherFlowerList',
      y: 26,
      size: [560, 206],
      mask: { radius: 20 },
      with: [
        [ScrollView, { horizontal: true }],
        [ListView, { cell: SEED_CARD, gap: [14, 0] }],
      ],
      children: [{ name: 'Content' }],
    },
    roundButton('OtherScrollLeft', 'left', [-308, 26], 60),
    roundButton('OtherScrollRight', 'right', [308, 26], 60),
    {
      name: 'FooterNote',
      y: -136,
      children: [
        { name: 'DragTipImage', x: -168, size: [260, 91], sprite: 'daduzaru/platarea/garden_plant_drag_tip' },
        words('DragTipLabel', [140, 0, 330, 36], 24, {
          text: '长按花种，拖过空地连续种',
          color: ink.soft,
          align: 'left',
        }),
      ],
    },
  ],
};

/**
 * The content's 838 is the two panels, 400 and 430, with 8 between them; a change to either height
 * needs one here, or the gap closes. Content starts hidden, and the ribbon's labels start empty.
 * The negative pins let the ribbon and the close button stick out past the content.
 */
export const prefabs = {
  'prefab/daduzaru/popup/plantArea/GardenPlantRecommendPopup': {
    name: 'GardenPlantRecommendPopup',
    with: [GardenPlantRecommendPopup],
    children: [
      mask(153),
      {
        name: 'Content',
        size: [WIDTH, 838],
        active: false,
        children: [
          buildingPanel,
          otherPanel,
          {
            name: 'Ribbon',
            pin: { top: -66 },
            sprite: 'daduzaru/popup/ribbon_wide',
            children: [
              {
                name: 'BuildingHeader',
                y: 14,
                children: [
                  { name: 'BuildingTitleLabel', label: onTone('', 'green', 36) },
                  { name: 'RedPacketIcon', size: [48, 48], sprite: 'common/red_packet' },
                  { name: 'RedPacketAmountLabel', label: onTone('', 'green', 34) },
                ],
              },
            ],
          },
          { name: 'BtnClose', pin: { right: -28, top: -28 }, sprite: 'common/close', button: true },
        ],
      },
    ],
  },
} satisfies Record<string, NodeSpec>;
