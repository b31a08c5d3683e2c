import type { TextRun, WordsRun } from './TextRun';

type Look = Omit<WordsRun, 'text'>;

const ESCAPES: Record<string, string> = {
  '&lt;': '<',
  '&gt;': '>',
  '&amp;': '&',
  '&quot;': '"',
  '&nbsp;': '\u00a0',
};

/**
 * Reads text with the tags <color=#rrggbb>, <size=n>, <b>, <i>, <u>, <br/> and <on click="name" param="value">, which
 * is tappable as "name:value". Whatever else looks like a tag, or lacks its other half, is shown as it stands.
 */
export function readMarkup(markup: string): TextRun[] {
  const tokens = markup.replace(/<br ?\/?>/g, '\n').split(/(<[^<>]*>)/);
  const pairs = pairTags(tokens);
  const looks: Look[] = [{}];
  const runs: TextRun[] = [];
  for (const [i, token] of tokens.entries()) {
    const look = pairs.get(i);
    if (look === 'end') looks.pop();
    else if (look) looks.push({ ...looks.at(-1), ...look });
    else if (token) runs.push({ ...looks.at(-1), text: unescaped(token) });
  }
  return runs;
}

/** Makes a text that somebody typed show as it is among markup. */
export function escapeMarkup(text: string): string {
  return text
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replaceAll('"', '&quot;');
}

function unescaped(text: string): string {
  return text.replace(/&\w+;/g, (name) => ESCAPES[name] ?? name);
}

/** The tokens that are tags with both halves: what the first half does, and "end" for the second. */
function pairTags(tokens: readonly string[]): Map<number, Look | 'end'> {
  const pairs = new Map<number, Look | 'end'>();
  const open: { index: number; name: string; look: Look }[] = [];
  for (const [index, token] of tokens.entries()) {
    const last = open.at(-1);
    if (last && token === `</${last.name}>`) {
      open.pop();
      pairs.set(last.index, last.look).set(index, 'end');
      continue;
    }
    const [, handler, param = ''] = /^<on click="(\w+)"(?: param="([^"]*)")?>$/.exec(token) ?? [];
    if (handler) open.push({ index, name: 'on', look: { tap: `${handler}:${unescaped(param)}` } });
    const [, name = '', value] = /^<(\w+)(?:=(.*))?>$/.exec(token) ?? [];
    const look = lookOf(name, value);
    if (look) open.push({ index, name, look });
  }
  return pairs;
}

function lookOf(name: string, value: string | undefined): Look | null {
  if (value === undefined) {
    if (name === 'b') return { bold: true };
    if (name === 'i') return { italic: true };
    return name === 'u' ? { underline: true } : null;
  }
  if (name === 'color' && /^#[\da-f]{6}(?:[\da-f]{2})?$/i.test(value)) return { color: value };
  return name === 'size' && Number(value) > 0 ? { size: Number(value) } : null;
}
