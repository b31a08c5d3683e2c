/*
 * Drives the hall rewards from the server's answer to the popups on screen, in a room whose
 * hall_rewards reply is chosen by each test. The start helper puts that room into the shared
 * variable, enter sets the flow going, and topScreen and read look at what is then shown. The room
 * has to be started first, since the other helpers reach through it or through the running app. A
 * flow stays pending while one of its popups is open, so most steps play game time and look at a
 * spy instead of awaiting the end.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { findShown, textsIn } from '#engine/testing/shown';
import { ScrollView } from '#engine/view/ScrollView';
import { Sprite } from '#engine/view/Sprite';
import { App } from '#framework/core/App';
import { ok } from '#framework/core/gameFixture';
import { type RoomFixture, type RoomOptions, startRoom } from '#games/restaurant/testing/roomFixture';
import { HallRewardsApi } from './HallRewardsApi';
import { mockHallRewardsHttp, runHallRewardsEnterFlow, waitUiClosed } from './HallRewardsFlow';
import { NewcomerRewardPopup } from './newcomer/NewcomerRewardPopup';
import { YesterdayReportPopup } from './report/YesterdayReportPopup';

let room: RoomFixture;
afterEach(() => room.game.dispose());

const screens = { NewcomerRewardPopup, YesterdayReportPopup };
/**
 * An empty report object still counts as a report, so this answer brings up both popups in turn;
 * null would bring up the gift alone.
 */
const BOTH = { newcomer_rewards: [{ name: '鲈鱼', quantity: 2 }], yesterday_report: {} };

const topScreen = () => App.instance.uiManager.getTopUI()?.constructor.name;
const read = (name: string) => textsIn(findShown(room.game.root, name)!);

async function start(answer: object, options: RoomOptions = {}): Promise<void> {
  room = await startRoom({ hall_rewards: answer }, { screens, ...options });
}

/** Runs the flow as far as it gets by itself. */
async function enter(openOrder = () => {}) {
  // Awaiting the flow here would hang, as an open popup waits for a tap that comes later in the
  // test. The spy shows whether it has ended, and with what value.
  const ended = vi.fn();
  void runHallRewardsEnterFlow({ openOrder }).then(ended);
  await room.game.play(0.5);
  return ended;
}

// An answer without data reads as no gifts and no report. For a failure the text comes from
// data.tips first, then from the trimmed msg, and without either it is built from the code.
test.each([
  [{ status: 0 }, { ok: true, data: { newcomer_rewards: [], yesterday_report: null } }],
  [
    { code: 5, msg: ' busy ' },
    { ok: false, error: 'busy' },
  ],
  [
    { code: 5, msg: 'busy', data: { tips: '明天再来' } },
    { ok: false, error: '明天再来' },
  ],
  [{ code: 5 }, { ok: false, error: 'hall_rewards fail code=5' }],
])('the answer %j', async (answer, result) => {
  await start(answer);
  expect(await HallRewardsApi.fetch({ familyId: '12' })).toMatchObject(result);
  // The id goes in as the text '12' and has to leave as the number 12.
  expect(room.asked.at(-1)?.sent).toEqual({ family_id: 12 });
});

test("outside a room nothing is asked, except by the developer's run", async () => {
  await start(ok({}), { room: null });
  // The first run resolves to false without a request. The second falls back to 10001 and sends
  // the one request recorded; its empty answer opens no popup, so both can be awaited.
  expect([await runHallRewardsEnterFlow(), await mockHallRewardsHttp()]).toEqual([false, true]);
  expect(room.asked.map(({ sent }) => sent)).toEqual([{ family_id: 10001 }]);
});

test.each([
  ['BtnClaim', 1],
  ['BtnClose', 0],
])('after %s of the gift comes the report, even if the board fails', async (button, boards) => {
  await start(ok(BOTH));
  const openOrder = vi.fn(() => {
    throw new Error('no board');
  });
  const ended = await enter(openOrder);
  // A drag that goes nowhere is a tap, here on the mask beside the panel. The gift has
  // closeOnMaskClick off and must survive it.
  await room.game.drag({ x: 10, y: 10 }, { x: 10, y: 10 });
  expect(topScreen()).toBe('NewcomerRewardPopup');
  await room.tap(button);
  await room.game.play(0.5);
  // Claiming calls openOrder once and closing never does. Either way the flow now waits on the
  // report, so its spy has no call yet.
  expect([topScreen(), openOrder.mock.calls.length, ended.mock.calls]).toEqual([
    'YesterdayReportPopup',
    boards,
    [],
  ]);
  expect(read('PersonalCol')).toEqual(['个人榜', '0人上榜，共奖励', '0', '银币']);
  await room.tap('BtnOk');
  expect(ended).toHaveBeenCalledWith(true);
});

