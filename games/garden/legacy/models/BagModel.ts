import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, numberOf } from '#framework/core/helpers/record';
import { mapOf } from './readers';

export enum ItemType {
  Material = 1,
  Equipment = 2,
  Consumable = 3,
  SkillBook = 4,
  Other = 99,
}

export interface BagItem {
  itemId: number;
  count: number;
  type: ItemType;
}

const CAPACITY = 200;

/** The player's items. Each kind takes one place, however many there are of it. */
export class BagModel extends BaseModel<{
  'bag:updated': [];
  'item:added': [{ itemId: number; count: number }];
  'item:consumed': [{ itemId: number; count: number }];
}> {
  private _items = new Map<number, BagItem>();
  private _capacity = CAPACITY;

  get capacity(): number {
    return this._capacity;
  }

  get usedCount(): number {
    return this._items.size;
  }

  get remainingCount(): number {
    return this._capacity - this.usedCount;
  }

  getAllItems(): BagItem[] {
    return [...this._items.values()];
  }

  updateFromServer(payload: Fields): void {
    this._items =
      mapOf(payload.items, 'itemId', (record) => ({
        ...record,
        itemId: numberOf(record, 'itemId'),
        count: numberOf(record, 'count'),
        type: numberOf(record, 'type', ItemType.Other),
      })) ?? this._items;
    this._capacity = numberOf(payload, 'capacity', CAPACITY);
    this.notify('bag:updated');
  }

  addItem(itemId: number, count: number, type = ItemType.Other): void {
    const item = this._items.get(itemId) ?? { itemId, count: 0, type };
    this._items.set(itemId, { ...item, count: item.count + count });
    this.notify('item:added', { itemId, count });
  }

  consumeItem(itemId: number, count: number): boolean {
    const item = this._items.get(itemId);
    if (!item || item.count < count) return false;
    if (item.count === count) this._items.delete(itemId);
    else this._items.set(itemId, { ...item, count: item.count - count });
    this.notify('item:consumed', { itemId, count });
    return true;
  }
}
