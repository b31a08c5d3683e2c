export const RARE_LEVELS = ['A', 'S', 'SS', 'SSS'] as const;

/** The level that a text names, in any case; undefined for one that has no look of its own. */
export const rareLevelOf = (text = '') => RARE_LEVELS.find((level) => level === text.trim().toUpperCase());
