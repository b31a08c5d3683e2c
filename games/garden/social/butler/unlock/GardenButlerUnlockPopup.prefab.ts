import type { NodeSpec } from '#engine/view/build';
import { column } from '#framework/ui/kit/Layout';
import { button, ink, panel, popup, words } from '#framework/ui/kit/specs';
import { butlerArt } from '#games/garden/social/butler/butlerArt';
import { tag } from '#games/garden/social/tag';
import { meadow } from '#games/garden/ui/specs';
import { GardenButlerUnlockPopup } from './GardenButlerUnlockPopup';

const perks = column(
  'Perks',
  [
    words('PerkAuto', [0, 0, 320, 40], 26, { bold: true }),
    { name: 'PerkExp', richText: { fontSize: 26, bold: true, color: ink.text, maxWidth: 320 } },
    words('PerkUpgrade', [0, 0, 320, 40], 26, { bold: true }),
  ],
  { x: 122, y: 196, gap: 14, padding: [20, 30], sprite: 'common/card' },
);

const condition = (name: string, y: number): NodeSpec => ({
  name,
  y,
  size: [600, 76],
  sprite: 'common/card',
  children: [
    words('DescLabel', [-50, 2, 440, 44], 28, { bold: true, align: 'left' }),
    { name: 'ProgressLabel', x: 236, y: 2, richText: { fontSize: 30, bold: true } },
    { name: 'DoneIcon', x: 240, y: 2, size: [48, 48], sprite: 'common/tick' },
  ],
});

export const prefabs = {
  'prefab/daduzaru/popup/butler/GardenButlerUnlockPopup': popup(
    GardenButlerUnlockPopup,
    panel(720, 840, '', [
      meadow(196, 640, 272),
      { ...butlerArt(-186, 214, 1.3), button: true },
      tag('LevelBadge', [-186, 86, 210, 52], 'gold'),
      perks,
      {
        name: 'ConditionSection',
        y: -92,
        size: [640, 260],
        sprite: 'common/hollow',
        children: [
          words('SectionTitleLabel', [0, 96, 560, 44], 30, { bold: true }),
          condition('ConditionGarden', 28),
          condition('ConditionFriend', -52),
        ],
      },
      button('ConfirmButton', '', { y: -308, size: [320, 100] }),
    ]),
  ),
} satisfies Record<string, NodeSpec>;
