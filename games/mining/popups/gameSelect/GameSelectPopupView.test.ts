/*
 * Plays the popup with players in seats 2 and 3 and follows their picks to the promise that `open`
 * gave. A pick comes in by a tap of the local player, who has seat 2 unless a test says otherwise,
 * or through setPlayerSelection. The tests check when the popup closes, what its callers get and
 * which callbacks have run.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { textsIn } from '#engine/testing/shown';
import { type Screens, startScreens } from '#games/mining/ui/screenFixture';
import { GameSelectPopupView } from './GameSelectPopupView';
import { prefabs } from './GameSelectPopupView.prefab';

let s: Screens;
let popup: GameSelectPopupView;
let results: unknown[];
beforeEach(async () => {
  s = await startScreens(prefabs);
  s.seat([2, 3], 2);
  results = [];
  popup = s.add('prefab/mining/room/shell/GameSelectPopup').ensure(GameSelectPopupView);
  popup.set({ onSelectionChange: vi.fn(), onCancel: vi.fn() });
});

/**
 * The pick isn't awaited but lands in `results` when it comes. The 0.4 s outlast the way in, which
 * takes 0.2 + 0.1.
 */
async function open(seat?: number) {
  void popup.open(seat).then((pick) => results.push(pick));
  await s.game.play(0.4);
}

/**
 * The last part of a picture's name tells the state of the card: on, off or dim.
 */
const cards = () => ['HigherCard', 'DefaultCard'].map((name) => s.pictureOn(name)?.split('_').at(-1));

test('the players disagree, are told so, and it closes when they agree', async () => {
  await open();
  popup.setPlayerSelection(3, 'mining');
  expect(cards()).toEqual(['off', 'off']);
  await s.tap('HigherCard');
  expect(cards()).toEqual(['on', 'dim']);
  expect(s.labels()).toMatchObject({
    HigherSelectedBy: '2号麦已选',
    DefaultSelectedBy: '3号麦已选',
    Hint: '双方选择不一致，请重新确认',
  });
  expect(results).toEqual([]);

  // This tap makes the picks agree. The panel is still there for the 0.15 s of its way out, so its
  // texts can be read before the clock moves on.
  await s.game.tap(popup.node.find('DefaultButton'));
  expect(textsIn(popup.node.find('DefaultButton')!)).toEqual(['进入默认矿场', '乙', '丙']);
  expect(s.labels().Hint).toBeUndefined();
  await s.game.play(0.2);
  expect([results, popup.node.active]).toEqual([['mining'], false]);
  expect(vi.mocked(popup.onSelectionChange!).mock.calls.join(' ')).toBe('2,stack 2,mining');
});

// Seat 4 isn't a player's, so neither its tap nor its pick is kept. Once 2 and 3 agree, the one
// result goes to both waiting calls.
test("both callers get the picks that came from the server; other seats' don't count", async () => {
  await open(4);
  await open(4);
  await s.tap('HigherButton');
  popup.setPlayerSelection(4, 'mining');
  expect(popup.selections.size).toBe(0);
  for (const seat of [2, 3]) popup.setPlayerSelection(seat, 'stack');
  await s.game.play(0.2);
  expect(results).toEqual(['stack', 'stack']);
  expect(popup.onSelectionChange).not.toHaveBeenCalled();
});

// The last column is the number of onCancel calls.
test.each([
  ['its close button', () => s.tap('Close'), 1],
  ['a tap beside it', () => s.game.tap(popup.node.find('Dim'), 0, 700), 1],
  ['its owner', () => popup.cancel(), 0],
])('cancelled by %s', async (_, cancel, calls) => {
  await open();
  // A tap on the panel itself must not close the popup.
  await s.tap('Subtitle');
  expect(popup.isOpen).toBe(true);
  await cancel();
  await s.game.settle();
  expect([results, popup.node.active]).toEqual([[null], false]);
  expect(popup.onCancel).toHaveBeenCalledTimes(calls);
});

// The second `open` comes 0.05 s into the way out of 0.15 s. The first caller still gets 'stack',
// while the second goes on waiting with cleared picks, so there is one result. At rest the panel's
// share is 1, which makes its scale the layout's 1.15.
test('opened again on its way out, it stays, at the scale of the layout', async () => {
  await open();
  for (const seat of [2, 3]) popup.setPlayerSelection(seat, 'stack');
  await s.game.play(0.05);
  void popup.open(3);
  popup.applyLayout(900, 1600, 1.15);
  await s.game.play(0.5);
  expect([results, popup.node.active, cards()]).toEqual([['stack'], true, ['off', 'off']]);
  expect(popup.node.child('Panel')).toMatchObject({ scale: 1.15, opacity: 255 });
});
