/*
 * Turns a member into the text that a click on a name carries, such as "id:42|Mia", and reads it
 * back. It also turns loosely typed mentions into ranges that hold for a given text: each record
 * is located by its own numbers or else by its name, then the results are sorted and overlaps
 * dropped. Records that don't fit the text are left out.
 */
import { type Fields, isRecord, textOf, toFlag, toId, toText } from '#framework/core/helpers/record';

/** An "@name" inside a line's text. */
export interface ChatMention {
  start: number;
  /** Exclusive. */
  end: number;
  id?: string;
  memberId?: string;
  nickname: string;
  isAll: boolean;
}

type Range = Pick<ChatMention, 'start' | 'end'>;

const EVERYONE = '所有人';

/** What a click on an "@name" carries, or null when it leads to nobody. */
export function buildAtClickParam(id: unknown, nickname?: unknown): string | null {
  const memberId = toId(id);
  if (!memberId) return null;
  // Half an emoji, left over from a cut nickname, can't be encoded.
  const name = toText(nickname).replace(/\p{Surrogate}/gu, '');
  // Encoding turns a bar in the name into %7C, so the first plain bar is the separator. Without a
  // name there is no bar.
  return `id:${memberId}${name && `|${encodeURIComponent(name)}`}`;
}

export function parseAtClickParam(param: unknown): { memberId?: string; nickname?: string } | null {
  const text = toText(param);
  // Text without the prefix is a bare nickname. Everyone is no single member, so that word leads
  // nowhere.
  if (!text.startsWith('id:')) return text && text !== EVERYONE ? { nickname: text } : null;
  const [id, ...rest] = text.slice('id:'.length).split('|');
  // Joined again, so that a name that came unencoded keeps its bars: "id:7|a|b" gives "a|b".
  const nickname = decode(rest.join('|')).trim();
  return {
    memberId: toId(id) || undefined,
    nickname: nickname === EVERYONE ? undefined : nickname || undefined,
  };
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    // A stray percent sign, as in "100%", makes the decoder throw; the text is then taken
    // literally.
    return text;
  }
}

/** The mentions that the text really holds, in order and without overlaps. */
export function normalizeAtMentions(text: string | undefined, mentions: unknown): ChatMention[] {
  if (!text || !Array.isArray(mentions)) return [];
  const found = mentions
    .filter(isRecord)
    .flatMap((mention) => locate(text, mention) ?? [])
    .sort((a, b) => a.start - b.start);
  const kept: ChatMention[] = [];
  for (const mention of found) {
    // After a mention that ends at 7, one that starts at 7 stays and one at 6 goes. This needs the
    // sorting above.
    if (mention.start >= (kept.at(-1)?.end ?? 0)) kept.push(mention);
  }
  return kept;
}

function locate(text: string, mention: Fields): ChatMention | undefined {
  const isAll = toFlag(mention.isAll) || toFlag(mention.is_all);
  const name = isAll ? EVERYONE : textOf(mention, 'nickname');
  const range = givenRange(mention) ?? rangeOfName(text, name);
  // This also rejects a given start that is negative or past the end, where there is no character.
  // A wrong given range isn't replaced by a search for the name.
  if (!range || text[range.start] !== '@') return undefined;
  const { start } = range;
  const end = Math.min(range.end, text.length);
  return {
    start,
    end,
    id: toId(mention.id) || undefined,
    memberId: textOf(mention, 'member_id', 'memberId') || undefined,
    nickname: name || text.slice(start + 1, end),
    isAll,
  };
}

function givenRange({ start, end }: Fields): Range | undefined {
  return typeof start === 'number' && typeof end === 'number' && end > start ? { start, end } : undefined;
}

function rangeOfName(text: string, name: string): Range | undefined {
  const start = name ? text.indexOf(`@${name}`) : -1;
  return start < 0 ? undefined : { start, end: start + 1 + name.length };
}
