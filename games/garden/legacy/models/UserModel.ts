/*
 * Holds the player's record and resources. Server payloads are merged over what is known, and
 * spending goes through `consumeResources`, which checks the cost before `updateResources` writes
 * the new amounts. Each change builds a new record instead of altering the old one, so an event
 * can carry both states and `data` read earlier stays as it was.
 */
import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, isRecord, numberOf, textOf } from '#framework/core/helpers/record';

export enum CivilizationType {
  European = 'european',
  Arabian = 'arabian',
  CentralAsian = 'central_asian',
}

export type Resources = Record<'food' | 'ore' | 'gold' | 'redPacket', number>;

export interface UserData {
  userId: string;
  nickname: string;
  avatar: string;
  level: number;
  exp: number;
  vipLevel: number;
  civilization: CivilizationType;
  resources: Resources;
}

/** What a cost can ask for. */
const SPENDABLE = ['food', 'ore', 'gold'] as const;

/** The player, with resources and civilization. */
export class UserModel extends BaseModel<{
  'user:updated': [UserData];
  resourceChanged: [{ old: Resources; new: Resources; changes: Partial<Resources> }];
}> {
  /**
   * Stands until the first payload, and gives the fallback for whatever that payload lacks.
   */
  private _data: UserData = {
    userId: '',
    nickname: '',
    avatar: '',
    level: 1,
    exp: 0,
    vipLevel: 0,
    civilization: CivilizationType.European,
    resources: { food: 0, ore: 0, gold: 0, redPacket: 0 },
  };

  get data(): Readonly<UserData> {
    return this._data;
  }

  /** Takes the user's record, bare or as the data center's `{ user }`. What it lacks is kept. */
  updateFromServer(payload: Fields): void {
    const user = isRecord(payload.user) ? payload.user : payload;
    const old = this._data;
    // A resource that the payload doesn't name keeps its held amount instead of dropping to 0.
    const amount = (name: keyof Resources) => numberOf(user.resources, name, old.resources[name]);
    this._data = {
      userId: textOf(user, 'userId') || old.userId,
      nickname: textOf(user, 'nickname') || old.nickname,
      avatar: textOf(user, 'avatar') || old.avatar,
      level: numberOf(user, 'level', old.level),
      exp: numberOf(user, 'exp', old.exp),
      vipLevel: numberOf(user, 'vipLevel', old.vipLevel),
      civilization: Object.values(CivilizationType).find((c) => c === user.civilization) ?? old.civilization,
      resources: {
        food: amount('food'),
        ore: amount('ore'),
        gold: amount('gold'),
        redPacket: amount('redPacket'),
      },
    };
    this.notify('user:updated', this._data);
  }

  /**
   * The values are new amounts, not differences: `{ ore: 5 }` sets ore to 5. Resources left out
   * stay.
   */
  updateResources(changes: Partial<Resources>): void {
    const old = this._data.resources;
    this._data = { ...this._data, resources: { ...old, ...changes } };
    this.notify('resourceChanged', { old, new: this._data.resources, changes });
  }

  hasEnoughResources(cost: Partial<Resources>): boolean {
    // Only the spendable names are compared, so a `redPacket` in the cost neither blocks the
    // payment nor is taken. A name missing from the cost counts as 0.
    return SPENDABLE.every((name) => (cost[name] ?? 0) <= this._data.resources[name]);
  }

  consumeResources(cost: Partial<Resources>): boolean {
    // All or nothing: if one resource falls short, none is taken.
    if (!this.hasEnoughResources(cost)) return false;
    const left: Partial<Resources> = {};
    // Names with no cost are skipped, so the `changes` in the event list only what was paid.
    for (const name of SPENDABLE) if (cost[name]) left[name] = this._data.resources[name] - cost[name];
    this.updateResources(left);
    return true;
  }
}
