import {
  bool,
  double,
  type EventOf,
  type Field,
  id,
  list,
  number,
  oneOf,
  optional,
  PbRecord,
  part,
  type RecordOf,
} from '#framework/core/protobuf/PbRecord';
import { pbNumber } from '#framework/core/protobuf/RealtimePb';

/** What the server of the stacking game says. Names in "Ns" are nanoseconds of elapsed game time. */

export const StackRect = new PbRecord({
  centerX: double(1),
  centerZ: double(2),
  width: double(3),
  depth: double(4),
});
export type StackRect = RecordOf<typeof StackRect>;

/**
 * 1 or -1. A varint is never negative here, so -1 has to come as a fixed-size number, and a missing direction
 * means 1.
 */
const direction = (no: number): Field<1 | -1> => ({
  read: (fields) => (pbNumber(fields, no, 1) < 0 ? -1 : 1),
  write: (out, value) => out.double(no, value),
});

export const StackMoving = new PbRecord(
  {
    axis: oneOf(1, ['x', 'z']),
    from: double(2),
    limit: double(3),
    direction: direction(4),
    speed: double(5),
    startedElapsedNs: number(6),
  },
  { emptyIsNone: true },
);
export type StackMoving = RecordOf<typeof StackMoving>;

const placedKind = (no: number) => oneOf(no, ['perfect', 'partial'], 'partial');

export const TurnStarted = new PbRecord({
  turnId: number(1),
  activeMemberId: id(2),
  top: part(3, StackRect),
  moving: part(4, StackMoving),
  turnDeadlineNs: number(5),
  totalDeadlineNs: number(6),
});
export type TurnStarted = EventOf<typeof TurnStarted>;

export const BlockPlaced = new PbRecord({
  turnId: number(1),
  memberId: id(2),
  /** Placed by the server, as the turn ran out. */
  automatic: bool(3),
  kind: placedKind(4),
  retained: part(5, StackRect),
  removed: list(6, StackRect),
  scoreDelta: number(7),
  score: number(8),
  layers: number(9),
  combo: number(10),
  maxCombo: number(11),
});
export type BlockPlaced = EventOf<typeof BlockPlaced>;

export const StackingEndResult = new PbRecord({
  score: number(3),
  layers: number(4),
  maxCombo: number(5),
  comboScore: number(6),
  endReason: oneOf(7, ['miss', 'time_limit']),
  elapsedNs: number(8),
});
export type StackingEndResult = RecordOf<typeof StackingEndResult>;

export const StackingEnded = new PbRecord({ result: optional(1, StackingEndResult) });

export const StackingBlock = new PbRecord({
  memberId: id(2),
  rect: part(3, StackRect),
  kind: placedKind(4),
  level: number(5),
});
export type StackingBlock = RecordOf<typeof StackingBlock>;

export const StackingSnapshot = new PbRecord({
  elapsedNs: number(2),
  turnId: number(3),
  activeMemberId: id(4),
  turnDeadlineNs: number(5),
  totalDeadlineNs: number(6),
  top: part(7, StackRect),
  moving: optional(8, StackMoving),
  layers: number(9),
  score: number(10),
  combo: number(11),
  maxCombo: number(12),
  comboScore: number(13),
  /** 0 not given, 1 playing, from 2 on ended. */
  phase: number(14),
  blocks: list(15, StackingBlock),
  sfxVolume: double(19),
});

export const StackingDrop = new PbRecord({ turnId: id(1) });
