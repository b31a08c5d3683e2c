import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { textsIn } from '#engine/testing/shown';
import type { CookPanel } from '#games/restaurant/cook/CookPanel';
import { startRoom } from '#games/restaurant/testing/roomFixture';
import { CookStockEmptyPopup } from './CookStockEmptyPopup';
import { openCookStockEmptyPopup } from './openCookStockEmptyPopup';
import { isOutOfFish } from './stockEmptyRules';

describe('the popup', () => {
  test.each([
    ['BtnPutBack', 'putBack'],
    ['BtnOk', 'ok'],
    ['BtnClose', 'ok'],
    ['the mask', 'close'],
  ])('is filled anew by a second notice, to which alone %s answers "%s"', async (button, result) => {
    const { game, tap } = await startRoom({}, { screens: { CookStockEmptyPopup } });
    onTestFinished(() => game.dispose());
    const [first, second] = [vi.fn(), vi.fn()];
    void openCookStockEmptyPopup({ title: '旧的', onResult: first });
    await game.play(0.6);
    void openCookStockEmptyPopup({ title: ' ', content: '<b>剩余27条</b> &lt;\n没鱼了', onResult: second });
    await game.play(0.6);
    expect(textsIn(game.root).slice(0, 2)).toEqual(['烹饪完成', '<b>剩余27条</b> &lt;\n没鱼了']);

    // The first tap on it was meant for what lay there before.
    const tapMask = () => game.tap(game.root.find('Mask'), 0, -700);
    await tapMask();
    await game.play(1);
    await (button === 'the mask' ? tapMask() : tap(button));
    await game.play(0.6);
    expect([first.mock.calls, second.mock.calls]).toEqual([[], [[result]]]);
  });
});

const DRY: CookPanel = { remain_seconds: 0, cooked_count: 3, fish: { count: 30 } };

test.each<[string, Parameters<typeof isOutOfFish>[0], CookPanel, boolean]>([
  ['no time, no fish and more to cook', {}, {}, true],
  ['time left on the console', { remainSec: 4 }, {}, false],
  ['time left only in an old panel', { remainSec: 0 }, { remain_seconds: 40 }, true],
  ['a fish in the pot', {}, { pot_qty: 1 }, false],
  ['fish in the bag', {}, { fish_supply: { normal: { stock: '2' } } }, false],
  ['a pause', {}, { state: 8 }, false],
  ['a pause after the fish ran out', { stockEmpty: true }, { state: 8 }, true],
  ['all fish cooked', {}, { cooked_count: 30 }, false],
  ["all of the console's fish cooked", { qty: 3 }, { fish: {} }, false],
])('with %s', (_, shown, panel, expected) => {
  expect(isOutOfFish(shown, { ...DRY, ...panel })).toBe(expected);
});
