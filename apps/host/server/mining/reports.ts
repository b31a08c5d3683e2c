/*
 * Turns the match into messages for the room's human members: room states, realtime frames and
 * final results. A state is built for one person at a time, because the stream name and the next
 * input number depend on who reads it. While a stage exists, its snapshot travels both inside the
 * state and in frames of its own. The match's revision ties states and results together:
 * announcing raises it, while sending a result only reads it.
 */
import type { Person } from '#apps/host/server/people';
import { type Member, tell } from '#apps/host/server/room/Room';
import { bytesToBase64 } from '#framework/core/helpers/base64';
import type { Fields } from '#framework/core/helpers/record';
import type { MiningHarvest } from '#games/mining/core/MiningMessages';
import type { RealtimeEvent, RealtimeFrame } from '#games/mining/core/RealtimeMessages';
import { MINING_CHALLENGE_TIERS } from '#games/mining/match/MiningChallengePolicy';
import { Choice, type Match, Phase, PLAYER_SEATS, type Session, sittersIn, stageOf } from './Match';
import { encodeCommandPackage } from './RealtimeServerCodec';
import { idOf, type StackStage, type Stage } from './Stage';

/** All that the server says of a match: room states, realtime frames and results. */

export type Ending = 'NORMAL' | 'PLAYER_EXIT' | 'HOST_CLOSED' | 'PLATFORM_FAULT' | 'START_REJECTED';

/** No game ever moves to another machine here. */
const EPOCH = 1;

const MINE_TIERS = MINING_CHALLENGE_TIERS.map(({ mineId, name, minScore }) => ({
  mine_id: mineId,
  mine_name: name,
  min_score: minScore,
}));

/** Companions read the match itself, so nothing is encoded for them. */
const audienceOf = (match: Match): Member[] => match.room.members.filter(({ isCompanion }) => !isCompanion);

/**
 * Players have a stream of their own, by their slot. Onlookers share the public one, as does
 * everybody while there is no session.
 */
const streamOf = ({ session }: Match, person: Person) =>
  session?.players.includes(person) ? `player:${idOf(person)}` : 'room:public';

export const selectionIdOf = ({ id }: Session) => `${id}-pick`;

/** The match as this member may know it, for pushes and answers alike. */
export function roomState(match: Match, person: Person): Fields {
  const { room, phase, session } = match;
  const stage = stageOf(match);
  // A session keeps its own players, whoever sits where now. Without one, empty seats stay in the
  // list as gaps, so that the index still leads to the right seat number: with only the second
  // seat taken, its sitter has index 1 and gets PLAYER_SEATS[1].
  const players = session?.players ?? sittersIn(match).map((sitter) => sitter?.person);
  return {
    room_id: room.plan.id,
    revision: match.revision,
    phase,
    server_time_ms: room.world.now(),
    players: players.flatMap((player, i) => (player ? playerRecord(match, player, PLAYER_SEATS[i]!) : [])),
    mine_tiers: MINE_TIERS,
    audio: { bgm_volume: 1 },
    // The lobby names no session: clients ignore all states of one that they have finished, ready flags and all.
    session_id: session?.id,
    selection_id: session && selectionIdOf(session),
    selected_mode: session?.mode,
    countdown_deadline_ms: phase === Phase.Countdown ? match.phaseEndsAt : undefined,
    mine_id: session?.mineId,
    stacking_result: session?.stack && stackingResult(session.stack),
    stacking_result_deadline_ms: phase === Phase.StackResult ? match.phaseEndsAt : undefined,
    ...(stage && stageFields(match, stage, person)),
  };
}

function playerRecord({ ready, session }: Match, player: Person, seat: number): Fields {
  return {
    seat_no: seat,
    member_id: player.member_id,
    id: player.uid,
    ready: ready.has(player),
    choice: session?.choices.get(player) ?? Choice.None,
  };
}

