import { Game } from '#engine/scene/Game';
import { RichText } from '#engine/view/RichText';
import type { Fields } from '#framework/core/helpers/record';
import type { Findings } from './Findings';

/** Nobody else uses this colour. */
const COLOR = '#fedcba';
const tags = `<color=${COLOR}>red</color><on click="close" param="1">tap</on>`;

/** What strangers may have written in place of their names, their room's title and their chat lines. */
export const TEXTS = {
  markup: `${tags}<size=99>${tags.replaceAll('<', '&lt;').replaceAll('>', '&gt;')}`,
  control: 'a\u0000\u0007\u202eb\ud800\u200f\r\n\t\u2028',
  long: '好'.repeat(5000),
  lines: '\n'.repeat(5000),
  empty: '',
  key: '__proto__',
};

export type Texts = keyof typeof TEXTS;

const WRITTEN = /nickname$|family_name$|family\.name$|\.title(_theme)?$|meta\.content$/;

/** Puts the text in place of all that members have written, and a key into each record that mustn't be copied blindly. */
export function rewrite(record: Fields, texts: Texts, name = ''): Fields {
  for (const [key, value] of Object.entries(record)) {
    if (value && typeof value === 'object') rewrite(value as Fields, texts, key);
    else if (typeof value === 'string' && WRITTEN.test(`${name}.${key}`)) record[key] = TEXTS[texts];
  }
  if (texts === 'key' && !Array.isArray(record))
    Object.defineProperty(record, '__proto__', { value: { polluted: true }, enumerable: true });
  return record;
}

/** Whether the game has taken a member's text for more than a text. */
export function checkTexts(findings: Findings): void {
  if ('polluted' in Object.prototype) findings.add('the prototype of all objects is polluted');
  Reflect.deleteProperty(Object.prototype, 'polluted');
  for (const node of Game.running.root.walk())
    for (const run of node.getComponent(RichText)?.runs ?? [])
      if (('text' in run && run.color === COLOR) || run.tap?.startsWith('close:'))
        findings.add(`a member's markup is obeyed: ${node.name}`);
}
