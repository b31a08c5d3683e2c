import { build, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ink, mask, onTone, panel } from '#framework/ui/specs';
import { words } from '#games/garden/flowers/specs';
import { ResourceTaskDialog } from '#games/garden/tasks/ResourceTaskDialog';

const [WIDTH, HEIGHT] = [720, 940];
const ROW = [636, 142] as const;

const row: NodeSpec = {
  name: 'TaskRow',
  size: ROW,
  sprite: 'common/card',
  children: [
    { name: 'Plate', x: -248, y: 1, size: [106, 106], sprite: 'daduzaru/popup/plate' },
    { name: 'TaskIcon', x: -248, y: 1, size: [82, 82] },
    words('TaskLabel', [-14, 36, 330, 40], 30, { bold: true, align: 'left' }),
    words('TaskProgressLabel', [-14, 0, 330, 32], 24, { color: ink.soft, align: 'left' }),
    words('TaskRewardLabel', [-14, -36, 330, 34], 26, { bold: true, color: '#ad4a1d', align: 'left' }),
    {
      name: 'TaskButton',
      x: 236,
      size: [136, 72],
      button: 0.94,
      children: [
        {
          name: 'TaskButtonBg',
          size: [136, 72],
          sprite: 'daduzaru/flowercoinshop/garden_flower_coin_task_action_btn',
        },
        {
          name: 'TaskButtonLabel',
          y: 3,
          size: [116, 46],
          label: { ...onTone('去完成', 'green', 29), overflow: 'shrink' },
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
          { name: 'Plate', x: -240, y: 306, size: [140, 140], sprite: 'daduzaru/popup/plate' },
          { name: 'CoinStackIcon', x: -240, y: 306, size: [108, 108], sprite: 'common/coins' },
          words('CurrentOwnedTitleLabel', [-76, 332, 150, 44], 30, { text: '当前拥有:', align: 'left' }),
          words('CurrentOwnedValueLabel', [112, 333, 250, 52], 40, {
            bold: true,
            color: '#ad4a1d',
            align: 'left',
          }),
          words('CoinDescLabel', [66, 278, 436, 60], 24, { color: ink.soft, align: 'left', wrap: true }),
          { name: 'Hollow', y: -110, size: [668, 648], sprite: 'common/hollow' },
          {
            name: 'TaskScrollView',
            y: -110,
            size: [656, 632],
            mask: { radius: 24 },
            with: [[ListView, { cell: ROW, gap: [0, 12], padding: [8, 10], make: () => build(row) }]],
            children: [{ name: 'Content' }],
          },
          words('EmptyLabel', [0, -100, 560, 60], 32, { color: ink.soft }),
        ],
        { tone: 'gold' },
      ),
    ],
  },
};
