/*
 * Fills the two players' cards and the shared grid of ores. Both kinds of list go through one
 * function, which empties the scroll's content, sets its height and builds a node from a spec for
 * every item. It then looks for the ore's picture by kind, or by name where the kind is missing.
 * Drawing again is therefore safe to repeat when new figures come.
 */
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { words } from '#framework/ui/kit/specs';
import { nodeIn } from '#framework/ui/nodeIn';
import { showFace } from '#framework/ui/pictures/showFace';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { write } from '#framework/ui/write';
import type { MiningOreItem, MiningSettleRow, MiningSettleSide } from '#games/mining/match/MiningSettleTypes';
import { formatSettleNum, formatSettlePlain, ORE_DISPLAY_NAME } from '#games/mining/match/miningSettleTexts';
import { orePicture } from '#games/mining/ui/specs';
import { NUMBERS } from './amountPairs';

const ROW_HEIGHT = 49;
const COLUMNS = 5;
const CELL_HEIGHT = 126;
const UNKNOWN_ORE = 'mining/ui/room/settle/settle_ore_unknown';
/**
 * Turns '大钻石 x1' into '大钻石', with or without the space, so that the name can be looked up.
 */
const ENDS_IN_COUNT = /\s*x\s*\d+$/i;

/**
 * Reversed from kind to name; if two kinds shared a name, the later one would win.
 */
const KIND_BY_NAME = new Map(Object.entries(ORE_DISPLAY_NAME).map(([kind, name]) => [name, kind]));

/** A player's name, face and coins, and their ores with the most valuable first. */
export function drawPlayerCard(card: Node, { nick, avatarUrl, coin, rows }: MiningSettleSide): void {
  showFace(nodeIn(card, 'Avatar'), avatarUrl, '');
  write(card, 'Nick', nick);
  write(card, 'PillValue', formatSettleNum(coin));
  fill(nodeIn(card, 'RowsScroll')!, rows, rowSpec, ROW_HEIGHT * rows.length);
}

/** The grid of all that both players dug up. */
export function drawHarvest(section: Node, ores: readonly MiningOreItem[]): void {
  // Counts the entries of the list, not the pieces: one entry with a count of 3 adds 1.
  write(section, 'HeadC', ores.length);
  fill(nodeIn(section, 'OresScroll')!, ores, cellSpec, CELL_HEIGHT * Math.ceil(ores.length / COLUMNS));
}

function fill<T extends MiningOreItem>(
  scroll: Node,
  items: readonly T[],
  specOf: (item: T, index: number) => NodeSpec,
  height: number,
): void {
  const list = nodeIn(scroll, 'Content')!;
  list.destroyChildren();
  // At least as high as the scroll itself, so a short list has nothing to scroll. Eleven ores take
  // ceil(11 / 5) = 3 rows, or 378.
  list.height = Math.max(scroll.height, height);
  items.forEach((item, i) => {
    const { icon = '', name = '' } = item;
    // A match without a server has no icons, and a card's row knows its ore only by name.
    const kind = item.kind ?? KIND_BY_NAME.get(name.replace(ENDS_IN_COUNT, '')) ?? '';
    const node = list.addChild(build(specOf(item, i)));
    void showPicture(node.child('Icon'), icon, icon, orePicture(kind), UNKNOWN_ORE);
  });
}

/**
 * Rows hang down from the content's top edge: their centres are at -24.5, -73.5 and so on, with 4
 * left free between them. The first row's value has a colour of its own, which relies on the rows
 * coming in order.
 */
const rowSpec = ({ name, coin }: MiningSettleRow, i: number): NodeSpec => ({
  name: `Row${i}`,
  y: -ROW_HEIGHT * (i + 0.5),
  size: [244, ROW_HEIGHT - 4],
  graphics: (pen) => pen.box(12).fill('#ffffff', i % 2 ? 10 : 22),
  children: [
    { name: 'Icon', x: -99, size: [40, 40] },
    words('Name', [-14, 0, 124, 32], 23, { text: name, color: '#ffffff', align: 'left' }),
    words('Value', [83, 0, 68, 32], 23, {
      ...NUMBERS,
      text: formatSettlePlain(coin),
      color: i === 0 ? '#00ffb2' : '#ffb800',
      align: 'right',
    }),
  ],
});

/**
 * The five columns run from -229 to 229. Index 7 falls in the third column of the second row, at x
 * 0 and y -183.6. A count is added to the name unless the name already ends in one or the count is
 * zero or missing.
 */
const cellSpec = ({ name = '', count }: MiningOreItem, i: number): NodeSpec => ({
  name: `Ore_${i}`,
  x: -229 + 114.5 * (i % COLUMNS),
  y: -57.6 - CELL_HEIGHT * Math.floor(i / COLUMNS),
  children: [
    { name: 'CellBg', y: -3, size: [108, 120], sprite: 'common/card' },
    { name: 'Icon', y: 14, size: [74, 74] },
    words('Name', [0, -38, 98, 30], 22, {
      text: count && !ENDS_IN_COUNT.test(name) ? `${name}x${count}` : name,
      bold: true,
    }),
  ],
});
