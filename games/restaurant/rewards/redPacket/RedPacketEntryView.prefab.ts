/*
 * Lays out the red packet's button with its icon, progress ring and clock. The view looks up Ring
 * and Time by name.
 */
import type { NodeSpec } from '#engine/view/build';
import { CircleProgressBar } from '#framework/ui/kit/CircleProgressBar';
import { words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { RedPacketEntryView } from './RedPacketEntryView';

const art = RestaurantUiPaths.redpacket;

/**
 * The entry starts inactive and stays so until a sync with a known action shows it. That same sync
 * overwrites the 00:00 written here.
 */
export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.redPacketEntry]: {
    name: 'RedPacketEntry',
    size: [84, 84],
    pin: { top: 72 },
    active: false,
    button: 0.94,
    with: [RedPacketEntryView],
    children: [
      { name: 'Icon', sprite: art.entry },
      { name: 'Ring', size: [84, 84], with: [CircleProgressBar] },
      { name: 'Band', y: -37, sprite: art.band },
      { name: 'TimeBg', y: -35, sprite: art.timeBg },
      words('Time', [0, -35, 62, 26], 22, { text: '00:00', color: '#ffffff', bold: true }),
    ],
  },
};
