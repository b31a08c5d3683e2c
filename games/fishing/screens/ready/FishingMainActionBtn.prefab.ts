/*
 * Lays out the ready button and the hint below it. HintBar stands beside Bg and not inside it,
 * because FishingMainActionBtn hides Bg in "wait_hint" and still shows the hint. The hint's label
 * starts empty and is written by setHint, and the bar is a row around it with its own padding.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { FishingLayout } from '#games/fishing/core/resources/FishingLayout';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { overWater, text } from '#games/fishing/ui/specs';
import { FishingMainActionBtn } from './FishingMainActionBtn';

export const prefabs = {
  [FishingUiPaths.prefabMainActionBtn]: {
    name: 'FishingMainActionBtn',
    y: FishingLayout.mainActionY,
    with: [FishingMainActionBtn],
    children: [
      {
        name: 'Bg',
        size: [240, 240],
        sprite: FishingUiPaths.btnMainAction,
        button: 0.92,
        children: [
          text('Label', overWater('准备', 44, { outline: { color: '#8f5a30', width: 5 } }), { y: -26 }),
        ],
      },
      row('HintBar', [text('HintLabel', overWater('', 24, { lineHeight: 28 }))], {
        y: -248,
        padding: [32, 18],
        graphics: (pen) => pen.box(30).fill('#000000', 51),
      }),
    ],
  },
} satisfies Record<string, NodeSpec>;
