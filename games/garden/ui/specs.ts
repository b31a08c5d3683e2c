import type { ComponentClass } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import type { ListView } from '#engine/view/ListView';
import {
  everywhere,
  list,
  mask,
  type Place,
  popup,
  ribbon,
  type ToneName,
  words,
} from '#framework/ui/kit/specs';

/** A name in white on a wooden board; the words are the child of that name. */
export const nameBoard = (name: string, [x, y, width, height]: Place, fontSize: number): NodeSpec => ({
  name: 'NameBoard',
  x,
  y,
  size: [width, height],
  sprite: 'daduzaru/popup/board',
  children: [
    words(name, [0, 2, width - 20, height], fontSize, {
      bold: true,
      color: '#ffffff',
      outline: { color: '#000000', width: 2 },
    }),
  ],
});

/** Where a card of this size could lie. */
export const emptySlot = (x: number, [width, height]: readonly [number, number]): NodeSpec => ({
  name: 'EmptySlot',
  x,
  size: [width - 12, height - 16],
  sprite: 'daduzaru/popup/slot',
  children: [{ name: 'Sprout', sprite: 'daduzaru/popup/slot_sprout' }],
});

/** A glimpse of the garden, behind what a popup is about. */
export const meadow = (y: number, width: number, height: number): NodeSpec => ({
  name: 'Meadow',
  y,
  size: [width, height],
  sprite: 'daduzaru/popup/meadow',
});

/** Tells that a held card can be drawn over the plots. */
export const dragTip = (y: number, text: string): NodeSpec => ({
  name: 'FooterNote',
  y,
  children: [
    { name: 'DragTipImage', x: -150, size: [300, 105], sprite: 'daduzaru/platarea/garden_plant_drag_tip' },
    words('DragTipLabel', [178, 0, 300, 84], 30, { text, align: 'left', lineHeight: 40 }),
  ],
});

/** The flowers along the foot of a page. What scrolls ends above them. */
export const bed: NodeSpec = { name: 'Bed', pin: { bottom: 22 }, sprite: 'daduzaru/popup/bed' };

/** A page's list, in a hollow between these distances from the sheet's edges. */
export const pageList = (name: string, top: number, bottom: number, values: Partial<ListView>): NodeSpec => ({
  name: `${name}Hollow`,
  pin: { left: 32, right: 32, top, bottom },
  sprite: 'common/hollow',
  children: [list(name, values, { pin: { left: 4, right: 4, top: 4, bottom: 4 } })],
});

/** A ribbon for the title of a page. Such titles are brown, which can be read only on a pale inlay. */
export function pageRibbon(tone: ToneName, more: Partial<NodeSpec>): NodeSpec {
  const { children = [], ...plain } = ribbon('', tone, more);
  return {
    ...plain,
    children: [{ name: 'Inlay', y: 11, sprite: 'daduzaru/popup/ribbon_inlay' }, ...children],
  };
}

/** Dims the page behind a dialog and keeps every touch from it. */
const dialogRoot: NodeSpec = {
  name: 'DialogRoot',
  pin: everywhere,
  children: [{ ...mask(150), name: 'DialogMask', pin: everywhere, blocksTouch: true, active: false }],
};

/**
 * A page that fills the screen: a wooden sheet under an awning, with a ribbon for the title and a close button at its
 * upper right. `children` stand on the sheet, `corner` at the upper left.
 */
export const page = (
  screen: ComponentClass,
  tone: 'pink' | 'gold' | 'green',
  children: readonly NodeSpec[],
  corner: readonly NodeSpec[] = [],
): NodeSpec =>
  popup(screen, {
    name: 'Content',
    size: [828, 1840],
    blocksTouch: true,
    children: [
      {
        name: 'Backdrop',
        pin: everywhere,
        graphics: (pen) => pen.box().fill(['#8fd6f7', '#d9f3e4', '#b9e283', '#8fcf5b']),
      },
      {
        name: 'Page',
        pin: everywhere,
        children: [
          { name: 'Awning', pin: { top: -4 }, sprite: `daduzaru/popup/awning_${tone}` },
          {
            name: 'Sheet',
            pin: { left: 12, right: 12, top: 150, bottom: 16 },
            sprite: 'common/window',
            children,
          },
          pageRibbon(tone, { pin: { top: 78 } }),
          { name: 'CloseButton', pin: { right: 22, top: 92 }, sprite: 'common/close', button: true },
          ...corner,
        ],
      },
      dialogRoot,
    ],
  });
