import { clamp } from '#framework/core/helpers/numbers';
import { toCount } from '#framework/core/helpers/record';

/** A player's pick: stack first for a higher mine, or go straight to the default one. `None` is never sent. */
export const MiningChoice = { None: 0, Advanced: 1, Default: 2 } as const;
export type MiningChoice = (typeof MiningChoice)[keyof typeof MiningChoice];

export const toChoice = (value: unknown) => clamp(toCount(value), 0, 2) as MiningChoice;
