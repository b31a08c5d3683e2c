import { defineConfig } from 'vite';
import { withHost } from './apps/host/games.ts';

export default defineConfig({
  appType: 'mpa',
  // Inside the checkout, so that several checkouts don't disturb each other.
  cacheDir: '.cache/vite',
  publicDir: false,
  plugins: [{ name: 'offer-host', apply: 'serve', transformIndexHtml: withHost }],
  // Found before the first page is served: a library found later would reload the game.
  optimizeDeps: { entries: ['apps/*/main.ts'] },
  build: {
    // The oldest web views that the games run in. The compiler's `lib` holds the code to the same.
    target: ['chrome94', 'safari15.4', 'ios15.4'],
    emptyOutDir: true,
    assetsInlineLimit: 0,
    license: { fileName: 'licences.md' },
    // Screens are found, logged and reported by their class names.
    rolldownOptions: { output: { keepNames: true } },
  },
});
