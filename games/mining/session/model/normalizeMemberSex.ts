import { toText } from '#framework/core/helpers/record';

/** 1 is female; undefined for all that is neither 0 nor 1. */
export function normalizeMemberSex(value: unknown): 0 | 1 | undefined {
  return ([0, 1] as const).find((sex) => String(sex) === toText(value));
}
