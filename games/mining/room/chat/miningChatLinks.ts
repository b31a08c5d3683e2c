import { type Fields, toId, toNumber } from '#framework/core/helpers/record';
import { plainText, uidOf } from './chatValues';
import type { MiningChatLink, MiningChatRun } from './MiningChatMessage';

/** The members named in a text: first those mentioned by place, then those whose nickname it contains. */
export function findMiningChatLinks(text: string, mentions: Fields[], people: Fields[]): MiningChatLink[] {
  const links: MiningChatLink[] = [];
  const unplaced: Fields[] = [];
  for (const mention of mentions) {
    const { id, nickname, is_all } = mention;
    if (!toId(id) || is_all === true) continue;
    const start = toNumber(mention.start, -1);
    const end = toNumber(mention.end, -1);
    if (Number.isInteger(start) && Number.isInteger(end) && start >= 0 && start < end && end <= text.length) {
      const name = plainText(nickname) || text.slice(start, end).replace(/^@/, '');
      links.push({ start, end, uid: plainText(id), name });
    } else {
      unplaced.push({ id, nickname });
    }
  }
  for (const person of [...people, ...unplaced]) {
    const uid = uidOf(person);
    const name = plainText(person.nickname);
    if (!uid || !name) continue;
    for (let start = text.indexOf(name); start >= 0; start = text.indexOf(name, start + name.length)) {
      const end = start + name.length;
      if (!links.some((link) => start < link.end && link.start < end)) links.push({ start, end, uid, name });
    }
  }
  return links.sort((a, b) => a.start - b.start);
}

/** The links of a notice, where each run already knows its member. */
export function linksOfRuns(runs: MiningChatRun[]): MiningChatLink[] {
  const links: MiningChatLink[] = [];
  let end = 0;
  for (const { text = '', uid, name } of runs) {
    const start = end;
    end += text.length;
    if (text && uid) links.push({ start, end, uid, name: name || text });
  }
  return links;
}
