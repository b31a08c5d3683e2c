import type { NodeSpec } from '#engine/view/build';
import { words } from '#framework/ui/kit/specs';

/** What the rules are about, in their order. */
const PICTURES = [
  'common/star',
  'daduzaru/warehouse/garden_warehouse_flower_red_rose',
  'common/watering_can',
  'common/red_packet',
  'common/hammer',
  'common/leaf',
  'common/crown',
];

export const ruleRow = (text: string, index: number): NodeSpec => ({
  name: 'Rule',
  size: [680, 136],
  sprite: 'common/card',
  children: [
    { name: 'Plate', x: -270, y: 2, size: [108, 108], sprite: 'common/plate' },
    { name: 'Icon', x: -270, y: 2, size: [82, 82], sprite: PICTURES[index] ?? 'common/leaf' },
    words('RuleLabel', [62, 2, 520, 0], 30, { text, lineHeight: 42, align: 'left', overflow: 'grow' }),
  ],
});
