/*
 * Opens exhibits in a real browser and compares colours, positions and counts read from the page
 * with what must be there. Each test calls show first, which sets the page and the list of errors
 * that the helpers and the closing check share. The trials themselves run inside the page, reached
 * through inPage or evaluate, and just their results come back.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, test } from 'vitest';
import { browserForAll } from '#apps/host/testing/browserHooks';
import type { Game } from '#engine/scene/Game';
import { inPage, openExhibit } from './testing/exhibitPage';

/**
 * Exists in the page, not in the test's own process, so it may be used inside callbacks for
 * evaluate and nowhere else.
 */
declare const game: Game;

const browser = browserForAll({ sources: true });
let page: Page;
let errors: string[];
// An error on the page fails a test even if its pixels are right. A test that expects errors has
// to take them out of the list before it ends.
afterEach(async () => {
  await page?.close();
  expect(errors).toEqual([]);
});

async function show(exhibit: string, width?: number): Promise<void> {
  ({ page, errors } = await openExhibit(browser, exhibit, width));
}

/**
 * The point is relative to the node, with y growing upwards: the upper left of Cell0 is at -25,
 * 25.
 */
type Sample = [what: string, node: string, x: number, y: number, color: number[]];

async function wrongSamples(samples: Sample[]): Promise<string[]> {
  const wrong: string[] = [];
  for (const [what, node, x, y, color] of samples) {
    const seen = await inPage<number[]>(page, 'snapshot', 'colorAt', node, x, y);
    // Each channel, alpha included, may be off by 8: for a red of 238, 230 passes and 229 doesn't.
    // Wrong samples are collected, so one run names all of them.
    if (color.some((part, i) => Math.abs(part - seen[i]!) > 8)) wrong.push(`${what}: ${seen}, not ${color}`);
  }
  return wrong;
}

const RED = [238, 51, 51, 255];
const GREEN = [51, 204, 51, 255];
const BLUE = [51, 102, 255, 255];
const NOTHING = [0, 0, 0, 0];

test('pictures stand upright, take tint, grey and opacity, and keep their corners when sliced', async () => {
  await show('pictures', 720);
  // The sliced samples pin down the rim from both sides: it is there at -52 and has given way to
  // the filling at -47, so the slicing hasn't stretched it.
  expect(
    await wrongSamples([
      ['upper left', 'Cell0', -25, 25, RED],
      ['lower left', 'Cell0', -25, -25, BLUE],
      ['tinted', 'Cell2', 25, 25, [51, 102, 26, 255]],
      ['grey', 'Cell3', 25, 25, [141, 141, 141, 255]],
      ['turned', 'Cell4', 45, 5, GREEN],
      ['mirrored', 'Cell5', -25, 25, RED],
      ['inherited opacity', 'Cell6', -12, 12, [238, 51, 51, 100]],
      ['sliced, round corner', 'Cell7', -53, 33, NOTHING],
      ['sliced, rim', 'Cell7', -52, 0, [185, 115, 60, 255]],
      ['sliced, the rim is no wider', 'Cell7', -47, 0, [255, 243, 220, 255]],
      ['grey, clear corner', 'Cell8', -28, 53, NOTHING],
    ]),
  ).toEqual([]);
});

test('each kind of mask cuts a single picture and a whole group alike', async () => {
  await show('masks');
  // Both rows take the same points, so a single picture and a group must be cut alike. The point
  // -46, 46 lies inside the box but outside the rounded one, which shows the corner is really cut.
  const samples = [0, 1].flatMap((row): Sample[] => [
    ['box, inside', `Mask${row}0`, -46, 46, RED],
    ['box, outside', `Mask${row}0`, -56, 20, NOTHING],
    ['rounded, inside', `Mask${row}1`, -38, 38, RED],
    ['rounded, outside', `Mask${row}1`, -46, 46, NOTHING],
    ['ellipse, inside', `Mask${row}2`, -30, 30, RED],
    ['ellipse, outside', `Mask${row}2`, -40, 40, NOTHING],
    ['drawn, inside', `Mask${row}3`, -35, -44, BLUE],
    ['drawn, outside', `Mask${row}3`, -30, 30, NOTHING],
    ['picture, inside', `Mask${row}4`, -30, 10, RED],
    ['picture, outside', `Mask${row}4`, -25, 28, NOTHING],
  ]);
  expect(await wrongSamples(samples)).toEqual([]);
});

test('drawings are filled, outlined, shaded and seen through', async () => {
  await show('drawing', 720);
  // The colours are compared without their alpha multiplied in: the half clear blue keeps its full
  // 247 beside an alpha of 128.
  expect(
    await wrongSamples([
      ['filled', 'Drawing', -300, 70, [123, 201, 111, 255]],
      ['outline', 'Drawing', -350, 70, [63, 143, 58, 255]],
      ['middle of a gradient', 'Drawing', -180, 70, [255, 92, 147, 255]],
      ['half clear', 'Drawing', 70, 70, [79, 142, 247, 128]],
      ['notch of a polygon', 'Drawing', 200, 100, NOTHING],
    ]),
  ).toEqual([]);
});

