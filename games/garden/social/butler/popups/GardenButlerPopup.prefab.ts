import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { button, ink, panel, popup, toneInk, words } from '#framework/ui/kit/specs';
import { butlerArt } from '#games/garden/social/butler/butlerArt';
import { tag } from '#games/garden/social/tag';
import { meadow } from '#games/garden/ui/specs';
import { GardenButlerPopup, PAWS } from './GardenButlerPopup';

const paws = Array.from(
  { length: PAWS.most },
  (_, i): NodeSpec => ({
    name: `Paw${i}`,
    x: 50 * (i % PAWS.inRow) - 100,
    y: 24 - 52 * Math.floor(i / PAWS.inRow),
    sprite: 'daduzaru/butler/garden_butler_operate_paw_inactive',
    children: [{ name: 'Lit', sprite: 'daduzaru/butler/garden_butler_operate_paw_active' }],
  }),
);

const nextLevelRow: NodeSpec = {
  name: 'NextLevelRow',
  x: 140,
  y: 354,
  size: [324, 244],
  sprite: 'common/card',
  children: [
    words('DescLabel', [0, 66, 290, 80], 29, { bold: true, lineHeight: 38 }),
    {
      name: 'PawPlace',
      y: -42,
      children: [
        {
          name: 'PawProgress',
          children: [{ name: 'PawBg', size: [272, 116], sprite: 'common/field' }, ...paws],
        },
      ],
    },
  ],
};

const quotaRow: NodeSpec = {
  name: 'QuotaRow',
  y: 146,
  size: [640, 108],
  sprite: 'common/card',
  children: [
    words('QuotaTitle', [-156, 3, 280, 44], 30, { bold: true, align: 'left' }),
    row(
      'Counts',
      [
        { name: 'RemainLabel', label: { fontSize: 46, bold: true, color: toneInk.green } },
        { name: 'TotalLabel', label: { fontSize: 30, bold: true, color: ink.soft } },
      ],
      { x: 132, y: 3, anchor: [1, 0.5], gap: 8 },
    ),
    {
      name: 'StatusBadge',
      x: 226,
      y: 3,
      children: [
        { name: 'Bg', size: [140, 50], sprite: 'common/tag_green' },
        words('Label', [0, 1, 120, 44], 27, {
          bold: true,
          color: '#ffffff',
          outline: { color: '#55604f', width: 3 },
        }),
      ],
    },
    button('PendingEntry', '', { x: 196, y: -72, size: [232, 66], tone: 'gold' }),
  ],
};

/** A rule behind a small picture. */
const rule = (name: string, y: number, icon: string, more: NodeSpec[] = []): NodeSpec => ({
  name,
  y,
  children: [
    { name: 'Icon', x: -274, size: [46, 46], sprite: icon },
    words('Label', [36, 0, 556, 72], 26, { align: 'left', wrap: true }),
    ...more,
  ],
});

const acquireSection: NodeSpec = {
  name: 'AcquireSection',
  y: -172,
  size: [640, 360],
  sprite: 'common/hollow',
  children: [
    tag('SectionTitle', [-176, 180, 250, 52], 'blue'),
    rule('BaseQuotaRow', 110, 'common/watering_can'),
    rule('MicRow', 40, 'common/clock', [
      button('MicProgressEntry', '', { x: 186, y: -66, size: [232, 66], tone: 'blue' }),
    ]),
    rule('NoticeRow', -118, 'common/bell'),
  ],
};

export const prefabs = {
  'prefab/daduzaru/popup/butler/GardenButlerPopup': popup(
    GardenButlerPopup,
    panel(720, 1160, '', [
      meadow(354, 640, 272),
      { ...butlerArt(-172, 372, 1.3), button: true },
      { ...tag('LevelBadge', [-172, 244, 210, 52], 'gold'), button: true },
      nextLevelRow,
      acquireSection,
      quotaRow,
      button('ActionButton', '', { y: -436, size: [360, 104] }),
      words('NoQuotaTip', [0, -516, 560, 38], 27, { bold: true, color: ink.warning }),
    ]),
  ),
} satisfies Record<string, NodeSpec>;
