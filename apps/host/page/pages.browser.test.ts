import { existsSync, readdirSync } from 'node:fs';
import { get } from 'node:http';
import { expect, test } from 'vitest';
import { faultPage } from '#apps/host/faultPage';
import { withHost } from '#apps/host/games';
import { people } from '#apps/host/server/people';
import { browserForAll } from '#apps/host/testing/browserHooks';

const browser = browserForAll({ sources: true });

test('the start page offers only games that can be played, and other names lead back to it', async () => {
  const page = await browser.newPage({ viewport: { width: 1280, height: 860 } });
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

test.each([
  '/dist/..%2Fapps%2Fhost/index.html',
  '/dist/..%2Fpackage.json',
  '/art/garden/..%2F..%2F..%2Fpackage.json',
  '/art/..%2F..%2Fapps/manifest.json',
  '/art/chess/manifest.json',
])('nothing outside the builds and the art of the games is served or made: %s', async (path) => {
  expect((await fetch(browser.url + path)).status).toBe(404);
});

test.each([
  ['localhost', 200],
  ['127.0.0.1', 200],
  ['[::1]', 200],
  ['localhost.example', 403],
])("the developer's file is only for this machine's own pages: %s", async (host, expected) => {
  const status = await new Promise((resolve) => {
    get(`${browser.url}/local/local.properties.txt`, { headers: { host } }, (answer) =>
      resolve(answer.resume().statusCode),
    );
  });
  expect(status).toBe(expected);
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

test.each([
  [820, 1180],
  [768, 1024],
  [1280, 860],
])('phone and panel lie whole in a window of %i × %i', async (width, height) => {
  const { page } = await browser.open('garden', { width, height, instead: pretendGame });
  const edges = await page.locator('#phone, aside, aside select, header a').evaluateAll((parts) =>
    parts
      .map((part) => part.getBoundingClientRect())
      .filter((box) => box.width > 0)
      .flatMap(({ left, right }) => [left, right]),
  );
  expect(Math.min(...edges)).toBeGreaterThanOrEqual(0);
  expect(Math.max(...edges)).toBeLessThanOrEqual(width);
});

test('why a game could not be made is said in its place, and by the host that covers it', async () => {
  const fault = "star.png can't be used: </script> is no picture";
  const { page, frame } = await browser.open('garden', { instead: faultPage(fault) });
  await frame.getByText(fault).waitFor();
  await page.getByText(`The game could not start. ${fault}`).waitFor();
});

test('the host signs its player in before the game has loaded', async () => {
  const page = await browser.newPage();
  await page.route('**/apps/garden/index.html', () => {});
  const signedIn = page.waitForResponse('**/auth/v1/login');
  await page.goto(`${browser.url}/play/garden`, { waitUntil: 'commit' });
  expect((await signedIn).status()).toBe(200);
});

test('a game without a host signs in by the developer file and login', async () => {
  const page = await browser.newPage();
  const asked = (status: number) =>
    page.waitForResponse((answer) => answer.url().includes('/qz_garden/') && answer.status() === status);
  const [refused, answered] = [asked(401), asked(200)];
  await page.goto(`${browser.url}/apps/garden/index.html`);
  await refused;
  expect(await (await answered).json()).toMatchObject({ code: 0 });
});
