import { existsSync } from 'node:fs';
import { titles } from './titles.ts';

/** The games that have a program by now. */
export const games = () => Object.keys(titles).filter((name) => existsSync(`apps/${name}/main.ts`));

/** Lets the page around a game's frame offer itself as the host before the game's modules load. */
export const withHost = (html: string) =>
  html.replace('<head>', '<head><script>parent.offerHost?.(window)</script>');
