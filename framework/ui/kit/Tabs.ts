import { Component } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { ink, type Look, onTone, words } from './specs';

/** Tabs of which one is selected. Each child is a tab, known by its name, with a "SelectedIcon" and a "NormalIcon". */
export class Tabs extends Component {
  /** Hears of each tap on a tab, also on the selected one, after it was selected. */
  onPick: (name: string) => unknown = () => {};

  private _selected = '';

  override onLoad(): void {
    for (const tab of this.node.children)
      onTap(this, tab, () => {
        this.select(tab.name);
        // Not awaited: the player may come back to a tab that still loads.
        this.onPick(tab.name);
      });
    this.select(this._selected || (this.node.children[0]?.name ?? ''));
  }

  get selected(): string {
    return this._selected;
  }

  /** Shows a tab as selected, without `onPick`. */
  select(name: string): void {
    this._selected = name;
    for (const tab of this.node.children) {
      setShown(tab, 'SelectedIcon', tab.name === name);
      setShown(tab, 'NormalIcon', tab.name !== name);
    }
  }

  /** Sets a tab's words, for both of its looks. */
  setTitle(name: string, text: string): void {
    for (const node of this.node.child(name)?.walk() ?? [])
      if (node.name === 'Label') node.getComponent(Label)?.set({ text });
  }
}

interface TabsLook extends Partial<NodeSpec> {
  /** The size of each tab. */
  tab?: readonly [number, number];
  gap?: number;
  fontSize?: number;
  /** The selected tab's picture and the look of its words, in place of white on green. */
  selected?: { sprite: string; label: Look };
}

/** `Tabs` side by side, from their titles by node name. The first is selected. */
export function tabs(name: string, titles: Record<string, string>, look: TabsLook = {}): NodeSpec {
  const { tab: size = [224, 80], gap = 16, fontSize = 32, selected, ...more } = look;
  const on = selected ?? { sprite: 'common/tab_on', label: onTone('', 'green', fontSize) };
  const off = { sprite: 'common/tab_off', label: { color: ink.text } };
  const face = (faceName: string, text: string, { sprite, label }: typeof on): NodeSpec => ({
    name: faceName,
    size,
    sprite,
    children: [words('Label', [0, 2, size[0] - 24, size[1] - 20], fontSize, { bold: true, ...label, text })],
  });
  const entries = Object.entries(titles);
  return {
    name,
    with: [Tabs],
    ...more,
    children: entries.map(([tabName, text], i) => ({
      name: tabName,
      x: (i - (entries.length - 1) / 2) * (size[0] + gap),
      size,
      button: 0.95,
      children: [face('SelectedIcon', text, on), face('NormalIcon', text, off)],
    })),
  };
}
