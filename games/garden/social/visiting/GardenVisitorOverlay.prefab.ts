import type { NodeSpec } from '#engine/view/build';
import { progressBar } from '#framework/ui/kit/ProgressBar';
import { ink, onTone, words } from '#framework/ui/kit/specs';
import { GardenTopHudCtrl } from '#games/garden/scene/hud/GardenTopHudCtrl';
import { VisitorOverlayCtrl } from './VisitorOverlayCtrl';

const levelInfo: NodeSpec = {
  name: 'LevelInfo',
  x: 282,
  y: -20,
  size: [296, 40],
  children: [
    progressBar('ProgressTrack', [40, 0, 192, 20], { fillName: 'LevelFill' }),
    words('LevelLabel', [-106, 1, 82, 38], 28, { bold: true, color: '#c93f78', align: 'left' }),
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/visitor/GardenVisitorOverlay': {
    name: 'GardenVisitorOverlay',
    active: false,
    size: [828, 160],
    pin: { left: 0, right: 0, top: 0, safe: true },
    with: [VisitorOverlayCtrl],
    children: [
      {
        name: 'VisitorTopHud',
        anchor: [0, 0.5],
        size: [480, 140],
        pin: { left: 14, top: 14 },
        with: [GardenTopHudCtrl],
        children: [
          { name: 'Board', x: 246, size: [420, 112], sprite: 'common/pill' },
          words('GardenNameLabel', [288, 24, 306, 44], 32, { bold: true, align: 'left', color: ink.text }),
          levelInfo,
          { name: 'UserInfo', x: 62, size: [116, 116], button: 0.94 },
        ],
      },
      {
        name: 'ReturnHomeButton',
        size: [116, 132],
        pin: { right: 18, top: 18 },
        button: 0.92,
        children: [
          { name: 'Knob', y: 10, size: [108, 114], sprite: 'common/knob_gold' },
          { name: 'Sign', y: 14, size: [72, 72], sprite: 'common/sign_home' },
          {
            name: 'Caption',
            y: -46,
            label: { ...onTone('', 'gold', 28), outline: { color: '#5b3a29', width: 5 } },
          },
        ],
      },
      {
        name: 'GardenModeBadge',
        active: false,
        anchor: [0.5, 1],
        pin: { top: 4 },
        label: { fontSize: 22, color: ink.soft },
      },
    ],
  },
};
