import { beforeEach, describe, expect, test } from 'vitest';
import { Label } from '#engine/view/Label';
import { Sprite } from '#engine/view/Sprite';
import { hostSays as tell } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { ok, slowly } from '#framework/core/gameFixture';
import type { Fields } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { fakeMovie } from '#framework/ui/svga/svgaFixture';
import { dataCenter } from '#games/mining/models';
import { micNameBadgeOf } from '#games/mining/room/mic/decor/namePieces';
import { CDN, enterRoom, holdSheets, mountRoomEachTest, ROOM_ID, seat } from './shellFixture';

const room = mountRoomEachTest();
const { node, read, tap, sent, isShown, pictureOn, hostSays } = room;
const room_id = ROOM_ID;
const actions: string[] = [];

beforeEach(() => {
  actions.length = 0;
  room.shell.onSeatAction = (micNum, action) => actions.push(`${action} ${micNum}`);
});

test('seats show who sits there, and a tap within 250 ms of the last is dropped', async () => {
  seat({ 2: { encId: 'ann' }, 4: 'bob' });
  expect(['Seat2', 'Seat3', 'SideList'].map(read)).toEqual([
    ['2号麦', '矿', '矿工', '未准备'],
    ['3号麦', '矿工', '入场券待查询'],
    ['b', 'bob', '5号麦', '6号麦'],
  ]);
  for (const [name, pause] of [
    ['Seat2', 0.15],
    ['Seat2', 0.1],
    ['Seat2', 0],
    ['Seat3', 0],
    ['SideSeat2', 0],
  ] as const)
    await tap(name, pause);
  expect(actions).toEqual(['profile 2', 'profile 2', 'upMic 3', 'upMic 5']);
});

test.each([
  ['an onlooker', { 4: 'me' }, 'boss', ['入场券 3 张']],
  ['a player', { 2: 'me' }, 'boss', []],
  ['the host', { 1: 'me' }, 'boss', []],
  ['the leader', {}, 'me', []],
])('the tickets on an empty seat, for %s', (_, seats, leader, texts) => {
  enterRoom({ owner: { id: leader } });
  seat(seats);
  dataCenter().mining.setSelfTicketCount(3);
  expect(read('Seat3').filter((text) => text.includes('入场券'))).toEqual(texts);
});

test("the ready badge follows the seat's mark, else the own wish, and goes for the match", () => {
  const { mining } = dataCenter();
  const badges = () => read('MicStage').filter((text) => text.endsWith('准备'));
  seat({ 2: 'me', 3: 'ann' });
  mining.setSelfReady(true);
  expect(badges()).toEqual(['已准备', '未准备']);
  mining.setMicReady(3, true);
  expect(badges()).toEqual(['已准备', '已准备']);
  room.shell.micStage?.setPlaying(true);
  expect(badges()).toEqual([]);
});

describe('guests', () => {
  test('the leader summons one for the empty seat, through invitation and cooldown', async () => {
    enterRoom({ owner: { id: 'me' } });
    seat({ 2: 'ann' });
    await hostSays('GC_GameSummonInfo', { room_id, task_score_bonus: 2 });
    expect(read('GuestAction')).toEqual(['Velkaro召集', '+2分']);
    await tap('GuestAction');
    await hostSays('GC_GameSummonInfo', {
      room_id,
      state: 'matching',
      summon_id: 5,
      join_expires_at: 110,
      server_time: 100,
    });
    GFM.EventMgr.emit('MINING_GAME_SUMMON_STATE', {
      room_id,
      summon_id: 6,
      cooldown_end_at: 400,
      server_time: 100,
    });
    expect(read('GuestAction')).toEqual(['邀请中 (10s)']);
    await tap('GuestAction', 11);
    expect([read('GuestAction'), sent('PL_GameSummonTimeout').length]).toEqual([['Velkaro召集'], 1]);

    GFM.EventMgr.emit('MINING_GAME_SUMMON_STATE', {
      room_id,
      summon_id: 6,
      cooldown_end_at: 400,
      server_time: 100,
    });
    expect(read('GuestAction')).toEqual(['冷却中 (300S)']);
    await room.game.play(302);
    const counts = ['Info', 'Expose', 'Timeout'].map((end) => sent(`PL_GameSummon${end}`).length);
    expect([actions, counts]).toEqual([['summon 3'], [2, 1, 1]]);
    seat({ 2: 'ann', 3: { state: 'locked' } });
    expect(isShown('GuestAction')).toBe(false);
    seat({ 3: 'ann' });
    expect(sent('PL_GameSummonExpose')).toHaveLength(2);
  });

  test('anybody whom the host allows looks for one while both seats are empty; another room starts afresh', async () => {
    const offers = () => ['Seat2', 'Seat3'].map((name) => read(name).slice(3));
    seat({});
    await hostSays('GC_MiningFindGuestState', { room_id: 99, allowed: true });
    expect(offers()).toEqual([[], []]);
    await hostSays('GC_MiningFindGuestState', { room_id, allowed: true, score: 2, male_seconds: 75 });
    expect(offers()).toEqual([['01:15'], ['寻找女嘉宾', '+2分']]);
    for (const name of ['Seat2', 'Seat3']) await tap(`MicStage/${name}/FindAction`, 6);
    expect([actions, sent('PL_MiningFindGuestState').length, sent('PL_GameSummonInfo')]).toEqual([
      ['findGuest 3'],
      3,
      [],
    ]);
    enterRoom({ id: 99 });
    expect(offers()).toEqual([[], []]);
  });

  test("the developers' previews take the seats' place and swallow their taps", async () => {
    seat({ 2: 'ann' });
    room.shell.micStage?.setGuestMock('cooldown');
    expect([read('Seat2')[1], read('GuestAction')]).toEqual(['矿工', ['冷却中 (300S)']]);
    room.shell.micStage?.setNamingMock(true);
    await tap('Seat2');
    expect([read('Seat3'), actions]).toEqual([expect.arrayContaining(['最佳密友']), []]);
  });
});

