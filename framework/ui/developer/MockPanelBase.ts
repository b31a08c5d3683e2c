/*
 * Builds a panel with a search field and a scrolling list of buttons, each of which runs one
 * action. A subclass supplies the title, the log tag and what happens after a failure, and hands
 * over its actions through `_setSections`. Each change of the sections or the search throws the
 * list away and builds it anew from the full set. A tap waits for its action to settle and then
 * closes the panel, unless the item or a failure keeps it open.
 */
import { unlessCancelled } from '#engine/scene/CancelledWork';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { EditBox } from '#engine/view/EditBox';
import { ScrollView } from '#engine/view/ScrollView';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { mask, words } from '#framework/ui/kit/specs';
import { Toast } from '#framework/ui/Toast';
import { flatButton, flatSheet } from './flatSpecs';

export interface UiMockItem {
  /**
   * Shown on the button, searched, and logged when the action fails.
   */
  label: string;
  /** A promise that it gives holds the panel open until it settles. */
  run(): unknown;
  /** Whether the panel stays open afterwards. */
  keepOpen?: boolean;
}

export interface UiMockSection {
  title: string;
  /**
   * A section without items is left out of the list, title and all.
   */
  items: UiMockItem[];
}

const INK = { text: '#572d14', section: '#915418', button: '#511302' };
const LIST = { width: 608, height: 790 };

/** For developers: a searchable list of mock actions. It needs no prefab and no pictures of its own. */
export abstract class MockPanelBase extends BasePopup {
  /**
   * Read once, while `onLoad` builds the panel; a later change does not show.
   */
  protected abstract readonly _title: string;
  /** What begins the console's line about an action that failed. */
  protected abstract readonly _logTag: string;
  /**
   * If true, a failed action ends like one that succeeded, so `keepOpen` still decides.
   */
  protected abstract readonly _closesAfterFailure: boolean;

  /**
   * The full set, never the filtered one, so that clearing the search brings everything back.
   */
  private _sections: UiMockSection[] = [];

  override onLoad(): void {
    for (const spec of [mask(255, '#000000'), panelSpec(this._title)]) this.node.addChild(build(spec));
    this.listen(this._search.node, 'text-changed', this._buildList);
    this.onTap('BtnClose', () => this.closeSelf());
    this.onTap('Clear', () => {
      this._search.text = '';
      this._buildList();
    });
  }

  /**
   * Call it after this class's `onLoad`, which builds the nodes that the list needs; `componentIn`
   * throws without them.
   */
  protected _setSections(sections: UiMockSection[]): void {
    this._sections = sections;
    this._buildList();
  }

  private get _search(): EditBox {
    return componentIn(this.node, 'Input', EditBox);
  }

  private _buildList(): void {
    const scroll = componentIn(this.node, 'Scroll', ScrollView);
    const { content } = scroll;
    content.destroyChildren();
    const sections = matching(this._sections, this._search.text);
    let y = -8;
    for (const section of sections) y = this._addSection(content, section, y);
    const nothing = { text: '没有匹配的 Mock，换个关键词试试', color: INK.section };
    if (sections.length === 0) content.addChild(build(words('Empty', [0, -60, 560, 40], 22, nothing)));
    // `y` is negative and runs down from the content's top edge. Two sections of 14 items end at
    // -490 and -972, which gives a height of 984; a short list keeps the window's 790.
    content.height = Math.max(LIST.height, 12 - y);
    scroll.offset = 0;
  }

  /** A title and two columns of buttons, from `top` downwards. Gives where they end. */
  private _addSection(content: Node, { title, items }: UiMockSection, top: number): number {
    const look = { text: title, color: INK.section, bold: true };
    content.addChild(build(words(`Sec_${title}`, [0, top - 18, 576, 32], 22, look)));
    items.forEach((item, index) => {
      // Even indexes go left, odd ones right. Index 3 lands at x 148 in the second row, at `top -
      // 124`.
      const place = [index % 2 ? 148 : -148, top - 62 - 62 * Math.floor(index / 2), 280, 52] as const;
      const button = flatButton(`Btn_${item.label}`, place, '#e8b05c', {
        text: item.label,
        color: INK.button,
      });
      this.onTap(content.addChild(build(button)), () => this._run(item));
    });
    // An odd last item still takes a whole row: three items end at `top - 172`.
    return top - 48 - 62 * Math.ceil(items.length / 2);
  }

  /**
   * `run` is taken off its item and called without a `this`. Awaiting it inside the `try` catches
   * both a direct throw and a rejected promise.
   */
  private async _run({ label, run, keepOpen }: UiMockItem): Promise<void> {
    try {
      await run();
    } catch (error) {
      unlessCancelled(() => {
        console.error(this._logTag, label, error);
        Toast.show(`Mock 失败：${label}`);
      })(error);
      if (!this._closesAfterFailure) return;
    }
    // The panel may have been closed or destroyed while the action ran.
    if (!keepOpen && this.isValid && !this.isClosing) this.closeSelf();
  }
}

/** The items in whose label or section title every word of the search occurs. */
function matching(sections: readonly UiMockSection[], search: string): UiMockSection[] {
  // A blank search, or spaces at its ends, gives empty terms, which occur in every text and so
  // filter nothing out.
  const terms = search.toLowerCase().split(/\s+/);
  const matches = (text: string) => terms.every((term) => text.toLowerCase().includes(term));
  return sections
    .map(({ title, items }) => ({ title, items: items.filter(({ label }) => matches(`${title} ${label}`)) }))
    .filter(({ items }) => items.length > 0);
}

const searchSpec: NodeSpec = {
  name: 'Search',
  y: 382,
  size: [592, 56],
  graphics: (pen) => pen.box(14).fill('#fffbf2'),
  children: [
    {
      name: 'Input',
      x: -36,
      size: [480, 52],
      editBox: {
        fontSize: 22,
        color: INK.text,
        placeholder: '搜索 Mock 名称 / 分组',
        placeholderColor: INK.section,
        maxLength: 80,
      },
    },
    flatButton('Clear', [256, 0, 76, 56], null, { text: '清空', color: INK.section }),
  ],
};

/**
 * `onLoad` and the lookups find `Input`, `Clear`, `BtnClose` and `Scroll` by these names. The
 * list's content is anchored at its top, so it grows downwards.
 */
const panelSpec = (title: string): NodeSpec => ({
  ...flatSheet(640, 980, '#f6efe2', 24),
  children: [
    words('Title', [0, 450, 480, 48], 32, { text: title, color: INK.text, bold: true }),
    searchSpec,
    flatButton('BtnClose', [284, 452, 56, 56], null, { text: '×', fontSize: 30, color: INK.text }),
    {
      name: 'Scroll',
      y: -66,
      size: [LIST.width, LIST.height],
      mask: {},
      with: [ScrollView],
      children: [{ name: 'Content', y: LIST.height / 2, size: [LIST.width, LIST.height], anchor: [0.5, 1] }],
    },
  ],
});
