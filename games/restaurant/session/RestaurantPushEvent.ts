/** The events of the server's "QZ_RESTAURANT" push. */
export const RestaurantPushEvent = {
  COOK_SEAT_SYNC: 'cook_seat_sync',
  COOK_EVENT: 'cook_event',
  COOK_RESCUE: 'cook_rescue',
  COOK_AMOUNT: 'cook_amount',
  COOK_SPEED: 'cook_speed',
  BUG_CARD: 'bug_card',
  BUG_PROGRESS: 'bug_progress',
  RATING_HINT: 'rating_hint',
  ORDER_FINISHED: 'order_finished',
  REVENUE_FLY: 'revenue_fly',
  COOK_STOCK_EMPTY: 'cook_stock_empty',
  MIC_RELEASE: 'mic_release',
} as const;
export type RestaurantPushEvent = (typeof RestaurantPushEvent)[keyof typeof RestaurantPushEvent];
