import { hostPicture } from '#apps/host/hostPicture';
import { people } from '#apps/host/server/people';
import type { Fields } from '#framework/core/helpers/record';

export const gifts = [
  { id: 1, name: '小心心', price: 1, icon_url: hostPicture('common/heart') },
  { id: 2, name: '幸运星', price: 9, icon_url: hostPicture('common/star') },
  { id: 3, name: '惊喜盒', price: 52, icon_url: hostPicture('common/gift') },
  { id: 4, name: '小皇冠', price: 520, icon_url: hostPicture('common/crown') },
];

/** The pictures that can be sent, in place of a phone's album. */
export const album = [
  { name: '花园', url: hostPicture('card_garden') },
  { name: '厨房', url: hostPicture('card_restaurant') },
  { name: '金矿', url: hostPicture('card_mining') },
  { name: '鱼塘', url: hostPicture('card_fishing') },
];

/** Each "@name" in a text that names somebody. */
export function mentionsIn(text: string): Fields[] {
  return [...text.matchAll(/@/g)].flatMap(({ index: start }) => {
    const person = people.find(({ nickname }) => text.startsWith(nickname, start + 1));
    if (!person) return [];
    const { uid, member_id, nickname } = person;
    return { id: uid, member_id, nickname, start, end: start + 1 + nickname.length };
  });
}

export const LONGEST_LINE = 200;
/** The code of a line that was refused for what it says. */
export const RISKY_LINE = 4202;
