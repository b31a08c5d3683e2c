/*
 * Going up, a game's command becomes a payload, and that payload goes into a realtime input that
 * names the game and the versions. Coming down, a command package is opened to get at its frame,
 * whose event or snapshot payload then goes to the decoder of the right game. The caller has to
 * pick that decoder, because the two games use the same message numbers for different things.
 * Snapshot decoders also take what the frame says and use it where the payload is silent. No state
 * is kept between calls.
 */
import type { PbRecord } from '#framework/core/protobuf/PbRecord';
import { pbBytes, readFields } from '#framework/core/protobuf/RealtimePb';
import {
  HookFired,
  HookReturned,
  MapRefreshed,
  MiningEnded,
  type MiningEndResult,
  MiningFire,
  MiningHarvest,
  MiningHook,
  MiningOre,
  MiningState,
  OreCaught,
} from './MiningMessages';
import { type RealtimeEvent, RealtimeFrame, RealtimeInput } from './RealtimeMessages';
import {
  BlockPlaced,
  type StackingBlock,
  StackingDrop,
  StackingEnded,
  type StackingEndResult,
  StackingSnapshot,
  type StackMoving,
  type StackRect,
  TurnStarted,
} from './StackingMessages';

/**
 * Turns the players' commands into bytes, and what comes down from the server into records. Unreadable input
 * gives nothing, or a record with defaults; it never throws.
 */

export const RT_PROTOCOL_VERSION = 1;
export const RT_PAYLOAD_VERSION = 1;

export const QZ_GAME_KIND_STACKING = 1;
export const QZ_GAME_KIND_MINING = 2;

/**
 * Commands are numbered per game, so both are 1 and the input's gameKind has to tell them apart.
 */
export const RT_COMMAND_STACKING_DROP = 1;
export const RT_COMMAND_MINING_FIRE = 1;

export const STACKING_MSG_TURN_STARTED = 1;
export const STACKING_MSG_BLOCK_PLACED = 2;
export const STACKING_MSG_STACKING_ENDED = 3;

/**
 * These numbers overlap with the stacking ones: 1 is a fired hook here and a started turn there.
 */
export const MINING_MSG_HOOK_FIRED = 1;
export const MINING_MSG_ORE_CAUGHT = 2;
export const MINING_MSG_HOOK_RETURNED = 3;
export const MINING_MSG_ENDED = 4;
export const MINING_MSG_MAP_REFRESHED = 5;

/**
 * An input result without a code reads as 0, and so counts as OK.
 */
export const RT_CODE_OK = 0;
export const RT_CODE_ROUTE_STALE = 5;
export const RT_CODE_INPUT_GAP = 6;

/** The command package's field that holds the frame, and the one that may hold a whole package instead. */
export const PACKAGE_FRAME = 200;
/**
 * Followed one level down: a package within a package within a package is not searched.
 */
const PACKAGE_INNER = 2;

/** A whole number as it comes from the server: text where it may be too long for a number. */
export type WireInt = number | string;

type Bytes = Uint8Array | undefined;

// Commands

type InputFields = Partial<RealtimeInput> &
  Omit<RealtimeInput, 'protocolVersion' | 'gameKind' | 'payloadVersion'>;

/**
 * The protocol version is set after the spread, so a caller can't override it. Game and payload
 * version are replaced only when missing; a 0 that is passed stays 0. A mining command must name
 * its game, or it goes out as a stacking one.
 */
export function encodeRealtimeInput(input: InputFields): Uint8Array {
  return RealtimeInput.encode({
    ...input,
    protocolVersion: RT_PROTOCOL_VERSION,
    gameKind: input.gameKind ?? QZ_GAME_KIND_STACKING,
    payloadVersion: input.payloadVersion ?? RT_PAYLOAD_VERSION,
  });
}

/** The payload of a shot, aimed at the ore map of that revision. */
export function encodeMiningFire(sceneEpoch: number): Uint8Array {
  // 3.9 becomes 3 and -2 becomes 0. NaN and Infinity pass through both calls unchanged, and the
  // encoder then writes nothing for them.
  return MiningFire.encode({ sceneEpoch: Math.max(0, Math.trunc(sceneEpoch)) });
}

export function encodeStackingDrop(turnId: WireInt): Uint8Array {
  // The id travels as text, so one with more digits than a number can hold exactly arrives
  // unrounded, provided that it was passed as text.
  return StackingDrop.encode({ turnId: String(turnId) });
}

// Frames

