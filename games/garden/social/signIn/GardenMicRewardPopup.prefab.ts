import type { NodeSpec } from '#engine/view/build';
import { ScrollView } from '#engine/view/ScrollView';
import { column } from '#framework/ui/kit/Layout';
import { progressBar } from '#framework/ui/kit/ProgressBar';
import { button, ink, onTone, popup, ribbon, words } from '#framework/ui/kit/specs';
import { GardenMicRewardPopup, PANEL } from './GardenMicRewardPopup';

const dayListCard = column(
  'DayListCard',
  [
    { name: 'WeekTitleLabel', richText: { fontSize: 38, bold: true, color: ink.text, maxWidth: 600 } },
    words('WeekDescLabel', [0, 0, 600, 40], 25),
    column('DayList', [], { gap: 10 }),
  ],
  { gap: 8, padding: [20, 20], sprite: 'common/hollow' },
);

const dailyRewardCard: NodeSpec = {
  name: 'DailyRewardCard',
  size: [640, 192],
  sprite: 'common/card',
  children: [
    { name: 'TitleBg', x: -220, y: 54, size: [160, 44], sprite: 'common/tag_blue' },
    words('DailyRewardTitleLabel', [-220, 55, 140, 38], 25, { ...onTone('', 'blue', 25), color: '#ffffff' }),
    { name: 'Ticket', x: -222, y: -24, sprite: 'daduzaru/signin/fishing_ticket' },
    words('DescLabel', [88, 34, 420, 76], 27, { bold: true, align: 'left', wrap: true }),
    progressBar('Progress', [16, -38, 268, 18], { tone: 'blue' }),
    words('ProgressLabel', [234, -37, 136, 36], 25, { bold: true }),
  ],
};

export const prefabs = {
  'prefab/daduzaru/popup/signin/GardenMicRewardPopup': popup(GardenMicRewardPopup, {
    name: 'Content',
    size: [720, PANEL.height],
    sprite: 'common/window',
    blocksTouch: true,
    children: [
      {
        name: 'ScrollView',
        pin: { left: 36, right: 36, top: PANEL.above, bottom: PANEL.below },
        mask: { radius: 22 },
        with: [ScrollView],
        children: [
          {
            name: 'Content',
            children: [column('Cards', [dayListCard, dailyRewardCard], { gap: 24, pin: { top: 0 } })],
          },
        ],
      },
      button('GoMicButton', '', { pin: { bottom: 52 }, size: [360, 104], tone: 'pink', button: 0.96 }),
      ribbon('', 'violet', { pin: { top: -70 } }),
      { name: 'CloseButton', pin: { right: -28, top: -30 }, sprite: 'common/close', button: 0.96 },
    ],
  }),
} satisfies Record<string, NodeSpec>;
