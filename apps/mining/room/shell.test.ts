/*
 * Drives the mining room's shell with no match or session behind it. Tests change the shared
 * models, call the shell or speak as the host, let game time pass with `play` or `frame`, then
 * look at the nodes in sight and at the messages the host has got. The fixture mounts a fresh room
 * before each test and disposes of it afterwards. Time moves only when a test moves it, so a check
 * made too early sees the layout from before the change.
 */
import { describe, expect, test, vi } from 'vitest';
import { profile } from '#apps/mining/profile';
import type { Node } from '#engine/scene/Node';
import { EditBox } from '#engine/view/EditBox';
import { Label } from '#engine/view/Label';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import { componentIn } from '#framework/ui/componentIn';
import { readyHint } from '#games/mining/flow/prepare/prepareHints';
import { dataCenter } from '#games/mining/models';
import { createMiningLocalComposer } from '#games/mining/room/shell/input/createMiningLocalComposer';
import { CDN, enterRoom, holdSheets, mountRoom, mountRoomEachTest, ROOM_ID, seat } from './shellFixture';

/**
 * The fields of `room` are filled in before each test, so only the helper functions may be taken
 * out of it here. `room.game`, `room.shell` and `room.toHost` don't exist yet at this point and
 * have to be read inside a test.
 */
const room = mountRoomEachTest();
const { node, read, tap, sent, isShown, pictureOn, hostSays } = room;
const roomId = String(ROOM_ID);
/**
 * The fixture enters each room as "me", so naming "me" as the owner makes the own member the
 * leader.
 */
const lead = () => enterRoom({ owner: { id: 'me' } });
/** What lies over one of those before it. */
const clashesAmong = (...nodes: Node[]) => {
  // Each pair is compared once, as every thing meets only those after it. An empty result means
  // that nothing overlaps.
  const things = nodes.map((thing) => thing.worldBounds());
  return things.flatMap((one, i) =>
    things.slice(i + 1).filter((other) => {
      const [dx, dy] = [other.x - one.x, other.y - one.y];
      // Strict comparisons let things touch: with `one` 10 wide at x 0 and `other` at x 10, dx is
      // 10, which is not below 10, so they don't clash. The negated halves cover an `other` that
      // begins further left or lower.
      return dx < one.width && -dx < other.width && dy < one.height && -dy < other.height;
    }),
  );
};
/**
 * Read from the toggle's picture, whose name ends in "right" while the chat is closed. A toggle
 * without a picture counts as open too.
 */
const isChatOpen = () => !pictureOn('PublicScreenToggle')?.endsWith('right');

test('a room whose prefab is missing is not built and says so; what is asked of it does no harm', async () => {
  // The room that was mounted before the test has to go first, since a second one is mounted here
  // with a prefab left out. The rest pattern copies the others, so the shared profile stays whole.
  room.game.dispose();
  const { 'prefab/mining/room/input/InputBar': _, ...prefabs } = profile.prefabs ?? {};
  const { game, shell, isBuilt } = await mountRoom(prefabs);
  // `node` searches `room.game`, and the clean-up disposes of it, so both must be pointed at the
  // new game.
  room.game = game;
  expect([isBuilt, node('MiningLiveRoom'), shell.gameHost?.height]).toEqual([false, null, 820]);
  shell.showStackHud();
  await shell.playCountdown();
  expect(await shell.openGameSelect()).toBeNull();
});

