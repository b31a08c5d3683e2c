import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { ink, words } from '#framework/ui/kit/specs';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { addButton } from '#games/garden/social/addButton';
import { GardenFriendPlayingPopup, PLAYMATE_HEADING_HEIGHT } from './GardenFriendPlayingPopup';
import { memberRow, memberSheet, ROW, TEXT_LEFT } from './memberRow';

const PICTURE = 'daduzaru/friends/garden_friend';

const nameInfoRow = (...tags: NodeSpec[]): NodeSpec =>
  row(
    'NameInfoRow',
    [
      { name: 'NameLabel', label: { fontSize: 34, bold: true, color: ink.text, align: 'left' } },
      { name: 'GenderTag', sprite: `${PICTURE}_gender_male` },
      ...tags,
    ],
    { x: TEXT_LEFT, y: 30, anchor: [0, 0.5], gap: 10 },
  );

const levelBadge: NodeSpec = {
  name: 'LevelBadge',
  x: TEXT_LEFT + 62,
  y: -28,
  sprite: `${PICTURE}_wealth_level_1`,
  children: [
    words('LevelLabel', [16, 1, 76, 32], 23, {
      bold: true,
      color: '#ffffff',
      outline: { color: ink.text, width: 2 },
    }),
  ],
};

const friendItem = memberRow('FriendItem', [
  nameInfoRow({ name: 'RelationTag', sprite: `${PICTURE}_relation_cp` }),
  levelBadge,
]);

/** Stands above the first playmate. */
const heading: NodeSpec = {
  name: 'Heading',
  y: ROW[1] / 2 + PLAYMATE_HEADING_HEIGHT,
  children: [
    words('SectionTitleLabel', [0, -24, 720, 44], 36, { bold: true }),
    words('SectionSubtitleLabel', [0, -70, 720, 32], 26),
  ],
};

const playmateItem: NodeSpec = {
  name: 'PlaymateItem',
  size: ROW,
  sprite: 'common/card',
  children: [
    heading,
    { name: 'AvatarIcon', x: -286, y: 2, size: [112, 112], with: [RoundAvatar] },
    {
      name: 'Live',
      x: -286,
      y: 2,
      children: [
        { name: 'LiveRing', sprite: `${PICTURE}_playmate_live_ring` },
        { name: 'LiveBadge', x: 46, y: -46, sprite: `${PICTURE}_playmate_live_badge` },
      ],
    },
    nameInfoRow(),
    levelBadge,
    words('IdentityTag', [TEXT_LEFT + 250, -27, 228, 32], 24, {
      color: ink.soft,
      align: 'left',
      overflow: 'clamp',
    }),
    addButton(264, 2, [168, 72]),
  ],
};

export const prefabs = {
  'prefab/daduzaru/popup/friends/GardenFriendPlayingPopup': memberSheet(GardenFriendPlayingPopup, 'green', {
    name: 'Member',
    size: ROW,
    children: [friendItem, playmateItem],
  }),
} satisfies Record<string, NodeSpec>;
