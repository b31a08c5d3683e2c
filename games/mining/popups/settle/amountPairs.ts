import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import type { Look } from '#framework/ui/kit/specs';

/** The game's own font stands in unless the page brings one of this name. */
export const NUMBERS: Look = { font: 'MiningSettleNumbers', bold: true };

const ROW_END = 277;
const VALUE_GAP = 8;
const PAIR_GAP = 16;
const VALUE_COLUMN = -42;

/** The names of a title's label and its value's, and the value. */
export type AmountPair = readonly [title: string, value: string, text: string];

export interface AmountRow {
  x: number;
  y: number;
  fontSize?: number;
  /** Lines the value up with that of the row below or above. */
  inColumn?: boolean;
}

/** Writes titles and values side by side, from their left edges. Values shrink where the row is too short for them. */
export function layoutAmountPairs(bar: Node, pairs: readonly AmountPair[], row: AmountRow): void {
  const labels = pairs.map(([title, value, text]) => ({
    title: componentIn(bar, title, Label).node,
    value: componentIn(bar, value, Label).set({ text, fontSize: row.fontSize ?? 32, overflow: 'none' }),
  }));
  const lead = (title: Node) => Math.max(title.width + VALUE_GAP, row.inColumn ? VALUE_COLUMN - row.x : 0);
  const taken = labels.reduce((sum, { title }) => sum + lead(title) + PAIR_GAP, -PAIR_GAP);
  const wanted = labels.reduce((sum, { value }) => sum + value.node.width, 0);
  const share = (ROW_END - row.x - taken) / wanted;

  let { x } = row;
  for (const { title, value } of labels) {
    const width = value.node.width * (labels.length > 1 ? Math.min(1, share) : share);
    title.setPosition(x, row.y);
    value.overflow = 'shrink';
    value.node.setSize(width, 46);
    value.node.setPosition(x + lead(title), row.y);
    x += lead(title) + width + PAIR_GAP;
  }
}
