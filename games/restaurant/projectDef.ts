/** Test servers, unless the host says otherwise. */
export const WEB_USE_TEST: boolean = true;

/** Takes the game's debug lines. To find a fault, print them here. */
export function restaurantLog(..._values: unknown[]): void {}

/** The developer's mock panel, switched on from the browser's console. */
export function showRestaurantUiMock(): boolean {
  return (globalThis as { __RESTAURANT_SHOW_UI_MOCK__?: unknown }).__RESTAURANT_SHOW_UI_MOCK__ === true;
}

// Nothing reads these.
export const DEV_LANG: string | undefined = undefined;
export const RESTAURANT_USE_MOCK: boolean = false;
export const RESTAURANT_VERBOSE_LOG: boolean = false;
