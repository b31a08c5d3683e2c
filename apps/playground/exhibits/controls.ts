/*
 * Gives a long list something to show and to report: its cells are made, filled with their numbers
 * and listened to here, and a tap on one is written into the label beside the list. The component
 * finds both nodes by name, so the names in the spec below have to match.
 */
import { Component } from '#engine/scene/Component';
import { build, component, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';

const CELL = [150, 130] as const;
const color = '#63300a';

/** Fills the list with a thousand buttons and tells which of them was tapped last. */
class Controls extends Component {
  override onLoad(): void {
    const told = this.node.find('Told')!.ensure(Label);
    const list = this.node.find('List')!.ensure(ListView);
    list.make = (index) => {
      const cell = build({
        name: 'Cell',
        size: CELL,
        sprite: 'common/card',
        button: true,
        children: [{ name: 'Number', label: { color, fontSize: 40, bold: true } }],
      });
      // The index is asked for at the tap, not when the cell is made, so the text names the row
      // that the cell stands for at that moment.
      this.listen(cell, 'click', () => told.set({ text: `Tapped ${index()}` }));
      return cell;
    };
    list.show = (cell, index) =>
      cell
        .child('Number')
        ?.ensure(Label)
        .set({ text: `${index}` });
    // Comes last, since the list needs make and show to build its cells. The numbers run from 0 to
    // 999.
    list.fill(1000);
  }
}

/** A list of buttons that scrolls sideways, and things pinned to the edges of their box. */
export default (): NodeSpec => ({
  name: 'Controls',
  size: [700, 280],
  sprite: 'common/hollow',
  with: [Controls],
  children: [
    { name: 'Coin', size: [64, 64], sprite: 'common/coin', pin: { left: 20, top: 20 } },
    { name: 'Told', label: { text: 'Tap a card', color, fontSize: 32 }, pin: { right: 30, top: 32 } },
    {
      name: 'List',
      size: [0, 160],
      pin: { left: 20, right: 20, bottom: 20 },
      mask: {},
      with: [
        component(ScrollView, { horizontal: true, elastic: true }),
        component(ListView, { cell: CELL, gap: [12, 0] }),
      ],
      children: [{ name: 'Content' }],
    },
  ],
});
