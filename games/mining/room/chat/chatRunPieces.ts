import type { Fields } from '#framework/core/helpers/record';
import { plainText, uidOf } from './chatValues';
import type { MiningChatRun } from './MiningChatMessage';

export const GOLD = '#FEDB7C';

/** By the number that the server gives a relation. */
export const RELATION_NAMES = ['', 'CP', '闺蜜', '铁铁', '知己'];

export function isViewer(person: Fields, viewer: string): boolean {
  return viewer !== '' && plainText(person.id) === viewer;
}

/** A person's name, or the given word when the viewer is meant. A tap opens the profile. */
export function personRun(person: Fields, viewer: string, selfWord: string, suffix = ''): MiningChatRun {
  const nickname = plainText(person.nickname);
  const text = (isViewer(person, viewer) ? selfWord : nickname || '用户') + suffix;
  return { text, color: GOLD, uid: uidOf(person), name: nickname || text };
}

export function avatarRuns(person: Fields, size = 36): MiningChatRun[] {
  const name = plainText(person.nickname);
  return imageRuns(person.avatar_url || person.avatar, size).map((run) => ({
    ...run,
    round: true,
    uid: uidOf(person),
    name,
  }));
}

/** Nothing without an address. */
export function imageRuns(url: unknown, width: number, height = width): MiningChatRun[] {
  const imageUrl = plainText(url);
  return imageUrl ? [{ imageUrl, width, height }] : [];
}

export function badgeRun(
  localImage: string,
  width: number,
  height: number,
  badgeText?: string,
): MiningChatRun {
  return badgeText === undefined ? { localImage, width, height } : { localImage, width, height, badgeText };
}