test('it is mounted once, follows the screen, and takes its nodes along when it goes', async () => {
  const { shell, game } = room;
  const canvas = node('Canvas')!;
  // The fixture has mounted the shell already; this second call must add no second set of nodes.
  await shell.mount(canvas);
  // "Flow" was on the canvas before the mount, so the backdrop and the viewport have been put in
  // front of it in the order of the children.
  expect(canvas.children.map(({ name }) => name)).toEqual([
    'RoomBackdrop',
    'GameViewport',
    'Flow',
    'MiningLiveRoom',
  ]);
  game.screen.resize(900, 1600, 1, [0, 0, 40, 0]);
  await game.play(0.05);
  for (const name of ['GameViewport', 'MinerLayer']) {
    const { y, width, height } = node(name)!.worldBounds();
    expect([y, width, y + height].map(Math.round)).toEqual([169, 900, 852]);
  }
  // The design is 720 wide, so a screen of 900 gives 900 / 720 = 1.25, and the ground lies at -425
  // * 1.25 = -531.25.
  expect([node('RoomBackdrop')?.scale, shell.stackGroundY()]).toEqual([1.25, -531.25]);
  // The other three nodes are siblings of the shell's node, not its children, so the shell has to
  // remove them itself. The seats change afterwards to show that a model's news no longer reaches
  // it or brings anything back.
  shell.node.destroy();
  seat({ 2: 'ann' });
  expect(canvas.children).toEqual([]);
});

describe('the chat', () => {
  test('gets out of the way of a seat and of each stage, and else stays as the member leaves it', async () => {
    const { mining } = dataCenter();
    // Each step starts from the state the last one left, and the flag says whether the chat is
    // then open. Moving from seat 4 to seat 2 or going one layer deeper keeps what the member
    // chose, while a new stage closes the chat again. Going back to idle doesn't reopen it;
    // leaving the seats does.
    const steps: [() => unknown, boolean][] = [
      [() => seat({ 4: 'me' }), false],
      [() => tap('PublicScreenToggle'), true],
      [() => seat({ 2: 'me' }), true],
      [() => mining.setPhase('stacking'), false],
      [() => tap('PublicScreenToggle'), true],
      [() => mining.setDepth(1), true],
      [() => mining.setPhase('digging'), false],
      [() => mining.setPhase('idle'), false],
      [() => seat({}), true],
    ];
    for (const [step, isOpen] of steps) {
      await step();
      // The step's source serves as the message, so a failure tells which step it was.
      expect(isChatOpen(), String(step)).toBe(isOpen);
    }
  });

  // The last two cases name the owner indirectly: by `ext` alone, or by a member id that the
  // member list ties to "me".
  test.each([
    ['the leader', lead],
    ['the member on seat 1', () => seat({ 1: 'me' })],
    ['an owner whom only `ext` names', () => enterRoom({ ext: { owner_uid: 'me' } })],
    [
      'an owner found by the member id',
      () => enterRoom({ owner: { member_id: 7 }, member_list: [{ id: 'me', member_id: 7 }] }),
    ],
  ])('is pinned open for %s', (_, become) => {
    // Closed first, so that an open chat can only come from the new role.
    room.shell.setChatExpanded(false);
    become();
    dataCenter().mining.setPhase('digging');
    expect([isChatOpen(), isShown('PublicScreenToggle')]).toEqual([true, false]);
    // "boss" owns the room again and the own member sits on seat 2, so the pin is gone: the toggle
    // is back, and the chat is closed during the digging.
    enterRoom();
    seat({ 2: 'me' });
    expect([isChatOpen(), isShown('PublicScreenToggle')]).toEqual([false, true]);
  });

  test.each([
    [1600, true],
    [1600, false],
    [1280, true],
    [1280, false],
  ])('on a screen %i high, words, hint and ores lie apart (the chat is open: %s)', async (height, isOpen) => {
    room.game.screen.resize(720, height);
    dataCenter().chat.upsertBroadcast({ id: '1', meta_type: 'text', text: '大家好', roomId }, false);
    room.shell.setChatExpanded(isOpen, false);
    room.shell.showPrepare();
    room.shell.setPrepareState('wait_hint', '小满已准备，等待3号麦');
    await room.game.play(0.3);
    // Groups that are faded out still have bounds, so only the ores of visible groups are taken.
    const ores = node('MinersCamp')!.children.flatMap((group) =>
      group.opacity > 0 ? group.children.filter(({ name }) => name === 'Ore') : [],
    );
    const words = isOpen ? [node('ChatDrawer')!.child('view')!] : [];
    // The count guards against an empty list of ores, with which the check for clashes would pass
    // without testing them.
    expect([ores.length > 0, clashesAmong(...words, node('HintBg')!, ...ores)]).toEqual([true, []]);
  });

  test.each([true, false])(
    'a hint with two long names lies clear of its toggle and of the side seats (it is open: %s)',
    async (isOpen) => {
      room.game.screen.resize(720, 1280);
      room.shell.setChatExpanded(isOpen, false);
      room.shell.showPrepare();
      const player = { name: '月亮不睡我也不睡觉的小矿工', isReady: false, pick: null };
      room.shell.setPrepareState('ready_done', readyHint({ ...player, isReady: true }, player));
      await room.game.play(0.3);
      const others = ['PublicScreenToggle', 'SideSeat1', 'SideSeat2', 'SideSeat3'].map((name) => node(name)!);
      // The hint is held against one node at a time, because overlaps among the toggle and the
      // seats themselves don't matter here.
      expect(others.flatMap((other) => clashesAmong(node('HintBg')!, other))).toEqual([]);
    },
  );

  // The number is the leader's seat: on seat 2 the leader plays, on seat 1 only watches.
  test.each([
    ['plays', 2],
    ['watches', 1],
  ])('shrinks to its latest lines during a match that the leader %s', async (_, mic) => {
    lead();
    seat({ [mic]: 'me' });
    const heightIn = async (phase: 'idle' | 'digging') => {
      dataCenter().mining.setPhase(phase);
      await room.game.play(0.05);
      return node('ChatDrawer')!.height;
    };
    // The full height has to be taken before the digging starts. That it is above 500 proves that
    // 230 is a real shrinking.
    const full = await heightIn('idle');
    expect([await heightIn('digging'), full > 500]).toEqual([230, true]);
  });
});

