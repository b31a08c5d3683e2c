import { afterAll, beforeAll, expect, test } from 'vitest';
import { newGarden } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import type { OpenGame } from '#apps/host/testing/browser';
import { startBrowser, type TestBrowser } from '#apps/host/testing/browser';

/** Generous for a machine without a graphics card. */
const COLD_START_MS = 60_000;

let browser: TestBrowser;
beforeAll(async () => {
  browser = await startBrowser();
});
afterAll(() => browser.close());

/** Where to touch the first thing of this name or text in the newest popup or the garden, in the page's pixels. */
const find = ({ frame }: OpenGame, what: string) =>
  frame.evaluate(`(async () => {
    const [{ App }, { Game }, { Label }] = await Promise.all(
      ['/framework/core/App.ts', '/engine/scene/Game.ts', '/engine/view/Label.ts'].map((path) => import(path)),
    );
    if (!Game.isRunning) return null;
    const { root, screen } = Game.running;
    const top = App.instance.uiManager.getTopUI()?.node ?? root;
    const nodes = [...top.walk()].filter((node) => node.activeInHierarchy);
    const is = (node) => node.getComponent(Label)?.text === '${what}';
    const node = nodes.find(({ name }) => name === '${what}') ?? nodes.find(is)?.parent;
    if (!node) return null;
    const { x, y, width, height } = node.worldBounds();
    const canvas = document.querySelector('canvas').getBoundingClientRect();
    return [canvas.x + (x + width / 2) * screen.scale, canvas.bottom - (y + height / 2) * screen.scale];
  })()`) as Promise<[number, number] | null>;

/** What is touched, one after the other, and the pictures that are taken then. */
const steps: [what: string, picture?: string][] = [
  ['ShopEntry', 'shop'],
  ['ItemPlate', 'shop-item'],
  ['确定'],
  ['CloseButton'],
  ['WarehouseEntry', 'warehouse'],
  ['出售', 'warehouse-sale'],
  ['取消'],
  ['CloseButton'],
  ['FlowerEntry', 'flowers'],
  ['QuestionButton', 'flowers-rules'],
  ['BtnClose'],
  ['金盏花', 'flowers-fragments'],
  ['BtnClose'],
  ['红玫瑰', 'flowers-unlock'],
  ['解锁', 'flowers-unlocked'],
  ['去种植'],
  ['Plot_01', 'plant'],
  ['红玫瑰'],
  ['Plant_01', 'plant-detail'],
  ['BtnClose'],
  ['Plot_05', 'plot-unlock'],
];

test.each([
  ['phone', { width: 390, height: 844, phone: true }, steps],
  ['window', { width: 1280, height: 900 }, steps.slice(0, 6)],
])(
  'the popups open by touch on a %s',
  async (name, size, steps) => {
    const player = String(people[0]!.member_id);
    const garden = browser.standIn.stateOf(newGarden, player);
    Object.assign(garden, newGarden(player, browser.standIn), {
      exp: 260,
      coins: 12480,
      pace: 'real',
      flowers: { 1001: 36, 1002: 12, 1003: 7, 1004: 128 },
    });
    const opened = await browser.open('garden', { ...size, alone: true });
    const { page, errors, shoot } = opened;
    const box = (await (await page.waitForSelector('#game')).boundingBox())!;
    await expect.poll(() => find(opened, '12480'), { timeout: COLD_START_MS }).not.toBeNull();
    await page.waitForTimeout(1000);
    for (const [what, picture] of steps) {
      const at = await find(opened, what);
      if (!at) throw new Error(`There is no "${what}"`);
      const [x, y] = [box.x + at[0], box.y + at[1]];
      await (size.width < 700 ? page.touchscreen.tap(x, y) : page.mouse.click(x, y));
      await page.waitForTimeout(700);
      if (picture) await shoot(`${name}-${picture}`);
    }
    expect(errors).toEqual([]);
  },
  4 * COLD_START_MS,
);
