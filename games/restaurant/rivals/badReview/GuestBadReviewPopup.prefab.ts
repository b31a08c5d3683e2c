/*
 * Lays out the bad review popup as plain data: a titled panel with a headline, a card for the
 * family and its stars, a hollow box for the rules, and two buttons. The headline, the family's
 * name and the rules have no text here. GuestBadReviewPopup writes them by node name when it
 * opens, so a node renamed here must be renamed there too.
 */
import type { NodeSpec } from '#engine/view/build';
import { button, popup, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { richWords, rivalInk } from '#games/restaurant/rivals/look';
import { starRow } from '#games/restaurant/rivals/stars';
import { CARD, HOLLOW, kitchenPanel } from '#games/restaurant/ui/specs';
import { GuestBadReviewPopup } from './GuestBadReviewPopup';

const { revenge } = RestaurantUiPaths;

/**
 * The key is the same path that the popup class gives as its `prefabPath`. The buttons stand at x
 * -156 and 156 and are 280 wide, which leaves 312 - 280 = 32 units between them.
 */
export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.guestBadReviewPopup]: popup(
    GuestBadReviewPopup,
    kitchenPanel(700, 694, '塞差评', [
      { name: 'TitleRt', y: 236, richText: { fontSize: 32 } },
      {
        name: 'ClanCard',
        y: 104,
        size: [620, 176],
        sprite: CARD,
        children: [
          { name: 'Plate', x: -220, y: 3, size: [148, 148], sprite: 'common/plate' },
          { name: 'ClanIcon', x: -220, y: 5, sprite: revenge.clanHouse },
          words('ClanName', [14, 34, 290, 44], 32, { bold: true, color: rivalInk.dark, align: 'left' }),
          starRow(-18, -22, 46),
          { name: 'TitleIcon', x: 226, y: 4, size: [128, 128], sprite: revenge.coupon },
        ],
      },
      {
        name: 'Rules',
        y: -84,
        size: [620, 172],
        sprite: HOLLOW,
        children: [richWords('DescRt', -286, 0, 25, 576)],
      },
      button('BtnCancel', '取消', { x: -156, y: -246, size: [280, 88], tone: 'blue' }),
      button('BtnConfirm', '确定', { x: 156, y: -246, size: [280, 88], tone: 'violet' }),
    ]),
  ),
};
