import { asRecord, type Fields, isRecord, listOf, toId } from '#framework/core/helpers/record';

/** Text as it stands: offsets into a message count its blanks. */
export function plainText(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

export function giftOf(input: Fields): Fields | undefined {
  const gift = input.giftSend ?? input.gift_send;
  return isRecord(gift) ? gift : undefined;
}

/** The members that a gift went to. */
export function giftTargets(gift: Fields | undefined): Fields[] {
  const targets = listOf(gift, 'targets').filter(isRecord);
  return targets.length > 0 ? targets : [asRecord(gift).target].filter(isRecord);
}

/** The id that opens a person's profile; "" if they have none. */
export function uidOf(person: Fields): string {
  return toId(person.id) || toId(person.uid);
}
