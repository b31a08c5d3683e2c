import { build, type NodeSpec } from '#engine/view/build';
import { button, ink, list, panel, popup, words } from '#framework/ui/kit/specs';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { addButton } from '#games/garden/social/addButton';
import { butlerArt } from '#games/garden/social/butler/butlerArt';
import { meadow } from '#games/garden/ui/specs';
import { GardenButlerUnlockGuidePopup } from './GardenButlerUnlockGuidePopup';

const CARD = [192, 244] as const;

const playmateItem: NodeSpec = {
  name: 'PlaymateItem',
  size: CARD,
  sprite: 'common/card',
  children: [
    { name: 'Avatar', y: 56, size: [100, 100], with: [RoundAvatar] },
    { name: 'OnlineDot', x: 40, y: 94, sprite: 'daduzaru/friends/garden_friend_online_dot' },
    { name: 'LiveBadge', x: 40, y: 20, sprite: 'daduzaru/friends/garden_friend_playmate_live_badge' },
    words('NameLabel', [0, -18, 168, 34], 26, { bold: true, overflow: 'clamp' }),
    addButton(0, -74, [168, 64]),
  ],
};

const pitch: NodeSpec = {
  name: 'Pitch',
  x: 112,
  y: 454,
  size: [388, 170],
  sprite: 'common/card',
  children: [
    words('SubtitleLabel', [0, 34, 350, 52], 36, { bold: true }),
    { name: 'LockHintRich', y: -28, richText: { fontSize: 27, bold: true, color: ink.text, maxWidth: 356 } },
  ],
};

const playmateGroup: NodeSpec = {
  name: 'PlaymateGroup',
  y: -138,
  children: [
    words('SectionTitleLabel', [-120, 326, 380, 46], 34, { bold: true, align: 'left' }),
    button('RefreshButton', '', { x: 232, y: 326, size: [168, 66], tone: 'blue', button: 0.96 }),
    { name: 'Hollow', size: [640, 566], sprite: 'common/hollow' },
    list(
      'PlaymateScrollView',
      { cell: CARD, columns: 3, gap: [12, 10], padding: [10, 10], make: () => build(playmateItem) },
      { size: [628, 554] },
    ),
  ],
};

export const prefabs = {
  'prefab/daduzaru/popup/butler/GardenButlerUnlockGuidePopup': popup(
    GardenButlerUnlockGuidePopup,
    panel(720, 1340, '', [
      meadow(448, 640, 272),
      butlerArt(-196, 460, 1.3),
      pitch,
      {
        name: 'BenefitBanner',
        y: 272,
        size: [640, 64],
        sprite: 'common/pill',
        children: [words('BenefitLabel', [0, 2, 600, 44], 25, { bold: true, color: '#ad4a1d' })],
      },
      playmateGroup,
      words('FooterHintLabel', [0, -462, 620, 40], 27),
      button('LaterButton', '', { y: -556, size: [300, 96], tone: 'gold', button: 0.96 }),
    ]),
  ),
} satisfies Record<string, NodeSpec>;
