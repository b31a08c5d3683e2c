import { LocalStorage } from '#framework/core/LocalStorage';

/** Stored for the device, not for the member. */
const KEY = 'restaurant_newbie_guide_done';
const DONE: readonly unknown[] = [true, 1, 'true'];

export const isNewbieGuideDone = (): boolean => DONE.includes(LocalStorage.get(KEY));

export const markNewbieGuideDone = (): void => LocalStorage.set(KEY, true);
