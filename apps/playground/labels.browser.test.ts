/*
 * Checks in a real browser that the labels exhibit draws, measures and edits text as it should.
 * Most tests share one page and compare two boxes: the one the engine reports, and the one found
 * by comparing screenshots with the node hidden and shown. The typing tests drive the edit box
 * through the browser's own input events. The last test opens a page of its own, because it
 * changes the manifest.
 */
import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import { browserForAll } from '#apps/host/testing/browserHooks';
import type { Game } from '#engine/scene/Game';
import type { Rect } from '#engine/scene/geometry';

/**
 * Exists only in the page, where `main.ts` puts it on `window`; use it only inside functions that
 * are evaluated there.
 */
declare const game: Game;

const browser = browserForAll({ sources: true });
let page: Page;
beforeAll(async () => {
  page = await browser.newPage({ viewport: { width: 540, height: 960 } });
  await page.goto(`${browser.url}/apps/playground/index.html?show=labels`);
  // The `in` check comes first because `game` is missing until the manifest has loaded and the
  // game has started.
  await page.waitForFunction(() => 'game' in window && game.time > 0.5);
});

/** A node's box in pixels of the page. */
function boxOf(name: string): Promise<Rect> {
  // The name is handed over as an argument, since a function sent to the page can't see variables
  // of the test.
  return page.evaluate((name) => {
    const { x, y, width, height } = game.root.find('Labels')!.child(name)!.worldBounds();
    const { left, bottom } = document.querySelector('canvas')!.getBoundingClientRect();
    const { scale } = game.screen;
    // The engine counts y upwards from the bottom, the page downwards from the top. With bottom
    // 960, scale 0.5, y 400 and height 40, the upper edge is at 960 - 440 * 0.5 = 740.
    return {
      x: left + x * scale,
      y: bottom - (y + height) * scale,
      width: width * scale,
      height: height * scale,
    };
  }, name);
}

async function shootWithOpacity(name: string, opacity: number): Promise<string> {
  await page.evaluate(
    ({ name, opacity }) => {
      game.root.find('Labels')!.child(name)!.opacity = opacity;
      // Waits for an update with the new opacity and then for an animation frame, so that the
      // screenshot doesn't show the old state.
      return new Promise((drawn) => game.once('after-update', () => requestAnimationFrame(drawn)));
    },
    { name, opacity },
  );
  return (await page.screenshot()).toString('base64');
}

/** The box around all pixels that change when a node appears. */
async function seenBoxOf(name: string): Promise<Rect> {
  // Hidden first and shown last, so the node is left visible for the tests that follow.
  const shots = [await shootWithOpacity(name, 0), await shootWithOpacity(name, 255)];
  return page.evaluate(async (shots) => {
    const pen = document.createElement('canvas').getContext('2d')!;
    for (const shot of shots) {
      const image = new Image();
      image.src = `data:image/png;base64,${shot}`;
      await image.decode();
      // Setting a canvas size clears it and resets the blend mode, even if the size is the same.
      // Doing so for the second shot would lose the first.
      if (pen.canvas.width !== image.width)
        Object.assign(pen.canvas, { width: image.width, height: image.height });
      pen.drawImage(image, 0, 0);
      // Applies from the second shot on: what remains is the difference of the two in each colour
      // channel, black where nothing changed.
      pen.globalCompositeOperation = 'difference';
    }
    const { width, height } = pen.canvas;
    const { data } = pen.getImageData(0, 0, width, height);
    const [xs, ys]: [number[], number[]] = [[], []];
    for (let i = 0; i < data.length; i += 4) {
      // Faint changes below 40 in all three channels are passed over. Alpha isn't looked at, as it
      // is opaque everywhere.
      if (Math.max(data[i]!, data[i + 1]!, data[i + 2]!) < 40) continue;
      // Four bytes make a pixel. In a picture 540 wide, i = 4328 is pixel 1082, so x = 2 and y =
      // 2.
      xs.push((i / 4) % width);
      ys.push(Math.floor(i / 4 / width));
    }
    // Folds the values instead of spreading them into `Math.min`, which can fail with very many
    // arguments. Without any changed pixel the results are infinite and the expectations fail.
    const least = (values: number[]) => values.reduce((a, b) => Math.min(a, b), Infinity);
    const most = (values: number[]) => values.reduce((a, b) => Math.max(a, b), -Infinity);
    return { x: least(xs), y: least(ys), width: most(xs) - least(xs), height: most(ys) - least(ys) };
  }, shots);
}

test('texts fill the boxes that they were measured to have', async () => {
  await page.screenshot({ path: '.screens/labels.png' });
  for (const name of ['Arabic', 'Outlined', 'Gradient']) {
    const [box, seen] = [await boxOf(name), await seenBoxOf(name)];
    // Outlines and shadows reach over the box, and letters don't reach its upper and lower edge.
    const difference = [
      seen.x - box.x,
      seen.x + seen.width - box.x - box.width,
      seen.y - box.y,
      seen.y + seen.height - box.y - box.height,
    ];
    // The left, right, upper and lower edges may each be off by less than 10 pixels, in either
    // direction.
    expect(Math.max(...difference.map(Math.abs)), `${name}: ${difference}`).toBeLessThan(10);
  }
});

