import { hostPicture } from '#apps/host/hostPicture';
import { toId } from '#framework/core/helpers/record';

/** A member of the app. The first one is the player unless the page says otherwise; all know each other. */
export interface Person {
  member_id: number;
  /** The encrypted id, which requests carry. */
  uid: string;
  nickname: string;
  /** 1 is female. */
  sex: 0 | 1;
  avatar: string;
  /** Signs this member in. */
  code: string;
  /** How far their garden is when first seen. */
  gardenLevel: number;
  /** How close they are to the player: 1 couple, 2 best friend, 3 and 4 other ties; 0 none. */
  intimacy: number;
}

const rows: [nickname: string, sex: 0 | 1, face: number, gardenLevel: number, intimacy: number][] = [
  ['小满', 1, 2, 1, 0],
  ['阿柚', 1, 4, 4, 2],
  ['木子', 0, 3, 7, 1],
  ['晚风', 0, 10, 12, 0],
  ['糖糖', 1, 13, 3, 0],
  ['大树', 0, 7, 9, 3],
  ['团子', 1, 9, 6, 4],
  ['星野', 0, 15, 15, 0],
  ['阿布', 0, 12, 2, 0],
];

export const people: Person[] = rows.map(([nickname, sex, face, gardenLevel, intimacy], i) => ({
  member_id: 1_203_001 + i * 17,
  uid: `${'5eed0a1b2c3d4e5f'.slice(i)}${'9f8e7d6c5b4a3921'}${'0123456789abcdef'.slice(0, i)}`,
  nickname,
  sex,
  avatar: hostPicture(`common/avatar_${face}`),
  code: `try-${i + 1}`,
  gardenLevel,
  intimacy,
}));

/** Enough to fill the largest room. They can't sign in, have no friends, and come only when they are wished for. */
export const extras: Person[] = [...'桃杏梨柚橙莓瓜枣栗橘荔芒椰柠榴葡蕉樱豆米麦茶糖糕'].map((name, i) => ({
  ...people[0]!,
  member_id: 1_300_001 + i,
  uid: `extra-${i + 1}`,
  nickname: `小${name}`,
  // An address for each, as real members have.
  avatar: `${hostPicture(`common/avatar_${1 + (i % 15)}`)}?extra=${i + 1}`,
  code: '',
}));

/** By either of their ids. */
export function findPerson(id: unknown): Person | undefined {
  const wanted = toId(id);
  return [...people, ...extras].find(
    (person) => person.uid === wanted || String(person.member_id) === wanted,
  );
}
