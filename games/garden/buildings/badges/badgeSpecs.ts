/*
 * Lays out the badges of the garden's buildings and picks them by the name of a building's node.
 * badgesOf hands out the shared specs themselves, not copies, so a change to one would reach the
 * other buildings that use it. Badges with `active: false` start hidden, and labels without words
 * here are left for whoever shows them.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { icon, onTone, words } from '#framework/ui/kit/specs';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { BROWN, PINK, RED_PACKET_ICON, text } from '#games/garden/buildings/looks';

export const BADGE_HEIGHT = 72;
/** At least; it grows with its words. */
export const CAN_BUILD_WIDTH = 334;
export const COUPLE_WIDTH = 200;
/**
 * Keeps the guide's text clear of its icon: centred at -17, a width of 164 runs from -99 to 65,
 * and the icon, 44 wide at 88, starts at 66.
 */
export const GUIDE_TEXT_WIDTH = 164;

const canBuild: NodeSpec = {
  name: 'CanBuildBadge',
  size: [CAN_BUILD_WIDTH, BADGE_HEIGHT],
  active: false,
  children: [
    {
      name: 'Bg',
      size: [CAN_BUILD_WIDTH, BADGE_HEIGHT],
      sprite: 'daduzaru/building/garden_building_map_reward_badge_bg',
    },
    row(
      'Row',
      [
        icon('HammerIcon', 'daduzaru/building/garden_building_map_reward_badge_hammer', 48),
        text('PrefixLabel', 28, BROWN),
        { ...text('Divider', 22, BROWN, '|'), opacity: 128 },
        text('AmountLabel', 28, PINK),
        { ...icon('RedpacketIcon', RED_PACKET_ICON, 40), angle: 15 },
      ],
      { y: 4, gap: 8 },
    ),
  ],
};

/** At the foot of a relation building. */
const guide: NodeSpec = {
  name: 'RedpacketGuideBadge',
  y: -116,
  size: [236, 52],
  sprite: 'daduzaru/building/garden_pavilion_redpacket_guide_bg',
  active: false,
  children: [
    { name: 'TextRichText', x: -17, y: 1, richText: { fontSize: 24, bold: true } },
    { ...icon('RedpacketIcon', 'daduzaru/building/garden_pavilion_redpacket_guide_icon', 44), x: 88, y: 3 },
  ],
};

/**
 * At -42 and 42, two of these leave a gap of 18, since they are 66 wide. The heart of 36 covers it
 * and laps over both by 9.
 */
const avatar = (name: string, x: number): NodeSpec => ({
  name,
  x,
  size: [66, 66],
  with: [RoundAvatar],
});

const couple: NodeSpec = {
  name: 'CpAvatarBadge',
  active: false,
  children: [
    { name: 'Bg', sprite: 'daduzaru/building/garden_building_love_tree_cp_badge_bg' },
    avatar('LeftAvatar', -42),
    avatar('RightAvatar', 42),
    icon('HeartIcon', 'daduzaru/building/garden_building_love_tree_cp_badge_heart', 36),
  ],
};

/**
 * The label sits 26 right of the middle because the picture itself has a fish at -56.
 */
const fishing: NodeSpec = {
  name: 'FishingBadge',
  size: [192, BADGE_HEIGHT],
  sprite: 'daduzaru/building/garden_building_pond_fishing_badge',
  button: 0.95,
  children: [words('Label', [26, 4, 108, 44], 28, onTone('去钓鱼', 'blue', 28))],
};

/**
 * An entry replaces the default, so mentor_hall, which lists the guide alone, gets no canBuild.
 */
const BADGES: Record<string, NodeSpec[]> = {
  pavilion: [canBuild, guide],
  mentor_hall: [guide],
  love_tree: [canBuild, couple],
  pond: [canBuild, fishing],
};

/** The badges that a building may come to show, by its node's name. */
export const badgesOf = (nodeName: string): NodeSpec[] => BADGES[nodeName] ?? [canBuild];
