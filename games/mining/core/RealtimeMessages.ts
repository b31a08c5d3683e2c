/*
 * Lays down the field numbers and kinds of the envelope messages, from a player's input to the
 * frame that carries the server's answers. Each record is a value that reads and writes bytes, and
 * the type of the same name is derived from it, so the two can't drift apart. The games' own
 * content stays undecoded in the `payload` bytes. Records are built from one another as the module
 * loads, so a nested one must stand above those that use it. The numbers are what identifies a
 * field on the wire: changing one breaks the exchange with the other side.
 */
import {
  bool,
  bytes,
  type Field,
  list,
  number,
  optional,
  PbRecord,
  type RecordOf,
  text,
} from '#framework/core/protobuf/PbRecord';

/** The envelope that the messages of both games travel in. A number that isn't given reads 0. */

/** A player's command, on its way up. */
export const RealtimeInput = new PbRecord({
  protocolVersion: number(1),
  sessionId: text(2),
  instanceId: text(3),
  epoch: number(4),
  inputSeq: number(5),
  gameKind: number(6),
  commandType: number(7),
  payloadVersion: number(8),
  payload: bytes(9),
  /** The stream of events that the sender follows, and the last one that it has seen there. */
  streamId: text(10),
  lastEventSeq: number(11),
});
export type RealtimeInput = RecordOf<typeof RealtimeInput>;

export const InputResult = new PbRecord({
  instanceId: text(1),
  inputSeq: number(2),
  /** 2 means rejected. */
  status: number(3),
  code: number(4),
  serverTick: number(5),
  lastProcessedInputSeq: number(6),
  expectedNextSeq: number(7),
  retryable: bool(8),
  businessReason: text(9),
});
export type InputResult = RecordOf<typeof InputResult>;

export const RealtimeEvent = new PbRecord({
  streamId: text(1),
  eventSeq: number(2),
  serverTick: number(3),
  instanceId: text(4),
  gameKind: number(5),
  messageType: number(6),
  payloadVersion: number(7),
  payload: bytes(8),
});
export type RealtimeEvent = RecordOf<typeof RealtimeEvent>;

const PresenceEntry = new PbRecord({
  memberId: number(1),
  state: text(2),
  remainingGraceMs: number(3),
  generation: number(4),
});
type PresenceEntry = RecordOf<typeof PresenceEntry>;

/**
 * A list of entries that drops those without a member when read. An absent id reads 0, so entries
 * for 7, 0 and 9 come out as 7 and 9. Only `read` is replaced; the rest of the field is that of
 * the plain list.
 */
function presence(no: number): Field<PresenceEntry[]> {
  const entries = list(no, PresenceEntry);
  return { ...entries, read: (fields) => entries.read(fields).filter((entry) => entry.memberId !== 0) };
}

export const RealtimeSnapshot = new PbRecord({
  streamId: text(1),
  snapshotSeq: number(2),
  serverTick: number(3),
  /** The last event that the snapshot already contains. */
  lastEventSeq: number(4),
  phase: text(5),
  deadlineMs: number(6),
  gameKind: number(7),
  instanceId: text(8),
  instanceTick: number(9),
  elapsedNs: number(10),
  payloadVersion: number(11),
  payload: bytes(12),
  ownerAvailable: bool(13),
  presence: presence(14),
});
export type RealtimeSnapshot = RecordOf<typeof RealtimeSnapshot>;

/**
 * Can hold a snapshot of its own, so a frame may bring one either here or directly in its
 * `snapshot` field.
 */
export const PersonalSync = new PbRecord({
  snapshot: optional(1, RealtimeSnapshot),
  lastProcessedInputSeq: number(2),
  expectedNextSeq: number(3),
  recentResults: list(4, InputResult),
});
export type PersonalSync = RecordOf<typeof PersonalSync>;

export const SyncRequired = new PbRecord({ reason: text(1) });
export const PresenceUpdate = new PbRecord({ players: presence(1) });

/**
 * The parts from 20 on are optional, and nothing here enforces that exactly one is set, so a
 * reader has to test each.
 */
export const RealtimeFrame = new PbRecord({
  protocolVersion: number(1),
  sessionId: text(2),
  epoch: number(3),
  routeGameId: number(4),
  serverTimeMs: number(5),
  inputResult: optional(20, InputResult),
  event: optional(21, RealtimeEvent),
  snapshot: optional(22, RealtimeSnapshot),
  personalSync: optional(23, PersonalSync),
  syncRequired: optional(24, SyncRequired),
  presenceUpdate: optional(25, PresenceUpdate),
});
export type RealtimeFrame = RecordOf<typeof RealtimeFrame>;
