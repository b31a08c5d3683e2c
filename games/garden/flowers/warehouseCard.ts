import type { NodeSpec } from '#engine/view/build';
import { plate, words } from '#games/garden/flowers/specs';

export const WAREHOUSE_CARD = [232, 236] as const;

/** A thing in store. */
export const warehouseCard: NodeSpec = {
  name: 'WarehouseItem',
  size: WAREHOUSE_CARD,
  sprite: 'common/card',
  button: 0.95,
  children: [
    { name: 'SelectedBg', size: WAREHOUSE_CARD, sprite: 'daduzaru/popup/card_on' },
    plate('ItemPlate', 0, 24, 140),
    { name: 'CountBg', x: 62, y: -30, size: [88, 40], sprite: 'common/tag_cream' },
    words('ItemCountLabel', [62, -29, 76, 36], 25, { bold: true }),
    words('ItemNameLabel', [0, -80, 208, 40], 27, { bold: true }),
  ],
};