test('on a short screen, the leader reads the latest lines below the bar of the mines', async () => {
  lead();
  seat({ 1: 'me' });
  room.game.screen.resize(720, 1280);
  room.shell.showStackHud();
  dataCenter().mining.setPhase('stacking');
  await room.game.play(0.3);
  const chat = node('ChatDrawer')!.worldBounds();
  // World y grows upwards and marks the lower edge, so the chat's upper edge is `y + height`, and
  // `bar.y` is the bottom of the bar.
  const bar = node('StackMineProgress')!.child('Panel')!.worldBounds();
  // The list needs a few points of the bar's rim, below its words.
  expect(chat.y + chat.height).toBeLessThan(bar.y + 6);
});

describe('the top bar', () => {
  // Seating "ann" on seat 2 gives her the member id "member2", the same as the first entry, so she
  // isn't counted twice: with "b" that makes two. The hidden, the empty and the null entry don't
  // count. With an empty list the text "31" is taken as the number.
  const member_list = [{ member_id: 'member2' }, { id: 'b' }, { id: 'c', is_hidden: true }, {}, null];
  test.each([
    [{ mode: 20, member_list }, '2人在线'],
    [{ mode: 1, member_list }, '1人在线'],
    [{ member_list: [], online_count: '31' }, '31人在线'],
  ])('counts who is online in %j', (snapshot, text) => {
    enterRoom({ title: '矿场', pretty_id: 666, ...snapshot });
    seat({ 2: 'ann' });
    expect(read('RoomTopBar')).toEqual(['矿场', 'ID:666', text]);
  });

  test("its buttons open the host's pages unless the match deals with them; only the leader may change the room", async () => {
    // Kept as a number before the role changes, since becoming the leader lowers the chip by 12.
    const { y } = node('HostChip')!;
    expect(isShown('ChangeRoomButton')).toBe(false);
    lead();
    // Returning true means that the match has dealt with the action, so the four taps below send
    // only three messages, none of them for "more".
    room.shell.onTopBarAction = (action) => action === 'more';
    // Emptied in place, because `sent` and the fixture go on using this same array.
    room.toHost.length = 0;
    for (const name of ['ShareButton', 'MoreButton', 'OnlineEntry', 'ChangeRoomButton']) await tap(name, 0);
    expect(room.toHost.map(({ type }) => type)).toEqual([
      'PL_OpenShare',
      'PL_OpenMemberList',
      'qz_change_room_type',
    ]);
    expect(node('HostChip')?.y).toBe(y - 12);
  });
});