test.each(['Wrapped', 'Shrunk', 'Clamped'])(
  'the text "%s" uses the width of its box and no more',
  async (name) => {
    // Takes the label inside the box, not the box itself, whose painted ground would otherwise
    // count as changed pixels.
    const [box, seen] = [await boxOf(`${name}/Label`), await seenBoxOf(`${name}/Label`)];
    // In a box 200 pixels wide, the text has to span more than 170.
    expect(seen.width / box.width).toBeGreaterThan(0.85);
    expect(seen.x).toBeGreaterThan(box.x - 3);
    expect(seen.x + seen.width).toBeLessThan(box.x + box.width + 3);
  },
);

test('a player types into a real input that lies over the field', async () => {
  await page.evaluate(() => {
    const heard: string[] = [];
    const input = game.root.find('Input')!;
    for (const event of ['text-changed', 'text-return', 'text-ended'] as const)
      input.on(event, (text) => heard.push(`${event} ${text}`));
    // Kept on `window` so that a later call into the page can read what was heard in the meantime.
    Object.assign(window, { heard });
  });
  const box = await boxOf('Field/Input');
  await page.mouse.click(box.x + 20, box.y + box.height / 2);
  const over = await page.locator('input').boundingBox();
  // With 0 digits, the sides may differ by less than half a pixel.
  for (const side of ['x', 'y', 'width', 'height'] as const) expect(over?.[side]).toBeCloseTo(box[side], 0);
  // This property, not `color`, decides how letters are painted, so it would reveal text that is
  // there but invisible. Without `part`, the input's own style is read.
  const inkOf = (part?: string) =>
    page.locator('input').evaluate((input, part) => getComputedStyle(input, part).webkitTextFillColor, part);
  await page.screenshot({ path: '.screens/hint.png' });
  expect(await inkOf('::placeholder')).toBe('rgb(153, 153, 153)');
  // An input method first shows what it makes of the keys, and then puts in the words.
  const keys = await page.context().newCDPSession(page);
  await keys.send('Input.imeSetComposition', { text: 'ni hao', selectionStart: 6, selectionEnd: 6 });
  // Replaces the unfinished "ni hao", which must not turn up among the events expected below.
  await keys.send('Input.insertText', { text: '你好' });
  await page.keyboard.type('!');
  expect(await inkOf()).toBe(await page.locator('input').evaluate((input) => getComputedStyle(input).color));
  await page.screenshot({ path: '.screens/typing.png' });
  await page.keyboard.press('Enter');
  // Counting doesn't wait, so the input has to be gone as soon as Enter has been handled.
  expect(await page.locator('input').count()).toBe(0);
  expect(await page.evaluate(() => (window as unknown as { heard: string[] }).heard)).toEqual([
    'text-changed 你好',
    'text-changed 你好!',
    'text-return 你好!',
    'text-ended 你好!',
  ]);
});

test.each(['mouse', 'finger'])('a %s beside the field keeps what an input method has there', async (kind) => {
  const box = await boxOf('Field/Input');
  const point = { x: box.x + 20, y: box.y - 100 };
  await page.mouse.click(point.x, box.y + box.height / 2);
  // The tests share a page, so text typed earlier could still be in the field.
  await page.locator('input').fill('');
  // Awaited, since on a busy page a click can overtake what is told without waiting.
  await page.evaluate(() => {
    // The promise is stored, not returned: `evaluate` would wait for a returned one, and the press
    // that settles it comes only later.
    const ended = new Promise((hear) => game.root.find('Input')!.once('text-ended', hear));
    Object.assign(window, { ended });
  });
  const keys = await page.context().newCDPSession(page);
  await keys.send('Input.imeSetComposition', { text: kind, selectionStart: 0, selectionEnd: 0 });
  if (kind === 'mouse') await page.mouse.click(point.x, point.y);
  else {
    await keys.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [point] });
    await keys.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }
  // Here `evaluate` does wait for the promise. The composition was never confirmed, yet its text
  // has to arrive.
  expect(await page.evaluate(() => (window as unknown as { ended: Promise<string> }).ended)).toBe(kind);
});

test('the font that a language brings along is measured and drawn', async () => {
  const own = await browser.newPage();
  // In "squares.ttf" each letter is a solid square, as wide as the font size.
  await own.route('**/art/playground/manifest.json', async (route) => {
    const manifest = await (await route.fetch()).json();
    // The path is relative to `/art/playground/`, so it climbs two folders to reach the test font.
    // The route must be in place before the page is opened.
    manifest.data['lang/zh/font/font_zh'] = '../../apps/playground/testing/squares.ttf';
    await route.fulfill({ json: manifest });
  });
  await own.goto(`${browser.url}/apps/playground/index.html?show=labels`);
  await own.waitForFunction(() => 'game' in window && game.time > 0);
  // As text, since the test runner would rewrite the imports.
  const seen = await own.evaluate(`(async () => {
    const { showInOwnFont } = await import('/apps/playground/testing/fontTrials.ts');
    const { colorAt } = await import('/apps/playground/testing/snapshot.ts');
    return [await showInOwnFont(), ...[-52, -28, 12, 52].map((x) => colorAt('Words', x, 0).join())];
  })()`);
  // Three squares of 40 make 120, from -60 to 60 around the middle. The four points fall into the
  // first, first, second and third square, and each must be opaque green.
  expect(seen).toEqual([120, ...Array(4).fill('0,255,0,255')]);
});
