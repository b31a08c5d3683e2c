import type { Node } from '#engine/scene/Node';
import { escapeMarkup } from '#engine/text/markup';
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { button, ink, onTone, words } from '#framework/ui/kit/specs';
import { nodeIn } from '#framework/ui/nodeIn';
import { showFace } from '#framework/ui/pictures/showFace';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { richWords, rivalInk, strong, writeOnOneLine } from '#games/restaurant/rivals/look';
import { CARD } from '#games/restaurant/ui/specs';
import type { ReceivedReviewRow, SentReviewRow } from './RatingPanelLoader';

export const REVIEW_ROW = [592, 96] as const;

const LEFT = -200;
const TEXT_WIDTH = 356;

/** A review in either list, under the other family's name. One that the family gave has a coupon for a button. */
export const reviewRow: NodeSpec = {
  name: 'ReviewRow',
  size: REVIEW_ROW,
  sprite: CARD,
  children: [
    { name: 'Avatar', x: -246, y: 2, size: [66, 66] },
    words('Clan', [LEFT + 105, 20, 210, 32], 25, { bold: true, align: 'left' }),
    row('Badge', [{ name: 'BadgeLabel', label: onTone('', 'red', 20) }], {
      x: -246,
      y: -28,
      padding: [8, 3],
      sprite: 'common/tag_red',
    }),
    richWords('Action', LEFT, -14, 22),
    words('Time', [LEFT + TEXT_WIDTH - 70, 20, 140, 26], 21, { color: ink.soft, align: 'right' }),
    button('Revenge', '去报复', { x: 226, y: 1, size: [120, 62], tone: 'red', fontSize: 26 }),
    { name: 'SentTag', x: 232, y: 2, size: [70, 70], sprite: RestaurantUiPaths.revenge.coupon },
  ],
};

export function showReview(node: Node, review: ReceivedReviewRow | SentReviewRow): void {
  const received = 'clanName' in review ? review : null;
  const who = strong(`@${review.actorNick}`, '#0095FF');
  const deed =
    'clanName' in review
      ? `${who} 对本家族塞差评`
      : `${strong('本家族', rivalInk.dark)} ${who} 对 ${escapeMarkup(review.targetClan)} 塞差评`;
  writeOnOneLine(node, 'Action', `${deed} ${strong(String(review.count), rivalInk.red)} 次`, 22, TEXT_WIDTH);
  showFace(nodeIn(node, 'Avatar'), review.avatarUrl, review.actorNick);
  write(node, 'Clan', 'clanName' in review ? review.clanName : review.targetClan);
  write(node, 'Time', review.timeText);
  write(node, 'BadgeLabel', received?.badge ?? '');
  setShown(node, 'Badge', Boolean(received?.badge));
  setShown(node, 'Revenge', received !== null && received.canRevenge !== false);
  setShown(node, 'SentTag', !received);
}
