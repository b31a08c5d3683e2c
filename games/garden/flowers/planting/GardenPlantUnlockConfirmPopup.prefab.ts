import type { NodeSpec } from '#engine/view/build';
import { button, ink, panel, popup } from '#framework/ui/kit/specs';
import { meadow } from '#games/garden/ui/specs';
import { GardenPlantUnlockConfirmPopup } from './GardenPlantUnlockConfirmPopup';

export const prefabs = {
  'prefab/daduzaru/popup/plantArea/GardenPlantUnlockConfirmPopup': popup(
    GardenPlantUnlockConfirmPopup,
    panel(680, 640, '提醒', [
      meadow(100, 600, 272),
      { name: 'Glow', y: 84, size: [340, 240], sprite: 'common/rays' },
      { name: 'Plot', y: 64, size: [254, 163], sprite: 'daduzaru/platarea/garden_plot_empty' },
      { name: 'Message', y: -92, richText: { fontSize: 38, color: ink.text } },
      button('ConfirmButton', '确认', { y: -208, size: [320, 104] }),
    ]),
  ),
} satisfies Record<string, NodeSpec>;
