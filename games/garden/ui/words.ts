import type { Node } from '#engine/scene/Node';
import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { App } from '#framework/core/App';
import type { Fields } from '#framework/core/helpers/record';
import { nodeIn } from '#framework/ui/nodeIn';
import { write } from '#framework/ui/write';

/** The text of a key in the player's language. */
export const t = (key: string, values?: Fields): string => App.instance.i18nManager.t(key, values);

/** Writes texts into labels: by each label's name or path, the key of its text. */
export function writeTexts(within: Node, keys: Record<string, string>): void {
  for (const [name, key] of Object.entries(keys)) write(within, name, t(key));
}

/** As `write`, for a rich text. */
export function writeMarkup(within: Node, name: string, markup: string): void {
  nodeIn(within, name)
    ?.getComponent(RichText)
    ?.set({ runs: readMarkup(markup) });
}

/** A text cut after so many letters, with dots for the rest. */
export function shortened(text: string, most: number): string {
  const letters = [...text];
  return letters.length > most ? `${letters.slice(0, most).join('')}…` : text;
}
