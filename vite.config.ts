import { defineConfig, minifySync, type Plugin } from 'vite';
import { games, withHost } from './apps/host/games.ts';
import { postToHost } from './framework/bridge/hostPage.ts';
import { watchArrival } from './framework/core/watchArrival.ts';

const { code: watch } = minifySync('watch.js', `(${watchArrival})(${postToHost})`);

/** Puts into the games' pages what must run before any of their scripts has come. */
const watchPages = (_: string, { path }: { path: string }) =>
  games().some((game) => path.endsWith(`/${game}/index.html`))
    ? [{ tag: 'script', children: watch, injectTo: 'head' as const }]
    : [];

/** Pixi's index registers far more of the library than a game uses. `PixiRenderer.ts` registers what it needs itself. */
const leanPixi: Plugin = {
  name: 'lean-pixi',
  apply: 'build',
  transform: {
    filter: { id: /[/\\]pixi\.js[/\\]lib[/\\]index\.mjs$/ },
    handler: () => ({ moduleSideEffects: false }),
  },
};

export default defineConfig({
  appType: 'mpa',
  // Inside the checkout, so that several checkouts don't disturb each other, nor tests a running server.
  cacheDir: process.env.VITEST ? '.cache/vite-test' : '.cache/vite',
  publicDir: false,
  plugins: [
    { name: 'offer-host', apply: 'serve', transformIndexHtml: withHost },
    { name: 'watch-arrival', transformIndexHtml: watchPages },
    leanPixi,
  ],
  // Found before the first page is served: a library found later would reload the game.
  optimizeDeps: { entries: ['apps/*/main.ts'] },
  build: {
    // Chrome 94 and iOS 15.4 know all syntax of ES2022 but static blocks, which Safari 16 lacks too. Named themselves,
    // they would also get private fields as WeakMaps, which more than doubles the cost of a frame.
    target: ['es2022', 'safari16'],
    emptyOutDir: true,
    assetsInlineLimit: 0,
    // Its polyfill runs too late for the first scripts. For later ones, older web views have "preload".
    modulePreload: { polyfill: false },
    // A game needs all of its code for its start, so smaller chunks would gain nothing.
    chunkSizeWarningLimit: Infinity,
    // Screens are found, logged and reported by their class names.
    rolldownOptions: { output: { keepNames: true } },
  },
});
