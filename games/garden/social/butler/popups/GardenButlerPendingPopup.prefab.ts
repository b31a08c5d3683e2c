import { build, type NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { button, ink, list, panel, plate, popup, toneInk, words } from '#framework/ui/kit/specs';
import { butlerArt } from '#games/garden/social/butler/butlerArt';
import { tag } from '#games/garden/social/tag';
import { meadow } from '#games/garden/ui/specs';
import { GardenButlerPendingPopup } from './GardenButlerPendingPopup';

const FLOWER = [112, 146] as const;

const flowerItem: NodeSpec = {
  name: 'FlowerItem',
  size: FLOWER,
  children: [
    plate('Plate', 0, 20, 102),
    words('CountLabel', [8, -18, 96, 34], 27, {
      bold: true,
      align: 'right',
      color: '#ffffff',
      outline: { color: ink.text, width: 4 },
    }),
    words('NameLabel', [0, -54, 108, 32], 24, { bold: true }),
  ],
};

const hostSummary: NodeSpec = {
  name: 'HostSummary',
  x: 132,
  y: 334,
  size: [340, 236],
  sprite: 'common/card',
  children: [
    words('DescLabel', [0, 40, 296, 124], 27, { wrap: true, lineHeight: 38 }),
    words('HostTimesLabel', [0, -60, 290, 70], 54, { bold: true, color: toneInk.green }),
  ],
};

const expSection: NodeSpec = {
  name: 'ExpSection',
  y: -240,
  size: [640, 128],
  sprite: 'common/card',
  children: [
    { name: 'ExpIcon', x: -266, y: 2, size: [64, 64], sprite: 'daduzaru/hud/garden_top_exp_icon' },
    words('ExpTitleLabel', [-66, 24, 310, 42], 32, { bold: true, align: 'left' }),
    words('ExpHintLabel', [-66, -20, 310, 34], 23, { color: ink.soft, align: 'left' }),
    row(
      'Exp',
      [
        { name: 'ExpBaseLabel', label: { fontSize: 42, bold: true, color: toneInk.blue } },
        { name: 'ExpBonusLabel', label: { fontSize: 34, bold: true, color: toneInk.green } },
      ],
      { x: 294, y: 3, anchor: [1, 0.5], gap: 10 },
    ),
  ],
};

export const prefabs = {
  'prefab/daduzaru/popup/butler/GardenButlerPendingPopup': popup(
    GardenButlerPendingPopup,
    panel(
      720,
      1120,
      '',
      [
        meadow(334, 640, 272),
        butlerArt(-178, 352, 1.3),
        tag('LevelBadge', [-178, 224, 210, 52], 'gold'),
        hostSummary,
        { name: 'Hollow', y: 10, size: [640, 332], sprite: 'common/hollow' },
        { name: 'EmptyBasket', y: 10, size: [200, 200], opacity: 150, sprite: 'daduzaru/popup/basket' },
        list(
          'FlowerList',
          {
            cell: FLOWER,
            columns: 5,
            centred: true,
            gap: [0, 4],
            padding: [8, 4],
            make: () => build(flowerItem),
          },
          { y: 10, size: [568, 308] },
        ),
        expSection,
        words('RetryTip', [0, -340, 560, 38], 27, { bold: true, color: ink.warning }),
        button('ConfirmButton', '', { y: -432, size: [360, 104] }),
      ],
      { tone: 'green' },
    ),
  ),
} satisfies Record<string, NodeSpec>;
