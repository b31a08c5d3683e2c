import { toNumber } from '#framework/core/helpers/record';

/** What a mic seat is for, as the server numbers it. Orders are numbered alike. */
export enum MicCookType {
  /** The chat stool: one sits there without cooking. */
  Hang = 0,
  /** Deep-frying. */
  Fry = 1,
  Pan = 2,
  Boil = 3,
  Steam = 4,
  Roast = 5,
}

export type MicCookKind = 'hang' | 'fry' | 'pan' | 'boil' | 'steam' | 'roast';

/** The order in which the kinds are offered. */
export const MIC_COOK_KIND_ORDER: readonly MicCookKind[] = ['pan', 'fry', 'boil', 'steam', 'roast', 'hang'];

// Both lists are indexed by `MicCookType`.
const KINDS: readonly MicCookKind[] = ['hang', 'fry', 'pan', 'boil', 'steam', 'roast'];
const LABELS = ['', '炸', '煎', '煮', '蒸', '烤'];

/** A missing or unreadable type is the chat stool; a number that stands for nothing gives null. */
export function micCookTypeToKind(value: unknown): MicCookKind | null {
  return KINDS[toNumber(value)] ?? null;
}

export function kindToMicCookType(kind: string | null | undefined): MicCookType | null {
  const type = KINDS.indexOf(kind as MicCookKind);
  return type < 0 ? null : type;
}

export function micCookTypeLabel(value: unknown): string {
  return LABELS[toNumber(value)] ?? '';
}

export function isCookingMicCookType(value: unknown): boolean {
  const type = toNumber(value);
  return type >= MicCookType.Fry && type <= MicCookType.Roast;
}

/** Whether it is the type of any seat, the chat stool included. */
export function isMicCookType(value: unknown): boolean {
  return toNumber(value, -1) === MicCookType.Hang || isCookingMicCookType(value);
}
