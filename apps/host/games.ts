import { existsSync, readdirSync } from 'node:fs';

/** The games there are: folders under apps/ with a program. */
export const games = () => readdirSync('apps').filter((name) => existsSync(`apps/${name}/main.ts`));

/** Lets the page around a game's frame offer itself as the host before the game's modules load. */
export const withHost = (html: string) =>
  html.replace('<head>', '<head><script>parent.offerHost?.(window)</script>');
