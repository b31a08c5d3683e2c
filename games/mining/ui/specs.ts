import type { NodeSpec } from '#engine/view/build';
import { goldenOutlinedIn, panelOf, wordsOutlinedIn } from '#framework/ui/kit/theme';

/** The colours of words over the mine. On a window's sheet they are the kit's `ink`. */
export const mine = { night: '#2a1d4d', timber: '#54290f', lamp: '#ffe27a', gem: '#96ebff' } as const;

/** A stretching plate of dark glass, at least 56 units each way. */
export const GLASS = 'mining/ui/kit/glass';
/** A stretching timber window with a cream sheet; its frame is 28 units wide. */
export const WINDOW = 'mining/ui/kit/window';
export const SILVER_COIN = 'mining/ui/kit/silver';

/** The game's own picture of a kind of the ore catalogue. */
export const orePicture = (kind: string): string => `mining/ore/${kind}`;

/** White bold words with an outline, which can be read over sky and rock. */
export const overRock = wordsOutlinedIn(mine.night);

export const golden = goldenOutlinedIn(mine.timber);

/** A board on two pickaxes, 530 by 130 units, with its words in the child "Title". */
export const titleBoard = (title: string, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name: 'Header',
  sprite: 'mining/ui/kit/title',
  ...more,
  children: [{ name: 'Title', y: -5, size: [330, 64], label: golden(title, 42, { overflow: 'shrink' }) }],
});

/** The timber window of the mine's popups, as their "Content". `close` names its close button; null for none. */
export const minePanel = panelOf({ window: WINDOW, header: titleBoard, headerLift: -6 });
