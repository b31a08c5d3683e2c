import type { PersonalEventType } from '#games/restaurant/events/PersonalEvent';

export const PERSONAL_CARD_W = 720;
export const PERSONAL_CARD_H = 360;
export const BANNER_SIZE = [320, 107] as const;
export const FIRE_SLIDER_W = 300;
export const FIRE_SLIDER_H = 120;

/** The ends of the knob's way in the slider, and its height there. */
export const FIRE_TRACK = { low: -108.5, high: 124.5, y: 22 } as const;

/** Heights in the card, from its middle. */
export const PERSONAL_EVENT_LAYOUT: Record<
  PersonalEventType,
  { bannerY: number; timerY: number; showFireSlider: boolean }
> = {
  fire_down: { bannerY: 78, timerY: -48, showFireSlider: true },
  flip: { bannerY: 88, timerY: -90, showFireSlider: false },
  oil: { bannerY: 88, timerY: -94, showFireSlider: false },
};
