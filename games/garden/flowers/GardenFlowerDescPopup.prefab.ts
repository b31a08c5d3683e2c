/*
 * Lays out the popup with the garden's rules: a mask and a panel holding one long text that
 * scrolls inside a clipped window.
 */
import type { NodeSpec } from '#engine/view/build';
import { ScrollView } from '#engine/view/ScrollView';
import { ink, mask, panel } from '#framework/ui/specs';
import { GardenFlowerDescPopup } from '#games/garden/flowers/GardenFlowerDescPopup';

/**
 * Content starts with no height and its label grows with the text, which gives the scroll view
 * something to move. The popup class finds `Rules` and `Content` by name.
 */
export const prefabs = {
  'prefab/daduzaru/popup/flowerShop/innerDialog/GardenFlowerDescPopup': {
    name: 'GardenFlowerDescPopup',
    with: [GardenFlowerDescPopup],
    children: [
      mask(120),
      panel(
        680,
        860,
        '',
        [
          {
            name: 'Rules',
            y: -20,
            size: [580, 700],
            mask: {},
            with: [ScrollView],
            children: [
              {
                name: 'Content',
                size: [572, 0],
                label: { fontSize: 27, lineHeight: 50, color: ink.text, align: 'left', overflow: 'grow' },
              },
            ],
          },
        ],
        { tone: 'blue' },
      ),
    ],
  },
} satisfies Record<string, NodeSpec>;