describe('relations', () => {
  const strangers = ok({ relation_ship: { normal_ship: 0 } });

  test('are asked for once for each other member, and a late answer never lands on their successor', async () => {
    room.answers.relation_all = [
      slowly(strangers),
      ok({ relation_ship: { normal_ship: 0, state: 100 } }),
      strangers,
    ];
    seat({ 2: 'me', 3: 'ann' });
    await room.game.play(0.1);
    seat({ 2: 'me', 3: 'bob' });
    dataCenter().mining.setDepth(1);
    await room.game.play(0.5);
    expect([read('RelationButton'), room.asked.length]).toEqual([['已申请'], 2]);
    await tap('RelationButton');
    dataCenter().mic.refreshRelations();
    await room.game.play(0.1);
    await tap('RelationButton');
    expect(actions).toEqual(['relation 3']);
  });

  test('a bound pair gets its decor in place of cards and buttons, for as long as both sit in sight', async () => {
    const { mic } = dataCenter();
    room.answers.relation_all = strangers;
    seat({ 2: 'ann', 3: 'bob' });
    mic.setRelation({ type: 'cp', level: 5 });
    await room.game.play(0.1);
    expect([pictureOn('IntimacyDecor'), pictureOn('RelationLine'), isShown('RelationButton')]).toEqual([
      expect.stringMatching(/cp_sofa_luxury_high$/),
      expect.stringMatching(/intimacy_cp$/),
      false,
    ]);
    expect(node('ann')?.child('Text')?.getComponent(Label)?.color).toBe('#333333');
    mic.setRelation({ type: 'friend', level: 3, kind: 2, keepsakeImage: `${CDN}/ring.png` });
    room.shell.micStage?.setPlaying(true);
    await room.game.play(0.1);
    expect(pictureOn('IntimacyDecor')).toMatch(/cf_frame_mid_low$/);
    expect([read('RelationLine'), node('RelationLine')?.width]).toEqual([['闺蜜'], 96]);
    room.shell.micStage?.setBigSeatsVisible(false);
    expect(['IntimacyDecor', 'RelationLine'].filter(isShown)).toEqual([]);
  });
});

test('a bound pair keeps its cards until the decor can be drawn', async () => {
  const release = holdSheets();
  const looks = () => [
    isShown('IntimacyDecor'),
    ...['Seat2', 'Seat3'].map((name) => componentIn(node(name)!, 'Card', Sprite).enabled),
  ];
  seat({ 2: 'ann', 3: 'bob' });
  dataCenter().mic.setRelation({ type: 'cp', level: 5 });
  await room.game.play(3);
  expect(looks()).toEqual([false, true, true]);
  release();
  await room.game.play(0.1);
  expect(looks()).toEqual([true, false, false]);
});

