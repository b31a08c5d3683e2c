import type { ComponentClass } from '#engine/scene/Component';
import { component, type NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import type { Look } from '#framework/ui/kit/specs';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { ChatCellMetrics } from '#games/restaurant/chat/ChatCellMetrics';
import { HINT_COLORS } from '#games/restaurant/chat/text/ChatHintFormat';
import { TEXT_COLOR } from '#games/restaurant/chat/text/chatRichText';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { BADGE_SIZE } from './ChatBadges';
import { COLUMN_X, NAME_HEIGHT } from './ChatMemberCell';
import { ChatViolationHint } from './ChatViolationHint';

const art = RestaurantUiPaths.chat;
const { avatar, width, textBase } = ChatCellMetrics;

export const TOP_LEFT = [0, 1] as const;

/** One line of dark words that takes its text's size. */
export const plain = (name: string, fontSize: number, look: Look = {}): NodeSpec => ({
  name,
  label: { fontSize, lineHeight: 28, color: TEXT_COLOR, align: 'left', ...look },
});

const plateText = (x: number, size: NodeSpec['size'], fontSize: number): NodeSpec => ({
  name: 'Text',
  x,
  size,
  label: { fontSize, bold: true, overflow: 'shrink', outline: { color: '#54290f70', width: 1.5 } },
});

const header = row(
  'Header',
  [
    plain('Name', 24),
    {
      name: 'FamilyPlate',
      size: [144, 40],
      sprite: art.familyPlateDefault,
      children: [plateText(12, [96, 28], 21)],
    },
    { name: 'TitlePlate', size: BADGE_SIZE, children: [{ name: 'Bg' }] },
    {
      name: 'LevelPlate',
      size: BADGE_SIZE,
      sprite: `${art.wealthLv}1`,
      children: [plateText(13, [54, 28], 20)],
    },
  ],
  { gap: 8, x: COLUMN_X, y: -NAME_HEIGHT / 2, anchor: [0, 0.5] },
);

const { height, icon, iconGap } = ChatViolationHint;

export const riskHint: NodeSpec = {
  name: 'RiskHint',
  anchor: [0.5, 1],
  size: [width, height],
  sprite: art.hintBox,
  children: [
    row(
      'Words',
      [
        { name: 'WarnIcon', size: [icon, icon], sprite: art.warning },
        plain('Body', 24, { color: HINT_COLORS.text }),
      ],
      { gap: iconGap, y: -height / 2 },
    ),
  ],
};

export const cell = (type: ComponentClass, children: readonly NodeSpec[]): NodeSpec => ({
  name: type.name,
  anchor: TOP_LEFT,
  size: [width, textBase],
  with: [type],
  children,
});

/** The prefab of a `ChatMemberCell` around its content. */
export const memberCell = (type: ComponentClass, content: NodeSpec): NodeSpec =>
  cell(type, [
    {
      name: 'Avatar',
      x: avatar / 2,
      y: -avatar / 2,
      size: [avatar, avatar],
      with: [component(RoundAvatar, { face: art.avatarDefault })],
    },
    header,
    { ...content, anchor: TOP_LEFT },
    { ...plain('Time', 21, { lineHeight: 22, color: '#8a6a4c' }), anchor: TOP_LEFT },
    { name: 'SendFail', x: COLUMN_X + icon / 2, size: [icon, icon], sprite: art.warning },
    riskHint,
  ]);
