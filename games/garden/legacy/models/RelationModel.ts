/*
 * Keeps the player's relations, one for each partner as far as `updateRelation` adds them, and
 * works out two bonuses on demand. The food bonus depends on type and level, the battle bonus only
 * on which partners are in the squad.
 */
import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, numberOf, recordsOf, textOf } from '#framework/core/helpers/record';

export enum RelationType {
  Soulmate = 'soulmate',
  BFF = 'bff',
}

export interface Relation {
  partnerId: string;
  /** A `RelationType`; any other earns no food. */
  type: string;
  level: number;
}

/**
 * The share of food that one level adds, by type.
 */
const FOOD_PER_LEVEL = new Map<string, number>([
  [RelationType.Soulmate, 0.1],
  [RelationType.BFF, 0.05],
]);

/** The player's partners and the bonuses that they bring. */
export class RelationModel extends BaseModel<{
  'relation:updated': [];
  'relation:changed': [Relation];
  'relation:removed': [{ partnerId: string }];
}> {
  private _relations: Relation[] = [];

  get relations(): Relation[] {
    return [...this._relations];
  }

  getFoodBonus(): number {
    // A level 2 `bff` and a level 3 `soulmate` give 0.05 × 2 + 0.1 × 3 = 0.4. A type outside the
    // table adds 0.
    return this._relations.reduce((sum, { type, level }) => sum + (FOOD_PER_LEVEL.get(type) ?? 0) * level, 0);
  }

  /**
   * Adds 0.03 for each relation whose partner is among the members, so two give 0.06; level and
   * type play no part.
   */
  getSquadBattleBonus(memberIds: readonly string[]): { damagePct: number } {
    return {
      damagePct: 0.03 * this._relations.filter(({ partnerId }) => memberIds.includes(partnerId)).length,
    };
  }

  updateFromServer(payload: Fields): void {
    this._relations = recordsOf(payload, 'relations').map((record) => ({
      partnerId: textOf(record, 'partnerId'),
      type: textOf(record, 'type'),
      level: numberOf(record, 'level'),
    }));
    this.notify('relation:updated');
  }

  updateRelation(relation: Relation): void {
    const index = this._relations.findIndex(({ partnerId }) => partnerId === relation.partnerId);
    // The given object itself is stored, not a copy, and replaces the partner's former relation
    // whole.
    if (index < 0) this._relations.push(relation);
    else this._relations[index] = relation;
    this.notify('relation:changed', relation);
  }

  removeRelation(partnerId: string): void {
    this._relations = this._relations.filter((relation) => relation.partnerId !== partnerId);
    this.notify('relation:removed', { partnerId });
  }
}