export function decodeCommandPackage(bytes: Bytes): RealtimeFrame | undefined {
  // The frame directly in the package goes first, even when it has zero bytes: that gives a frame
  // with defaults. Without field 200 in either place the result is undefined.
  const fields = readFields(bytes);
  return RealtimeFrame.decode(
    pbBytes(fields, PACKAGE_FRAME) ?? pbBytes(readFields(pbBytes(fields, PACKAGE_INNER)), PACKAGE_FRAME),
  );
}

/** What a frame says about the snapshot whose payload it carries. */
export interface SnapshotHeader {
  snapshotSeq?: WireInt;
  lastEventSeq?: WireInt;
  elapsedNs?: WireInt;
  phase?: string;
}

type EventPayload = Pick<RealtimeEvent, 'messageType' | 'payload' | 'eventSeq'>;

function readEvent<T>(message: PbRecord<T>, payload: Bytes, eventSeq: number): T & { eventSeq: number } {
  // The number from the frame comes last, so it wins over one that the message itself may hold. An
  // empty payload still gives a whole record, made of defaults.
  return { ...message.read(payload), eventSeq };
}

// The mining game

export type MiningEventRecord =
  | { messageType: 'HOOK_FIRED'; hookFired: HookFired }
  | { messageType: 'ORE_CAUGHT'; oreCaught: OreCaught }
  | { messageType: 'HOOK_RETURNED'; hookReturned: HookReturned }
  | { messageType: 'MAP_REFRESHED'; mapRefreshed: MapRefreshed }
  | MiningEndedRecord;

export interface MiningEndedRecord {
  messageType: 'MINING_ENDED';
  miningEnded: { eventSeq: number; result: MiningEndResult };
}

/**
 * The header's time has no place of its own here, as it goes into the state when needed.
 */
export interface MiningSnapshotRecord extends Omit<SnapshotHeader, 'elapsedNs'> {
  state: MiningState;
}

/**
 * Unlike read, which makes up a record from defaults, decode gives undefined when there are no
 * bytes.
 */
export const decodeMiningState = (bytes: Bytes) => MiningState.decode(bytes);
export const decodeMiningOre = (bytes: Bytes) => MiningOre.decode(bytes);
export const decodeMiningHook = (bytes: Bytes) => MiningHook.decode(bytes);
export const decodeMiningHarvest = (bytes: Bytes) => MiningHarvest.decode(bytes);

export const decodeMiningHookFired = (payload: Bytes, eventSeq: number) =>
  readEvent(HookFired, payload, eventSeq);
export const decodeMiningOreCaught = (payload: Bytes, eventSeq: number) =>
  readEvent(OreCaught, payload, eventSeq);
export const decodeMiningHookReturned = (payload: Bytes, eventSeq: number) =>
  readEvent(HookReturned, payload, eventSeq);
export const decodeMiningMapRefreshed = (payload: Bytes, eventSeq: number) =>
  readEvent(MapRefreshed, payload, eventSeq);

export function decodeMiningEnded(payload: Bytes, eventSeq: number): MiningEndedRecord | undefined {
  // An end without a result is dropped, since the record would have nothing to settle the round
  // with.
  const { result } = MiningEnded.read(payload);
  return result && { messageType: 'MINING_ENDED', miningEnded: { eventSeq, result } };
}

export function decodeMiningEvent({
  messageType,
  payload,
  eventSeq,
}: EventPayload): MiningEventRecord | undefined {
  switch (messageType) {
    case MINING_MSG_HOOK_FIRED:
      return { messageType: 'HOOK_FIRED', hookFired: decodeMiningHookFired(payload, eventSeq) };
    case MINING_MSG_ORE_CAUGHT:
      return { messageType: 'ORE_CAUGHT', oreCaught: decodeMiningOreCaught(payload, eventSeq) };
    case MINING_MSG_HOOK_RETURNED:
      return { messageType: 'HOOK_RETURNED', hookReturned: decodeMiningHookReturned(payload, eventSeq) };
    case MINING_MSG_MAP_REFRESHED:
      return { messageType: 'MAP_REFRESHED', mapRefreshed: decodeMiningMapRefreshed(payload, eventSeq) };
    case MINING_MSG_ENDED:
      return decodeMiningEnded(payload, eventSeq);
    default:
      return undefined;
  }
}

export function decodeMiningSnapshot(
  payload: Bytes,
  { elapsedNs, ...header }: SnapshotHeader = {},
): MiningSnapshotRecord | undefined {
  // The state may lie in a wrapper. Its own first field is a number, so the two can't be confused.
  const state = decodeMiningState(pbBytes(readFields(payload), 1) ?? payload);
  // A missing map number reads as 0, so this also turns away bytes that are no mining state.
  // Written as a negated comparison, it catches NaN too.
  if (!state || !(state.sceneEpoch > 0)) return undefined;
  // The state's own time goes first. The header's may be text, so "77" becomes 77; if it is
  // missing, Number gives NaN, the comparison fails and the state stays as it is.
  if (!(state.elapsedNs > 0) && Number(elapsedNs) > 0) state.elapsedNs = Number(elapsedNs);
  return { ...header, state };
}

