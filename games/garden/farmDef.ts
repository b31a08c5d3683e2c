/** The garden's build flags and developer switches. */

/** Test servers, unless the host says otherwise. */
export const WEB_USE_TEST: boolean = true;
/** Forces the language instead of taking the one of the member's country. */
export const DEV_LANG: 'zh' | 'en' | 'ar' | undefined = undefined;
export const DEV_SHOW_SIGN_PAVILION_GUIDE_ON_ENTER: boolean = false;
export const DEV_SHOW_EMPTY_LAND_PLANT_GUIDE_ON_ENTER: boolean = false;
/** Runs the earlier newbie guide on a made-up garden, beginning with the step of the number below (from 1). */
export const DEV_USE_NEWBIE_GUIDE_MOCK: boolean = false;
export const DEV_NEWBIE_GUIDE_MOCK_STEP: number | undefined = undefined;

// Settings that no code reads.
export const USE_NEWBIE_GUIDE_V2: boolean = true;
export const DEV_SHOW_GROWTH_DIRECTION_V2_ON_ENTER: boolean = true;
export const DEV_SHOW_LEVEL_UP_POPUP_ON_ENTER: boolean = false;
