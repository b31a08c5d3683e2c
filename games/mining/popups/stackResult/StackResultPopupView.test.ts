/*
 * Checks the result of the stacking challenge in its two modes. Without a server the popup picks
 * the mine by score and closes by its own countdown or a tap; with one it follows the room's state
 * and ignores both. Time passes on the game's clock, and room state is pushed into the model and
 * then announced, as the popup reacts to the event. The last cases make sure that a failed opening
 * doesn't hold up the match.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { App } from '#framework/core/App';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import { MINING_EVENT } from '#games/mining/session/model/MiningModel';
import { type Screens, startScreens } from '#games/mining/ui/screenFixture';
import { openStackResult } from './openStackResult';
import type { StackResultData } from './StackResultData';
import { StackResultPopupView } from './StackResultPopupView';
import { prefabs } from './StackResultPopupView.prefab';

let s: Screens;
let isClosed: boolean;
beforeEach(async () => {
  s = await startScreens(prefabs);
  isClosed = false;
});

function open(data: Partial<StackResultData> = {}) {
  void openStackResult({ score: 0, maxCombo: 0, comboScore: 0, ...data }).then(() => {
    isClosed = true;
  });
  // Uses up 0.4 of the popup's seconds, which the timings below include.
  return s.game.play(0.4);
}

describe('without a server', () => {
  // The scores lie on the tiers' edges: 104 is the last that gives gold and 105 the first that
  // gives diamond. After 0.4 seconds 2.6 remain, shown rounded up as 3. The letter stands in for
  // players without a name.
  test.each([
    [0, '石场', '得分0-9可进入', 'stone'],
    [104, '金矿区', '得分55-104可进入', 'gold'],
    [105, '钻石矿区', '得分105及以上可进入', 'diamond'],
  ])('a score of %i unlocks %s', async (score, TierName, TierRange, ore) => {
    await open({ score });
    expect(s.labels()).toMatchObject({
      UnlockText: '已解锁',
      TierName,
      TierRange,
      TimerNumber: '3',
      Letter: '矿',
    });
    expect(s.pictureOn('OreIcon')).toBe(`mining/ui/stack/ore_${ore}`);
  });

  test("closes after three seconds, not by its mask, and gives the host's controls back", async () => {
    await open();
    await s.game.tap(s.game.root.find('Mask'), 0, 700);
    // 0.4 + 2.4 = 2.8 seconds, just short of the three; the next 0.6 pass the limit and leave time
    // for closing.
    await s.game.play(2.4);
    expect([isClosed, NativeUiGuard.visible]).toEqual([false, false]);
    await s.game.play(0.6);
    expect([isClosed, NativeUiGuard.visible]).toEqual([true, true]);
  });

  test('a tap closes it earlier', async () => {
    await open();
    await s.tap('TierCard');
    await s.game.play(0.2);
    expect(isClosed).toBe(true);
  });
});

describe('with a server', () => {
  const onAwaitingServer = vi.fn();
  const push = (state: object) => {
    s.mining.applyStackRoomState({ session_id: 'match', ...state });
    s.mining.emit(MINING_EVENT);
  };
  beforeEach(async () => {
    onAwaitingServer.mockClear();
    // Matches the popup's session and a stage other than idle, so that none of the conditions for
    // closing holds at the start.
    Object.assign(s.mining, { sessionId: 'match', selectionStage: 'playing' });
    // Leaves 12,600 - 10,000 = 2,600 ms until the deadline, which still reads 3 after opening.
    push({ phase: 7, mine_id: 9, stacking_result_deadline_ms: 12_600, server_time_ms: 10_000 });
    await open({ score: 200, serverControlled: true, sessionId: 'match', onAwaitingServer });
  });

  test('waits for it past the deadline, whatever is tapped, and asks once', async () => {
    expect(s.labels().TimerNumber).toBe('3');
    await s.tap('TierCard');
    // Many updates run after the deadline, and the callback must still be called once.
    await s.game.play(5);
    expect([s.labels().TimerNumber, s.labels().TimerText, isClosed]).toEqual([
      undefined,
      '等待进入矿区',
      false,
    ]);
    expect(onAwaitingServer).toHaveBeenCalledOnce();
  });

  test('shows the mine that it chose, as soon as it is known', () => {
    expect([s.labels().UnlockText, s.pictureOn('OreIcon')]).toEqual(['矿区加载中', undefined]);
    // The ids are 8, 9 and 10, so mine 9 is the second, with a range from 20 to 40 - 1 = 39. The
    // score of 200 lies outside it: the server's choice counts, not the score.
    const mine_tiers = ['浅层', '深层', '秘境'].map((mine_name, i) => ({
      mine_id: 8 + i,
      mine_name,
      min_score: 20 * i,
    }));
    push({ mine_tiers });
    expect(s.labels()).toMatchObject({ TierName: '深层', TierRange: '得分20-39可进入' });
  });

  // Each change meets one of the three conditions for closing; the empty push then announces it.
  test.each([{ roomGamePhase: 8 }, { sessionId: 'next' }, { selectionStage: 'idle' }])(
    'closes on %j',
    async (change) => {
      Object.assign(s.mining, change);
      push({});
      await s.game.play(0.2);
      expect(isClosed).toBe(true);
    },
  );
});

test.each([
  ['is cancelled', () => App.instance.uiManager.cancelPendingOpens(StackResultPopupView)],
  ['fails', () => vi.spyOn(StackResultPopupView.prototype, 'onOpen').mockRejectedValue(new Error())],
])('the match goes on when the open %s', async (_, disturb) => {
  const opening = open();
  // Comes right after the call, while the opening is still under way. The promise must resolve all
  // the same.
  disturb();
  await opening;
  expect([isClosed, s.labels().Title]).toEqual([true, undefined]);
});
