import type { MiningChatMessage } from '#games/mining/room/chat/MiningChatMessage';
import { cardHeightOf, tallestRunOf } from '#games/mining/room/chat/row/measureBubble';

/** A first guess for a row that has never been near the view, made without laying out its text. */
export function estimateMiningChatRowHeight(message: MiningChatMessage, width: number): number {
  const { rowLayout, text = '', imageWidth = 120, imageHeight = 120 } = message;
  const isInline = rowLayout === 'inline' || rowLayout === 'join';
  const actions = message.actions?.length && message.nativeId ? 140 : 0;
  const textWidth = Math.max(60, width - 54 - actions - (rowLayout === 'join' ? 51 : 0));
  const lines = text
    .split('\n')
    .reduce((sum, line) => sum + Math.max(1, Math.ceil((21 * [...line].length) / textWidth)), 0);
  const picture = message.imageUrl ? Math.min(200, (textWidth * imageHeight) / imageWidth) : 0;
  const media = message.dice ? 80 : picture;
  const content = media || Math.max(30 * lines, tallestRunOf(message), cardHeightOf(message));
  const gaps = message.cardStyle === 'keepsake' ? 76 : isInline ? 36 : 50;
  return (isInline ? 0 : 51) + content + gaps;
}
