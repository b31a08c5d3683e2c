/*
 * Walks through the restaurant's chat on a phone-sized page with real touches. Two layers take
 * part: the game draws the chat and is reached through the game object, while the host page around
 * it holds the sheet where text is typed and sent. The steps build on each other, as later checks
 * count the lines sent earlier.
 */
import { beforeAll, expect, test } from 'vitest';
import { people } from '#apps/host/server/people';
import { cookOf } from '#apps/host/server/restaurant/Cook';
import { browserForAll } from '#apps/host/testing/browserHooks';

const PATIENCE = { timeout: 30_000 };

const browser = browserForAll();
// Marks the first person as welcomed on the server before any page opens.
beforeAll(async () => {
  cookOf(browser.standIn, people[0]!).wasWelcomed = true;
});

test('on a phone: type, quote, @, cancel, zoom a picture, find a fish', { timeout: 120_000 }, async () => {
  const game = await browser.open('restaurant', { phone: true });
  const { page, frame } = game;
  await game.tap('SkipBtn');
  const inHost = (name: string) =>
    page.locator('#phone').getByRole('button', { name, exact: true }).first().tap();
  const linesWith = async (words: string) =>
    (await game.read('ChatPanel')).filter((text) => text.includes(words));
  const zoom = () =>
    frame.evaluate<number>(
      `import('/apps/host/testing/inSight.ts').then((m) => m.inSight('Viewer').child('Content').scale)`,
    );

  await game.tap('InputField');
  await page.locator('#sheets input').fill('烤鱼好了');
  // While the host's sheet is open, the game's own field is out of sight.
  expect(await game.where('InputField')).toBeNull();
  await inHost('发送');
  await expect.poll(() => linesWith('烤鱼好了'), PATIENCE).toEqual(['烤鱼好了']);

  // A long press: the finger stays down until the quote appears in the sheet, and is lifted only
  // then.
  await game.touch('touchStart', await game.whenStill('烤鱼好了'));
  await page.locator('#sheets').getByText('：烤鱼好了').waitFor();
  await game.touch('touchEnd');
  await inHost('@木子');
  await inHost('发送');
  await expect.poll(() => linesWith('@木子'), PATIENCE).toHaveLength(1);

  // This text is typed but the sheet is closed without sending; a check further down makes sure
  // that no line has it.
  await game.tap('InputField');
  await page.locator('#sheets input').fill('不发了');
  await inHost('关闭');
  await game.tap('BtnImage');
  await inHost('厨房');
  await game.tap('MessageImage');
  const { x, y } = await game.whenStill('Viewer');
  // The fingers go from 60 to 180 apart, which makes the zoom of 3.
  await game.touch('touchStart', { x: x - 30, y }, { x: x + 30, y });
  await game.touch('touchMove', { x: x - 90, y }, { x: x + 90, y });
  await game.touch('touchEnd');
  await expect.poll(zoom, PATIENCE).toBeCloseTo(3, 1);
  await game.shoot('restaurant-chat-picture');
  // The first tap on an enlarged picture takes it back to 1; the second closes it.
  await game.tap('Viewer');
  expect(await zoom()).toBe(1);
  await game.tap('Viewer');

  await game.whenStill('InputField');
  expect(await game.where('Viewer')).toBeNull();
  expect(await linesWith('烤鱼好了')).toEqual(['烤鱼好了', `回复 ${people[0]!.nickname}：烤鱼好了`]);
  expect(await linesWith('不发了')).toEqual([]);
  await game.shoot('restaurant-chat');

  const focused = () => frame.evaluate(() => document.activeElement?.tagName);
  await game.tap('TabFish');
  const search = await game.whenStill('BtnSearch');
  // Below the field that opens: browsers give the focus to what lies under the finger.
  await Promise.all([game.touch('touchStart', { x: search.x, y: search.y + 17 }), game.touch('touchEnd')]);
  await game.step(0.5);
  expect(await focused()).toBe('INPUT');
  await game.tap('FishGrid');
  // A tap outside the field takes the focus away again, back to the body.
  expect([await focused(), game.errors]).toEqual(['BODY', []]);
});