function stackingResult({ game, instanceId }: StackStage): Fields | undefined {
  const { result } = game.snapshot();
  // The tower has no result before its game ends. After that the session keeps the stage, so the
  // result stays in the states through the mining too.
  if (!result) return undefined;
  const { score, layers, maxCombo, comboScore } = result;
  return { instance_id: instanceId, score, layers, max_combo: maxCombo, combo_score: comboScore };
}

function stageFields(match: Match, stage: Stage, person: Person): Fields {
  const { snapshotSeq, lastEventSeq, elapsedNs, payload } = stage.snapshot();
  return {
    current_instance_id: stage.instanceId,
    game_kind: stage.kind,
    epoch: EPOCH,
    route_game_id: match.room.plan.id,
    logic_id: match.sessionsSoFar,
    realtime_sync: {
      expected_next_seq: stage.nextInputOf(person),
      snapshot: {
        session_id: match.session?.id,
        instance_id: stage.instanceId,
        stream_id: streamOf(match, person),
        game_kind: stage.kind,
        snapshot_seq: snapshotSeq,
        last_event_seq: lastEventSeq,
        elapsed_ns: elapsedNs,
        payload: bytesToBase64(payload),
      },
    },
  };
}

/** Pushes the state. Only for a change, since such a push makes a client that is joining begin again. */
export function announce(match: Match): void {
  // Raised once before the loop, so that all members get the same number for the same change.
  match.revision++;
  for (const member of audienceOf(match))
    tell(match.room, 'QZ_MINING_ROOM_STATE', { qz_mining: roomState(match, member.person) }, [member]);
}

export function sendFrame(match: Match, member: Member, frame: Partial<RealtimeFrame>): void {
  const { room, session } = match;
  const about = { epoch: EPOCH, routeGameId: room.plan.id, serverTimeMs: room.world.now() };
  // The frame is spread last, so its own fields win over the common ones.
  const bytes = encodeCommandPackage({ sessionId: session?.id, ...about, ...frame });
  // The size counts the raw bytes, not the Base64 text: 30 bytes make 40 characters, and the size
  // says 30.
  tell(room, 'QZ_MINING_REALTIME', { data: { payload: bytesToBase64(bytes), size: bytes.length } }, [member]);
}

export function sendEvents(match: Match, events: RealtimeEvent[]): void {
  // Events are the outer loop, so each member gets them in their order. The copy leaves the shared
  // event without a stream.
  for (const event of events)
    for (const member of audienceOf(match))
      sendFrame(match, member, { event: { ...event, streamId: streamOf(match, member.person) } });
}

export function sendSnapshot(match: Match, stage: Stage): void {
  // Taken once for all members, so that their frames differ in nothing but the stream.
  const snapshot = stage.snapshot();
  for (const member of audienceOf(match))
    sendFrame(match, member, { snapshot: { ...snapshot, streamId: streamOf(match, member.person) } });
}

/** Goes out before the state that follows it, which would hide from the clients what they were playing. */
export function sendResult(match: Match, { id }: Session, ending: Ending, more: Fields = {}): void {
  // The revision is that of the last state. When a match is settled at revision 7, the result says
  // 7 and the state after it 8. A result that is told anew has no state after it, so its caller
  // raises the number first.
  const result = {
    room_id: match.room.plan.id,
    session_id: id,
    terminal_reason: ending,
    decision_id: `${id}-end`,
    revision: match.revision,
    ...more,
  };
  tell(match.room, 'QZ_MINING_SESSION_RESULT', { qz_mining: result }, audienceOf(match));
}

/**
 * Handed straight to map, which also passes an index, so a second parameter here would receive
 * that.
 */
export function harvestRecord(harvest: MiningHarvest): Fields {
  const { coin, silver, name, icon, kind, category, spec, rarity, chestReward: chest } = harvest;
  return {
    capture_id: harvest.captureId,
    ore_id: harvest.oreId,
    member_id: harvest.memberId,
    mineral_id: harvest.mineralId,
    ...{ coin, silver, name, icon, kind, category, spec, rarity },
    chest_reward: chest && { chest_id: chest.chestId, name: chest.name, time_bonus_ms: chest.timeBonusMs },
  };
}
