import type { NodeSpec } from '#engine/view/build';
import { plate, words } from '#framework/ui/kit/specs';
import { emptySlot } from '#games/garden/ui/specs';

export const WAREHOUSE_CARD = [230, 238] as const;

const warehouseCard: NodeSpec = {
  name: 'WarehouseItem',
  size: WAREHOUSE_CARD,
  sprite: 'common/card',
  button: 0.96,
  children: [
    { name: 'SelectedBg', size: WAREHOUSE_CARD, sprite: 'daduzaru/popup/card_on' },
    plate('ItemPlate', 0, 26, 158),
    { name: 'CountBg', x: 56, y: -32, size: [100, 44], sprite: 'common/tag_cream' },
    words('ItemCountLabel', [56, -31, 86, 40], 29, { bold: true }),
    words('ItemNameLabel', [0, -82, 208, 42], 31, { bold: true }),
  ],
};

/** A place in the store, with the card of what lies there. */
export const warehouseSlot: NodeSpec = {
  name: 'WarehouseSlot',
  size: WAREHOUSE_CARD,
  children: [emptySlot(0, WAREHOUSE_CARD), warehouseCard],
};