test("the info bar shows the stage's time, else the room's, and the coins once they are known", async () => {
  const { mining } = dataCenter();
  // Leaves out the texts that begin with the label, so that only the values remain.
  const values = () => read('RoomInfoBar').filter((text) => !text.startsWith('本场'));
  mining.setRoomStats({ remainingSeconds: 3602 });
  expect(values()).toEqual(['未开始']);
  mining.setPhase('digging');
  // 3602 - 2.5 leaves 3599.5 seconds, shown as a full hour. The coins have no value yet, so a text
  // says that they are being synchronised.
  room.game.frame(2.5);
  expect(values()).toEqual(['1:00:00', '同步中']);
  mining.setCurrentRoundCoins(1_234_567);
  // A match's time goes before the room's, and below zero it is shown as 00:00.
  room.shell.setMatchRemaining(-5);
  room.game.frame(0.5);
  expect(values()).toEqual(['00:00', '1,234,567']);
  room.shell.setMatchRemaining(null);
  // The room's clock ran on behind the match's: after 3 seconds in all, 3602 has become 3599,
  // which is 59:59.
  expect(values()[0]).toBe('59:59');
});

describe('the input bar', () => {
  test('hands its taps to the host, has a mic button for seated members, and hides from the keyboard', async () => {
    expect([isShown('BtnMic'), node('InputField')?.width]).toEqual([false, 504]);
    seat({ 4: 'me' });
    await room.game.play(0.05);
    // The mic button takes a place of 88 (308 - 220), and the field gives up just as much: 504 -
    // 88 = 416.
    expect([node('BtnMic')?.x, node('BtnGift')?.x, node('InputField')?.width]).toEqual([308, 220, 416]);
    room.toHost.length = 0;
    for (const name of ['InputField', 'BtnEmoji', 'BtnGift', 'BtnMic']) await tap(name, 0);
    expect(room.toHost.map(({ type }) => type)).toEqual([
      'PL_OpenInput',
      'PL_OpenChat',
      'PL_OpenGift',
      'PL_ToggleMic',
    ]);
    expect(pictureOn('BtnMic')).toMatch(/btn_voice_off$/);
    // The bar hides at 113 and is there at 112, with a view 1600 high. The larger height comes
    // first, so the second round also shows the bar coming back.
    for (const heightPx of [113, 112]) {
      await hostSays('GC_KeyboardInset', { heightPx, viewHeightPx: 1600 });
      expect(isShown('RoomInputBar')).toBe(heightPx === 112);
    }
  });

  test('the local composer sends no blank line, and goes after a real one', async () => {
    const onSend = vi.fn();
    const composer = createMiningLocalComposer(node('MiningLiveRoom')!, 720, onSend);
    // The blank line comes first: had it closed the composer, there would be no field for the
    // second text. That one is sent without its outer blanks.
    for (const text of ['  ', ' 你好 ']) {
      componentIn(composer, 'Field', EditBox).type(text);
      await tap('Send');
    }
    expect([onSend.mock.calls, composer.isValid]).toEqual([[['你好']], false]);
  });
});

