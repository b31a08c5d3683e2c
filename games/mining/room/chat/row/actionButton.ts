import type { NodeSpec } from '#engine/view/build';
import type { MiningChatAction, MiningChatMessage } from '#games/mining/room/chat/MiningChatMessage';
import { BUTTON_HEIGHT, type BubbleMeasures, GAP, SIDE_PADDING } from './measureBubble';

const INVITE_FILLS: Partial<Record<number, string>> = { 7: '#A768DB', 2: '#FF9A3F', 11: '#FF9A3F' };

/** The button of one of a message's actions, in its place in the bubble. That of "copy" is a word behind a rule. */
export function actionButton(
  action: MiningChatAction,
  message: MiningChatMessage,
  bubble: BubbleMeasures,
): NodeSpec {
  const { actions, inlineAction } = bubble;
  const { cardStyle, metaType, inviteType = 0 } = message;
  const shared = (bubble.width - 2 * SIDE_PADDING - GAP * (actions.length - 1)) / actions.length;
  const width = inlineAction || Math.min(148, shared);
  const left = inlineAction
    ? bubble.width - SIDE_PADDING - width
    : SIDE_PADDING + actions.indexOf(action) * (width + GAP);
  const isCopy = action.kind === 'copy';
  const isLight = cardStyle === 'follow' || cardStyle === 'attention' || metaType === 'follow_operate';
  const fill = isLight
    ? '#FFFFFF'
    : cardStyle === 'invite'
      ? (INVITE_FILLS[inviteType] ?? '#FF5B98')
      : '#F778A7';
  const color = isCopy ? '#4590FF' : isLight ? '#000000' : '#FFFFFF';
  return {
    name: `ChatAction_${action.kind}`,
    x: left + width / 2,
    y: -bubble.actionsTop - BUTTON_HEIGHT / 2,
    size: [width, BUTTON_HEIGHT],
    graphics: (pen) =>
      isCopy
        ? pen.rect(-width / 2, -12, 2, 24).fill('#FFFFFF', 128)
        : pen.box(BUTTON_HEIGHT / 2).fill(fill, action.enabled ? 255 : 128),
    children: [
      {
        name: 'Label',
        size: [width - 12, BUTTON_HEIGHT],
        label: { text: action.text, fontSize: 22, lineHeight: 28, color, overflow: 'shrink' },
      },
    ],
  };
}
