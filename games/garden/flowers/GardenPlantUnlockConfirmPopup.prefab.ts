/*
 * Lays out the question asked before a plot is unlocked: a picture of the plot, a message and one
 * button to confirm.
 */
import type { NodeSpec } from '#engine/view/build';
import { button, ink, mask, panel } from '#framework/ui/specs';
import { GardenPlantUnlockConfirmPopup } from '#games/garden/flowers/GardenPlantUnlockConfirmPopup';

/**
 * The message is rich text without wording here. Glow and plot share the centre at 96, so move
 * them together.
 */
export const prefabs = {
  'prefab/daduzaru/popup/plantArea/GardenPlantUnlockConfirmPopup': {
    name: 'GardenPlantUnlockConfirmPopup',
    with: [GardenPlantUnlockConfirmPopup],
    children: [
      mask(),
      panel(620, 540, '提醒', [
        { name: 'Glow', y: 96, size: [360, 300], sprite: 'common/rays' },
        { name: 'Plot', y: 96, size: [254, 163], sprite: 'daduzaru/platarea/garden_plot_unlockable' },
        { name: 'Message', y: -56, richText: { fontSize: 34, color: ink.text } },
        button('ConfirmButton', '确认', { y: -162, size: [300, 100] }),
      ]),
    ],
  },
} satisfies Record<string, NodeSpec>;
