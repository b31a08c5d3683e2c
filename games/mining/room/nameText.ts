import { lettersOf } from '#engine/text/letters';
import { isHexColor } from './isHexColor';

/** How seats and chat lines alike write a member's name. */

export interface NameText {
  text: string;
  color: string;
  isOutlined?: boolean;
}

/** The fields of a profile that tell of a naming, the pet name that a partner or friend has given the member. */
interface Named {
  namingName?: string;
  namingType?: string;
  /** In seconds. */
  namingExpireAt?: number;
}

const NAMING_COLORS = { cp: '#ff4273', friend: '#2965fb' };

/** The naming's words and the file name of its ornament; null if there is none, or it has run out. */
export function namingOf(member: Named): { words: NameText; ornament: string } | null {
  const { namingName: text, namingType: type, namingExpireAt = 0 } = member;
  if (!text || (type !== 'cp' && type !== 'friend') || namingExpireAt <= Date.now() / 1000) return null;
  return {
    words: { text, color: NAMING_COLORS[type], isOutlined: true },
    ornament: `ic_naming_${type}_decoration`,
  };
}

/** Splits a name into equal runs, one for each valid colour of the member's. Without any, it is one plain run. */
export function colorRuns(
  name: string,
  nameColors: readonly string[] | undefined,
  plain: string,
): NameText[] {
  const colors = nameColors?.filter(isHexColor) ?? [];
  if (colors.length === 0) return [{ text: name, color: plain }];
  const letters = lettersOf(name);
  const runOf = (index: number) => Math.floor((index * colors.length) / letters.length);
  return colors
    .map((color, run) => ({ color, text: letters.filter((_, index) => runOf(index) === run).join('') }))
    .filter(({ text }) => text);
}