describe('a name', () => {
  const pieces = () =>
    node('NameContent')?.children.flatMap((piece) => piece.getComponent(Label) ?? []) ?? [];

  test('is split among its valid colours, and loses a naming that has run out', async () => {
    const naming = { namingName: '宝贝', namingType: 'cp', namingExpireAt: Date.now() / 1000 + 1 };
    seat({ 2: { nickname: '<b>👨‍👩‍👧', nameColors: ['#ff0000', 'blue', '#00FF00'], ...naming } });
    expect(pieces().map(({ text, color }) => text + color)).toEqual([
      '宝贝#ff4273',
      '<b#ff0000',
      '>👨‍👩‍👧#00FF00',
    ]);
    await room.game.play(2);
    room.shell.micStage?.sync();
    expect(pieces()).toHaveLength(2);
  });

  test('that is too wide runs after a pause, undisturbed by updates; a short one stands', async () => {
    seat({ 4: '很长很长很长很长很长的名字', 5: '短' });
    const contents = [1, 2].map((place) => node(`SideSeat${place}`)!.find('NameContent')!);
    const starts = contents.map(({ x }) => x);
    await room.game.play(1.1);
    room.shell.micStage?.sync();
    await room.game.play(1.1);
    expect(contents.map(({ x }, i) => Math.round(starts[i]! - x))).toEqual([60, 0]);
  });

  test.each([
    [{ sex: 1, canAcceptStudent: 2, isMengNew: 1 }, true, 24, 'ic_mentor_can_accept_student'],
    [{ sex: 1, canAcceptStudent: 2, isMengNew: 1 }, true, 22, 'public_live_ic_new_flag'],
    [{ sex: 0, isFishingMengNew: 1 }, true, 20, 'ic_fishing_meng_new'],
    [{ sex: 0, isFishingMengNew: 1 }, false, 20, ''],
  ] as const)(
    'of %j, seen by an owner (%s) in mode %d, has the badge "%s"',
    (member, isOwner, mode, badge) => {
      expect(micNameBadgeOf({ micNum: 2, state: 'occupied', ...member }, isOwner, mode)).toBe(badge);
    },
  );
});

describe('movies', () => {
  const FRAME = 'MicStage/Seat2/AvatarFrame';
  const wearing = (svgaName: string) => ({ 2: { svgaName, frameUrl: `${CDN}/still.png` } });
  const playing = () => room.players.filter(({ isPlaying }) => isPlaying);

  /** The host answers the latest question of the gate or the file service. */
  async function answer(data: Fields): Promise<void> {
    const { type, requestId } = room.toHost.filter((message) => message.type.includes('svga')).at(-1)!;
    tell(`${type}_back`, { requestId, ...data });
    await room.game.play(0.05);
  }

  test('a frame that the device lacks stands still until the host has fetched it', async () => {
    seat(wearing('gold'));
    for (const data of [{ enabled: true }, { code: 2 }]) await answer(data);
    expect(pictureOn(FRAME)).toMatch(/still\.png.*h_200,w_200/);
    for (const data of [{ code: 0 }, { enabled: true }, { code: 0, base64: fakeMovie('gold') }])
      await answer(data);
    expect([pictureOn(FRAME), playing()]).toMatchObject(['svga', [{ movie: 'gold' }]]);
    seat(wearing('gold'));
    expect(playing()).toHaveLength(1);
    seat({});
    expect([pictureOn(FRAME), playing()]).toEqual([null, []]);
  });

  test.each([
    ['the device may not play it', [{ enabled: false }], 0],
    ['its file is broken', [{ enabled: true }, { code: 0, base64: 'AAAA' }], 1],
    [
      'the download brings nothing',
      [{ enabled: true }, { code: 2 }, { code: 0 }, { enabled: true }, { code: 2 }],
      3,
    ],
  ])('a frame stands still for good when %s', async (_, answers, requests) => {
    seat(wearing('gold'));
    for (const data of answers) await answer(data);
    seat(wearing('gold'));
    await room.game.play(1);
    expect([pictureOn(FRAME), sent('qz_read_svga_res').length]).toEqual([
      expect.stringMatching(/still/),
      requests,
    ]);
  });

  test('the file of a member who has left is not played; a hidden seat rests and starts again', async () => {
    seat(wearing('gold'));
    await answer({ enabled: true });
    seat({ 2: 'ann' });
    await answer({ code: 0, base64: fakeMovie('gold') });
    expect(room.players).toEqual([]);
    seat(wearing('blue'));
    for (const isVisible of [false, true]) {
      for (const data of [{ enabled: true }, { code: 0, base64: fakeMovie('blue') }]) await answer(data);
      room.shell.micStage?.setBigSeatsVisible(isVisible);
      expect(playing()).toEqual([]);
    }
    for (const data of [{ enabled: true }, { code: 0, base64: fakeMovie('blue') }]) await answer(data);
    expect(playing()).toHaveLength(1);
  });

  test('all who speak share one wave and one microphone, which stop with the last voice', async () => {
    const { mic } = dataCenter();
    const waves = ['HostChip', 'MicStage/Seat2', 'MicStage/Seat3'].map((name) => `${name}/SpeakingWave`);
    seat({ 1: 'boss', 2: 'ann', 3: 'bob' });
    for (let round = 0; round < 2; round++) {
      for (const id of ['boss', 'ann']) mic.setSpeaking(id, true);
      await answer({ enabled: true });
      expect(playing()).toHaveLength(2);
      expect(waves.filter(isShown).map(pictureOn)).toEqual(['svga', 'svga']);
      await room.game.play(1.2);
      expect([waves.filter(isShown), playing(), room.players.length]).toEqual([[], [], 2]);
    }
  });
});
