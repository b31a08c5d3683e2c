import { expect, test } from 'vitest';
import { newGarden } from '#apps/host/server/garden/GardenState';
import { people } from '#apps/host/server/people';
import { browserForAll } from '#apps/host/testing/browserHooks';

const browser = browserForAll();

/** What is tapped, one after the other; then what must come of it, and the name of its picture. */
const steps: [tapped: string, shown?: string, picture?: string][] = [
  ['ShopEntry', '基础种子碎片', 'shop'],
  ['ItemPlate', '确定', 'shop-item'],
  ['确定'],
  ['CloseButton'],
  ['WarehouseEntry', '出售', 'warehouse'],
  ['出售', '确认出售', 'warehouse-sale'],
  ['取消'],
  ['CloseButton'],
  ['FlowerEntry', '红玫瑰', 'flowers'],
  ['QuestionButton', 'Rule', 'flowers-rules'],
  ['BtnClose'],
  ['金盏花', '去升级', 'flowers-level'],
  ['BtnClose'],
  ['白百合', '去获取', 'flowers-fragments'],
  ['BtnClose'],
  ['红玫瑰', '解锁', 'flowers-unlock'],
  ['解锁', '去种植', 'flowers-unlocked'],
  ['去种植'],
  ['Plot_01', '红玫瑰', 'plant'],
  ['红玫瑰'],
  ['Plant_01', 'SpeedItem5Min', 'plant-detail'],
  ['BtnClose'],
  ['Plot_05', '确认', 'plot-unlock'],
  ['BtnClose'],
];

/** What would take a tap that is meant for something behind it, or lie over a picture. */
const IS_BUSY = `Promise.all([import('/engine/scene/Game.ts'), import('/framework/core/App.ts')]).then(([{ Game }, { App }]) => {
  const { uiManager } = App.instance;
  const screens = [100, 200].flatMap((layer) => uiManager.getLayerRoot(layer).children);
  return screens.length > uiManager.getStackDepth() || Game.running.root.find('SynthesisEffect') !== null;
})`;

test.each([
  // Without a phone's fine pixels, which take a machine without a graphics card several times as long.
  ['phone', { width: 390, height: 844 }],
  ['window', { width: 1280, height: 900 }],
])(
  'every popup opens by touch on a %s',
  async (name, size) => {
    const player = String(people[0]!.member_id);
    Object.assign(browser.standIn.stateOf(newGarden, player), newGarden(player, browser.standIn), {
      exp: 260,
      coins: 12480,
      pace: 'real',
      flowers: { 1001: 36, 1002: 12, 1003: 7, 1004: 128 },
    });
    const { page, frame, errors, shoot, tap, whenStill } = await browser.open('garden', {
      ...size,
      alone: true,
    });
    const loading = new Set<object>();
    page.on('request', (request) => request.url().includes('/pictures/') && loading.add(request));
    page.on('requestfinished', (request) => loading.delete(request));
    const calm = () =>
      expect
        .poll(async () => (await frame.evaluate(IS_BUSY)) || loading.size > 0, { timeout: 30_000 })
        .toBe(false);
    const look = async (shown: string, picture: string) => {
      await whenStill(shown);
      await calm();
      await shoot(`${name}-${picture}`);
    };

    await whenStill('12480');
    for (const [tapped, shown, picture] of steps) {
      await tap(tapped);
      await (shown && picture ? look(shown, picture) : calm());
    }
    // No button of the garden leads to the seed picker; only a task's route does.
    await frame.evaluate(
      `import('/framework/core/App.ts').then(({ App }) => void App.instance.uiManager.open('GardenPlantFlowerSelectPopup'))`,
    );
    await look('SeedCard', 'seed-picker');
    expect(errors).toEqual([]);
  },
  360_000,
);
