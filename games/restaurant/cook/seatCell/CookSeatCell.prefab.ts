/*
 * Lays out one cell of the seat popup's grid as a tree of named nodes. CookSeatCellView, attached
 * to the root, looks these nodes up by name when it is bound and fills in pictures, texts and
 * avatar, so a node renamed here must be renamed there too. The pan pictures and the coloured
 * frame only hold the place until then.
 */
import { component, type NodeSpec } from '#engine/view/build';
import { words } from '#framework/ui/kit/specs';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { kindIcon, kindTag } from '#games/restaurant/ui/specs';
import { CookSeatCellView } from './CookSeatCellView';

const { seatFrame, seatRemain } = RestaurantUiPaths.cook;

/**
 * The size has to match CookSeatCellMetrics, 146 by 258, by which the popup's list spaces its
 * cells. SelfAvatar starts inactive, and bind shows it only on the kind where the viewer sits.
 */
export const cookSeatCell: NodeSpec = {
  name: 'CookSeatCell',
  size: [146, 258],
  with: [CookSeatCellView],
  children: [
    {
      name: 'RemainBg',
      y: -69,
      size: [146, 42],
      sprite: seatRemain,
      children: [
        words('Prefix', [-16, 0, 48, 24], 20, { color: '#ffffff' }),
        words('Num', [26, 0, 36, 32], 28, { color: '#ffd05b', bold: true }),
      ],
    },
    { name: 'AvatarFrame', y: 50, size: [144, 144], sprite: seatFrame },
    { name: 'Cooker', y: 56, size: [96, 96], sprite: kindIcon('pan') },
    {
      name: 'SelfAvatar',
      y: 50,
      size: [100, 100],
      active: false,
      with: [component(RoundAvatar, { ring: '' })],
    },
    {
      name: 'Tag',
      y: -18,
      size: [112, 42],
      sprite: kindTag('pan'),
      children: [words('TagName', [0, 1, 92, 32], 25, { color: '#ffffff', bold: true })],
    },
    words('NoOrderTip', [0, -109, 146, 26], 20, { color: '#ffffff' }),
  ],
};

/**
 * The popup's grid builds its cells from cookSeatCell directly; this entry offers the same spec
 * under its prefab path.
 */
export const prefabs = { [RestaurantPrefabPaths.cookSeatCell]: cookSeatCell };
