import { afterEach, describe, expect, test, vi } from 'vitest';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { asRecord, type Fields, recordsOf } from '#framework/core/helpers/record';
import { LayoutMode } from '#framework/room/layout/LayoutMode';
import { BaseUI } from '#framework/ui/BaseUI';
import { dataCenter } from '#games/restaurant/models';
import { applyRestaurantAudioVolume } from '#games/restaurant/sound/applyRestaurantAudioVolume';
import { RestaurantSfx } from '#games/restaurant/sound/RestaurantSfx';
import {
  AYOU,
  cookingSeat,
  DOUDOU,
  ME,
  member,
  ROOM_ID,
  roomWith,
} from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, type RoomOptions, startRoom } from '#games/restaurant/testing/roomFixture';
import { COOK_ORDER_FINISHED } from './cooking/CookEventModel';
import { RestaurantSessionService } from './RestaurantSessionService';
import { resolveOrderSessionIds } from './resolveOrderSessionIds';
import { RESTAURANT_SESSION_REFRESHED } from './sessionEvents';

let room: RoomFixture;
const refreshed = vi.fn();
async function start(options?: RoomOptions) {
  room = await startRoom({}, options);
  refreshed.mockClear();
  GFM.EventMgr.on(RESTAURANT_SESSION_REFRESHED, refreshed);
}
afterEach(() => room.game.dispose());

async function command(...names: string[]) {
  for (const name of names) room.hostSays('GC_Event', { event: `qz_restaurant_${name}` });
  await room.game.settle();
}
const session = () => RestaurantSessionService.instance;
const members = () => recordsOf(dataCenter().restaurant.roomSnapshot, 'member_list');
const names = () => members().map(({ nickname }) => nickname);
const seated = () =>
  dataCenter().mic.seats.flatMap((seat) => (seat.uid ? `${seat.micNum} ${seat.name}` : []));

describe('joining and leaving', () => {
  test('leaving empties every model, and entering another room fills them from a fresh fetch', async () => {
    await start({ room: roomWith({ 2: ME }) });
    room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88, { bug: { event_id: 5 } }) });
    const { cookEvent, cookSeatRoom, layout } = dataCenter();
    layout.setLayoutMode(LayoutMode.Full);
    const state = () => [seated(), cookSeatRoom.seats.length, cookEvent.tips.length, layout.layoutMode];
    expect(state()).toEqual([['2 小满'], 1, 1, 'full']);

    await command('leave_room');
    expect([...state(), resolveOrderSessionIds()]).toEqual([
      [],
      0,
      0,
      'half',
      { familyId: '', memberId: '7' },
    ]);

    await command('reenter_room');
    await room.answerJoin(roomWith({ 1: AYOU }, { id: 1190 }));
    expect([seated(), resolveOrderSessionIds().familyId]).toEqual([['1 阿柚'], '1190']);
    expect(room.told('qz_restaurant_join_room')).toEqual([{ fetchServer: true }]);
    const value = { ok: '1', code: '0', reason: 'startAfterLaunch', from_server: '0', degraded: '0' };
    expect(room.told('qz_restaurant_sls')).toEqual([{ key: 'join_room', value }]);
    expect([refreshed.mock.calls.length, room.told('PL_GameStage').length]).toEqual([1, 1]);
  });

  test('a join that is answered after leaving shows nothing', async () => {
    await start({ room: null });
    await command('reenter_room');
    await command('leave_room');
    await room.answerJoin(roomWith({ 2: ME }));
    expect([dataCenter().restaurant.roomSnapshot, seated(), refreshed.mock.calls]).toEqual([null, [], []]);
  });

  test('of two re-enters only the second counts, also when the first is answered last', async () => {
    await start();
    await command('reenter_room');
    const { requestId } = room.toHost.at(-1)!;
    await command('reenter_room');
    await room.answerJoin(roomWith({}, { id: 2 }));
    room.hostSays('qz_restaurant_join_room_back', { requestId, code: 0, data: { room: { id: 1 } } });
    await room.game.settle();
    expect([dataCenter().restaurant.roomId, refreshed.mock.calls.length]).toEqual([2, 1]);
  });

  test('a join without a room is reported and keeps the old one', async () => {
    await start();
    await command('reenter_room');
    await room.answerJoin({ title_theme: 'no id' });
    expect(room.told('qz_restaurant_sls')).toEqual([
      { key: 'join_room', value: { ok: '0', code: '0', reason: 'refresh' } },
    ]);
    expect([dataCenter().restaurant.roomId, refreshed.mock.calls.length]).toEqual([ROOM_ID, 1]);
  });

  test('a first join that is never answered is told, and made again until the room is there', async () => {
    await start({ room: null });
    void session().startAfterLaunch();
    const { requestId } = room.toHost.at(-1)!;
    await room.game.play(8.1);
    expect(room.toasts).toEqual(['网络异常，正在重新进入房间']);
    const late = { requestId, code: 0, data: { room: { id: 1 } } };
    room.hostSays('qz_restaurant_join_room_back', late);
    await room.game.play(3);
    expect([dataCenter().restaurant.roomId, room.told('qz_restaurant_join_room')]).toEqual([
      -1,
      [{ fetchServer: false }, { fetchServer: true }],
    ]);
    room.hostSays('qz_restaurant_join_room_back', { code: 2 });
    await room.game.play(3 + 29);
    await room.answerJoin(roomWith({ 2: ME }));
    await room.game.play(40);
    expect([seated(), refreshed.mock.calls.length]).toEqual([['2 小满'], 1]);
    expect([room.toasts.length, room.told('qz_restaurant_join_room').length]).toEqual([1, 3]);
  });

  test('the waiting sign goes when the host enters a room, though an earlier join is still unanswered', async () => {
    await start({ room: null });
    const sign = () => room.game.root.find('WaitingSign') !== null;
    void session().startAfterLaunch();
    await room.game.play(12);
    expect(sign()).toBe(true);
    await command('reenter_room');
    await room.answerJoin(roomWith());
    await room.game.play(0.1);
    expect([dataCenter().restaurant.roomId, sign()]).toEqual([ROOM_ID, false]);
  });

  test('leaving, and a host that knows of no room, end the attempts to join', async () => {
    await start({ room: null });
    void session().startAfterLaunch();
    await room.game.play(9);
    await command('leave_room');
    await room.game.play(12);
    expect(room.told('qz_restaurant_join_room').length).toBe(1);
    await command('reenter_room');
    room.hostSays('qz_restaurant_join_room_back', { code: 1 });
    await room.game.play(12);
    expect(room.told('qz_restaurant_join_room').length).toBe(2);
  });

  test('a start after a re-enter finds the room there and asks nothing', async () => {
    await start({ room: null });
    await command('reenter_room');
    expect(await session().startAfterLaunch()).toMatchObject({ code: 2, msg: 'already started' });
    await room.answerJoin(roomWith());
    expect(await session().startAfterLaunch()).toMatchObject({ code: 0 });
    expect([dataCenter().restaurant.roomId, room.told('qz_restaurant_join_room').length]).toEqual([
      ROOM_ID,
      1,
    ]);
  });

  test('a screen that fails to close stops neither the others nor the re-enter', async () => {
    class Fine extends BaseUI {}
    class Broken extends BaseUI {
      override onClose() {
        throw new Error('stuck');
      }
    }
    await start();
    vi.spyOn(console, 'error').mockReturnValue();
    for (const screen of [Fine, Broken]) await room.open(screen);
    await command('reenter_room');
    await room.answerJoin(roomWith({}, { id: 1190 }));
    expect([App.instance.uiManager.getStackDepth(), dataCenter().restaurant.roomId]).toEqual([0, 1190]);
  });

  test('the speaker "0" is the viewer', async () => {
    await start({ room: roomWith({ 1: AYOU, 2: ME }) });
    room.hostSays('GC_ShowRTCEffect', { userId: '0' });
    expect(dataCenter().mic.seats.filter((seat) => seat.speaking)).toMatchObject([{ micNum: 2 }]);
  });
});

