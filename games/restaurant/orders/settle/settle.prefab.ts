/*
 * Lays out the settlement popup once for each ending, and the popup that shows what a sale or
 * delivery brought. `settlement` takes the numbers of one `SettleLook` and derives the other
 * places from them; `prefabs` files the trees under the paths by which they are opened. Texts and
 * numbers left empty here are filled in by the components named in `with`, which find their nodes
 * by name, so a name is part of the contract. Unlike in the pictures, y grows upwards here.
 */
import { component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { row } from '#framework/ui/kit/Layout';
import { turningRays } from '#framework/ui/kit/rays';
import { button, ink, mask, onTone, popup, ribbon, words } from '#framework/ui/kit/specs';
import { closeButton } from '#framework/ui/kit/theme';
import type { SettleOutcome } from '#games/restaurant/orders/OrderSettle';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { HOLLOW, kitchen, kitchenPanel } from '#games/restaurant/ui/specs';
import { Confetti } from './Confetti';
import { GlyphNumber } from './GlyphNumber';
import { OrderDeliverResultPopup } from './OrderDeliverResultPopup';
import { OrderSettleEventRowView, OrderSettleEventRowMetrics as Row } from './OrderSettleEventRowView';
import { OrderSettlePopup } from './OrderSettlePopup';
import { settlePrefabPath } from './openSettlement';
import { SETTLE_LOOKS, type SettleLook } from './settleLooks';

/**
 * Picture names are plain strings joined to this, so one that is renamed in `settle.art.ts` has to
 * be renamed here too.
 */
const ART = 'restaurant/ui/order';

const confetti = (y: number, count: number): NodeSpec => ({
  name: 'Confetti',
  y,
  with: [component(Confetti, { count })],
});

/**
 * Not part of the popup's own tree: it is handed to `OrderSettlePopup` as a template for the rows.
 * Its size comes from the same metrics as the list's cells, so that rows and cells can't drift
 * apart.
 */
const eventRow: NodeSpec = {
  name: 'OrderSettleEventRow',
  size: [Row.width, Row.height],
  with: [OrderSettleEventRowView],
  children: [
    { name: 'Icon', x: -212, size: [88, 88] },
    words('Title', [-58, 18, 196, 36], 27, { bold: true, align: 'left', color: kitchen.cocoa }),
    { name: 'Tag', x: 152, y: 18, size: [212, 44], children: [words('Label', [0, 1, 180, 34], 24)] },
    words('Sub', [50, -22, 412, 30], 22, { align: 'left' }),
    { name: 'Divider', y: -52, sprite: `${ART}/img_settle_event_divider` },
  ],
};

/**
 * The mask is on `Details` alone, so it clips the scrolling rows but not the sign for more, which
 * hangs over the rim: the panel ends at -174 and the sign reaches from -185 to -155. `EmptyTip`
 * shares the panel with the list and is meant for a settlement without events.
 */
const events = (y: number): NodeSpec => ({
  name: 'EventPanel',
  y,
  size: [560, 348],
  sprite: HOLLOW,
  children: [
    {
      name: 'Details',
      size: [Row.width, 336],
      mask: {},
      with: [
        component(ScrollView, { elastic: true }),
        component(ListView, { cell: [Row.width, Row.height], gap: [0, 6], padding: [12, 12] }),
      ],
      children: [{ name: 'Content' }],
    },
    // On the window's rim, where it covers no words.
    { name: 'MoreBelow', y: -170, size: [64, 30], sprite: `${ART}/img_settle_more_below` },
    words('EmptyTip', [0, 0, Row.width, 48], 28, { text: '暂无特殊事件', bold: true, color: ink.soft }),
  ],
});

/**
 * Three unlit hearts, 42 apart, each with a lit one on top. Hiding a `Lit` uncovers the unlit
 * heart, so the grade can change without moving anything.
 */
const hearts = (x: number, y: number, lit: string): NodeSpec => ({
  name: 'Hearts',
  x,
  y,
  children: [-40, 2, 44].map((heartX, i) => ({
    name: `H${i}`,
    x: heartX,
    sprite: `${ART}/ic_settle_heart_off`,
    children: [{ name: 'Lit', sprite: `${ART}/${lit}` }],
  })),
});

/**
 * The ribbon hangs 160 above the dish, and the cat, rays, confetti and window's top follow from
 * it. Moving `dish` in a look therefore moves them all, while the amount, the hearts and the
 * events have places of their own.
 */
function settlement(look: SettleLook): NodeSpec {
  const { art, dish, rarity, close } = look;
  // Decides on the rays and the colour of the lit hearts. The confetti needs no such case, since
  // the hospital's look gives a count of 0.
  const isDark = art === 'hospital';
  // For the normal ending the ribbon is at 117 + 160 = 277. The window then runs from 307 down to
  // -415 - 90 = -505, which makes it 812 high with its middle at -99.
  const ribbonY = dish[1] + 160;
  // The window begins behind the ribbon, so that the cat looks over it.
  const [top, bottom] = [ribbonY + 30, look.buttonY - 90];
  // Later children lie on top: the window covers the cat's lower part, and the ribbon covers the
  // window's upper edge. `AmountDigits` is anchored at its left end, so a longer number grows to
  // the right from -34, up to 256 at its full width of 290.
  return {
    name: 'Content',
    size: [700, look.height],
    blocksTouch: true,
    children: [
      ...(isDark ? [] : [turningRays(ribbonY + 90, 720)]),
      { name: 'Cat', y: ribbonY + 160, sprite: `${ART}/img_settle_cat_${art}` },
      {
        name: 'PanelBg',
        y: (top + bottom) / 2,
        size: [644, top - bottom],
        sprite: `${ART}/img_settle_panel_${art}`,
      },
      ribbon(look.title, look.tone, { y: ribbonY }),
      { name: 'Dish', x: dish[0] - 16, y: dish[1], sprite: `${ART}/img_settle_dish_${art}` },
      words('AmountHint', [66, look.hintY, 200, 36], 28, { text: '本单营业额', bold: true, align: 'left' }),
      {
        name: 'AmountDigits',
        x: -34,
        y: look.digitsY,
        anchor: [0, 0.5],
        with: [component(GlyphNumber, { maxWidth: 290 })],
      },
      {
        name: 'Rarity',
        x: rarity[0] + 16,
        y: rarity[1],
        size: [rarity[2], 48],
        children: [{ name: 'RarityLabel', y: 1, label: '' }],
      },
      hearts(look.heartsX + 16, rarity[1], isDark ? 'ic_settle_heart_pink' : 'ic_settle_heart'),
      events(look.eventsY),
      button('BtnCta', '', { y: look.buttonY, size: [414, 100], tone: 'green', fontSize: 36 }),
      closeButton('BtnClose', ...close),
      confetti(ribbonY + 60, look.confetti),
    ],
  };
}

/**
 * `Success` and `Failure` share one place, and the prefab starts with the failure showing, so a
 * good result needs both switched. With `signsZero` off, an amount of nothing reads "0" here,
 * where the settlement has "+0".
 */
const deliverResult = kitchenPanel(656, 723, '交付结果', [
  {
    name: 'Success',
    y: 150,
    active: false,
    children: [
      turningRays(0, 380),
      { name: 'Takings', sprite: `${ART}/img_deliver_result_takings` },
      confetti(0, 36),
    ],
  },
  { name: 'Failure', y: 150, sprite: 'restaurant/ui/cook/event/stock/img_cook_stock_empty' },
  row(
    'TipRow',
    [
      { name: 'Desc', label: { fontSize: 36, bold: true, color: kitchen.cocoa } },
      {
        name: 'Badge',
        size: [246, 51],
        sprite: `${ART}/img_settle_tag_good`,
        children: [{ name: 'BadgeLabel', y: 1, label: onTone('', 'green', 28) }],
      },
    ],
    { y: -24, gap: 18 },
  ),
  row(
    'EarnRow',
    [
      { name: 'EarnLabel', label: { text: '收益', fontSize: 34, bold: true, color: ink.text } },
      {
        name: 'AmountDigits',
        with: [component(GlyphNumber, { plus: [38, 39], digit: [47, 62], signsZero: false })],
      },
    ],
    { y: -112, gap: 16 },
  ),
  button('BtnCta', '', { y: -244, size: [414, 100], tone: 'green', fontSize: 36 }),
]);

/**
 * One popup class serves all endings; what sets them apart is the look, chosen by the path. The
 * mask comes before the panel, so that it lies behind it.
 */
export const prefabs: Record<string, NodeSpec> = {
  ...Object.fromEntries(
    Object.entries(SETTLE_LOOKS).map(([outcome, look]): [string, NodeSpec] => [
      settlePrefabPath(outcome as SettleOutcome),
      {
        name: 'OrderSettlePopup',
        with: [component(OrderSettlePopup, { eventRow })],
        children: [mask(), settlement(look)],
      },
    ]),
  ),
  [RestaurantPrefabPaths.orderDeliverResultPopup]: popup(OrderDeliverResultPopup, deliverResult),
};
