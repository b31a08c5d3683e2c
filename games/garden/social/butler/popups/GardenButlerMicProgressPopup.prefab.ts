import { build, type NodeSpec } from '#engine/view/build';
import { progressBar } from '#framework/ui/kit/ProgressBar';
import { ink, list, panel, popup, words } from '#framework/ui/kit/specs';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { GardenButlerMicProgressPopup } from './GardenButlerMicProgressPopup';

const ROW = [600, 144] as const;

const progressItem: NodeSpec = {
  name: 'ProgressItem',
  size: ROW,
  sprite: 'common/card',
  children: [
    { name: 'Avatar', x: -228, y: 2, size: [96, 96], with: [RoundAvatar] },
    words('NickLabel', [40, 36, 400, 40], 30, { bold: true, align: 'left' }),
    progressBar('Progress', [-16, -4, 280, 16], { tone: 'pink' }),
    { name: 'ProgressLabel', x: 208, y: -2, richText: { fontSize: 34, bold: true, color: ink.text } },
    {
      name: 'InteractionLabel',
      x: -160,
      y: -40,
      anchor: [0, 0.5],
      richText: { fontSize: 24, bold: true, color: ink.text },
    },
  ],
};

export const prefabs = {
  'prefab/daduzaru/popup/butler/GardenButlerMicProgressPopup': popup(
    GardenButlerMicProgressPopup,
    panel(
      720,
      980,
      '',
      [
        words('TipsLabel', [0, 358, 620, 84], 28, { lineHeight: 40 }),
        { name: 'Hollow', y: -76, size: [640, 732], sprite: 'common/hollow' },
        list(
          'ListViewport',
          { cell: ROW, gap: [0, 16], padding: [12, 8], make: () => build(progressItem) },
          { y: -76, size: [628, 716] },
        ),
        words('LoadingTip', [0, -60, 560, 60], 32, { color: ink.soft }),
        { ...words('EmptyTip', [0, -60, 560, 60], 32, { color: ink.soft }), active: false },
      ],
      { tone: 'blue' },
    ),
  ),
} satisfies Record<string, NodeSpec>;
