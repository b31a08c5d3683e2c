import type { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import type { Fields } from '#framework/core/helpers/record';
import { write } from '#framework/ui/write';

/** The text of a key in the player's language. */
export const t = (key: string, values?: Fields): string => App.instance.i18nManager.t(key, values);

/** Writes texts into labels: by each label's name or path, the key of its text. */
export function writeTexts(within: Node, keys: Record<string, string>): void {
  for (const [name, key] of Object.entries(keys)) write(within, name, t(key));
}