describe('the backdrop', () => {
  test("is the room's until that of the stacking stage can be drawn", async () => {
    // Must come before the backdrop is asked for, or its sheet could arrive at once.
    const release = holdSheets();
    room.shell.setStackBackdrop(true);
    // However long the sheet takes, the room's picture stays; waiting alone doesn't bring the
    // switch.
    await room.game.play(90);
    expect(pictureOn('RoomBackdrop')).toMatch(/bg_room_full$/);
    release();
    await room.game.play(20);
    expect(pictureOn('RoomBackdrop')).toMatch(/stack_bg$/);
  });

  const ROOM = 'mining/bg/bg_room_full';
  // The fixture would deliver the overlong address and the one with credentials in it, so these
  // two are turned down by the shell itself and not by a failed load. The name of one of the
  // game's own pictures isn't taken as an address either.
  test.each([
    [`${CDN}/site.png`, `${CDN}/site.png`],
    [`${CDN}/broken.png`, ROOM],
    [` ${CDN}/site.png`, ROOM],
    [`${CDN}/${'a'.repeat(2048)}`, ROOM],
    [`${CDN}:secret@cdn.test/site.png`, ROOM],
    ['mining/ui/stack/stack_bg', ROOM],
  ])('of a mine at address %#', async (address, shown) => {
    // Starting from the stacking picture makes the fallback to the room's visible as a change.
    room.shell.setStackBackdrop(true);
    await room.game.play(0.05);
    expect(pictureOn('RoomBackdrop')).toMatch(/stack_bg$/);
    room.shell.setMiningBackdrop(address);
    await room.game.play(0.05);
    expect(pictureOn('RoomBackdrop')).toBe(shown);
  });

  test('shows a miner and ores between the matches only, or they would be taken for those of the game', () => {
    const { mining } = dataCenter();
    const phases = ['ready_wait', 'stacking', 'layer_result', 'digging', 'ended'] as const;
    const shown = phases.filter((phase) => {
      mining.setPhase(phase);
      return isShown('Den') && isShown('Ores');
    });
    expect(shown).toEqual(['ready_wait', 'ended']);
  });

  test('that was asked for last wins over those that are still loading', async () => {
    room.shell.setStackBackdrop(true);
    room.shell.setMiningBackdrop(`${CDN}/site.png`);
    // All three requests are made without a pause, so the first two are still loading when the
    // third arrives. Their pictures must not replace it when they come.
    room.shell.setStackBackdrop(false);
    await room.game.play(0.05);
    expect(pictureOn('RoomBackdrop')).toBe(ROOM);
  });
});

