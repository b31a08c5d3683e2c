import { expect, test, vi } from 'vitest';
import { GFM } from '#framework/core/GFM';
import {
  applyCookFloatEarn,
  bindCookFloatEarn,
  bindCookFloatSync,
  cancelCookFloatEarn,
  hasCookFloatEarnPending,
  requestCookFloatSync,
  stageCookFloatEarn,
} from '#games/restaurant/cook/CookFloatSync';

const unbind = () => {
  bindCookFloatSync(null);
  bindCookFloatEarn(null);
};

test.each([
  ['the shell closes', unbind],
  ['another game starts', () => GFM.reset()],
])('reaches the float button until %s', (_when, end) => {
  const sync = vi.fn();
  const earn = { stage: vi.fn(), apply: vi.fn(), cancel: vi.fn(), hasPending: () => true };
  bindCookFloatSync(sync);
  bindCookFloatEarn(earn);
  requestCookFloatSync({ hasMine: false, orderId: '7' });
  stageCookFloatEarn(500);
  applyCookFloatEarn({ pulse: false });
  expect(hasCookFloatEarnPending()).toBe(true);

  end();
  requestCookFloatSync();
  stageCookFloatEarn(600);
  cancelCookFloatEarn();
  expect(hasCookFloatEarnPending()).toBe(false);

  expect(sync.mock.calls).toEqual([[{ hasMine: false, orderId: '7' }]]);
  expect(earn.stage.mock.calls).toEqual([[500]]);
  expect(earn.apply.mock.calls).toEqual([[{ pulse: false }]]);
  expect(earn.cancel).not.toHaveBeenCalled();
});
