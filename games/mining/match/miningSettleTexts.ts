/*
 * Holds the words of the settlement and turns its figures into text. The name table and the set of
 * rare kinds are worked out once from the ore definitions, when the module loads, so a new ore
 * there turns up in both without a change here.
 */
import { grouped } from '#framework/core/helpers/format';
import { toCount } from '#framework/core/helpers/record';
import { ORE_DEFS, SPEC_NAME } from './MiningOreConfig';
import type { MiningSettleData } from './MiningSettleTypes';

export const MINING_RELATION_TEXT: Readonly<Record<MiningSettleData['relation'], string>> = {
  playmate: '玩伴',
  friend: '密友',
  cp: 'CP',
  none: '',
};

/** By kind of ore, with its size unless that is the smallest. */
export const ORE_DISPLAY_NAME: Readonly<Record<string, string>> = Object.fromEntries(
  ORE_DEFS.map(({ kind, spec, name }) => [kind, spec && spec !== 'mini' ? SPEC_NAME[spec] + name : name]),
);

export const RARE_ORE_KINDS: ReadonlySet<string> = new Set(
  ORE_DEFS.filter(({ rare }) => rare).map(({ kind }) => kind),
);

export const UNKNOWN_ORE_NAME = '矿物';

/** The relations that double a match's coins. */
export function hasMiningRelation(relation: string): boolean {
  // 'playmate' has a text of its own above but brings no doubling, and neither does a string that
  // isn't known here.
  return relation === 'friend' || relation === 'cp';
}

/** 12397 as "12,397". */
export function formatSettleNum(value: number | undefined): string {
  return grouped(toCount(value));
}

export function formatSettlePlain(value: number | undefined): string {
  return String(toCount(value));
}
