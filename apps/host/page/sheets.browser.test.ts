import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { withHost } from '#apps/host/games';
import { browserForAll } from '#apps/host/testing/browserHooks';

const browser = browserForAll();

/** Plays a room game's part: a button for each wish, where sheets will lie, and a line for all that it hears. */
const pretendGame = (game: string, wishes: Record<string, [type: string, data?: object]>) =>
  withHost(`<!doctype html><head></head>
  <body style="margin:0;height:100vh;box-sizing:border-box;padding:calc(100vh - 65px) 40px 0;background:url(/pictures/host/card_${game}.png) center/cover">
  <div id="heard" hidden></div><script type="module">
    const send = (type, data = {}) => GameEvent.postMessage(JSON.stringify({ type, data }));
    const add = (to, tag, textContent) => to.appendChild(Object.assign(document.createElement(tag), { textContent }));
    window.nativeWebBridge = { onNativeMsg: (message) => add(heard, 'p', JSON.stringify(message)) };
    for (const [name, wish] of Object.entries(${JSON.stringify(wishes)}))
      add(document.body, 'button', name).onpointerup = () => send(...wish);
    send('PL_Launch');
  </script></body>`);

async function open(game: string, html: string, { width = 414, height = 920, query = '' } = {}) {
  const page = await browser.newPage({ viewport: { width, height }, hasTouch: true });
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(String(error)));
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  // The page is the same for all games, and is served only for those that have a program.
  await page.route(`**/play/${game}*`, (route) => route.continue({ url: `${browser.url}/play/garden` }));
  await page.route(`**/apps/${game}/index.html`, (route) =>
    route.fulfill({ contentType: 'text/html; charset=utf-8', body: html }),
  );
  await page.goto(`${browser.url}/play/${game}${query}`);
  const frame = page.frameLocator('#game');
  return {
    page,
    errors,
    wish: (name: string) => frame.getByRole('button', { name }).tap(),
    tap: (name: string) => page.locator('#phone').getByRole('button', { name, exact: true }).first().tap(),
    hears: (text: RegExp) =>
      frame.locator('#heard p', { hasText: text }).first().waitFor({ state: 'attached' }),
  };
}

/** Saves a picture once all pictures are there, and makes sure that the sheet lies within the phone. */
async function look(page: Page, name: string): Promise<void> {
  await page.evaluate('Promise.all([...document.images].map((image) => image.decode()))');
  await page.screenshot({ path: `.screens/host-${name}.png`, animations: 'disabled' });
  const outside = await page.locator('#phone').evaluate((phone) => {
    const frame = phone.getBoundingClientRect();
    return [...phone.querySelectorAll('#sheets *')]
      .filter((part) => part.checkVisibility())
      .map((part) => part.getBoundingClientRect())
      .filter((box) => box.left < frame.left || box.right > frame.right || box.top < frame.top).length;
  });
  expect(outside).toBe(0);
}

const restaurant = pretendGame('restaurant', {
  join: ['qz_restaurant_join_room'],
  reply: ['qz_restaurant_open_input', { quote: { sender_nickname: '阿柚', preview: '<b>今天做什么菜？' } }],
  members: ['qz_restaurant_open_member_list'],
  menu: ['qz_restaurant_open_top_menu'],
  rank: ['qz_restaurant_open_webview', { url: 'https://pages.example/rank' }],
});

test.each([
  ['phone', 414, 920],
  ['small', 360, 560],
])('the sheets work by touch in a window without the side panel: %s', async (size, width, height) => {
  const { page, errors, wish, tap, hears } = await open('restaurant', restaurant, { width, height });
  await wish('join');
  await hears(/join_room_back/);

  await wish('reply');
  await page.getByText('阿柚：<b>今天做什么菜？').waitFor();
  await hears(/keyboard_inset.*"heightPx":[1-9]/);
  await tap('@木子');
  await page.keyboard.type('烤鱼吧');
  await tap('👍');
  await look(page, `${size}-typing`);
  await tap('发送');
  await hears(/CHAT_MESSAGES.*@木子 烤鱼吧👍.*今天做什么菜/);
  await hears(/keyboard_inset.*"heightPx":0/);

  await wish('members');
  await look(page, `${size}-members`);
  await tap('阿柚');
  await look(page, `${size}-card`);
  await tap('送礼物');
  await tap('木子');
  await look(page, `${size}-gifts`);
  await tap('小皇冠');
  await hears(/SEND_GIFT_BROADCAST.*小皇冠.*木子/);

  await wish('rank');
  await look(page, `${size}-page`);
  await page.touchscreen.tap(width / 2, 100);
  await wish('menu');
  await look(page, `${size}-menu`);
  await tap('离开房间');
  await hears(/leave_room/);
  await look(page, `${size}-away`);
  await tap('回到房间');
  await hears(/reenter_room/);
  expect(await page.getByRole('dialog').count()).toBe(0);
  expect(errors).toEqual([]);
});

test('a second window is a second person on the seats that the host draws for fishing', async () => {
  const fishing = pretendGame('fishing', {});
  const first = await open('fishing', fishing);
  await first.tap('收线');
  const second = await open('fishing', fishing, { width: 1280, height: 860, query: '?as=阿柚' });
  await second.tap('抛竿');
  const seats = first.page.locator('#seatBar .seats');
  await seats.getByText('阿柚').waitFor();
  await second.page.getByRole('button', { name: 'writes to me' }).click();
  await first.page.locator('#seatBar .lines').getByText('@阿柚').waitFor();
  await look(first.page, 'seats');

  await second.tap('抛竿');
  await look(second.page, 'wide');
  await second.tap('下麦');
  await seats.getByText('阿柚').waitFor({ state: 'detached' });
  expect(await seats.locator('small').allInnerTexts()).toEqual(['晚风', '小满']);

  expect(await second.page.getByText('Back key').isVisible()).toBe(false);
  await second.page.getByText('Faults, and notices').click();
  await second.page.getByText('Messages between game').click();
  await second.page.locator('#traffic').getByText('PL_Launch').waitFor();
  await look(second.page, 'unfolded');
  expect([...first.errors, ...second.errors]).toEqual([]);
});
