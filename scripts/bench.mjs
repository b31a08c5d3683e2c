// Draws one scene through the engine and through the bare drawing library, and compares their script time.
import { build, preview, runnerImport } from 'vite';

const HIGHEST_RATIO = 1.3;
/** Of the time that the moving scene takes. */
const HIGHEST_STILL_SHARE = 0.01;

const page = 'scripts/bench/index.html';
const options = { logLevel: 'warn', build: { outDir: '.cache/bench', rolldownOptions: { input: page } } };
await build(options);
// Only an isolated page gets a clock that is finer than a tenth of a millisecond.
const headers = {
  'Cross-Origin-Opener-Policy': 'same-origin',
  'Cross-Origin-Embedder-Policy': 'require-corp',
};
const server = await preview({ ...options, preview: { headers } });
const { launchChromium } = (await runnerImport('./apps/host/testing/browser.ts')).module;
const browser = await launchChromium();
try {
  const tab = await browser.newPage();
  const failed = new Promise((_, reject) => tab.on('pageerror', reject));
  const measured = tab.goto(server.resolvedUrls.local[0] + page).then(() => tab.evaluate('measure()'));
  const { engine, bare, still } = await Promise.race([measured, failed]);
  console.log('1,000 moving sprites and 200 labels, median script time per frame');
  console.log(`engine-ms: ${engine.toFixed(3)}`);
  console.log(`bare-library-ms: ${bare.toFixed(3)}`);
  console.log(`still-scene-ms: ${still.toFixed(4)}`);
  console.log(`frame-cost-ratio: ${(engine / bare).toFixed(2)}`);
  if (engine / bare > HIGHEST_RATIO) {
    console.error(`The ratio must not exceed ${HIGHEST_RATIO}.`);
    process.exitCode = 1;
  }
  if (still / engine > HIGHEST_STILL_SHARE) {
    console.error('A still scene must cost next to nothing.');
    process.exitCode = 1;
  }
} finally {
  await browser.close();
  await server.close();
}
