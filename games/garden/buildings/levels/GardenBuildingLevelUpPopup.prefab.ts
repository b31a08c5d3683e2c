/*
 * Lays out the level-up popup: a panel with the badge above it, a masked list of reward cards, and
 * buttons to confirm and close. The cards are not part of the tree; the ListView builds them from
 * the item spec through make, and the popup class then fills them by node name. Places at the
 * panel's edges are worked out from WIDTH and HEIGHT, so they follow a change of its size.
 */
import { build, component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { button, ink, mask, panel } from '#framework/ui/kit/specs';
import { BADGE, GardenBuildingLevelUpPopup } from './GardenBuildingLevelUpPopup';

const [WIDTH, HEIGHT] = [680, 770];

const item: NodeSpec = {
  name: 'Item',
  size: [164, 164],
  sprite: 'common/card',
  children: [
    { name: 'Glow', y: 16, size: [150, 150], sprite: 'common/glow' },
    { name: 'ItemIconSprite', y: 18 },
    {
      name: 'ItemNameLabel',
      y: -54,
      size: [148, 36],
      label: { fontSize: 24, bold: true, color: ink.text, overflow: 'shrink' },
    },
  ],
};

/**
 * The padding here is only a start: the popup sets it again, together with the columns, from the
 * number of items.
 */
const items: NodeSpec = {
  name: 'ItemsContainer',
  y: 18,
  size: [560, 376],
  mask: { radius: 24 },
  with: [component(ListView, { cell: [164, 164], gap: [12, 16], padding: [8, 8], make: () => build(item) })],
  children: [{ name: 'Content' }],
};

/**
 * Stays inactive until the popup has loaded the skeleton and written both texts. The two labels
 * must bear the names of bones, because the popup looks up bone and label under one name to move
 * the label along.
 */
const badge: NodeSpec = {
  name: 'LevelBadge',
  y: HEIGHT / 2 + 168,
  children: [
    {
      name: 'LevelBadgeSpine',
      active: false,
      skeleton: BADGE,
      children: [
        { name: 'tage_Level', label: { fontSize: 28, bold: true, outline: { color: '#4c6f1d', width: 2 } } },
        { name: 'tage_number', label: { fontSize: 60, bold: true, outline: { color: '#ffb800', width: 4 } } },
      ],
    },
  ],
};

/**
 * The confirm button's y is 100 - 385 = -285, which puts its middle 100 units above the panel's
 * lower edge.
 */
export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/popup/buildingShop/innerDialog/LevelUpPopup': {
    name: 'GardenBuildingLevelUpPopup',
    with: [GardenBuildingLevelUpPopup],
    children: [
      mask(160),
      panel(
        WIDTH,
        HEIGHT,
        '恭喜你的花园升级了',
        [
          badge,
          {
            name: 'PrivilegeTitleLabel',
            y: 250,
            label: { text: '升级权益', fontSize: 34, bold: true, color: ink.text },
          },
          { name: 'Tray', y: 18, size: [592, 400], sprite: 'common/hollow' },
          items,
          button('ConfirmButton', '确认', { y: 100 - HEIGHT / 2, size: [300, 100] }),
          {
            name: 'CloseButton',
            x: WIDTH / 2 - 14,
            y: HEIGHT / 2 - 14,
            sprite: 'common/close',
            button: true,
          },
        ],
        { y: -90, close: false },
      ),
    ],
  },
};
