import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { component, type NodeSpec } from '#engine/view/build';

/**
 * Places its node's shown children one after the other by their present sizes, and gives the node the size of them
 * all. It follows at once when a child changes its size, comes, goes or is hidden. The node's anchor says which end
 * stays put.
 */
export class Layout extends Component {
  /** Left to right, or top to bottom. */
  direction: 'row' | 'column' = 'row';
  gap = 0;
  /** Across the direction; `start` is a row's top and a column's left. */
  align: 'start' | 'center' | 'end' = 'center';
  /** Space around the children, at the sides and at top and bottom: for a node that shows a background. */
  padding: readonly [number, number] = [0, 0];

  private _stopWatching: (() => void)[] = [];

  override onLoad(): void {
    this.listen(this.node, 'children-changed', this._watchChildren);
    this._watchChildren();
  }

  arrange(): void {
    const { node, gap, padding } = this;
    const isRow = this.direction === 'row';
    const shown = node.children.filter((child) => child.active);
    const [along, across] = isRow ? [widthOf, heightOf] : [heightOf, widthOf];
    const length = shown.reduce((sum, child, i) => sum + along(child) + (i > 0 ? gap : 0), 0);
    const breadth = Math.max(0, ...shown.map(across));
    const [width, height] = isRow ? [length, breadth] : [breadth, length];
    node.setSize(width + 2 * padding[0], height + 2 * padding[1]);

    const left = node.box.x + padding[0];
    const top = node.box.y + node.height - padding[1];
    let passed = 0;
    for (const child of shown) {
      const aside = (breadth - across(child)) * { start: 0, center: 0.5, end: 1 }[this.align];
      const [right, down] = isRow ? [passed, aside] : [aside, passed];
      child.setPosition(
        left + right + widthOf(child) * child.anchorX,
        top - down - heightOf(child) * (1 - child.anchorY),
      );
      passed += along(child) + gap;
    }
  }

  private _watchChildren(): void {
    for (const stop of this._stopWatching) stop();
    this._stopWatching = this.node.children.map((child) => this.listen(child, 'resized', this.arrange));
    this.arrange();
  }
}

const widthOf = (node: Node) => node.width * Math.abs(node.scaleX);
const heightOf = (node: Node) => node.height * Math.abs(node.scaleY);

type LayoutLook = Partial<Pick<Layout, 'gap' | 'align' | 'padding'> & NodeSpec>;

const layout =
  (direction: Layout['direction']) =>
  (name: string, children: readonly NodeSpec[], look: LayoutLook = {}): NodeSpec => {
    const { gap = 0, align = 'center', padding = [0, 0], ...more } = look;
    const own = component(Layout, { direction, gap, align, padding });
    return { name, ...more, with: [own, ...(more.with ?? [])], children };
  };

/** Children side by side, each as wide as it is just now: a picture and a label that takes its text's size. */
export const row = layout('row');

/** Children below each other, each as high as it is just now: paragraphs that `grow`. */
export const column = layout('column');
