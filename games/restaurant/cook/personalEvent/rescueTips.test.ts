/*
 * Checks how the rescue in a station's panel turns into a call for help, or into null once it is
 * done, out of time or without a usable id.
 */
import { expect, test } from 'vitest';
import { StationOrder } from '#games/restaurant/cook/order/StationOrder';
import { rescueOfPanel } from './rescueTips';

// Without an expiry the full 30 seconds remain. The id 'x' is NaN as a number, so no type can be
// worked out from it and 'flip' is left.
test.each([
  [
    { event_id: 7, help_type: 0 },
    { eventId: '7', type: 'oil', remainSec: 30 },
  ],
  [
    { eventId: 'x', state: 'ask' },
    { eventId: 'x', type: 'flip', remainSec: 30 },
  ],
  [{ event_id: 7, help_type: 3, state: 'DONE' }, null],
  [{ event_id: 7, expire_at: 1 }, null],
  [{ event_id: 0 }, null],
])("a panel's rescue %j asks for %j", (rescue, expected) => {
  const order = new StationOrder();
  order.panel = { rescue };
  expect(rescueOfPanel(order)).toEqual(expected);
});
