import type { NodeSpec } from '#engine/view/build';
import { button, panel, popup, words } from '#framework/ui/kit/specs';
import { GardenButlerStopConfirmPopup } from './GardenButlerStopConfirmPopup';

export const prefabs = {
  'prefab/daduzaru/popup/butler/GardenButlerStopConfirmPopup': popup(
    GardenButlerStopConfirmPopup,
    panel(
      660,
      420,
      '',
      [
        words('TipLabel', [0, 44, 570, 130], 33, { lineHeight: 54 }),
        button('CancelButton', '', { x: -142, y: -106, size: [250, 96], tone: 'blue' }),
        button('ConfirmButton', '', { x: 142, y: -106, size: [250, 96], tone: 'red' }),
      ],
      { close: false, tone: 'gold' },
    ),
  ),
} satisfies Record<string, NodeSpec>;
