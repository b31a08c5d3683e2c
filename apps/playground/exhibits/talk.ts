import { Component } from '#engine/scene/Component';
import { build, component, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { MeasuredList } from '#engine/view/MeasuredList';
import { ScrollView } from '#engine/view/ScrollView';
import { button, ink } from '#framework/ui/kit/specs';

const WIDTH = 640;

/** Lines are numbers, and their length depends on them. */
const textOf = (line: number) =>
  `${line}: ${'Lines differ in height. '.repeat(1 + (Math.abs(line * 7) % 6))}`;

/** Begins with five thousand lines; its buttons add older ones above and a new one below. */
class Talk extends Component {
  override onLoad(): void {
    const list = this.node.find('Lines')!.ensure(MeasuredList<number>);
    list.bind({
      keyOf: (line) => line,
      estimate: () => 80,
      make: () =>
        build({
          name: 'Line',
          size: [WIDTH, 80],
          sprite: 'common/card',
          children: [
            {
              name: 'Text',
              y: 2,
              size: [WIDTH - 60, 0],
              label: { color: ink.text, align: 'left', overflow: 'grow' },
            },
          ],
        }),
      show: (node, line) =>
        node
          .child('Text')!
          .ensure(Label)
          .set({ text: textOf(line) }).node.height + 48,
    });
    let [first, last] = [1, 5000];
    const show = (older: number, newer: number) => {
      first -= older;
      last += newer;
      list.setItems(Array.from({ length: last - first + 1 }, (_, i) => first + i));
    };
    show(0, 0);
    this.listen(this.node.find('Older')!, 'click', () => show(20, 0));
    this.listen(this.node.find('Newer')!, 'click', () => show(0, 1));
    this.listen(this.node.find('End')!, 'click', () => list.scrollToEnd(0.3));
  }
}

/** A measured list, as in a chat. A finger scrolls it on its own page, `?show=talk`; elsewhere the page takes the drag. */
export default (): NodeSpec => ({
  name: 'Talk',
  size: [700, 820],
  sprite: 'common/hollow',
  with: [Talk],
  children: [
    {
      name: 'Lines',
      y: 50,
      size: [660, 680],
      mask: {},
      with: [
        component(ScrollView, { elastic: true }),
        component(MeasuredList<number>, { gap: 6, buffer: 1 }),
      ],
      children: [{ name: 'Content' }],
    },
    ...['Older', 'Newer', 'End'].map((name, i) =>
      button(name, name, { x: 220 * (i - 1), y: -350, size: [200, 80] }),
    ),
  ],
});
