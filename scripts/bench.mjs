// Draws one scene through the engine and through the bare drawing library, and compares their script time.
// Then weighs what each built game fetches until its launch, and times its busiest frames.
// With games' names as arguments, only those are measured.
import { build, preview, runnerImport } from 'vite';

const MOST_FIRST_BYTES = { garden: 1_500_000, restaurant: 2_000_000, mining: 2_000_000, fishing: 2_500_000 };
const HIGHEST_RATIO = 1.3;
/** Of the time that the moving scene takes. */
const HIGHEST_STILL_SHARE = 0.01;
const MOST_FRAME_MS = 4;

const load = async (file) => (await runnerImport(file)).module;

function demand(holds, complaint) {
  if (holds) return;
  console.error(complaint);
  process.exitCode = 1;
}

async function weighFirstLoads(browser) {
  const { startDevServer } = await load('./apps/host/devServer.ts');
  const { MOST_TEXTURE_BYTES } = await load('./apps/host/testing/textureBytes.ts');
  const { firstLoad } = await load('./scripts/bench/firstLoad.ts');
  const server = await startDevServer({ port: 0 });
  try {
    console.log('Until "PL_Launch", with an empty cache');
    for (const game of games) {
      const { bytes, textures } = await firstLoad(browser, server.url, game);
      console.log(`${game}-first-load-bytes: ${bytes}`);
      console.log(`${game}-textures-mb: ${(textures / 1e6).toFixed(1)}`);
      const most = MOST_FIRST_BYTES[game] ?? MOST_FIRST_BYTES.garden;
      demand(bytes <= most, `The first load must not exceed ${most} bytes.`);
      demand(textures <= MOST_TEXTURE_BYTES, `The textures must not exceed ${MOST_TEXTURE_BYTES / 1e6} MB.`);
    }
  } finally {
    await server.close();
  }
}

async function timeFrames(browser) {
  const page = 'scripts/bench/index.html';
  const options = { logLevel: 'warn', build: { outDir: '.cache/bench', rolldownOptions: { input: page } } };
  await build(options);
  // Only an isolated page gets a clock that is finer than a tenth of a millisecond.
  const headers = {
    'Cross-Origin-Opener-Policy': 'same-origin',
    'Cross-Origin-Embedder-Policy': 'require-corp',
  };
  const server = await preview({ ...options, preview: { headers } });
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
    demand(engine / bare <= HIGHEST_RATIO, `The ratio must not exceed ${HIGHEST_RATIO}.`);
    demand(still / engine <= HIGHEST_STILL_SHARE, 'A still scene must cost next to nothing.');
  } finally {
    await server.close();
  }
}

async function timeBusyScenes() {
  const { busyFrames, scenesOf } = await load('./scripts/bench/busyFrames.ts');
  console.log('The busiest scenes, median of a frame');
  for (const game of games) {
    for (const [name, scene] of Object.entries(scenesOf(game))) {
      const { ms, calls } = await busyFrames(game, name, scene);
      console.log(`${game}-${name}-ms: ${ms.toFixed(1)}`);
      console.log(`${game}-${name}-draw-calls: ${calls}`);
      demand(ms <= MOST_FRAME_MS, `A frame must not take more than ${MOST_FRAME_MS} ms.`);
      demand(
        calls > 0 && calls <= scene.mostDrawCalls,
        `A frame must take 1 to ${scene.mostDrawCalls} calls.`,
      );
    }
  }
}

const named = process.argv.slice(2);
const games = named.length > 0 ? named : (await load('./apps/host/games.ts')).games();
const { launchChromium } = await load('./apps/host/testing/browser.ts');
const browser = await launchChromium();
try {
  // First, since a development server would make all later builds of this process development builds.
  if (named.length === 0) await timeFrames(browser);
  await weighFirstLoads(browser);
} finally {
  await browser.close();
}
await timeBusyScenes();
