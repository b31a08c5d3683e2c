import { build, component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { progressBar } from '#framework/ui/kit/ProgressBar';
import { button, ink, mask, onTone, words } from '#framework/ui/kit/specs';
import { tabs } from '#framework/ui/kit/Tabs';
import { GardenTaskPopup } from './GardenTaskPopup';

const [WIDTH, HEIGHT] = [828, 1150];
const TOP = HEIGHT / 2;
/** The list fills what the tabs leave. */
const LIST_HEIGHT = HEIGHT - 512;
const ITEM = [752, 188] as const;

const reward = (_: unknown, i: number): NodeSpec => ({
  name: `RewardItem_${i + 1}`,
  x: 160 * i - 240,
  children: [
    { name: 'RewardIcon', x: 22, size: [48, 48] },
    {
      name: 'RewardLabel',
      x: 52,
      anchor: [0, 0.5],
      label: { fontSize: 30, bold: true, color: '#ad4a1d' },
    },
  ],
});

const taskItem = (name: string, card: string, icon?: string): NodeSpec => ({
  name,
  size: ITEM,
  sprite: card,
  children: [
    { name: 'Plate', x: -296, y: 2, size: [132, 132], sprite: 'common/plate' },
    { name: 'TaskIcon', x: -296, y: 2, size: [100, 100], sprite: icon },
    words('TaskNameLabel', [-20, 52, 380, 44], 32, { bold: true, align: 'left' }),
    progressBar('ProgressBar', [-86, 5, 240, 30]),
    words('ProgressLabel', [114, 6, 128, 42], 32, { bold: true, align: 'left' }),
    { name: 'RewardList', x: 30, y: -46, children: Array.from({ length: 3 }, reward) },
    button('ActionButton', '', { tone: 'green', x: 268, y: 12, size: [168, 80], fontSize: 32 }),
  ],
});

const resourceTabs = tabs(
  'ResourceTabs',
  { FlowerCoinTab: '', FragmentTab: '', PropTab: '' },
  {
    y: TOP - 458,
    tab: [238, 78],
    gap: 10,
    selected: { sprite: 'daduzaru/task/tab_selected', label: { color: '#ad4a1d' } },
  },
);

const heading = (name: string, y: number): NodeSpec => ({
  name: 'Heading',
  y,
  children: [
    { name: 'Leaf', x: -352, size: [46, 46], sprite: 'common/leaf' },
    words(name, [-120, 0, 410, 46], 34, { bold: true, align: 'left' }),
  ],
});

const rows: NodeSpec = {
  name: 'TaskScrollView',
  y: LIST_HEIGHT / 2 - TOP,
  size: [ITEM[0] + 8, LIST_HEIGHT],
  mask: { radius: 28 },
  with: [
    component(ListView, {
      cell: ITEM,
      gap: [0, 16],
      padding: [2, 40],
      make: () => build(taskItem('ResourceTaskItem', 'common/card')),
    }),
  ],
  children: [{ name: 'Content' }],
};

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/popup/task/GardenTaskPopup': {
    name: 'GardenTaskPopup',
    with: [GardenTaskPopup],
    children: [
      mask(140),
      {
        name: 'Content',
        size: [WIDTH, HEIGHT],
        blocksTouch: true,
        children: [
          // Its lower edge lies below the screen.
          { name: 'Sheet', y: -40, size: [WIDTH + 8, HEIGHT + 40], sprite: 'common/window' },
          heading('MainSectionTitle', TOP - 128),
          {
            ...taskItem('MainTaskItem', 'daduzaru/popup/card_on', 'daduzaru/hud/garden_task_icon'),
            y: TOP - 252,
          },
          words('NoMainTaskLabel', [0, TOP - 252, 500, 50], 32, { color: ink.soft }),
          heading('SectionTitle', TOP - 384),
          resourceTabs,
          rows,
          words('EmptyLabel', [0, LIST_HEIGHT / 2 - TOP + 30, 500, 50], 32, { color: ink.soft }),
          {
            name: 'Ribbon',
            y: TOP - 12,
            sprite: 'common/ribbon_pink',
            children: [
              {
                name: 'TitleLabel',
                y: 14,
                size: [340, 70],
                label: { ...onTone('', 'pink', 46), overflow: 'shrink' },
              },
            ],
          },
          { name: 'CloseButton', x: 366, y: TOP - 30, sprite: 'common/close', button: true },
        ],
      },
    ],
  },
};
