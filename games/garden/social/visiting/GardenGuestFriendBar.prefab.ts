/*
 * Lays out the bar of friends along the bottom of a visited garden: a wooden background and a list
 * that scrolls sideways. It starts inactive until GardenGuestFriendBarCtrl shows it, and Content
 * is empty here because its cells, 179 by 194, are made while the game runs.
 */
import { component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { GardenGuestFriendBarCtrl } from './GardenGuestFriendBarCtrl';

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/visitor/GardenGuestFriendBar': {
    name: 'GardenGuestFriendBar',
    active: false,
    size: [828, 240],
    pin: { left: 0, right: 0, bottom: 0 },
    blocksTouch: true,
    with: [GardenGuestFriendBarCtrl],
    children: [
      {
        name: 'Bg',
        size: [828, 240],
        pin: { left: 0, right: 0 },
        sprite: 'daduzaru/visitor/garden_guest_friend_bar_bg',
      },
      {
        name: 'ListScrollView',
        y: -10,
        size: [804, 200],
        pin: { left: 12, right: 12 },
        mask: {},
        with: [
          component(ScrollView, { horizontal: true }),
          component(ListView, { cell: [179, 194], padding: [12, 12] }),
        ],
        children: [{ name: 'Content' }],
      },
    ],
  },
};
