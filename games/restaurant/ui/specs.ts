import type { NodeSpec } from '#engine/view/build';
import { goldenOutlinedIn, panelOf, wordsOutlinedIn } from '#framework/ui/kit/theme';
import type { MicCookKind } from '#games/restaurant/mic/MicCookType';

/** The colours of words in the restaurant. On a window's sheet they are the kit's `ink`. */
export const kitchen = {
  cocoa: '#54290f',
  tomato: '#e8503a',
  butter: '#ffe27a',
  cream: '#fff6df',
  herb: '#3f8a35',
} as const;

/** A stretching red window with a cream sheet; its frame is 24 units wide. */
export const WINDOW = 'restaurant/ui/kit/window';
/** A stretching plate of brown glass for words over the kitchen, at least 56 units each way. */
export const GLASS = 'restaurant/ui/kit/glass';
/** A stretching chalkboard in a wooden frame, at least 56 units each way. */
export const SLATE = 'restaurant/ui/kit/slate';
/** A stretching white card, and the hollow that lists of them lie in. */
export const CARD = 'common/card';
export const HOLLOW = 'common/hollow';
/** Takings are notes; prices are paid in coins. */
export const CASH = 'restaurant/ui/kit/cash';
export const COIN = 'common/coin';
export const CHEF_HAT = 'restaurant/ui/kit/hat';
export const EMPTY_CRATE = 'restaurant/ui/cook/event/stock/img_cook_stock_empty';

/** The cooker of a kind of seat, 96 units square; grey where it can't be had. */
export const kindIcon = (kind: MicCookKind, isOn = true): string =>
  `restaurant/ui/kind/${kind}${isOn ? '' : '_off'}`;

/** A stretching tag in the kind's colour, 36 units high, for white words outlined in `kindInk`. */
export const kindTag = (kind: MicCookKind, isOn = true): string =>
  `restaurant/ui/kind/tag_${isOn ? kind : 'off'}`;

export const kindInk: Record<MicCookKind, string> = {
  pan: '#cf6418',
  fry: '#b8690c',
  boil: '#2c7dbd',
  steam: '#3f8a35',
  roast: '#9c1f2b',
  hang: '#6b45bd',
};

/** White bold words with an outline, which can be read over any picture. */
export const overKitchen = wordsOutlinedIn(kitchen.cocoa);

export const golden = goldenOutlinedIn(kitchen.cocoa);

/** A shop sign under an awning, 530 by 156 units, with its words in the child "Title". */
export const titleSign = (title: string, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name: 'Header',
  sprite: 'restaurant/ui/kit/title',
  ...more,
  children: [{ name: 'Title', y: -25, size: [340, 56], label: golden(title, 40, { overflow: 'shrink' }) }],
});

/**
 * The window of the restaurant's popups, as their "Content". The sign covers the upper 64 units of it.
 * `close` names its close button; null for none.
 */
export const kitchenPanel = panelOf({ window: WINDOW, header: titleSign, headerLift: 8 });
