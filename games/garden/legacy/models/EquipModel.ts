/*
 * Holds the player's equipment in one map by `equipId`, each item recording the hero who wears it.
 * A server payload replaces the whole map, while the other methods change one item and then
 * notify. No index by hero exists, so `equip` searches all items for what the hero already wears
 * in the slot and takes that off first.
 */
import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, numberOf, textOf, toId } from '#framework/core/helpers/record';
import { mapOf } from './readers';

export enum EquipQuality {
  Green = 'green',
  Blue = 'blue',
  Purple = 'purple',
  Gold = 'gold',
}

export enum EquipSlot {
  Weapon = 'weapon',
  Armor = 'armor',
  Helmet = 'helmet',
  Accessory = 'accessory',
}

export interface Equipment {
  equipId: string;
  /** An `EquipSlot`. */
  slot: string;
  level: number;
  equippedHeroId: string | null;
}

/** The player's equipment and which hero wears it. */
export class EquipModel extends BaseModel<{
  'equip:updated': [];
  'equip:equipped': [{ heroId: string; equipId: string; slot: string }];
  'equip:unequipped': [{ heroId: string; equipId: string }];
  'equip:upgraded': [{ equipId: string; level: number }];
  'equip:added': [{ equipId: string }];
}> {
  private _equipments = new Map<string, Equipment>();

  getAllEquipments(): Equipment[] {
    return [...this._equipments.values()];
  }

  canUpgrade(equipId: string): boolean {
    return this._equipments.has(equipId);
  }

  /**
   * A payload without an `equipments` list leaves the held map in place, but an empty list clears
   * it. The event goes out in both cases.
   */
  updateFromServer({ equipments }: Fields): void {
    this._equipments =
      mapOf(equipments, 'equipId', (record) => ({
        ...record,
        equipId: textOf(record, 'equipId'),
        slot: textOf(record, 'slot'),
        level: numberOf(record, 'level'),
        equippedHeroId: toId(record.equippedHeroId) || null,
      })) ?? this._equipments;
    this.notify('equip:updated');
  }

  /**
   * Stores a shallow copy, so later level or hero changes don't reach the caller's object. An item
   * with the same id is replaced.
   */
  addEquipment(equipment: Equipment): void {
    this._equipments.set(equipment.equipId, { ...equipment });
    this.notify('equip:added', { equipId: equipment.equipId });
  }

  equip(heroId: string, equipId: string): void {
    const item = this._equipments.get(equipId);
    if (!item) return;
    const worn = this.getAllEquipments().find((e) => e.equippedHeroId === heroId && e.slot === item.slot);
    // Must come before the new hero is set, so that listeners hear `equip:unequipped` before
    // `equip:equipped`. Putting on an item that the hero already wears sends both events too.
    if (worn) this.unequip(worn.equipId);
    item.equippedHeroId = heroId;
    this.notify('equip:equipped', { heroId, equipId, slot: item.slot });
  }

  unequip(equipId: string): void {
    const item = this._equipments.get(equipId);
    if (!item?.equippedHeroId) return;
    const heroId = item.equippedHeroId;
    item.equippedHeroId = null;
    this.notify('equip:unequipped', { heroId, equipId });
  }

  upgrade(equipId: string): void {
    const item = this._equipments.get(equipId);
    if (!item) return;
    item.level += 1;
    this.notify('equip:upgraded', { equipId, level: item.level });
  }
}
