import { expect, test, vi } from 'vitest';
import {
  applyCookFloatEarn,
  bindCookFloatEarn,
  bindCookFloatSync,
  cancelCookFloatEarn,
  hasCookFloatEarnPending,
  requestCookFloatSync,
  stageCookFloatEarn,
} from '#games/restaurant/cook/CookFloatSync';

test('reaches the float button only while the shell is open', () => {
  const sync = vi.fn();
  const earn = { stage: vi.fn(), apply: vi.fn(), cancel: vi.fn(), hasPending: () => true };
  bindCookFloatSync(sync);
  bindCookFloatEarn(earn);
  requestCookFloatSync({ hasMine: false, orderId: '7' });
  stageCookFloatEarn(500);
  applyCookFloatEarn({ pulse: false });
  expect(hasCookFloatEarnPending()).toBe(true);

  bindCookFloatSync(null);
  bindCookFloatEarn(null);
  requestCookFloatSync();
  stageCookFloatEarn(600);
  cancelCookFloatEarn();
  expect(hasCookFloatEarnPending()).toBe(false);

  expect(sync.mock.calls).toEqual([[{ hasMine: false, orderId: '7' }]]);
  expect(earn.stage.mock.calls).toEqual([[500]]);
  expect(earn.apply.mock.calls).toEqual([[{ pulse: false }]]);
  expect(earn.cancel).not.toHaveBeenCalled();
});