test("sound waits for the host, follows the server's volume, and a loop outlasts a stop but not a leave", async () => {
  await start();
  const heard = async () => {
    await room.game.settle();
    const commands = room.toHost.splice(0).filter(({ type }) => type.endsWith('Effect'));
    return commands.map(({ data }) => {
      const { url, volume = 'stops' } = asRecord(data);
      return `${String(url).match(/bgm_haibin|cook_[a-z]+/)} ${volume}`;
    });
  };
  RestaurantSfx.instance.playCookLoop('fry');
  expect(await heard()).toEqual([]);
  await command('start_bgm', 'start_sfx');
  expect(await heard()).toEqual(['bgm_haibin 58', 'cook_fry 28']);
  applyRestaurantAudioVolume({ bgm_volume: 0, sfxVolume: '2' });
  expect(await heard()).toEqual(['cook_fry 56']);
  await command('stop_sfx', 'start_sfx');
  expect(await heard()).toEqual(['cook_fry stops', 'cook_fry 56']);
  await command('leave_room', 'start_sfx');
  expect(await heard()).toEqual(['bgm_haibin stops', 'cook_fry stops']);
});

describe("the room's pushes", () => {
  const NEW = member(10, '木子');

  test.each<[string, Fields, boolean]>([
    ['MIC_CHANGE', { belong_room_id: '0', room: { id: '0' } }, true],
    ['MIC_CHANGE', { belong_room_id: 8 }, false],
    ['MIC_CHANGE', { belong_room_id: ROOM_ID, room: { room_id: 8 } }, false],
    ['ENTER_ROOM', { room: { id: String(ROOM_ID) } }, true],
    ['ENTER_ROOM', { room: { id: 8 } }, false],
    ['ROOM_INFO_CHANGE', { belong_room_id: ROOM_ID, room: { id: 8, lock_state: 1 } }, true],
    ['ROOM_INFO_CHANGE', { belong_room_id: 8, room: { lock_state: 1 } }, false],
    ['ROOM_INFO_CHANGE', { room: { title_theme: ' ', mic_areas: [] } }, false],
    ['ENTER_ROOM', { member: { ...AYOU, nickname: 'other' } }, false],
    ['QUIT_ROOM', {}, false],
    ['QUIT_ROOM', { member: { zb_uid: ME.uid } }, false],
    ['FORCE_QUIT_ROOM', { member: { zb_uid: AYOU.uid } }, true],
    ['CHAT_MESSAGES', {}, false],
  ])('%s with %j changes the room: %s', async (type, fields, changes) => {
    await start();
    const before = dataCenter().restaurant.roomSnapshot;
    room.roomPush(type, { member: NEW, ...fields });
    expect(dataCenter().restaurant.roomSnapshot !== before).toBe(changes);
  });

  test('a muted member keeps their place and role; one who leaves the mic goes to the end', async () => {
    await start({ room: roomWith({ 2: ME, 3: AYOU }) });
    room.roomPush('MIC_CHANGE', {
      room: { mic_areas: [] },
      member: { zb_uid: ME.uid, mic_state: 2, family_role: 0 },
    });
    expect(members()[0]).toMatchObject({ nickname: '小满', mic_state: 2, family_role: 4 });
    expect(dataCenter().mic.seats[1]).toMatchObject({ name: '小满', micState: 2 });
    room.roomPush('MIC_CHANGE', { room: roomWith({ 3: AYOU }), member: { id: ME.id, mic_state: 3 } });
    expect([names(), seated()]).toEqual([['阿柚', '豆豆', '小满'], ['3 阿柚']]);
    room.roomPush('QUIT_ROOM', { room: roomWith(), member: AYOU });
    expect([names(), seated()]).toEqual([['豆豆', '小满'], []]);
  });

  test('the mic decides who is on it, whatever the join has told', async () => {
    await start({ room: roomWith({}, { member_list: [ME, { ...AYOU, isInMic: false }] }) });
    const onMic = () => members().map(({ isInMic }) => isInMic);
    room.roomPush('MIC_CHANGE', { member: { id: AYOU.id, nickname: '小柚' } });
    expect([names(), onMic()]).toEqual([
      ['小满', '小柚'],
      [undefined, false],
    ]);
    room.roomPush('MIC_CHANGE', { room: roomWith({ 3: AYOU }), member: { id: AYOU.id, mic_state: 1 } });
    expect(onMic()).toEqual([undefined, undefined]);
  });

  test('who enters gets the relation that the join told, unless the push knows its own', async () => {
    const relations = {
      ' 10 ': { intimacy_relation: '3', is_friend: 0, is_playmate: 1 },
      9: { is_friend: 'yes' },
    };
    await start({
      room: roomWith({}, { member_list: [{ id: DOUDOU.id, is_calling: true }] }),
      snapshot: { relations },
    });
    room.roomPush('ENTER_ROOM', { member: { ...NEW, intimacy_relation: 0, is_playmate: false } });
    room.roomPush('ENTER_ROOM', { member: DOUDOU });
    expect(members()).toEqual([
      DOUDOU,
      { ...NEW, intimacy_relation: 3, is_friend: false, is_playmate: false },
    ]);
  });

  test("a change of the room's info keeps what it doesn't name", async () => {
    await start();
    room.roomPush('ROOM_INFO_CHANGE', {
      room: { title_theme: '新店', pretty_id: '', ext: { family_grade: { grade: 4 } } },
    });
    const ext = { family_grade: { grade: 4 }, leader: { id: ME.id } };
    expect(dataCenter().restaurant.roomSnapshot).toMatchObject({
      title_theme: '新店',
      pretty_id: '1187',
      ext,
    });
  });

  const qz_restaurant = { event: ' cook_amount ', payload: { tips: 'ok' } };
  test.each<[unknown, string[]]>([
    [JSON.stringify(JSON.stringify({ msg_type: 'QZ_RESTAURANT', qz_restaurant })), ['ok']],
    [{ data: JSON.stringify({ msgType: 'QZ_RESTAURANT', qz_restaurant }) }, ['ok']],
    [{ msgType: 'QZ_RESTAURANT', data: { qz_restaurant } }, ['ok']],
    [{ msgType: 'QZ_RESTAURANT', qz_restaurant: { event: 'constructor' } }, []],
    ['{broken', []],
  ])('the wrapping %j', async (message, toasts) => {
    await start();
    room.hostSays('WebSocketMessageTrans', message);
    expect(room.toasts).toEqual(toasts);
  });

  test('a body without a payload is the payload', async () => {
    await start();
    const finished = vi.fn();
    dataCenter().cookEvent.on(COOK_ORDER_FINISHED, finished);
    room.roomPush('QZ_RESTAURANT', { qz_restaurant: { event: 'order_finished', order_id: 5 } });
    expect(finished).toHaveBeenCalledWith({ event: 'order_finished', order_id: 5 });
  });
});
