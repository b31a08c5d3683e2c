import { expect, test } from 'vitest';
import { startBrowser } from '#apps/host/testing/browser';

/** What is on the canvas behind the host's avatar frame, if that is a movie with anything to see. */
const movieOnHostChip = `Promise.all([import('/engine/scene/Game.ts'), import('/engine/view/Sprite.ts')]).then(([{ Game }, { Sprite }]) => {
  const canvas = Game.running.root.find('HostChip').child('AvatarFrame').getComponent(Sprite)?.frame?.pixels.image;
  if (!(canvas instanceof HTMLCanvasElement)) return '';
  return canvas.getContext('2d').getImageData(0, 0, canvas.width, canvas.height).data.some(Boolean) ? canvas.toDataURL() : '';
})`;

const brokenFile = `import('/framework/ui/svga/SvgaLiteRuntime.ts').then((svga) => svga.loadSvgaFromBase64('AAAAAAAA')).then(() => 'loaded', String)`;

test("the host's avatar frame is downloaded, parsed and really plays, and a broken file is refused", async () => {
  const browser = await startBrowser();
  try {
    const { frame, whenStill } = await browser.open('mining');
    await whenStill('HostChip');
    const seen = new Set(['']);
    await expect
      .poll(async () => seen.add(await frame.evaluate<string>(movieOnHostChip)).size)
      .toBeGreaterThan(3);
    expect(await frame.evaluate(brokenFile)).toMatch(/Parser Error/);
  } finally {
    await browser.close();
  }
});
