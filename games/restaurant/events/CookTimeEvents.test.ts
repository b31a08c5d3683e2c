/*
 * Checks the plain functions behind the timed cooking events: translating server values, seconds
 * left, bonus and loss amounts, and the wording for each role. The clock is frozen before each
 * test, because the seconds left depend on the current time. The state tests start from a demo
 * event and override single fields, so a row shows just what differs from the demo.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  type BugCatchState,
  bugCatchCanTap,
  bugHelperLine2Rich,
  bugHelperSuccessText,
  bugVictimLine1,
  buildBugCatchEnd,
  createDemoBugCatch,
  nextCatchCount,
} from '#games/restaurant/events/BugCatchEvent';
import {
  calcBonusAmount,
  personalEventActionLabel,
  personalEventTypeFromServer,
  personalEventTypeToServer,
  pickPersonalEventHint,
  remainSecFromExpireAt,
} from '#games/restaurant/events/PersonalEvent';
import {
  createDemoRescueEvent,
  type RescueEventState,
  rescueCtaText,
  rescueHint,
  rescueTitle,
} from '#games/restaurant/events/RescueEvent';

beforeEach(() => {
  // In milliseconds; the expiry times below are read against 1,700,000,000 seconds.
  vi.useFakeTimers({ now: 1_700_000_000_000 });
});
afterEach(() => {
  vi.useRealTimers();
});

// Numbers, numeric strings and words are all accepted, and `fuel` is another word for oil. Unknown
// values give null, not a default type.
test.each([
  [1, 'flip'],
  ['2', 'oil'],
  ['fuel', 'oil'],
  ['fire', 'fire_down'],
  [4, null],
  [0, null],
  ['', null],
])('the server calls %j what is %j here', (value, type) => {
  expect(personalEventTypeFromServer(value)).toBe(type);
});

test('tells the server by number', () => {
  expect((['flip', 'oil', 'fire_down'] as const).map(personalEventTypeToServer)).toEqual([1, 2, 3]);
});

// Missing, unreadable, zero and negative times fall back to 15 seconds. From 10,000,000,000 up a
// value is read as milliseconds: 1,700,000,000,200 is 0.2 seconds ahead and rounds up to 1, while
// 10,000,000,000 itself lies long in the past and gives 0.
test.each([
  [undefined, 15],
  ['abc', 15],
  [0, 15],
  [-5, 15],
  [1_700_000_030, 30],
  [1_700_000_000_200, 1],
  [1_699_999_999, 0],
  [10_000_000_000, 0],
])('an event that ends at %j has %j seconds left', (expireAt, seconds) => {
  expect(remainSecFromExpireAt(expireAt)).toBe(seconds);
});

// The other side of that limit: one less is still taken as seconds and lies far ahead.
test('9,999,999,999 is still a time in seconds', () => {
  expect(remainSecFromExpireAt(9_999_999_999)).toBe(9_999_999_999 - 1_700_000_000);
});

// Five percent of 10 is 0.5 and comes out as 1; a negative amount gives 0, not a negative bonus.
test.each([
  [1200, 5, 60],
  [10, 5, 1],
  [-100, 5, 0],
])('of %d, %d percent are %d', (amount, percent, bonus) => {
  expect(calcBonusAmount(amount, percent)).toBe(bonus);
});

test('words for the cook and for helpers', () => {
  expect([rescueTitle('host'), rescueTitle('guest')]).toEqual(['料理异常，寻求帮助', '请求协助']);
  expect(personalEventActionLabel('fire_down')).toBe('点击关小火');
  expect(personalEventActionLabel('flip', true)).toBe('帮TA翻面');
  expect(pickPersonalEventHint('oil', -4)).toBe('油快干了');
});

test.each<[Partial<RescueEventState>, string, string]>([
  [{ role: 'host' }, '无法自己操作，快寻求麦上他人「加油」', '等待中'],
  [{ claimed: true }, '已有人抢先完成', '已结束'],
  [{ hostName: '' }, '帮 TA「加油」· 双方各+5%', '加油'],
])('a rescue with %j reads %s', (fields, hint, cta) => {
  const state = { ...createDemoRescueEvent('guest', 'oil'), ...fields };
  expect([rescueHint(state), rescueCtaText(state)]).toEqual([hint, cta]);
});

// The demo helper can tap, and each later row changes one field, which alone must be enough to
// forbid it.
test.each<[Partial<BugCatchState>, boolean]>([
  [{}, true],
  [{ role: 'victim' }, false],
  [{ selfCaught: true }, false],
  [{ catchCount: 3 }, false],
  [{ remainSec: 0 }, false],
  [{ phase: 'success' }, false],
  [{ phase: 'victim_result' }, false],
])('a bug with %j can be tapped: %j', (fields, can) => {
  expect(bugCatchCanTap({ ...createDemoBugCatch('helper'), ...fields })).toBe(can);
});

test('counts catches and what the order loses', () => {
  // Fractions are cut off, negatives become 0, and the count stops at the 3 catches that clear a
  // bug.
  expect([2.7, -1, 7].map(nextCatchCount)).toEqual([2, 0, 3]);
  const losses = [0, 1, 2, 3].map(
    (caught) => buildBugCatchEnd(createDemoBugCatch('victim', 1200, caught)).lossAmount,
  );
  // Of 1200, the loss falls from 30 percent by 10 with each catch, down to nothing at three.
  expect(losses).toEqual([360, 240, 120, 0]);
});

test('names people, and keeps markup in a name from taking effect', () => {
  const state = createDemoBugCatch('helper');
  // An empty string and a missing name must both lead to the default words.
  const nobody = { ...state, attackerFamilyName: '', attackerNickname: undefined, victimName: undefined };
  expect(bugVictimLine1(nobody)).toBe('「某家族」某人 使坏');
  expect(bugHelperSuccessText(nobody)).toBe('成功帮TA抓虫，挽救了损失');
  // The name is escaped before it is put between the colour tags, so its own brackets show as
  // text.
  expect(bugHelperLine2Rich({ ...state, victimName: '<b>&' })).toBe(
    '<color=#ffffff>在</color><color=#00ffb2>@&lt;b&gt;&amp;</color><color=#ffffff>锅里</color>',
  );
});
