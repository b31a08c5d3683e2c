/*
 * Drives the notice flow together with its real popup and seat watch; only the match's controller
 * is replaced, by callbacks that write into `done`. Each test gets a fresh screen, flow and match,
 * then calls `begin` to seat the members and start a stage. `pressBack` and `answer` play the
 * device and the member. The tests then compare `done`, the labels on screen and `flow.busy`.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { AndroidBackManager } from '#framework/ui/AndroidBackManager';
import { type Screens, startScreens } from '#games/mining/ui/screenFixture';
import { MiningRoomNoticeFlow } from './MiningRoomNoticeFlow';
import { MiningRoomNoticePopup } from './MiningRoomNoticePopup';
import { prefabs } from './MiningRoomNoticePopup.prefab';

let s: Screens;
let flow: MiningRoomNoticeFlow;
/**
 * The host's callbacks read this at the time of the call, so a test can change it in the middle of
 * a stage.
 */
let match: { isOn: boolean; hasServer: boolean };
/** What the match's controller was told to do. */
let done: string[];

beforeEach(async () => {
  s = await startScreens(prefabs);
  match = { isOn: true, hasServer: false };
  done = [];
  flow = new MiningRoomNoticeFlow({
    isInMatch: () => match.isOn,
    waitForSessionResult: () => match.hasServer,
    abortRound: (reason) => done.push(`abort ${reason}`),
    exitRoom: () => done.push('exit'),
    leaveMic: (seat) => done.push(`leave ${seat}`),
  });
  AndroidBackManager.init();
});

/**
 * The seats come first, because `start` takes them as the state to compare later changes with, and
 * `resetRound` fixes from them whether the member takes part.
 */
function begin(ownSeat: number) {
  s.seat([1, 2, 3, 4], ownSeat);
  flow.start();
  flow.resetRound();
}

/**
 * Gives the last answer that went to the host app, or undefined if there was none.
 */
async function pressBack() {
  GFM.NativeWebBridge.onNativeMsg({ type: 'DaDuzaru_AndroidBack', data: {} });
  await s.game.play(0.1);
  return s.toHost.filter(({ type }) => type === 'DaDuzaru_AndroidBackResult').at(-1)?.data;
}

/**
 * The 0.4 s outlast the flow's pause of 120 ms, so a warning that follows the confirmation is
 * already open afterwards.
 */
async function answer(button: string) {
  await s.tap(button);
  await s.game.play(0.4);
}

describe('leaving', () => {
  // The second press finds the flow busy: it counts as handled but opens nothing more. `done`
  // stays empty until the warning is closed.
  test('a player confirms, is warned, and leaves when the warning closes', async () => {
    begin(2);
    expect([await pressBack(), await pressBack()]).toEqual([{ handled: true }, { handled: true }]);
    await answer('ExitBtn');
    expect([s.labels().Title, done]).toEqual(['退出警告', []]);
    await answer('Close');
    expect([done, flow.busy]).toEqual([['exit'], false]);
  });

  test.each(['CancelBtn', 'Close'])('%s keeps them in the match', async (button) => {
    begin(3);
    await pressBack();
    await answer(button);
    expect([s.labels().Title, done, flow.busy]).toEqual([undefined, [], false]);
  });

  // The request isn't awaited, since it settles only after the tap on ExitBtn. With a server,
  // `abortRound` is left out, but the seat is still given up.
  test.each([
    [false, ['abort leaveMic', 'leave 1']],
    [true, ['leave 1']],
  ])("the room's host leaves the seat without a warning (a server decides: %s)", async (hasServer, calls) => {
    match.hasServer = hasServer;
    begin(1);
    void flow.requestLeaveMic(1);
    await s.game.play(0.1);
    await answer('ExitBtn');
    expect(done).toEqual(calls);
  });

  // The unhandled back press does nothing by itself; the single exit comes from the native
  // message, which needs no confirmation here.
  test.each([
    ['a spectator', -1, true],
    ['a player between matches', 2, false],
  ])("%s isn't asked", async (_, seat, isOn) => {
    match.isOn = isOn;
    begin(seat);
    expect(await pressBack()).toEqual({ handled: false });
    GFM.NativeWebBridge.onNativeMsg({ type: 'GC_ExitGame', data: {} });
    await s.game.settle();
    expect(done).toEqual(['exit']);
  });

  // The reset makes the running sequence stale, so closing the warning afterwards no longer leads
  // to `exitRoom`.
  test('a change of room under the warning leaves nothing', async () => {
    begin(2);
    await pressBack();
    await answer('ExitBtn');
    flow.resetRoomSession();
    void App.instance.uiManager.close(MiningRoomNoticePopup);
    await s.game.play(1);
    expect([done, flow.busy]).toEqual([[], false]);
  });

  // `openRoomNotice` turns the failure into "close", which `confirmExit` takes as a refusal.
  test("a confirmation that can't be shown is no consent", async () => {
    begin(2);
    vi.spyOn(App.instance.uiManager, 'open').mockRejectedValue(new Error('no prefab'));
    await pressBack();
    expect([done, flow.busy]).toEqual([[], false]);
  });
});

