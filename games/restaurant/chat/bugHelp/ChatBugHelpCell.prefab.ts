/*
 * Describes, as plain data, the chat cell for a call for help with a bug in the pot: a board with
 * a title, a body text, a help button with a countdown, and a tilted tip. The smaller specs are
 * nested into the card, which `memberCell` combines with the `ChatBugHelpCell` component. The
 * result is exported under its prefab path.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { memberCell, TOP_LEFT } from '#games/restaurant/chat/cells/cellSpecs';
import { ChatAtBodyClick } from '#games/restaurant/chat/text/ChatAtBodyClick';
import { TEXT_COLOR } from '#games/restaurant/chat/text/chatRichText';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { golden } from '#games/restaurant/ui/specs';
import { ChatBugHelpCell } from './ChatBugHelpCell';

const art = RestaurantUiPaths.chat;

/**
 * The time has a fixed box of 58 by 24 and shrinks to fit, so a longer text than "03:00" doesn't
 * outgrow it.
 */
const timer: NodeSpec = {
  name: 'TimerChipBg',
  sprite: art.bugHelpTimerChip,
  children: [
    { name: 'ClockIcon', x: -29, sprite: art.bugHelpClock },
    {
      name: 'TimerLabel',
      x: 10,
      size: [58, 24],
      label: { text: '03:00', fontSize: 21, bold: true, overflow: 'shrink' },
    },
  ],
};

/**
 * The icon, words, divider and timer have no x of their own, because `row` lines them up with gaps
 * of 4.
 */
const helpButton: NodeSpec = {
  name: 'HelpBtn',
  x: 162,
  y: -155,
  sprite: art.bugHelpBtn,
  reach: [0, 12],
  button: 0.96,
  children: [
    row(
      'Words',
      [
        { name: 'HelpIcon', sprite: art.bugHelpIcon },
        { name: 'HelpLabel', label: { fontSize: 23, lineHeight: 26, bold: true } },
        { name: 'Divider', opacity: 128, label: { text: '|', fontSize: 16 } },
        timer,
      ],
      { gap: 4, y: 2 },
    ),
  ],
};

/**
 * Positions count from the top left, with y negative downwards. The board is 164 high around -106,
 * so it runs from -24 to -188, the card's lower edge, and leaves 24 above it for the title to
 * stick out. The body starts at 20 and wraps at 286, so it ends at 306, before the middle of the
 * cat at 382.
 */
const card: NodeSpec = {
  name: 'Card',
  size: [476, 188],
  children: [
    { name: 'BoardBg', x: 238, y: -106, size: [476, 164], sprite: art.bugHelpBoard },
    { name: 'CatArt', x: 382, y: -94, sprite: art.bugHelpCat },
    {
      name: 'TitleBanner',
      x: 124,
      y: -26,
      sprite: art.bugHelpTitle,
      children: [{ name: 'Title', x: 22, y: 3, label: golden('锅里有虫！', 24) }],
    },
    {
      name: 'Body',
      x: 20,
      y: -53,
      anchor: TOP_LEFT,
      richText: { fontSize: 21, lineHeight: 27, align: 'left', color: TEXT_COLOR, maxWidth: 286 },
      with: [ChatAtBodyClick],
    },
    helpButton,
    {
      name: 'TipBubble',
      x: 302,
      y: -26,
      size: [136, 100],
      angle: 7,
      sprite: art.bugHelpTipBg,
      children: [
        {
          name: 'TipLabel',
          x: 2,
          y: 6,
          label: { fontSize: 18, lineHeight: 22, bold: true, color: '#b02c2f' },
        },
      ],
    },
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.chatBugHelpCell]: memberCell(ChatBugHelpCell, card),
};
