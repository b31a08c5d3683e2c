import type { NodeSpec } from '#engine/view/build';
import { marquee } from '#framework/ui/kit/Marquee';
import { ink, onTone } from '#framework/ui/kit/specs';
import { GardenTaskEntryCtrl } from './GardenTaskEntryCtrl';

const progress = (name: string, color: string): NodeSpec => ({
  name,
  anchor: [0, 0.5],
  label: { fontSize: 26, bold: true, color },
});

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/hud/GardenTaskEntry': {
    name: 'GardenTaskEntry',
    active: false,
    size: [400, 120],
    // It moves up with the function bar, on whose tray it lies.
    pin: { bottom: 36, safe: true },
    with: [GardenTaskEntryCtrl],
    children: [
      { name: 'Board', x: 192, y: -18, size: [740, 92], sprite: 'common/pill', blocksTouch: true, button: 1 },
      {
        name: 'TaskIcon',
        x: -152,
        y: -16,
        size: [100, 104],
        sprite: 'daduzaru/hud/garden_task_icon',
        button: 0.94,
      },
      marquee('TaskDescLabel', [146, -1, 470, 40], 27, { bold: true }),
      {
        name: 'TaskProgressRow',
        x: -89,
        y: -36,
        children: [
          progress('TaskProgressCurrentLabel', '#4f9f3a'),
          progress('TaskProgressTotalLabel', ink.soft),
        ],
      },
      {
        name: 'ClaimButton',
        x: 470,
        y: -16,
        size: [134, 84],
        button: 0.9,
        children: [
          {
            name: 'ClaimSpine',
            y: 4,
            scale: 0.8,
            skeleton: { path: 'spine/daduzaru/effects/task_claim/claim', animation: 'idle' },
            children: [{ name: 'ClaimLabel', y: -44, label: onTone('', 'pink', 30) }],
          },
          {
            name: 'GoButton',
            size: [134, 60],
            children: [
              { name: 'GoButtonBg', size: [134, 60], sprite: 'daduzaru/hud/garden_task_go_button_bg' },
              {
                name: 'ClaimLabel',
                y: 3,
                size: [102, 36],
                label: { ...onTone('', 'gold', 28), overflow: 'shrink' },
              },
            ],
          },
        ],
      },
    ],
  },
};
