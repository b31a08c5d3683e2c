import type { ComponentClass } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ink, mask, popup, ribbon, type ToneName } from '#framework/ui/kit/specs';

type Place = readonly [x: number, y: number, width: number, height: number];
type Look = Exclude<NodeSpec['label'], string | undefined>;

const everywhere = { left: 0, right: 0, top: 0, bottom: 0 };

/** Brown words that shrink into their box. */
export const words = (name: string, [x, y, ...size]: Place, fontSize: number, look: Look = {}): NodeSpec => ({
  name,
  x,
  y,
  size,
  label: { fontSize, color: ink.text, overflow: 'shrink', ...look },
});

/** A thing on a round plate; the picture itself is the child "Icon". */
export const plate = (name: string, x: number, y: number, size: number): NodeSpec => ({
  name,
  x,
  y,
  size: [size, size],
  sprite: 'daduzaru/popup/plate',
  children: [{ name: 'Icon', size: [size * 0.8, size * 0.8] }],
});

/** A small round button with a sign of the kit. */
export const roundButton = (
  name: string,
  sign: string,
  [x, y]: readonly [number, number],
  size = 64,
  tone: ToneName = 'green',
): NodeSpec => ({
  name,
  x,
  y,
  size: [size, size * 1.06],
  sprite: `common/knob_${tone}`,
  button: 0.9,
  children: [{ name: 'Sign', y: 2, size: [size * 0.62, size * 0.62], sprite: `common/sign_${sign}` }],
});

/** Minus and plus at the ends of a field that holds the quantity. */
export const stepper = ([x, y, width, knob]: Place, quantity: NodeSpec): NodeSpec => ({
  name: 'Stepper',
  x,
  y,
  size: [width, knob],
  children: [
    { name: 'QuantityBg', size: [width - knob, knob - 14], sprite: 'common/field' },
    quantity,
    roundButton('MinusButton', 'minus', [(knob - width) / 2, 0], knob),
    roundButton('PlusButton', 'plus', [(width - knob) / 2, 0], knob),
  ],
});

/** Flower coins: a coin and a number. */
export const coins = (name: string, x: number, y: number, width: number, fontSize = 30): NodeSpec => ({
  name: `${name}Coins`,
  x,
  y,
  size: [width, fontSize * 1.4],
  children: [
    {
      name: 'Coin',
      x: fontSize * 0.7 - width / 2,
      size: [fontSize * 1.3, fontSize * 1.3],
      sprite: 'common/coin',
    },
    words(name, [fontSize * 0.8, 0, width - fontSize * 1.7, fontSize * 1.4], fontSize, {
      bold: true,
      align: 'left',
    }),
  ],
});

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
export const pageList = (name: string, top: number, bottom: number, list: Partial<ListView>): NodeSpec => ({
  name: `${name}Hollow`,
  pin: { left: 32, right: 32, top, bottom },
  sprite: 'common/hollow',
  children: [
    {
      name,
      pin: { left: 4, right: 4, top: 4, bottom: 4 },
      mask: { radius: 22 },
      with: [[ListView, list]],
      children: [{ name: 'Content' }],
    },
  ],
});

/** Dims the page behind a dialog and keeps every touch from it. */
const dialogRoot: NodeSpec = {
  name: 'DialogRoot',
  pin: everywhere,
  children: [{ ...mask(150), name: 'DialogMask', pin: everywhere, blocksTouch: true, active: false }],
};

/**
 * A page that fills the screen: a wooden sheet under an awning, with a ribbon for the title and a close button at its
 * upper left. `children` stand on the sheet, `corner` at the upper right.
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
          ribbon('', tone, { pin: { top: 78 } }),
          { name: 'CloseButton', pin: { left: 22, top: 92 }, sprite: 'common/close', button: true },
          ...corner,
        ],
      },
      dialogRoot,
    ],
  });
