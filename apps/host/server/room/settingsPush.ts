/** A push of the stand-in's own: how the side panel's switches stand, as `settings` by their names. */
export const SETTINGS_PUSH = 'STAND_IN_SETTINGS';
