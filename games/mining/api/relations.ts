import {
  firstOf,
  isRecord,
  listOf,
  numberOf,
  recordsOf,
  textOf,
  toCount,
  toText,
} from '#framework/core/helpers/record';
import { EMPTY_RELATION, type PairRelation } from '#games/mining/room/mic/MicModel';

/** Readers for the answers of the relation service. */

/** The button by which a viewer asks a seated member for a relation. */
export interface MicRelationAction {
  text: string;
  /** False while an application is pending. */
  enabled: boolean;
  /** Members become playmates first, and only then close friends or a couple. */
  kind: 'playmate' | 'intimacy';
}

/** The `normal_ship` of two playmates. */
export const PLAYMATES = 3;
const PLAYMATE_APPLIED = 100;
const PENDING_TEXTS: Record<number, string> = {
  101: 'CP申请中',
  102: '闺蜜申请中',
  103: '铁铁申请中',
  104: '知己申请中',
};

function typeOf(bond: unknown): PairRelation['type'] {
  const kind = numberOf(bond, 'intimacy_relation');
  if (kind === 1) return 'cp';
  return kind >= 2 && kind <= 4 ? 'friend' : 'none';
}

/** What every record of a bond says in the same way. Only friendships freeze. */
export function bondOf(bond: unknown, type = typeOf(bond)) {
  const frozen = type === 'friend' && numberOf(bond, ['freeze_status', 'freezeStatus']) === 1;
  return { type, kind: numberOf(bond, 'intimacy_relation'), frozen };
}

export function keepsakeOf(bond: unknown) {
  const keepsake = firstOf(bond, 'keepsake');
  return {
    keepsakeImage: textOf(keepsake, 'keepsake_connect_img'),
    keepsakeOnlyForCp: firstOf(keepsake, 'only_for_cp') === true,
  };
}

function shipIn(data: unknown) {
  const ship = firstOf(data, 'relation_ship', 'relationShip') ?? data;
  return {
    ship,
    arePlaymates: numberOf(ship, ['normal_ship', 'normalShip']) === PLAYMATES,
    bond: firstOf(ship, 'intimacy_ship', 'intimacyShip'),
  };
}

/** The relation in the data of "relation_all"; null without data. */
export function parseAll(data: unknown): PairRelation | null {
  if (!data) return null;
  const { arePlaymates, bond } = shipIn(data);
  if (!arePlaymates || typeOf(bond) === 'none') return EMPTY_RELATION;
  const level = toCount(firstOf(bond, 'intimacy_level', 'intimacyLevel')) || 1;
  return { ...bondOf(bond), level, ...keepsakeOf(bond) };
}

/** The relation of two members in the data of "relation_onmic", which knows no levels. */
export function parseOnMic(data: unknown, ids: string[]): PairRelation {
  const bond = recordsOf(Array.isArray(data) ? { list: data } : data, 'list').find((entry) =>
    ids.every((id) => listOf(entry, 'uids').map(toText).includes(id)),
  );
  return typeOf(bond) === 'none' ? EMPTY_RELATION : { ...bondOf(bond), level: 1 };
}

/** The button for the data of "relation_all"; null where there is nothing left to ask for. */
export function micRelationActionOf(data: unknown): MicRelationAction | null {
  const { ship, arePlaymates, bond } = shipIn(data);
  if (!isRecord(ship)) return null;
  const state = numberOf(ship, 'state');
  if (!arePlaymates) {
    const enabled = state !== PLAYMATE_APPLIED;
    return { text: enabled ? '加玩伴' : '已申请', enabled, kind: 'playmate' };
  }
  if (typeOf(bond) !== 'none') return null;
  const pending = PENDING_TEXTS[state];
  return { text: pending ?? '组密友', enabled: !pending, kind: 'intimacy' };
}
