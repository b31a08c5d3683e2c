import type { NodeSpec } from '#engine/view/build';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { kitchen, overKitchen } from '#games/restaurant/ui/specs';
import {
  COOK_BENCH_H,
  COOK_BENCH_W,
  COOK_KIND_TO_POT_NODE,
  type CookKind,
  CookBenchAssetPaths as paths,
} from './CookBenchAssets';
import { CookBenchSceneView } from './CookBenchSceneView';
import { overlaySpecs } from './overlays/overlaySpecs';
import { WaiterActorView } from './waiter/WaiterActorView';
import { WaiterChatBubbleView } from './waiter/WaiterChatBubbleView';

const size = [COOK_BENCH_W, COOK_BENCH_H] as const;

const pots = (Object.keys(COOK_KIND_TO_POT_NODE) as CookKind[]).map(
  (kind): NodeSpec => ({
    name: COOK_KIND_TO_POT_NODE[kind],
    x: -2,
    y: -114,
    active: kind === 'pan',
    sprite: paths.pot(kind),
  }),
);

/** On the plates that the counter's picture shows. */
const slots = [-162, -54, 54, 162].map(
  (x, i): NodeSpec => ({ name: `Slot${i}`, x, y: 52, size: [86, 60], active: false }),
);

/** `zoom` is 1 for a tool that pulses, which a press must not disturb. */
const tool = (
  name: string,
  sprite: string,
  [x, y]: [number, number],
  caption: string,
  below: number,
  zoom = 0.94,
): NodeSpec => ({
  name,
  x,
  y,
  sprite,
  button: zoom,
  children: [{ name: 'Caption', y: -below, label: overKitchen(caption, 21) }],
});

/**
 * From back to front: the dish lies over the loop, the tools over the stove, and effects at the pot are added last.
 * No tool stands at the lower right, which the room's floating buttons cover.
 */
const bench: NodeSpec = {
  name: 'CookBenchScene',
  size,
  with: [CookBenchSceneView],
  children: [
    { name: 'BgFar', y: 184, sprite: paths.bgFar },
    {
      name: 'LayerBg',
      size,
      // The waiter turns beyond the bench's edges, which a wide screen would show.
      mask: {},
      children: [
        {
          name: 'Waiter',
          x: 170,
          y: 124,
          sprite: paths.waiter,
          with: [WaiterActorView],
          children: [{ name: 'WaiterSpine', y: -22, scale: 1.12, skeleton: {} }],
        },
      ],
    },
    { name: 'BgCounter', y: -104, sprite: paths.counter },
    { name: 'LayerPlateSlots', children: slots },
    {
      name: 'LayerNpc',
      children: [
        {
          name: 'ChatBubble',
          size: [140, 70],
          anchor: [0.87, 0.05],
          opacity: 0,
          sprite: paths.chatBubble,
          with: [WaiterChatBubbleView],
          children: [
            { name: 'Text', label: { fontSize: 20, lineHeight: 26, bold: true, color: kitchen.cocoa } },
          ],
        },
      ],
    },
    { name: 'SpineHost' },
    { name: 'LayerRareFish', children: [tool('RareFish', paths.rareFish, [286, 56], '稀有鱼', 44)] },
    {
      name: 'LayerStove',
      children: [
        { name: 'PotHost', children: pots },
        { name: 'Fire', y: -201, active: false, sprite: paths.fire },
        { name: 'PotDish', size: [160, 112], active: false },
        { name: 'Burnt', active: false, sprite: paths.burnt },
        { name: 'BugWormHost' },
      ],
    },
    {
      name: 'LayerTools',
      children: [
        tool('Plates', paths.plates, [-286, 56], '摆盘', 44),
        tool('Seasoning', paths.seasoning, [-278, -66], '调料', 42),
        tool('Oil', paths.oil, [-314, -194], '加油', 56, 1),
        tool('Spatula', paths.spatula, [-234, -194], '翻面', 56, 1),
      ],
    },
    { name: 'LayerOverlays', children: overlaySpecs },
  ],
};

export const prefabs: Record<string, NodeSpec> = { [RestaurantPrefabPaths.cookBenchScene]: bench };
