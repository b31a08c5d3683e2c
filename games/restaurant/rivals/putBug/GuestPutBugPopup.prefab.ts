import type { NodeSpec } from '#engine/view/build';
import { ink, list, popup, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { rivalInk } from '#games/restaurant/rivals/look';
import { HOLLOW, kitchenPanel } from '#games/restaurant/ui/specs';
import { GuestPutBugListView, GuestPutBugRowMetrics } from './GuestPutBugListView';
import { GuestPutBugPopup } from './GuestPutBugPopup';

const { revenge } = RestaurantUiPaths;
const { width, height, contentH } = GuestPutBugRowMetrics;

const targets = list(
  'List',
  { cell: [width, contentH], gap: [0, height - contentH], padding: [8, 8] },
  { size: [604, 608] },
);

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.guestPutBugPopup]: popup(
    GuestPutBugPopup,
    kitchenPanel(700, 932, '放虫捣乱', [
      { name: 'TitleRt', y: 354, richText: { fontSize: 32 } },
      {
        name: 'TipBar',
        y: 276,
        size: [580, 68],
        sprite: 'common/pill',
        children: [
          { name: 'TipIcon', x: -246, y: 8, size: [76, 76], sprite: revenge.bugBottle },
          words('Tip', [-4, 2, 400, 34], 24, { text: '放虫成功将获得对方当前订单金额的' }),
          words('Share', [232, 2, 70, 44], 34, { text: '3%', bold: true, color: rivalInk.red }),
        ],
      },
      {
        name: 'ListBg',
        y: -98,
        size: [620, 624],
        sprite: HOLLOW,
        children: [
          { ...targets, with: [...(targets.with ?? []), GuestPutBugListView] },
          {
            name: 'Empty',
            active: false,
            children: [
              { name: 'Picture', y: 50, scale: 1.3, sprite: revenge.potIdle },
              words('Label', [0, -66, 400, 40], 28, { text: '暂无烹饪中的成员', color: ink.soft }),
            ],
          },
        ],
      },
    ]),
  ),
};
