import type { GuideGestureStyle } from './GuideStep';

/** The dim of the garden's guides: black at 155 of 255. */
export const GUIDE_DIM = '#0000009b';

/** How a hand taps towards what lies to its upper left. */
export const HAND_SWING = {
  type: 'moveDiagonalLoop',
  direction: 'leftTopToRightBottom',
  distance: { x: 22, y: -22 },
} as const satisfies GuideGestureStyle['animation'];