test("popups that can't be opened don't hang the flow", async () => {
  await start(ok(BOTH));
  // Each rejected open is logged and counts as closed. The gift's result then stays 'close', which
  // is why openOrder isn't called although the flow still ends with true.
  vi.mocked(App.instance.uiManager.open).mockRejectedValue(new Error('no prefab'));
  const openOrder = vi.fn();
  expect(await enter(openOrder)).toHaveBeenCalledWith(true);
  expect(openOrder).not.toHaveBeenCalled();
});

test('a second entry stacks no report on the open gift', async () => {
  await start(ok(BOTH));
  await enter();
  // The first flow is still waiting on the gift, so this one returns before it opens anything.
  await enter();
  expect([topScreen(), App.instance.uiManager.getStackDepth()]).toEqual(['NewcomerRewardPopup', 1]);
});

test('the gift counts all kinds, shows nine, and drops what is nothing', async () => {
  // Null and the entry with neither a name nor a quantity are dropped. A name alone is enough to
  // stay, shown as x0, and 2.7 is cut to 2. These two and the ten below make 12 kinds, of which
  // the nine cells show x0, x2 and seven times x1.
  const odd = [null, { name: ' ', quantity: 0 }, { name: '鱼', quantity: 0 }, { quantity: 2.7 }];
  await start(ok({ newcomer_rewards: [...odd, ...Array(10).fill({ quantity: 1 })] }));
  await enter();
  expect(read('Line2')).toEqual(['送你12种鱼，快去烹饪吧～']);
  expect(read('Grid')).toEqual(['x0', 'x2', ...Array(7).fill('x1')]);
});

test("the report shows eight rows in the server's order, with medals by rank or else by place", async () => {
  const odd = [
    { rank: 5, nickname: ' ', reward_amount: 12.7 },
    { rank: 0, nickname: '阿柚', reward_amount: -4 },
  ];
  const rows = [...odd, ...Array(7).fill({ nickname: '木子' })];
  await start(ok({ yesterday_report: { family_top3: rows, personal_top3: rows.slice(0, 3) } }));
  await enter();
  const medalOf = (row: string) =>
    room.game.root.find(row)?.child('Medal')?.getComponent(Sprite)?.frame?.name;
  expect([read('Row_1'), medalOf('Row_1')]).toEqual([['5', '成员', '瓜分', '12'], undefined]);
  expect([read('Row_2'), medalOf('Row_2')]).toEqual([
    ['阿柚', '瓜分', '0'],
    expect.stringMatching(/rank_2$/),
  ]);
  const scrolls = ['FamilyCol', 'PersonalCol'].map(
    (board) => room.game.root.find(board)?.child('ListHost')?.getComponent(ScrollView)?.maxOffset,
  );
  // Eight rows of 88 with seven gaps of 8 are 760 high in a window of 344, so 416 can be scrolled.
  // Three rows take 280 and fit.
  expect(scrolls).toEqual([760 - 344, 0]);
});

test.each(['BtnOk', 'BtnClose', 'Mask'])('the report tells of its close by %s once', async (name) => {
  await start(ok({}));
  const onClose = vi.fn();
  await room.open(YesterdayReportPopup, { onClose });
  // Unlike the gift, the report does close by a tap beside its panel.
  if (name === 'Mask') await room.game.drag({ x: 10, y: 10 }, { x: 10, y: 10 });
  else await room.tap(name);
  await room.game.play(0.5);
  expect([onClose.mock.calls.length, topScreen()]).toEqual([1, undefined]);
});

test('the wait for a popup that never closes ends at its cap', async () => {
  await start(ok({}));
  await room.open(YesterdayReportPopup);
  const ended = vi.fn();
  void waitUiClosed(YesterdayReportPopup).then(ended);
  // The default cap is 180 seconds: at 179 the wait still holds, and at 181 it is over.
  await room.game.play(179);
  expect(ended).not.toHaveBeenCalled();
  await room.game.play(2);
  expect(ended).toHaveBeenCalled();
});
