import { readMarkup } from '#engine/text/markup';
import type { NodeSpec } from '#engine/view/build';
import { button, ink, popup, type ToneName, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { kitchenPanel } from '#games/restaurant/ui/specs';
import { ClaimNoMicConfirmPopup } from './ClaimNoMicConfirmPopup';
import { DeleteOrderPopup } from './DeleteOrderPopup';
import { PutBackOrderPopup } from './PutBackOrderPopup';

const question = (title: string, children: NodeSpec[]) => kitchenPanel(656, 444, title, children);

const answers = (y: number, confirm: string, tone: ToneName): NodeSpec[] => [
  button('BtnCancel', '取消', { x: -146, y, size: [272, 84], tone: 'blue' }),
  button('BtnConfirm', confirm, { x: 146, y, size: [272, 84], tone }),
];

const body = (y: number, markup = ''): NodeSpec => ({
  name: 'Body',
  y,
  richText: { runs: readMarkup(markup), fontSize: 28, lineHeight: 42, maxWidth: 548, color: ink.text },
});

const tickRow: NodeSpec = {
  name: 'SkipTip',
  y: -163,
  size: [340, 60],
  button: 1,
  children: [
    {
      name: 'Box',
      x: -140,
      size: [32, 32],
      sprite: RestaurantUiPaths.order.deleteCheckbox,
      children: [
        { name: 'Mark', size: [28, 28], active: false, sprite: RestaurantUiPaths.order.deleteCheck },
      ],
    },
    words('Tip', [24, 0, 260, 34], 24, { text: '知道了，后续不再提醒', align: 'left' }),
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.putBackOrderPopup]: popup(
    PutBackOrderPopup,
    question('', [body(38), ...answers(-134, '', 'red')]),
  ),
  [RestaurantPrefabPaths.deleteOrderPopup]: popup(
    DeleteOrderPopup,
    question('确认是否删除？', [
      body(54, '<color=#915418>删除后，该订单位需要经过1个小时备餐，才能产生新订单内容。</color>'),
      ...answers(-80, '删除', 'red'),
      tickRow,
    ]),
  ),
  'prefab/restaurant/order/ClaimNoMicConfirmPopup': popup(
    ClaimNoMicConfirmPopup,
    question('认领', [
      words('Title', [0, 40, 572, 170], 32, { bold: true, wrap: true }),
      ...answers(-134, '确认', 'green'),
    ]),
  ),
};