describe('the host chip', () => {
  // The owner goes before whoever sits on seat 1, who is shown only when there is no owner. An
  // empty nickname in `ext` gives the general word for a host even though the owner has a name. In
  // the last row the number 3 and the text "3" are the same member.
  test.each([
    [{}, {}, ['晚风', 'boss']],
    [{}, { 1: 'ann' }, ['晚风', 'boss']],
    [{ ext: { owner_nickname: '' } }, {}, ['主持人', 'boss']],
    [{ owner: null }, { 1: 'ann' }, ['ann', 'ann']],
    [
      { owner: { member_id: 3 }, member_list: [{ id: 'x', member_id: '3', nickname: '木子' }] },
      {},
      ['木子', 'x'],
    ],
  ])(
    'in the room %j with the seats %j opens the profile of %j',
    async (snapshot, seats, [nickname, memberId]) => {
      enterRoom(snapshot);
      seat(seats);
      await tap('HostChip');
      expect(sent('PL_OpenMember')).toEqual([{ memberId, nickname }]);
    },
  );

  test("a seated host's name is decorated from the owner's profile", async () => {
    const brand = { title: { url: `${CDN}/title.png` }, decorate: `${CDN}/frame.png` };
    enterRoom({
      member_list: [{ id: 'boss', brand, naming_name: '宝贝', naming_type: 'cp', naming_expire_at: 9e9 }],
    });
    // The seat carries an id and no name, so the name and all the decoration have to be found by
    // that id.
    seat({ 1: { encId: 'boss' } });
    await room.game.play(0.05);
    expect(read('NameDecorations')).toEqual(['宝贝', '晚风']);
    expect([isShown('HostChip/Name'), pictureOn('Title')]).toEqual([false, `${CDN}/title.png`]);
    // The frame is asked for at 200 by 200 and not in its full size.
    expect(pictureOn('HostChip/AvatarFrame')).toMatch(/frame\.png.*h_200,w_200/);
  });

  test('offers a master or an apprentice only to the one who may ask, while both sit and no match runs', async () => {
    const offer = (kind: string, teacherId: string, studentId: string) => {
      // The target is the other one of the two: the teacher for "baishi", the student for
      // "shoutu".
      const targetId = kind === 'baishi' ? teacherId : studentId;
      return hostSays('GC_RoomSideEntries', { roomId, mentor: { kind, teacherId, studentId, targetId } });
    };
    const shown = () => ['MentorBaishi', 'MentorShoutu'].filter(isShown);
    seat({ 3: 'me' });
    await offer('baishi', 'boss', 'me');
    expect(shown()).toEqual([]);
    // The offer isn't repeated: it was kept from before, and shows once the teacher sits too.
    seat({ 1: 'boss', 3: 'me' });
    await tap('MentorBaishi');
    // Here the own member is the student, and only the teacher may make this offer.
    await offer('shoutu', 'boss', 'me');
    expect(shown()).toEqual([]);
    lead();
    // The own member now leads the room and has no seat, and the entry can be tapped all the same.
    seat({ 3: 'ann' });
    await offer('shoutu', 'me', 'ann');
    await tap('MentorShoutu');
    dataCenter().mining.setPhase('selecting');
    // The taps on the entries must not open the host's profile as well.
    expect([shown(), sent('PL_OpenMember')]).toEqual([[], []]);
    expect(sent('PL_RoomSideEntryClick')).toEqual([
      { roomId, kind: 'mentorBaishi', id: 'boss' },
      { roomId, kind: 'mentorShoutu', id: 'ann' },
    ]);
  });
});

