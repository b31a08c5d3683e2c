import type { Node } from '#engine/scene/Node';
import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { componentIn } from './componentIn';

/** Sets the first rich text of this name or path below a node. What a server or a player wrote must come escaped. */
export function writeMarkup(within: Node, name: string, markup: string): void {
  componentIn(within, name, RichText).runs = readMarkup(markup);
}
