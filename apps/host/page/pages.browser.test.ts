import { afterAll, beforeAll, expect, test } from 'vitest';
import { withHost } from '#apps/host/games';
import { people } from '#apps/host/server/people';
import { startBrowser, type TestBrowser } from '#apps/host/testing/browser';

let browser: TestBrowser;
beforeAll(async () => {
  browser = await startBrowser();
});
afterAll(() => browser.close());

test('the start page has a card with a picture for every game', async () => {
  const page = await browser.browser.newPage({ viewport: { width: 1280, height: 860 } });
  await page.route('**/host/games', (route) => route.fulfill({ json: ['garden', 'fishing'] }));
  await page.goto(browser.url);
  await page.getByText('Fishing for Two').waitFor();
  expect(await page.locator('h2').allInnerTexts()).toEqual(['Flower Garden', 'Fishing for Two']);
  const widths = page
    .locator('img')
    .evaluateAll(async (images) =>
      Promise.all(
        (images as HTMLImageElement[]).map((image) => image.decode().then(() => image.naturalWidth)),
      ),
    );
  expect(Math.min(...(await widths))).toBeGreaterThan(400);
  await page.screenshot({ path: '.screens/host-start.png' });
});

/** A game small enough to see what its host does: it asks who plays and shows their garden's level. */
const pretendGame = withHost(`<!doctype html><head></head><body><script type="module">
  const say = (text) => document.body.append(text + ' ');
  window.nativeWebBridge = { onNativeMsg: async ({ type, data }) => {
    if (type !== 'GC_GetUserInfoBack') return say(data.msgType ?? type);
    const headers = { Authorization: data.access_token, MEMBERID: data.uid };
    const answer = await fetch(data.base_url + '/live/v1/qz_garden/profile/info', { headers });
    say(data.nickname + ' is at level ' + (await answer.json()).data.profile.level);
  } };
  GameEvent.postMessage(JSON.stringify({ type: 'PL_GetUserInfo', data: {} }));
</script></body>`);

test('a game in the frame finds its host, its server and its pushes', async () => {
  const { page, frame, errors, shoot } = await browser.open('garden', {
    width: 1280,
    height: 860,
    instead: pretendGame,
  });
  await frame.getByText('小满 is at level 1').waitFor();

  await page.getByRole('button', { name: 'Back key' }).click();
  await frame.getByText('DaDuzaru_AndroidBack').waitFor();
  browser.standIn.push(people[0]!, { msgType: 'PUSHED' });
  await frame.getByText('PUSHED').waitFor();

  const traffic = await page.locator('#traffic').innerText();
  expect(traffic).toContain('PL_GetUserInfo');
  expect(traffic).not.toMatch(/"access_token":"(?!\*)/);
  await shoot('host-play');
  expect(errors).toEqual([]);
});
