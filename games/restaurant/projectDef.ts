/** Takes the game's debug lines. To find a fault, print them here. */
export function restaurantLog(..._values: unknown[]): void {}

/** The developer's mock panel, switched on from the browser's console. */
export function showRestaurantUiMock(): boolean {
  return (globalThis as { __RESTAURANT_SHOW_UI_MOCK__?: unknown }).__RESTAURANT_SHOW_UI_MOCK__ === true;
}
