import { ApiUtil } from '#framework/bridge/ApiUtil';
import { toNumber, toText } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { EMPTY_RELATION, type PairRelation } from '#games/mining/room/mic/MicModel';
import { type Answer, call, type Numeric } from './call';
import { MiningAPI } from './MiningAPI';
import { type MicRelationAction, micRelationActionOf, parseAll, parseOnMic } from './relations';

export type { MicRelationAction };

/** Two members by their encrypted ids. */
interface Pair {
  roomId: Numeric;
  oneId?: string;
  otherId?: string;
}

/** Strangers may become friends at any moment, while a bond lasts. */
const FRESH_MS = { none: 20_000, friend: 300_000, cp: 300_000 };

const dataOf = (answer: Answer) => (ApiUtil.isSuccess(answer) ? answer.data : undefined);

const relationAll = call({
  send: 'query',
  path: MiningAPI.RELATION_ALL,
  fields: (roomId: Numeric, ids: string[]) => ({
    is_need_state: 1,
    room_id: toNumber(roomId),
    one_id: ids[0],
    other_id: ids[1],
  }),
  read: dataOf,
});

const relationOnMic = call({
  send: 'json',
  path: MiningAPI.RELATION_ON_MIC,
  fields: (ids: string[]) => ({ target_ids: ids }),
  read: (answer, [ids]) => parseOnMic(dataOf(answer), ids),
});

/** The same for either order of the two. */
export const pairKey = (ids: string[]) => [...ids].sort().join('|');

/** Undefined unless the pair is two different members. */
function idsOf({ oneId, otherId }: Pair): string[] | undefined {
  const ids = [oneId, otherId].map(toText);
  return ids.every(Boolean) && ids[0] !== ids[1] ? ids : undefined;
}

/** By pair: the query, and from its end on until when its answer is good. */
let queries: Map<string, { relation: Promise<PairRelation>; freshUntil?: number }>;
eachProgram(() => {
  queries = new Map();
});

/** How members stand to each other. Nothing here fails: what can't be told counts as no relation. */
export const MiningRelationApi = {
  /** Cached; `force` asks again, unless a query is under way. */
  resolvePair(pair: Pair & { force?: boolean }): Promise<PairRelation> {
    const ids = idsOf(pair);
    if (!ids) return Promise.resolve(EMPTY_RELATION);
    const known = queries.get(pairKey(ids));
    if (known && (known.freshUntil === undefined || (!pair.force && Date.now() < known.freshUntil)))
      return known.relation;
    const query: NonNullable<typeof known> = {
      relation: relationAll(pair.roomId, ids).then(async (data) => {
        const relation = parseAll(data) ?? (await relationOnMic(ids));
        query.freshUntil = Date.now() + FRESH_MS[relation.type];
        return relation;
      }),
    };
    queries.set(pairKey(ids), query);
    return query.relation;
  },

  /** The button that the viewer (`oneId`) sees on the other's seat; null for none. Not cached. */
  async resolveAction(pair: Pair): Promise<MicRelationAction | null> {
    const ids = idsOf(pair);
    return ids ? micRelationActionOf(await relationAll(pair.roomId, ids)) : null;
  },

  /** Forgets all answers, also those that are still on their way. */
  reset(): void {
    queries.clear();
  },
};
