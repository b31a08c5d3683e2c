/*
 * Describes the node trees of the seats: two large player cards and the small side seats, built
 * from common helpers and run by MicSeatView. That component and its helpers look nodes up by
 * name, so a name changed here must change there too, or the lookup fails. Avatar, relation
 * button, ticket and guest buttons start inactive and wait for a render to show them.
 */
import { component, type NodeSpec } from '#engine/view/build';
import { onTone, words } from '#framework/ui/kit/specs';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { AvatarFrameView } from '#games/mining/room/mic/decor/AvatarFrameView';
import { MicSeatView, NAME_ROW, SIDE_RELATION_Y } from './MicSeatView';
import { RELATION_ART } from './relationButton';

const ART = 'mining/ui/room/mic';
const square = (side: number) => [side, side] as const;

/**
 * All three share one centre. The frame is 1.28 times the avatar, so it reaches around the face:
 * 174.08 for a side of 136, 107.52 for 84.
 */
const portrait = (y: number, side: number, emptyIcon: string, iconSide: number): NodeSpec[] => [
  { name: 'MicIcon', y, size: square(iconSide), sprite: `${ART}/${emptyIcon}` },
  { name: 'Avatar', y, size: square(side), active: false, with: [RoundAvatar] },
  { name: 'AvatarFrame', y, size: square(1.28 * side), with: [AvatarFrameView] },
];

/**
 * Takes its y from the same row as the member's name, which replaces it on an occupied seat. The
 * font follows the line height: 30 gives 22, 28 gives 20.
 */
const emptyName = (text: string, { y, lineHeight }: { y: number; lineHeight: number }): NodeSpec => ({
  name: 'Name',
  y,
  opacity: 190,
  label: { text, lineHeight, fontSize: Math.round(0.72 * lineHeight) },
});

/** The button is larger than its picture, so that a finger can hit it. */
const relationButton = (y: number, height: number, pictureY: number): NodeSpec => ({
  name: 'RelationButton',
  y,
  size: [112, height],
  active: false,
  button: 1,
  children: [
    {
      name: 'Background',
      y: pictureY,
      size: [96, 28],
      sprite: `${RELATION_ART}/public_live_ic_add_friend6_bg`,
      children: [words('Text', [0, 0, 84, 28], 20, { lineHeight: 24, color: '#ffffff', bold: true })],
    },
  ],
});

/**
 * The width of 146 is the least that showTicketPill sets, 64 plus 82; longer words widen the pill
 * there.
 */
const ticket: NodeSpec = {
  name: 'Ticket',
  y: -112,
  size: [146, 34],
  active: false,
  // The radius is half the height of 34, which makes the ends fully round.
  graphics: (pen) => pen.box(17).fill('#ffffff', 153).stroke('#ffffff', 1),
  children: [
    { name: 'TicketIcon', size: square(32), sprite: `${ART}/mic_ticket_icon` },
    { name: 'TicketLabel', label: { fontSize: 20, lineHeight: 24, color: '#2d1c2a' } },
  ],
};

/**
 * Both guest buttons can stand in the same place because showGuestOffer shows at most one of them.
 */
const GUEST_BUTTON = { y: -178, size: [264, 68], active: false } as const;

/**
 * A child of both guest buttons under the same name, so that showGuestOffer reaches it by one path
 * pattern.
 */
const score: NodeSpec = {
  name: 'Score',
  x: 104,
  y: 32,
  sprite: `${ART}/find_score_badge`,
  children: [words('Text', [0, 1, 60, 26], 18, { color: '#ffffff', bold: true })],
};

/**
 * Icon and Text belong to the enabled state, SummonCooldown and SummonCountdown to the disabled
 * one. The countdown has no icon beside it, so it is centred, while Text is moved 22 to the right.
 */
const summonButton: NodeSpec = {
  name: 'GuestAction',
  ...GUEST_BUTTON,
  sprite: `${ART}/mining_summon_button`,
  children: [
    { name: 'SummonCooldown', sprite: `${ART}/mining_summon_cooldown` },
    words('SummonCountdown', [0, 2, 230, 44], 30, { color: '#ffffff', bold: true }),
    { name: 'Icon', x: -92, y: 2, sprite: `${ART}/mining_summon_icon` },
    words('Text', [22, 2, 180, 44], 28, onTone('', 'gold', 28)),
    score,
  ],
};

/**
 * Unlike the summon button, this one keeps its Text while disabled; the Cooldown plate comes
 * before the words, so that it lies beneath them.
 */
const findButton = (isMale: boolean): NodeSpec => ({
  name: 'FindAction',
  ...GUEST_BUTTON,
  sprite: `${ART}/find_${isMale ? 'male' : 'female'}_button`,
  children: [
    { name: 'Cooldown', sprite: `${ART}/find_guest_cooldown` },
    { name: 'Icon', x: -90, y: 2, sprite: `${ART}/find_guest_icon` },
    words('Text', [22, 2, 176, 44], 28, onTone('', isMale ? 'blue' : 'pink', 28)),
    score,
  ],
});

export function playerSeat(micNum: 2 | 3): NodeSpec {
  const tag: NodeSpec = {
    name: 'Tag',
    // At the outer corners, clear of a decor's crest.
    x: micNum === 2 ? -112 : 112,
    y: 122,
    size: [96, 36],
    children: [
      { name: 'TagBg', sprite: `${ART}/mic_tag_${micNum}` },
      { name: 'TagLabel', y: 1, label: { text: `${micNum}号麦`, fontSize: 20, bold: true } },
    ],
  };
  // The relation button's y of -91 holds only until _placeNameRow puts the button beside the name.
  return {
    name: `Seat${micNum}`,
    x: micNum === 2 ? -174 : 174,
    y: 30,
    with: [component(MicSeatView, { micNum, big: true })],
    children: [
      { name: 'Card', size: [332, 280], sprite: `${ART}/mic_big_card_bg`, button: 1 },
      tag,
      ...portrait(24, 136, 'mic_icon_off', 156),
      emptyName('矿工', NAME_ROW.big),
      ticket,
      relationButton(-91, 88, 29),
      summonButton,
      findButton(micNum === 2),
    ],
  };
}

/** The side seats count from 1; the first is seat 4. */
export function sideSeat(place: number): NodeSpec {
  // Place 1 stands at y -16 and each further one 152 lower, so place 2 is seat 5 at -168.
  const micNum = place + 3;
  return {
    name: `SideSeat${place}`,
    y: 136 - 152 * place,
    with: [component(MicSeatView, { micNum, big: false })],
    children: [
      { name: 'Card', y: 16, size: [112, 124], sprite: { frame: null }, button: 1 },
      ...portrait(32, 84, 'mic_side_empty', 95),
      emptyName(`${micNum}号麦`, NAME_ROW.side),
      relationButton(SIDE_RELATION_Y.normal, 56, -10),
    ],
  };
}