// The stacking game

export type StackingEventRecord =
  | { messageType: 'TURN_STARTED'; turnStarted: TurnStarted }
  | { messageType: 'BLOCK_PLACED'; blockPlaced: BlockPlaced }
  | StackingEndedRecord;

export interface StackingEndedRecord {
  messageType: 'STACKING_ENDED';
  stackingEnded: { eventSeq: number; elapsedNs: number; result: Omit<StackingEndResult, 'elapsedNs'> };
}

export interface StackingSnapshotRecord extends Pick<SnapshotHeader, 'snapshotSeq'> {
  /** Left empty here: the payload doesn't say it. */
  sessionId: string;
  /**
   * May be text, because the frame's time is passed on unconverted when the payload has none.
   */
  elapsedNs: WireInt;
  turnId: number;
  activeMemberId: string;
  turnDeadlineNs: number;
  totalDeadlineNs: number;
  top: StackRect;
  moving: StackMoving | undefined;
  layers: number;
  score: number;
  combo: number;
  maxCombo: number;
  comboScore: number;
  phase: 'playing' | 'ended';
  blocks: StackingBlock[];
  sfxVolume: number;
  result?: StackingEndedRecord['stackingEnded']['result'];
}

export const decodeStackingTurnStarted = (payload: Bytes, eventSeq: number) =>
  readEvent(TurnStarted, payload, eventSeq);
export const decodeStackingBlockPlaced = (payload: Bytes, eventSeq: number) =>
  readEvent(BlockPlaced, payload, eventSeq);

export function decodeStackingEnded(
  payload: Bytes,
  eventSeq: number,
  elapsedNs?: number,
): StackingEndedRecord | undefined {
  // The time moves out of the result to stand beside it. A time passed by the caller goes before
  // the result's own, even if it is 0; decodeStackingEvent passes none.
  const { result } = StackingEnded.read(payload);
  if (!result) return undefined;
  const { elapsedNs: finishedNs, ...rest } = result;
  return {
    messageType: 'STACKING_ENDED',
    stackingEnded: { eventSeq, elapsedNs: elapsedNs ?? finishedNs, result: rest },
  };
}

export function decodeStackingEvent({
  messageType,
  payload,
  eventSeq,
}: EventPayload): StackingEventRecord | undefined {
  switch (messageType) {
    case STACKING_MSG_TURN_STARTED:
      return { messageType: 'TURN_STARTED', turnStarted: decodeStackingTurnStarted(payload, eventSeq) };
    case STACKING_MSG_BLOCK_PLACED:
      return { messageType: 'BLOCK_PLACED', blockPlaced: decodeStackingBlockPlaced(payload, eventSeq) };
    case STACKING_MSG_STACKING_ENDED:
      return decodeStackingEnded(payload, eventSeq);
    default:
      return undefined;
  }
}

export function decodeStackingSnapshot(
  payload: Bytes,
  header: SnapshotHeader = {},
): StackingSnapshotRecord | undefined {
  // Without this, an empty payload would be read as a fresh snapshot full of defaults.
  if (!payload?.length) return undefined;
  const fields = readFields(payload);
  // A wrapper has field 1 and nothing else. If that single field is a number, pbBytes gives
  // undefined and the payload is read as the snapshot itself, as it is when the inner bytes hold
  // no readable field.
  const inner = fields.length === 1 ? pbBytes(fields, 1) : undefined;
  const snapshot = StackingSnapshot.read(readFields(inner).length > 0 ? inner : payload);

  // 0 is also what a missing phase reads as, so the frame decides then, in upper or lower case.
  // Otherwise 1 is playing and anything above it is ended.
  const saysEnded = snapshot.phase === 0 ? header.phase?.toLowerCase() === 'ended' : snapshot.phase > 1;
  // A time of 0 counts as missing and gives way to the header's. Blocks without a level get their
  // place in the list, counted from 1: levels 0, 0 and 7 become 1, 2 and 7.
  return {
    ...snapshot,
    snapshotSeq: header.snapshotSeq,
    sessionId: '',
    elapsedNs: snapshot.elapsedNs || (header.elapsedNs ?? 0),
    phase: saysEnded ? 'ended' : 'playing',
    blocks: snapshot.blocks.map((block, i) => ({ ...block, level: block.level > 0 ? block.level : i + 1 })),
  };
}
