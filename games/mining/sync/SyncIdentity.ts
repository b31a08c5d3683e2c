import { firstOf, numberOf, recordsOf, textOf, toNumber, toText } from '#framework/core/helpers/record';
import { QZ_GAME_KIND_MINING, QZ_GAME_KIND_STACKING } from '#games/mining/core/MiningRealtimeCodec';

/** Which of the server's games the room is playing, and how this client is known to it. */
export interface SyncIdentity {
  sessionId: string;
  /** Each game of a match is an instance of its own. May be empty. */
  instanceId: string;
  epoch: number;
  routeGameId: number;
  logicId: number;
  gameKind: number;
  /** The two players' member ids, seat 2's first. */
  participants: readonly string[];
  /** The stream of numbered events that this client follows. */
  streamId: string;
  lastEventSeq: number;
  expectedNextSeq: number;
}

/** What a message or a room state says about the game that it belongs to. Empty and 0 say nothing. */
export type GameNames = Pick<SyncIdentity, 'sessionId' | 'instanceId' | 'epoch' | 'gameKind'>;

const KINDS = new Map([
  ['STACKING', QZ_GAME_KIND_STACKING],
  ['MINING', QZ_GAME_KIND_MINING],
]);

export function gameNamesOf(record: unknown): GameNames {
  const kind = firstOf(record, 'game_kind', 'gameKind');
  return {
    sessionId: textOf(record, 'session_id', 'sessionId'),
    instanceId: textOf(record, 'current_instance_id', 'currentInstanceId', 'instance_id', 'instanceId'),
    epoch: numberOf(record, 'epoch'),
    gameKind: KINDS.get(toText(kind).toUpperCase()) ?? toNumber(kind),
  };
}

/** Whether two ids or numbers are both given and yet not the same. */
export function conflicts<T extends string | number>(a: T | undefined, b: T | undefined): boolean {
  return Boolean(a && b && a !== b);
}

interface Viewer {
  selfMemberId: string;
  /** Replaces the room state's players, unless empty. */
  participants?: readonly string[];
  /** For a room state that names no game kind. */
  gameKind: number;
}

/** The identity that a room state gives; none for a state without a session, or from an earlier epoch of it. */
export function readIdentity(
  state: unknown,
  previous: SyncIdentity | undefined,
  viewer: Viewer,
): SyncIdentity | undefined {
  const { sessionId, instanceId, epoch, gameKind } = gameNamesOf(state);
  if (!sessionId) return undefined;
  const sameSession = previous?.sessionId === sessionId ? previous : undefined;
  if (sameSession && epoch > 0 && epoch < sameSession.epoch) return undefined;

  const { selfMemberId } = viewer;
  const participants = viewer.participants?.length ? viewer.participants : participantIds(state);
  const hasOwnStream = selfMemberId && !isSpectator(selfMemberId, participants);
  return {
    sessionId,
    instanceId,
    epoch: epoch || (previous?.epoch ?? 0),
    routeGameId: numberOf(state, ['route_game_id', 'routeGameId']) || (previous?.routeGameId ?? 0),
    logicId: numberOf(state, ['logic_id', 'logicId']) || (previous?.logicId ?? 0),
    gameKind: gameKind || viewer.gameKind,
    participants,
    streamId: hasOwnStream ? `player:${selfMemberId}` : 'room:public',
    lastEventSeq: sameSession?.lastEventSeq ?? 0,
    expectedNextSeq: sameSession?.expectedNextSeq ?? 1,
  };
}

/** Nobody counts as a spectator before both players are known. */
export function isSpectator(selfMemberId: string, participants: readonly string[]): boolean {
  return selfMemberId !== '' && participants.length >= 2 && !participants.includes(selfMemberId);
}

function participantIds(state: unknown): string[] {
  const players = recordsOf(state, 'players')
    .map((player) => ({
      id: textOf(player, 'member_id', 'memberId'),
      seat: numberOf(player, ['seat_no', 'seatNo', 'mic_num', 'micNum']),
    }))
    .filter(({ id }) => id);
  const bySeat = new Map(players.map(({ seat, id }) => [seat, id]));
  const [left, right] = [bySeat.get(2), bySeat.get(3)];
  return left && right ? [left, right] : players.slice(0, 2).map(({ id }) => id);
}
