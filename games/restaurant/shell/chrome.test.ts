import { afterEach, expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { Skeleton } from '#engine/view/Skeleton';
import { ok, slowly } from '#framework/core/gameFixture';
import { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { currentCookStation, openCookStationPopup } from '#games/restaurant/cook/openCookStationPopup';
import { FamilyRole } from '#games/restaurant/core/FamilyRole';
import { dataCenter } from '#games/restaurant/models';
import { OrderPopup } from '#games/restaurant/orders/board/OrderPopup';
import { AYOU, cookingSeat, DOUDOU, ME, roomWith } from '#games/restaurant/testing/madeUpRoom';
import { FlyMoneyFxView } from './money/FlyMoneyFxView';
import { type ShellFixture, startShell } from './shellFixture';
import { sinkBelowSheet } from './shellRoot';

let room: ShellFixture;
afterEach(() => room.game.dispose());

const layout = () => dataCenter().layout;
const bounds = (name: string) => room.part(name)!.worldBounds();
const order = () => room.shell.node.children.map(({ name }) => name);

function drag(name: string, dx: number, dy: number, seconds: number): Promise<void> {
  const from = room.part(name)!.toWorld();
  return room.game.drag(from, { x: from.x + dx, y: from.y + dy }, seconds);
}

test.each([
  ['slowly and not far, it goes back', 100, 1, 'half', 'family'],
  ['slowly and far, it takes the nearest height', -400, 2, 'mini', 'family'],
  ['a flick up is one step', 70, 0.1, 'full', 'family'],
  ['a flick down is one step', -70, 0.1, 'mini', 'family'],
  ['less than the slop is a tap', 11, 0.1, 'half', 'fish'],
])('the sheet dragged by a tab: %s', async (_, dy, seconds, mode, tab) => {
  room = await startShell();
  await drag('TabFish', 0, dy, seconds);
  expect(layout()).toMatchObject({ layoutMode: mode, contentTab: tab, draftSheetHeight: null });
});

test('the buttons step through the layouts, with the strip above a full sheet and the station below it', async () => {
  room = await startShell();
  sinkBelowSheet(new Node('CookStationPopup'));
  await room.press('BtnLayoutZoom');
  expect(bounds('MicStrip').y).toBe(bounds('BottomSheet').y + bounds('BottomSheet').height + 4);
  expect([layout().layoutMode, order().at(-1)]).toEqual(['full', 'MicStrip']);

  await room.press('BtnLayoutMini');
  expect([bounds('BottomSheet').height, room.part('ContentHost'), room.part('MicStrip')]).toEqual([
    84,
    null,
    null,
  ]);
  expect(order().join()).toContain('MicStrip,CookStationPopup,BottomSheet');
  await room.press('TabFish');
  expect([layout().layoutMode, room.part('ChatPanel')]).toEqual(['half', null]);
});

test('when the screen becomes short under a station, its seats give way to the red packet', async () => {
  room = await startShell(
    {},
    { room: roomWith({ 2: ME, 3: AYOU, 4: DOUDOU }), screens: { CookStationPopup } },
  );
  room.hostSays('qz_restaurant_red_packet_sync', { action: 'running', progress: 0, totalSec: 60 });
  void openCookStationPopup({ hasOrder: false });
  await room.game.play(1);
  const covered = () => {
    const packet = bounds('RedPacketEntry');
    const cells = currentCookStation()!.node.find('MicStripHost')!.find('content')!.children;
    return cells.filter((cell) => {
      const seat = cell.worldBounds();
      const [dx, dy] = [packet.x + packet.width / 2 - seat.x, packet.y - seat.y - seat.height];
      return dx > 0 && dx < seat.width && dy < 0;
    }).length;
  };
  expect(covered()).toBe(0);
  room.game.screen.resize(720, 1280);
  await room.game.play(0.1);
  expect(covered()).toBe(0);
});

test.each([
  ['TabFish', 'mini', 'half', 'fish'],
  ['TabFish', 'full', 'half', 'fish'],
  ['BtnLayoutZoom', 'half', 'full', 'family'],
  ['BtnLayoutMini', 'mini', 'half', 'family'],
  ['BtnLayoutMini', 'half', 'half', 'family'],
  ['BtnImage', 'half', 'full', 'family'],
  ['BtnGift', 'half', 'half', 'family'],
  ['BtnGift', 'mini', 'mini', 'family'],
] as const)(
  'a tap on %s closes a station that was opened over a %s sheet, and leaves that %s',
  async (button, before, layoutMode, contentTab) => {
    room = await startShell({}, { screens: { CookStationPopup } });
    layout().setLayoutMode(before);
    void openCookStationPopup({ hasOrder: false });
    await room.game.play(1);
    expect(layout().layoutMode).toBe('mini');
    await room.press(button);
    expect([currentCookStation(), layout().layoutMode, layout().contentTab]).toEqual([
      null,
      layoutMode,
      contentTab,
    ]);
  },
);

test.each([
  ['is asked for', 0],
  ['is on its way', 0.1],
  ['has just come', 0.8],
])('a station that %s gives way to the chat', async (_, seconds) => {
  room = await startShell({ 'cooking/panel': slowly(ok({})) }, { screens: { CookStationPopup } });
  openCookStationPopup({ hasOrder: true }).catch(() => {});
  await room.game.play(seconds);
  await room.press('BtnImage');
  await room.game.play(2);
  expect([currentCookStation(), layout().layoutMode]).toEqual([null, 'full']);
});

test('writing lifts a collapsed chat, and the keyboard takes the place of the input bar', async () => {
  room = await startShell();
  await room.press('TabFish');
  await room.press('BtnLayoutMini');
  await room.press('BtnImage');
  expect(room.told('qz_restaurant_open_input')).toEqual([{ mode: 'image' }]);
  expect(layout()).toMatchObject({ layoutMode: 'full', contentTab: 'family' });

  for (const [heightPx, bottom, hasBar] of [
    [300, 600, false],
    [0, 112, true],
  ] as const) {
    room.hostSays('qz_restaurant_keyboard_inset', { heightPx, viewHeightPx: 800 });
    expect([bounds('BottomSheet').y, room.part('InputBar') !== null]).toEqual([bottom, hasBar]);
  }
});

test('the mic button takes its room from the field, and a tap that the host ignores is taken back', async () => {
  room = await startShell();
  const wide = bounds('InputField').width;
  room.roomPush('MIC_CHANGE', { room: roomWith({ 17: ME }), member: { ...ME, mic_state: 1 } });
  expect(bounds('InputField').width).toBe(wide - 88);

  const { inputBar } = room.shell.room!.views;
  await room.press('BtnMic');
  room.roomPush('MIC_CHANGE', { room: roomWith({ 17: ME, 18: AYOU }), member: AYOU });
  expect([inputBar.micOn, room.told('qz_restaurant_toggle_mic').length]).toEqual([false, 1]);
  await room.game.play(2);
  expect(inputBar.micOn).toBe(true);
});

test.each([
  [{ pretty_id: '520' }, 'ID:520', true],
  [{ pretty_id: 0, ext: { leader: { member_id: 7 } } }, 'ID:1187', true],
  [{ ext: { leader: AYOU } }, 'ID:1187', false],
])('the top bar of a room with %j reads %s; the viewer may edit: %s', async (more, id, mayEdit) => {
  room = await startShell({}, { room: roomWith({}, more) });
  expect(room.read('RoomTopBar')).toEqual(expect.arrayContaining(['好味小馆', id]));
  expect(room.part('EditButton') !== null).toBe(mayEdit);
});

test('the strip moves a cook forward while a rescue lasts', async () => {
  room = await startShell({}, { room: roomWith({ 1: AYOU, 2: DOUDOU, 17: ME }) });
  const seats = () => room.shell.room!.views.micStrip.data.map(({ micNum }) => micNum);
  room.push('cook_seat_sync', { seat: cookingSeat(2, DOUDOU, 88, { rescue: { event_id: 1 } }) });
  expect(seats()).toEqual([17, 2, 1]);
  room.push('cook_seat_sync', { seat: cookingSeat(2, DOUDOU, 88, { cook_state: 'idle' }) });
  expect(seats()).toEqual([17, 1, 2]);
});

test("a guest's sheet stays collapsed, and without a free chat seat nothing is asked for", async () => {
  const guest = { ...ME, family_role: FamilyRole.NONE };
  const visited = roomWith({ 17: AYOU, 18: DOUDOU }, { member_list: [guest, AYOU, DOUDOU] });
  room = await startShell({}, { room: visited, snapshot: { self_family_id: 5 } });
  await drag('SheetHeader', 0, 500, 0.2);
  layout().setLayoutMode('half');
  room.hostSays('qz_restaurant_hub_action', { action: 'fish' });
  expect(layout()).toMatchObject({ layoutMode: 'mini', contentTab: 'family' });

  await room.press('BtnCook');
  expect([room.toasts, room.asked.filter(({ path }) => path.includes('mic_'))]).toEqual([
    ['当前无闲聊麦位'],
    [],
  ]);
});

test.each([
  [100, 'mini', ['我的家族', '99+']],
  [99, 'mini', ['我的家族', '99']],
  [0, 'mini', ['我的家族']],
  [5, 'half', ['我的家族']],
] as const)('%i unseen lines on a %s sheet read %o', async (count, mode, texts) => {
  room = await startShell();
  layout().setLayoutMode(mode);
  room.shell.room!.views.sheet.header.setMsgCount(count);
  expect(room.read('TabFamily')).toEqual(texts);
});

test('the floating buttons dock at the nearer edge within the bars, stay there, and still take taps', async () => {
  room = await startShell({
    orders: ok({ list: [1, 1, 2].map((state, i) => ({ order_id: i + 1, state })) }),
  });
  expect(room.read('BtnOrder')).toEqual(['订单(2)']);
  await drag('BtnOrder', -400, 1300, 0.5);
  await room.game.play(0.5);
  layout().setLayoutMode('mini');
  const { x, y, height } = bounds('FloatActions');
  expect([x, y + height, room.opened.length]).toEqual([16, 1600 - 136, 1]);
  await room.press('BtnOrder');
  expect(room.opened.at(-1)).toMatchObject(['OrderPopup', { isLeader: true, tab: 'all' }]);

  // The bag's cards leave that side to them.
  layout().setLayoutMode('half');
  layout().setContentTab('fish');
  await room.game.play(0.5);
  expect(bounds('FishShelf').x).toBeGreaterThanOrEqual(16 + bounds('FloatActions').width);
});

test.each<[string, () => unknown]>([
  ['after a claim', () => room.push('cook_seat_sync', { seat: cookingSeat(2, ME, 88) })],
  ['as the board opens', () => room.press('BtnOrder')],
])('the order button keeps its number when the list fails %s', async (_, act) => {
  const orders = [1, 1, 2].map((state, i) => ({ order_id: i + 1, state }));
  room = await startShell({ orders: ok({ list: orders }) }, { screens: { OrderPopup } });
  const asked = room.asked.length;
  room.answers.orders = { code: 500 };
  await act();
  await room.game.play(1);
  expect(room.asked.slice(asked).map(({ path }) => path)).toContain('orders');
  expect(room.read('BtnOrder')).toEqual(['订单(2)']);
});

test('money flies from its start to its end, and of two flights only the later one lands', async () => {
  room = await startShell();
  const fx = FlyMoneyFxView.on(room.shell.node);
  const landed: string[] = [];
  const [start, end] = [
    { x: 100, y: 1000 },
    { x: 600, y: 300 },
  ];
  await fx.play(null, room.part('BtnCook'), () => landed.push('without a start'));
  await fx.playWorld(end, start, () => landed.push('first'));
  await fx.playWorld(start, end, () => landed.push('second'));
  const spine = fx.node.child('Spine')!.ensure(Skeleton);
  const distanceTo = ({ x, y }: typeof start) => {
    const piece = spine.boneAt('piece0')!;
    const at = spine.node.toWorld(piece.x, piece.y);
    return Math.hypot(at.x - x, at.y - y);
  };
  expect(distanceTo(start)).toBeLessThan(1);
  await room.game.play(0.7);
  expect([distanceTo(end) < 1, landed]).toEqual([true, ['without a start']]);
  await room.game.play(1);
  expect([fx.node.active, landed]).toEqual([false, ['without a start', 'second']]);
});
