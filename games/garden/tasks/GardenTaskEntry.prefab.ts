import type { NodeSpec } from '#engine/view/build';
import { ink, onTone } from '#framework/ui/specs';
import { GardenTaskEntryCtrl } from '#games/garden/tasks/GardenTaskEntryCtrl';

const progress = (name: string, color: string): NodeSpec => ({
  name,
  anchor: [0, 0.5],
  label: { fontSize: 26, bold: true, color },
});

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/hud/GardenTaskEntry': {
    name: 'GardenTaskEntry',
    active: false,
    size: [500, 120],
    // Below the level: the lower edge of the screen is the function bar's.
    pin: { left: 12, top: 152, safe: true },
    with: [GardenTaskEntryCtrl],
    children: [
      { name: 'Board', x: -204, anchor: [0, 0.5], size: [450, 92], sprite: 'common/pill', blocksTouch: true },
      { name: 'TaskIcon', x: -190, size: [116, 120], sprite: 'daduzaru/hud/garden_task_icon', button: 0.94 },
      {
        name: 'TaskDescClip',
        x: -18,
        y: 17,
        size: [220, 40],
        mask: {},
        children: [
          {
            name: 'TaskDescLabel',
            x: -110,
            anchor: [0, 0.5],
            label: { fontSize: 27, color: ink.text, bold: true },
          },
        ],
      },
      {
        name: 'TaskProgressRow',
        x: -128,
        y: -20,
        children: [
          progress('TaskProgressCurrentLabel', '#4f9f3a'),
          progress('TaskProgressTotalLabel', ink.soft),
        ],
      },
      {
        name: 'ClaimButton',
        x: 170,
        size: [134, 84],
        button: 0.9,
        children: [
          {
            name: 'ClaimSpine',
            y: 8,
            scale: 0.9,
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
