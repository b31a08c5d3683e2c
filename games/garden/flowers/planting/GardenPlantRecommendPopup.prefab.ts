import { component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { mask, onTone, roundButton, words } from '#framework/ui/kit/specs';
import { dragTip, emptySlot, meadow } from '#games/garden/ui/specs';
import { GardenPlantRecommendPopup } from './GardenPlantRecommendPopup';
import { SEED_CARD, SEED_DRAG_TIP } from './seedCard';

const WIDTH = 780;
/** Cards that stand side by side, and the gap between them. */
const COLUMNS = 4;
const GAP = 8;
const PITCH = SEED_CARD[0] + GAP;
const STRIP_WIDTH = COLUMNS * PITCH - GAP;

const buildingPanel: NodeSpec = {
  name: 'BuildingPanel',
  size: [WIDTH, 440],
  pin: { top: 0 },
  sprite: 'common/window',
  blocksTouch: true,
  children: [
    {
      ...words('BuildingSectionTitle', [0, 0, 300, 44], 32, { text: '建造所需', bold: true }),
      pin: { top: 72 },
    },
    { ...meadow(0, 0, 0), pin: { left: 36, right: 36, top: 124, bottom: 42 } },
    {
      name: 'BuildingFlowerList',
      pin: { left: 40, right: 40, top: 128, bottom: 46 },
      mask: { radius: 20 },
      with: [
        component(ListView, {
          cell: SEED_CARD,
          gap: [16, 16],
          columns: COLUMNS,
          padding: [24, 18],
          centred: true,
        }),
      ],
      children: [{ name: 'Content' }],
    },
  ],
};

const otherPanel: NodeSpec = {
  name: 'OtherPanel',
  size: [WIDTH, 500],
  pin: { bottom: 0 },
  sprite: 'common/window',
  blocksTouch: true,
  children: [
    words('OtherSectionTitle', [0, 194, 560, 44], 32, { bold: true, lineHeight: 38 }),
    { name: 'StripBg', y: 36, size: [STRIP_WIDTH + 28, 252], sprite: 'common/hollow' },
    {
      name: 'EmptySlots',
      y: 36,
      children: Array.from({ length: COLUMNS }, (_, i) =>
        emptySlot((i - (COLUMNS - 1) / 2) * PITCH, SEED_CARD),
      ),
    },
    {
      name: 'OtherFlowerList',
      y: 36,
      size: [STRIP_WIDTH, 240],
      mask: {},
      with: [
        component(ScrollView, { horizontal: true }),
        component(ListView, { cell: SEED_CARD, gap: [GAP, 0] }),
      ],
      children: [{ name: 'Content' }],
    },
    roundButton('OtherScrollLeft', 'left', [-354, 36], 72),
    roundButton('OtherScrollRight', 'right', [354, 36], 72),
    dragTip(-156, SEED_DRAG_TIP),
  ],
};

export const prefabs = {
  'prefab/daduzaru/popup/plantArea/GardenPlantRecommendPopup': {
    name: 'GardenPlantRecommendPopup',
    with: [GardenPlantRecommendPopup],
    children: [
      mask(153),
      {
        name: 'Content',
        size: [WIDTH, 948],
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
          { name: 'BtnClose', pin: { right: -14, top: -34 }, sprite: 'common/close', button: true },
        ],
      },
    ],
  },
} satisfies Record<string, NodeSpec>;
