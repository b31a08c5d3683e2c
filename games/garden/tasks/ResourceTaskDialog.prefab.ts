import { build, component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ink, mask, onTone, panel, words } from '#framework/ui/kit/specs';
import { ResourceTaskDialog } from './ResourceTaskDialog';

const [WIDTH, HEIGHT] = [740, 940];
const ROW = [628, 150] as const;

const row: NodeSpec = {
  name: 'TaskRow',
  size: ROW,
  sprite: 'common/card',
  children: [
    { name: 'Plate', x: -244, y: 1, size: [106, 106], sprite: 'common/plate' },
    { name: 'TaskIcon', x: -244, y: 1, size: [82, 82] },
    words('TaskLabel', [-14, 40, 330, 40], 30, { bold: true, align: 'left' }),
    words('TaskProgressLabel', [-14, 1, 330, 36], 27, { align: 'left' }),
    words('TaskRewardLabel', [-14, -38, 330, 34], 26, { bold: true, color: '#ad4a1d', align: 'left' }),
    {
      name: 'TaskButton',
      x: 222,
      // Larger than its picture, for a finger.
      size: [172, 92],
      button: 0.94,
      children: [
        {
          name: 'TaskButtonBg',
          size: [156, 62],
          sprite: 'daduzaru/flowercoinshop/garden_flower_coin_task_action_btn',
        },
        {
          name: 'TaskButtonLabel',
          y: 2,
          size: [136, 44],
          label: { ...onTone('去完成', 'green', 30), overflow: 'shrink' },
        },
      ],
    },
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/popup/task/ResourceTaskDialog': {
    name: 'ResourceTaskDialog',
    with: [ResourceTaskDialog],
    children: [
      mask(150),
      panel(
        WIDTH,
        HEIGHT,
        '资源任务',
        [
          { name: 'Plate', x: -240, y: 306, size: [140, 140], sprite: 'common/plate' },
          { name: 'CoinStackIcon', x: -240, y: 306, size: [108, 108], sprite: 'common/coins' },
          words('CurrentOwnedTitleLabel', [-76, 332, 150, 44], 30, { text: '当前拥有:', align: 'left' }),
          words('CurrentOwnedValueLabel', [112, 333, 250, 52], 40, {
            bold: true,
            color: '#ad4a1d',
            align: 'left',
          }),
          words('CoinDescLabel', [90, 278, 484, 40], 26, { align: 'left' }),
          { name: 'Hollow', y: -102, size: [660, 632], sprite: 'common/hollow' },
          {
            name: 'TaskScrollView',
            y: -102,
            size: [648, 616],
            mask: { radius: 24 },
            with: [
              component(ListView, { cell: ROW, gap: [0, 12], padding: [8, 10], make: () => build(row) }),
            ],
            children: [{ name: 'Content' }],
          },
          words('EmptyLabel', [0, -100, 560, 60], 32, { color: ink.soft }),
        ],
        { tone: 'gold' },
      ),
    ],
  },
};
