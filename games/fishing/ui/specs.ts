import { goldenOutlinedIn, wordsOutlinedIn } from '#framework/ui/kit/theme';

export { icon, text } from '#framework/ui/kit/specs';

export const sea = { deep: '#1d4f8c', night: '#0b2447', foam: '#c5f3ff', gold: '#ffe27a' } as const;

/** White bold words with an outline, which can be read over water and sky. */
export const overWater = wordsOutlinedIn(sea.deep);

export const golden = goldenOutlinedIn('#9a4f0c');

/** A stretching plate of dark blue glass. */
export const GLASS = 'fishing/ui/glass';
