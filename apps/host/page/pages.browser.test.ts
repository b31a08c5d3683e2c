import { existsSync, readdirSync } from 'node:fs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { withHost } from '#apps/host/games';
import { people } from '#apps/host/server/people';
import { startBrowser, type TestBrowser } from '#apps/host/testing/browser';

let browser: TestBrowser;
beforeAll(async () => {
  browser = await startBrowser();
});
afterAll(() => browser.close());

test('the start page offers only games that can be played, and other names lead back to it', async () => {
  const page = await browser.browser.newPage({ viewport: { width: 1280, height: 860 } });
  await page.goto(`${browser.url}/play/chess`);
  await page.getByText('Flower Garden').waitFor();
  const links = await page
    .locator('#games a')
    .evaluateAll((cards) => cards.map((card) => card.getAttribute('href')));
  const programs = readdirSync('apps').filter(
    (name) => name !== 'playground' && existsSync(`apps/${name}/main.ts`),
  );
  expect(links.sort()).toEqual(programs.map((name) => `/play/${name}`).sort());
  await page
    .locator('#games img')
    .first()
    .evaluate((image: HTMLImageElement) => image.decode());
  await page.screenshot({ path: '.screens/host-start.png' });
});

test("no page from outside the builds is served as a game's build", async () => {
  const { status } = await fetch(`${browser.url}/dist/..%2Fapps%2Fhost/index.html`);
  expect(status).toBe(404);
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
  await page.getByText('Loading …').waitFor();
  await shoot('host-play');
  await frame.evaluate(`GameState.postMessage('{"type":"PL_Loaderror","data":{"error":"No roof"}}')`);
  await page.getByText('The game could not start. No roof').waitFor();
  expect(errors).toEqual([]);
});