describe('a match without a server', () => {
  // After the name come the member's seat, the seats still taken, the member's seat then, the
  // reason, the title, and whether the button shows. Waiting 0.7 s passes the 600 ms of the seat
  // watch; emptying the rest afterwards must not end the match again. Leaving one's own player
  // seat raises no notice, hence the missing title.
  test.each([
    ['the partner leaves', 2, [1, 2], 2, 'roundEnded', '本局已经结束', true],
    ['a spectator sees a player leave', 4, [1, 3, 4], 4, 'roundEnded', '本局已经结束', false],
    ["the room's host leaves", 2, [2, 3], 2, 'hostAway', '主持人临时有事离开', true],
    ['the member leaves seat 1', 1, [2, 3], -1, 'hostAway', '主持人临时有事离开', true],
    ['the member moves to a side seat', 2, [1, 3, 4], 4, 'selfLeftMic', undefined, false],
  ])('ends once when %s', async (_, own, occupied, ownAfter, reason, title, hasButton) => {
    begin(own);
    s.seat(occupied, ownAfter);
    await s.game.play(0.7);
    s.seat([], ownAfter);
    await s.game.play(0.7);
    expect([done, s.labels().Title]).toEqual([[`abort ${reason}`], title]);
    expect(s.game.root.find('PrimaryBtn')?.active ?? false).toBe(hasButton);
  });

  // The change comes at 500 ms, while the timer is still pending. In the first two cases the timer
  // runs out and finds the seat taken or the match over; `dispose` cancels it.
  test.each([
    ['the seat is taken again', () => s.seat([1, 2, 3], 2)],
    ['the match ends anyway', () => Object.assign(match, { isOn: false })],
    ['the flow is disposed', () => flow.dispose()],
  ])('goes on unnoticed if within 600 ms %s', async (_, meanwhile) => {
    begin(2);
    s.seat([1, 2], 2);
    await s.game.play(0.5);
    meanwhile();
    await s.game.play(1);
    expect([done, s.labels().Title]).toEqual([[], undefined]);
  });
});

// The second notice meets a busy flow, so it is dropped and its callback isn't called.
test('with a server only its word ends the match, and who began it may get ready again', async () => {
  const onClosed = vi.fn();
  match.hasServer = true;
  begin(2);
  s.seat([1]);
  await s.game.play(1);
  void flow.showSessionAbort('玩家离开', onClosed);
  void flow.showSessionAbort('又一条', onClosed);
  await s.game.play(0.1);
  expect(s.labels()).toMatchObject({ Body: '玩家离开', Label: '重新准备' });
  await answer('PrimaryBtn');
  expect([done, onClosed.mock.calls.length]).toEqual([[], 1]);
});
