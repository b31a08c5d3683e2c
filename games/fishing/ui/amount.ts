import { grouped } from '#framework/core/helpers/format';

/** Coins or hit points as "20,174": rounded down and never below 0. */
export const amount = (value: number | undefined): string => grouped(Math.max(0, value ?? 0));
