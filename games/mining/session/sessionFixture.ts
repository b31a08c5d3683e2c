import { onTestFinished, vi } from 'vitest';
import { hostSays } from '#framework/bridge/hostFixture';
import { type GameFixture, startFixture } from '#framework/core/gameFixture';
import { asRecord, type Fields } from '#framework/core/helpers/record';
import { dataCenter, models } from '#games/mining/models';

/** For tests: the room's core without screens, under a host that only listens. The member is 7, or "u7". */

export const ROOM = 12;

export const area = (mic_num: number, member_id: number, more: Fields = {}) => ({
  mic_num,
  member_id,
  uid: `u${member_id}`,
  ...more,
});

export const snapshotOf = (room: Fields = {}, more: Fields = {}) => ({
  room: { id: ROOM, ...room },
  self_uid: 'u7',
  self_member_id: '7',
  ...more,
});

export const push = (msgType: string, fields: Fields = {}) =>
  hostSays('WebSocketMessageTrans', { msgType, ...fields });

export const control = (event: string, info?: Fields) => hostSays('GC_Event', { event, info });

export function startRoom(answers: GameFixture['answers'] = {}) {
  const fixture = startFixture(answers, { designSize: [720, 1600], models });
  onTestFinished(() => {
    fixture.game.dispose();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });
  fixture.game.assets.clip = (path) => ({ name: path, url: path, seconds: 2 });
  const { mining, mic, layout } = dataCenter();
  return {
    ...fixture,
    mining,
    mic,
    layout,
    /** The data of all messages of a type that the host has got. */
    sent: (type: string) =>
      fixture.toHost.filter((sent) => sent.type === type).map(({ data }) => asRecord(data)),
    timesAsked: (path: string) => fixture.asked.filter((request) => request.path === path).length,
    /** Answers a join as the host, by default the last one. */
    async answerJoin(data: unknown = snapshotOf(), { code = 0, which = -1 } = {}) {
      await fixture.game.settle();
      const requestId = fixture.toHost.filter(({ type }) => type === 'qz_join_room').at(which)?.requestId;
      hostSays('qz_join_room_back', { requestId, code, data });
      await fixture.game.play(0.05);
    },
  };
}

export type RoomFixture = ReturnType<typeof startRoom>;
