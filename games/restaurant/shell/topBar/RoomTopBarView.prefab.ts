/*
 * Builds the prefab of the restaurant's top bar by handing the shared topBarSpec a level badge and
 * one extra button. RoomTopBarView finds both by node name.
 */
import type { NodeSpec } from '#engine/view/build';
import { topBarSpec } from '#framework/room/layout/topBarSpec';
import { RoomTopBarView } from './RoomTopBarView';

const icons = 'restaurant/ui/top';
const size = [146, 48] as const;

/**
 * The name must match the key in RoomTopBarView's controls, which ties this node to 'familyHome'.
 */
const familyHome: NodeSpec = {
  name: 'FamilyHomeButton',
  x: 155,
  size,
  children: [
    { name: 'Bg', size, graphics: (pen) => pen.box(24).fill('#ffffff', 26) },
    { name: 'Icon', x: -45, sprite: `${icons}/ic_family_home` },
    { name: 'Label', x: 15, label: { text: '家族主页', fontSize: 20 } },
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  'prefab/restaurant/shell/RoomTopBar': topBarSpec(RoomTopBarView, {
    icons,
    badge: { name: 'LevelBadge', size: [60, 60], sprite: `${icons}/level/ic_family_level_1` },
    controls: [familyHome],
  }),
};
