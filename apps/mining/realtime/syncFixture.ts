import { vi } from 'vitest';
import { encodeCommandPackage } from '#apps/host/server/mining/RealtimeServerCodec';
import { bytesToBase64 } from '#framework/core/helpers/base64';
import {
  InputResult,
  type RealtimeFrame,
  RealtimeInput,
  type RealtimeSnapshot,
} from '#games/mining/core/RealtimeMessages';
import type { SyncLink } from '#games/mining/sync/SyncLink';

/** For the tests of both syncs: a link whose queries wait for the test, and what the server would send. */

export const ROUTE = { instanceId: 'game', streamId: 'player:7' };

export function fakeLink() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date', 'performance'] });
  for (const level of ['log', 'info', 'warn'] as const) vi.spyOn(console, level).mockReturnValue();
  const inputs: RealtimeInput[] = [];
  const queries: ((answer: unknown) => void)[] = [];
  const link: SyncLink = {
    roomId: () => 12,
    selfMemberId: () => '7',
    sendInput: (_route, _logic, bytes) => inputs.push(RealtimeInput.read(bytes)) > 0,
    fetchRoomState: () => new Promise((resolve) => queries.push(resolve)),
    invalidateRoomState() {},
    setVolumeScale() {},
  };
  /** Answers a query, by default the last one. */
  const answer = async (state: object | undefined, query = queries.at(-1)) => {
    query?.(state ? { code: 0, data: { qz_mining: state } } : { code: -1 });
    await vi.advanceTimersByTimeAsync(0);
  };
  return { link, inputs, queries, answer };
}

export const roomState = (gameKind: number, fields: object = {}) => ({
  room_id: 12,
  session_id: 'match',
  current_instance_id: ROUTE.instanceId,
  epoch: 2,
  route_game_id: 77,
  game_kind: gameKind,
  players: [
    { seat_no: 3, member_id: 8 },
    { seat_no: 2, member_id: 7 },
  ],
  ...fields,
});

/** A snapshot as a room state carries it. */
export const syncWith = (snapshot: RealtimeSnapshot, expectedNextSeq = 0) => ({
  realtime_sync: {
    expected_next_seq: expectedNextSeq,
    snapshot: {
      instance_id: snapshot.instanceId,
      game_kind: snapshot.gameKind,
      snapshot_seq: String(snapshot.snapshotSeq),
      last_event_seq: snapshot.lastEventSeq,
      payload: bytesToBase64(snapshot.payload),
    },
  },
});

export const frameText = (parts: Partial<RealtimeFrame>) =>
  bytesToBase64(encodeCommandPackage({ sessionId: 'match', ...parts }));

export const inputResult = (fields: Partial<InputResult>) => ({
  inputResult: { ...InputResult.read(undefined), ...fields },
});