describe('the side entries', () => {
  // The id becomes part of the picture's address, so the ids "broken" and "silent" get the
  // fixture's pictures that fail or never come.
  const banner = (id: string, text = id) => ({ id, text, image: `${CDN}/${id}.png` });
  const showBanners = (...banners: object[]) => hostSays('GC_RoomSideEntries', { roomId, banners });
  const swipe = async (dx: number, dy = 0) => {
    const from = node('Banner')!.toWorld();
    await room.game.drag(from, { x: from.x + dx, y: from.y + dy });
    // Lets the slide end before the text is read.
    await room.game.play(1);
  };

  test('are packed from the left, lift the chat, and show only beside an open chat outside the stacking', async () => {
    const chatBottom = () => node('PublicScreen')!.worldBounds().y;
    const before = chatBottom();
    const redPacket = { visible: true, amountText: '0.88元' };
    await hostSays('GC_RoomSideEntries', { roomId, redPacket, graduation: { visible: true } });
    expect([read('RoomSideEntries'), chatBottom() - before]).toEqual([['0.88', '元', '出师'], 128]);
    // The entries stand 96 apart.
    expect([node('RedPacket')?.x, node('Graduation')?.x]).toEqual([-278, -182]);
    await tap('Graduation');
    expect(sent('PL_RoomSideEntryClick')).toMatchObject([{ roomId, kind: 'graduation' }]);
    room.shell.showStackHud();
    // The chat is opened on purpose, so that only the stacking can be what hides the entries.
    room.shell.setChatExpanded(true);
    expect(isShown('RoomSideEntries')).toBe(false);
    room.shell.hideStackHud();
    await room.game.play(0.05);
    expect(isShown('RoomSideEntries')).toBe(true);
    await tap('PublicScreenToggle');
    expect([isShown('RoomSideEntries'), chatBottom()]).toEqual([false, before]);
  });

  test('banners advance every 8 s and follow swipes; only a finger that stays is a tap', async () => {
    await showBanners(banner('a'), banner('b'), banner('c'));
    // 7.5 seconds are too few for a change, 9 are enough. A drag of 13 turns the page and wraps
    // round at both ends, while one that is mostly upright does nothing and one of 12 counts as
    // the tap. New data keeps the banner in view if its id is still there, and a single banner
    // stays.
    const steps: [() => unknown, string][] = [
      [() => room.game.play(7.5), 'a'],
      [() => room.game.play(1.5), 'b'],
      [() => swipe(-13), 'c'],
      [() => swipe(-13), 'a'],
      [() => swipe(40), 'c'],
      [() => swipe(14, 30), 'c'],
      [() => swipe(12), 'c'],
      [() => showBanners(banner('a'), banner('b'), banner('c', '新')), '新'],
      [() => showBanners(banner('b')), 'b'],
      [() => room.game.play(10), 'b'],
    ];
    for (const [step, text] of steps) {
      await step();
      expect(read('Banner'), String(step)).toEqual([text]);
    }
    expect(sent('PL_RoomSideEntryClick')).toEqual([{ roomId, kind: 'banner', id: 'c' }]);
  });

  test("a banner whose picture doesn't come is left after two seconds", async () => {
    await showBanners(banner('silent'), banner('b'));
    // With the 0.05 seconds that pass after the host's message, this is still just short of the
    // two.
    await room.game.play(1.9);
    expect(read('Banner')).toEqual(['silent']);
    await room.game.play(1.1);
    expect(read('Banner')).toEqual(['b']);
  });

  test('a banner whose picture fails is left at once, and tried again after a while', async () => {
    await showBanners(banner('broken'), { ...banner('b'), textColor: '#12AbEf' });
    await room.game.play(1);
    expect([read('Banner'), node('b')?.child('Text')?.getComponent(Label)?.color]).toEqual([
      ['b'],
      '#12AbEf',
    ]);
    await room.game.play(17);
    expect(read('Banner')).toEqual(['b']);
    // The first attempt and one more: the retry failed too, which is why "b" is in view again.
    expect(room.fetched.filter((address) => address.includes('broken'))).toHaveLength(2);
  });
});

test('the double reward is asked for in each room and after each match, and shows between matches and popups', async () => {
  const { mining } = dataCenter();
  // One request was made on entering the room and one follows the digging. The step from
  // `ready_wait` to `idle` ends no match and asks for nothing.
  for (const phase of ['ready_wait', 'idle', 'digging', 'ended', 'idle'] as const) mining.setPhase(phase);
  expect(sent('PL_RoomDoubleEntry')).toHaveLength(2);
  const items = [9, 123_456_789].map((mining_coin) => ({ mining_coin, peer: { avatar: `${CDN}/peer.png` } }));
  await hostSays('GC_RoomDoubleEntry', { roomId, requestId: 2, kind: 'mining', items });
  expect(read('MiningDoubleEntry')).toEqual(['+', '123456789', '矿分', '2']);
  const unit = node('MiningDoubleEntry/DoubleEntry/Unit')!;
  // The right edge stays at 280 even with nine digits.
  expect(unit.x + unit.width).toBeCloseTo(280);
  await tap('DoubleEntry');
  expect(sent('PL_OpenRoomDoubleEntry')).toEqual([{ roomId, kind: 'mining' }]);
  const steps: [() => unknown, boolean][] = [
    [() => NativeUiGuard.acquire('popup'), false],
    [() => NativeUiGuard.release('popup'), true],
    [() => mining.setPhase('selecting'), false],
  ];
  for (const [step, shows] of steps) {
    step();
    await room.game.play(0.2);
    expect(isShown('MiningDoubleEntry'), String(step)).toBe(shows);
  }
  enterRoom({ id: 99 });
  // The first two requests belong to the old room; the new one brings exactly one of its own.
  expect(sent('PL_RoomDoubleEntry').slice(2)).toMatchObject([{ roomId: '99' }]);
});