test('a skeleton stands upright in its skin, and a canvas shows what is painted on it later', async () => {
  await show('figures', 720);
  // The skeleton is asked for and awaited here, or the samples could be taken before it is drawn.
  await page.evaluate(async () => {
    await game.assets.skeleton('playground/flower')?.ask();
    await game.assets.ready();
  });
  const colorAt = (...at: [string, number, number]) => inPage<number[]>(page, 'snapshot', 'colorAt', ...at);
  const [red, green] = await colorAt('Resting', 0, 15);
  expect(green, 'the stalk').toBeGreaterThan(red! + 40);
  // The same point on the same figure in two skins. Yellow holds much green and red little, so the
  // second channel tells them apart.
  const [sunflower, rose] = [await colorAt('Resting', 33, 100), await colorAt('Skinned', 33, 100)];
  expect(sunflower[1], 'yellow against red').toBeGreaterThan(rose[1]! + 30);
  const first = await colorAt('Film', 0, 0);
  // The canvas is painted on later, at no fixed moment, so the colour is polled until it differs
  // from the first one seen.
  await expect.poll(() => colorAt('Film', 0, 0), { timeout: 20_000 }).not.toEqual(first);
});

// A colour of 128 at alpha 128 stays 128 when it is taken as straight, but stands for 255 when
// taken as premultiplied, since 255 × 128 / 255 is 128.
test("a skeleton's page is drawn with the kind of alpha that its atlas names", async () => {
  await show('nothing');
  await inPage(page, 'trials', 'showVeil', false);
  expect(await wrongSamples([['straight', 'Veil', 0, 0, [128, 128, 128, 128]]])).toEqual([]);
  await inPage(page, 'trials', 'showVeil', true);
  expect(await wrongSamples([['premultiplied', 'Veil', 0, 0, [255, 255, 255, 128]]])).toEqual([]);
});

test('the mouse presses a button, and drags the list without pressing one', async () => {
  await show('controls');
  const told = () =>
    page.evaluate(() => (game.root.find('Told')!.components[0] as unknown as { text: string }).text);
  await page.mouse.click(140, 90);
  await expect.poll(told).toBe('Tapped 1');
  const listAt = () => page.evaluate(() => game.root.find('List')!.child('Content')!.x);
  const before = await listAt();
  await page.mouse.move(300, 90);
  await page.mouse.down();
  // The steps send several moves on the way, as a real drag does, and not a single jump.
  await page.mouse.move(100, 90, { steps: 5 });
  await page.mouse.up();
  expect(before - (await listAt())).toBeGreaterThan(250);
  // The text still tells of the earlier click, so letting go at the end of the drag pressed
  // nothing.
  expect(await told()).toBe('Tapped 1');
});

test('the wheel moves the strip under the pointer, whichever way it turns, and elsewhere the page', async () => {
  await show('');
  const places = () =>
    page.evaluate(() => [game.root.find('List')!.child('Content')!.x, game.scene!.child('Content')!.y]);
  const [strip, all] = (await places()) as [number, number];
  // A pixel is two units here.
  await page.mouse.move(200, 90);
  // Turning by 100 pixels moves the strip by 200 units to the left, and turning sideways by -40
  // brings it 80 back, to 120 from where it began. The page must stay put both times.
  await page.mouse.wheel(0, 100);
  await expect.poll(places).toEqual([strip - 200, all]);
  await page.mouse.wheel(-40, 0);
  await expect.poll(places).toEqual([strip - 120, all]);
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, 50);
  await expect.poll(places).toEqual([strip - 120, all + 100]);
});

test('however a tree is changed, it looks as if it had been drawn from scratch', async () => {
  await show('nothing', 144);
  // Fixed seeds let a failing run be repeated. Null means that no difference was found.
  for (let seed = 1; seed <= 6; seed++)
    expect(await inPage(page, 'trials', 'changeAtRandom', seed, 20)).toBeNull();
});

test('closed windows and freed pictures leave no textures on the graphics card', async () => {
  await show('nothing', 144);
  expect(await inPage(page, 'trials', 'texturesLeftByWindows')).toBe(0);
});

test('labels look the same after the graphics context was lost', async () => {
  await show('nothing');
  expect(await inPage(page, 'loseContext', 'changesAfterLostContext')).toBe(0);
});

test('what cannot be drawn is told once, and the rest is drawn', async () => {
  await show('nothing');
  await inPage(page, 'trials', 'showBrokenLook');
  expect(await wrongSamples([['beside it', 'Sound', -25, 25, RED]])).toEqual([]);
  // The exact list of one entry proves that the failure was told once. Splicing also empties the
  // list, or the check after the test would fail on it.
  expect(errors.splice(0)).toEqual([expect.stringContaining('[Engine] Drawing "Broken" failed:')]);
});

test('a picture of a node shows it alone and upright, also through a material, and the screen stays', async () => {
  await show('pictures', 720);
  // With -1 digits closeTo allows a difference of less than 5.
  const near = (...color: number[]) => color.map((part) => expect.closeTo(part, -1));
  const [red, blue] = [near(255, 0, 0, 255), near(0, 0, 255, 128)];
  // Fading halves the alpha alone: 255 becomes 128 and 128 becomes 64, while the colours stay.
  expect(await inPage(page, 'legacyPictures', 'takePictures')).toEqual({
    upright: [red, blue],
    unflipped: [blue, red],
    faded: [near(255, 0, 0, 128), near(0, 0, 255, 64)],
  });
  expect(
    await wrongSamples([
      ['ground', 'Ground', -100, 100, [0, 255, 0, 255]],
      ['card', 'Card', 0, 10, [255, 0, 0, 255]],
    ]),
  ).toEqual([]);
});

test('the statistics overlay counts while it is shown', async () => {
  await show('pictures');
  const stats = () => inPage<number[]>(page, 'legacyPictures', 'stats');
  await inPage(page, 'legacyPictures', 'showStats', true);
  // The smallest number is polled, so all of them have to rise above 0.
  await expect.poll(async () => Math.min(...(await stats()))).toBeGreaterThan(0);
  await inPage(page, 'legacyPictures', 'showStats', false);
  expect(await stats()).toEqual([0, 0, 0]);
});
