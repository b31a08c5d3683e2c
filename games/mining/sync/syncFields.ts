import { ApiUtil } from '#framework/bridge/ApiUtil';
import { base64ToBytes } from '#framework/core/helpers/base64';
import { type Fields, firstOf, isRecord, numberOf, textOf } from '#framework/core/helpers/record';
import type { WireInt } from '#games/mining/core/MiningRealtimeCodec';
import { type GameNames, gameNamesOf } from './SyncIdentity';

/** Readers for what comes in two forms: decoded from a frame, or as JSON inside a room state. */

/** A snapshot whose payload is still bytes. */
export interface PackedSnapshot extends GameNames {
  streamId: string;
  snapshotSeq: WireInt | undefined;
  lastEventSeq: WireInt | undefined;
  elapsedNs: WireInt | undefined;
  phase: string;
  payload: Uint8Array | undefined;
}

/** The number that the server expects of this player's next input (0 if unsaid), and the state that goes with it. */
export interface InputBaseline {
  expectedNextSeq: number;
  snapshot: PackedSnapshot | undefined;
}

export function readSnapshot(record: unknown): PackedSnapshot | undefined {
  if (!isRecord(record)) return undefined;
  const { payload } = record;
  const bytes = payload instanceof Uint8Array ? payload : undefined;
  return {
    ...gameNamesOf(record),
    streamId: textOf(record, 'stream_id', 'streamId'),
    snapshotSeq: wireIntOf(record, 'snapshot_seq', 'snapshotSeq'),
    lastEventSeq: wireIntOf(record, 'last_event_seq', 'lastEventSeq'),
    elapsedNs: wireIntOf(record, 'elapsed_ns', 'elapsedNs'),
    phase: textOf(record, 'phase'),
    payload: typeof payload === 'string' ? base64ToBytes(payload) : bytes,
  };
}

export function readPersonalSync(record: unknown): InputBaseline | undefined {
  if (!isRecord(record)) return undefined;
  return {
    expectedNextSeq: numberOf(record, ['expected_next_seq', 'expectedNextSeq']),
    snapshot: readSnapshot(record.snapshot),
  };
}

export function personalSyncIn(roomState: unknown): InputBaseline | undefined {
  return readPersonalSync(firstOf(roomState, 'realtime_sync', 'realtimeSync'));
}

/** The room state in a successful answer, whether bare or wrapped. */
export function roomStateIn(answer: unknown): Fields | undefined {
  if (!ApiUtil.isSuccess(answer)) return undefined;
  const data = firstOf(answer, 'data') ?? answer;
  const state = firstOf(data, 'qz_mining', 'room_state') ?? data;
  return isRecord(state) ? state : undefined;
}

/** Text stays text, as it may be too long for a number. */
function wireIntOf(record: Fields, ...names: string[]): WireInt | undefined {
  const value = firstOf(record, ...names);
  return typeof value === 'number' || typeof value === 'string' ? value : undefined;
}
