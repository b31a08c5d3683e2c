import type { OrderItem } from '#games/restaurant/orders/OrderItem';

/** Whether it is a valid order that waits for a cook. Only those can be selected. */
export function isClaimable({ tab, state, claimed }: OrderItem): boolean {
  return tab === 'all' && state !== 'preparing' && !claimed;
}
