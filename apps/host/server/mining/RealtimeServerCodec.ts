/*
 * Encodes what the stacking and mining games report into the events and snapshots of the realtime
 * protocol. A game's record goes through `miningEvent` or `stackingEvent` to `eventOf`, which
 * encodes the payload and puts an envelope around it; a whole state goes through `miningSnapshot`
 * or `stackingSnapshot` to `snapshotOf`. `encodeCommandPackage` turns a frame into bytes. Nothing
 * is kept between calls: the sequence numbers come from the callers.
 */
import type { PbRecord, RecordOf } from '#framework/core/protobuf/PbRecord';
import { PbWriter } from '#framework/core/protobuf/RealtimePb';
import {
  HookFired,
  HookReturned,
  MapRefreshed,
  MiningEnded,
  MiningState,
  OreCaught,
} from '#games/mining/core/MiningMessages';
import {
  MINING_MSG_ENDED,
  MINING_MSG_HOOK_FIRED,
  MINING_MSG_HOOK_RETURNED,
  MINING_MSG_MAP_REFRESHED,
  MINING_MSG_ORE_CAUGHT,
  type MiningEventRecord,
  PACKAGE_FRAME,
  QZ_GAME_KIND_MINING,
  QZ_GAME_KIND_STACKING,
  RT_PAYLOAD_VERSION,
  RT_PROTOCOL_VERSION,
  STACKING_MSG_BLOCK_PLACED,
  STACKING_MSG_STACKING_ENDED,
  STACKING_MSG_TURN_STARTED,
  type StackingEventRecord,
} from '#games/mining/core/MiningRealtimeCodec';
import {
  type RealtimeEvent,
  RealtimeFrame,
  type RealtimeSnapshot,
} from '#games/mining/core/RealtimeMessages';
import {
  BlockPlaced,
  StackingEnded,
  StackingSnapshot,
  TurnStarted,
} from '#games/mining/core/StackingMessages';

/**
 * The server's side of the realtime protocol. The players' commands are read with
 * `RealtimeInput`, `MiningFire` and `StackingDrop`.
 */

/** The game instance that a message is about, and the stream of events that it belongs to. */
export interface Route {
  instanceId: string;
  streamId: string;
}

/** Times travel as whole nanoseconds. */
export function toNs(ms: number): number {
  // Rounding drops the fraction that a computed moment can have, such as a centring time. 1300 ms
  // gives 1,300,000,000. A number counts whole nanoseconds exactly only up to 2^53, about 104
  // days, so this suits times since a game's start, not clock times.
  return Math.round(ms * 1e6);
}

export function encodeCommandPackage(frame: Partial<RealtimeFrame>): Uint8Array {
  // The spread comes last, so a `protocolVersion` in `frame` replaces the default.
  const message = RealtimeFrame.write({ protocolVersion: RT_PROTOCOL_VERSION, ...frame });
  return new PbWriter().message(PACKAGE_FRAME, message).bytes();
}

export function miningEvent(record: MiningEventRecord, route: Route): RealtimeEvent {
  const about = { ...route, gameKind: QZ_GAME_KIND_MINING };
  // There is no default case: under strict null checks, a new `messageType` without a case here
  // fails to compile.
  switch (record.messageType) {
    case 'HOOK_FIRED':
      return eventOf(MINING_MSG_HOOK_FIRED, HookFired, record.hookFired, about);
    case 'ORE_CAUGHT':
      return eventOf(MINING_MSG_ORE_CAUGHT, OreCaught, record.oreCaught, about);
    case 'HOOK_RETURNED':
      return eventOf(MINING_MSG_HOOK_RETURNED, HookReturned, record.hookReturned, about);
    case 'MAP_REFRESHED':
      return eventOf(MINING_MSG_MAP_REFRESHED, MapRefreshed, record.mapRefreshed, about);
    case 'MINING_ENDED':
      return eventOf(MINING_MSG_ENDED, MiningEnded, record.miningEnded, about);
  }
}

export function stackingEvent(record: StackingEventRecord, route: Route): RealtimeEvent {
  const about = { ...route, gameKind: QZ_GAME_KIND_STACKING };
  switch (record.messageType) {
    case 'TURN_STARTED':
      return eventOf(STACKING_MSG_TURN_STARTED, TurnStarted, record.turnStarted, about);
    case 'BLOCK_PLACED':
      return eventOf(STACKING_MSG_BLOCK_PLACED, BlockPlaced, record.blockPlaced, about);
    case 'STACKING_ENDED': {
      const { eventSeq, elapsedNs, result } = record.stackingEnded;
      // The record has the time beside the result, the message has it inside: `{ eventSeq: 2,
      // elapsedNs: 5e9, result: { layers: 0 } }` becomes `{ eventSeq: 2, result: { layers: 0,
      // elapsedNs: 5e9 } }`.
      const ended = { eventSeq, result: { ...result, elapsedNs } };
      return eventOf(STACKING_MSG_STACKING_ENDED, StackingEnded, ended, about);
    }
  }
}

function eventOf<T>(
  messageType: number,
  message: PbRecord<T>,
  value: T & { eventSeq: number },
  about: Route & { gameKind: number },
): RealtimeEvent {
  return {
    ...about,
    eventSeq: value.eventSeq,
    serverTick: 0,
    messageType,
    payloadVersion: RT_PAYLOAD_VERSION,
    payload: message.encode(value),
  };
}

interface SnapshotPlace extends Route {
  /**
   * Counted apart from the events: `Stage` raises it for each snapshot, even if `lastEventSeq` has
   * not moved since.
   */
  snapshotSeq: number;
  /** The last event that the snapshot contains. */
  lastEventSeq: number;
}

export function miningSnapshot(state: MiningState, place: SnapshotPlace): RealtimeSnapshot {
  return snapshotOf(QZ_GAME_KIND_MINING, state.elapsedNs, MiningState.encode(state), place);
}

export function stackingSnapshot(
  state: RecordOf<typeof StackingSnapshot>,
  place: SnapshotPlace,
): RealtimeSnapshot {
  return snapshotOf(QZ_GAME_KIND_STACKING, state.elapsedNs, StackingSnapshot.encode(state), place);
}

/**
 * Expects `payload` already encoded, and repeats `elapsedNs` outside it, where it can be read
 * without decoding the state.
 */
function snapshotOf(
  gameKind: number,
  elapsedNs: number,
  payload: Uint8Array,
  place: SnapshotPlace,
): RealtimeSnapshot {
  return {
    ...place,
    gameKind,
    elapsedNs,
    payload,
    payloadVersion: RT_PAYLOAD_VERSION,
    serverTick: 0,
    instanceTick: 0,
    deadlineMs: 0,
    phase: '',
    ownerAvailable: true,
    presence: [],
  };
}
