import type { Look } from '#framework/ui/kit/specs';

export const NAVY = '#1d4f8c';

/** White words with a dark rim, which can be read over water, boat and buttons alike. */
export const overWater = (text: string, fontSize: number, rim = NAVY): Look => ({
  text,
  fontSize,
  bold: true,
  color: '#ffffff',
  outline: { color: rim, width: Math.max(2.5, fontSize / 9) },
});
