/*
 * Keeps the latest entrance data of the dice game, null until the first payload and again after
 * `reset`. An absent payload changes nothing and sends no event.
 */
import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, numberOf, textOf, toFlag } from '#framework/core/helpers/record';

/**
 * Derived from `read`, so a field added there appears in this type as well.
 */
export type MonopolyEntrance = ReturnType<typeof read>;

/** The entrance to a dice game. */
export class MonopolyModel extends BaseModel<{ 'monopoly:updated': [] }> {
  private _entrance: MonopolyEntrance | null = null;

  get entrance(): MonopolyEntrance | null {
    return this._entrance;
  }

  updateFromServer(payload?: Fields | null): void {
    if (!payload) return;
    this._entrance = read(payload);
    this.notify('monopoly:updated');
  }

  reset(): void {
    this._entrance = null;
  }
}

/**
 * A payload without `game_id` gives -1 as `gameId`.
 */
function read(payload: Fields) {
  return {
    isShow: toFlag(payload.is_show_v2),
    isFamilyEntranceShow: toFlag(payload.is_family_entrance_show),
    totalDice: numberOf(payload, 'total_dice'),
    levelLimit: numberOf(payload, 'level_limit'),
    gameId: numberOf(payload, 'game_id', -1),
    castleLevel: numberOf(payload, 'castle_level'),
    rule: textOf(payload, 'rule'),
  };
}
