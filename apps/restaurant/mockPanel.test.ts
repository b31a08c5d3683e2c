import { afterEach, describe, expect, test, vi } from 'vitest';
import { inSight } from '#apps/host/testing/inSight';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { EditBox } from '#engine/view/EditBox';
import { ScrollView } from '#engine/view/ScrollView';
import { App } from '#framework/core/App';
import { mockSections } from '#games/restaurant/debug/catalog/mockSections';
import { RestaurantUiMockPanel } from '#games/restaurant/debug/RestaurantUiMockPanel.lazy';
import { PlaqueRevenueView } from '#games/restaurant/map/PlaqueRevenueView';
import { dataCenter } from '#games/restaurant/models';
import { RatingPanelLoader } from '#games/restaurant/rivals/rating/RatingPanelLoader';
import { orderOn, skipWelcome, startCooking } from './inTheKitchen';
import { profile } from './profile';

// The shell fetches this on demand; loaded here, it is there without a wait in real time.
import '#games/restaurant/debug/addUiMockEntry';

const withFlag = (flag: unknown) =>
  playEachTest(profile, {
    before(world) {
      vi.stubGlobal('__RESTAURANT_SHOW_UI_MOCK__', flag);
      skipWelcome(world);
    },
  });
afterEach(() => vi.unstubAllGlobals());

const ui = () => App.instance.uiManager;
const topScreen = () => ui().getTopUI()?.constructor.name;
const warnings = () => vi.mocked(console.warn).mock.calls.map(([line]) => String(line));
const room = () => ui().getUI('RestaurantShellUI')!.room!;

describe.each([undefined, 'true'])('with the flag at %j', (flag) => {
  const playing = withFlag(flag);

  test('the shell has no "Mock" button', async () => {
    await vi.dynamicImportSettled();
    await playing.game.play(1);
    expect([Boolean(inSight('BtnCook')), inSight('UiMockEntry')]).toEqual([true, null]);
  });
});

describe('with the flag on', () => {
  const playing = withFlag(true);
  const { tap, read, node } = playing;
  const search = (text: string) => node('Input').ensure(EditBox).type(text);

  async function openPanel() {
    await vi.dynamicImportSettled();
    if (!ui().isOpen(RestaurantUiMockPanel)) await tap('UiMockEntry', 0.5);
  }

  async function run(label: string, seconds = 1) {
    await openPanel();
    search(label);
    const button = node('Scroll').find(`Btn_${label}`)!;
    node('Scroll').ensure(ScrollView).offset = Math.max(0, -button.y - 400);
    await tap(button, seconds);
  }

  test('every entry shows something, and closes without an error', { timeout: 120_000 }, async () => {
    const items = mockSections({}).flatMap((section) => section.items);
    expect(new Set(items.map(({ label }) => label)).size).toBe(130);
    const { cookEvent } = dataCenter();
    const traces = () =>
      JSON.stringify([playing.toasts.length, cookEvent.tips, PlaqueRevenueView.instance?.revenue]);

    for (const { label, keepOpen = false } of items) {
      // The tips need a cook on a stove.
      if (label === '地图提示·翻面') await startCooking(playing);
      const before = traces();
      await run(label, label.startsWith('牌匾') ? 4 : 1);
      const hasOpened = !['RestaurantShellUI', 'RestaurantUiMockPanel'].includes(topScreen()!);
      expect(hasOpened || Boolean(inSight('BoostEntryBar')) || traces() !== before, label).toBe(true);

      // One popup may lead to the next.
      while (!['RestaurantShellUI', 'RestaurantUiMockPanel'].includes(topScreen()!)) {
        ui().getTopUI()!.closeSelf();
        await playing.game.play(0.5);
      }
      await playing.game.play(0.3);
      expect(ui().isOpen(RestaurantUiMockPanel), label).toBe(keepOpen);
      expect(vi.mocked(console.error).mock.calls, label).toEqual([]);
      expect(
        warnings().filter((line) => /No (picture|skeleton|sound)|fail/.test(line)),
        label,
      ).toEqual([]);
      expect(
        playing.toasts.filter((text) => /失败|未就绪|无动画/.test(text)),
        label,
      ).toEqual([]);
    }
  });

  test('the search keeps what has all its words, in the label or the title', async () => {
    await openPanel();
    search('SPINE 循环');
    expect(read('Scroll')).toHaveLength(1 + 5);
    search('壳层入口');
    expect(read('Scroll')).toEqual(['壳层入口', '在线人数·999']);
  });

  test('an entry that fails says so, and the panel closes all the same', async () => {
    vi.spyOn(RatingPanelLoader, 'load').mockRejectedValue(new Error('no'));
    await run('差评·收到');
    expect([playing.toasts, topScreen()]).toEqual([['Mock 失败：差评·收到'], 'RestaurantShellUI']);
  });

  test.each([
    ['当前订单·烹饪结束', '请先打开有订单的烹饪台'],
    ['邀请帮忙·联调', '当前无进行中订单（invite_list / rescue_invite 需要 order_id）'],
  ])('%s only says what it lacks', async (label, toast) => {
    await run(label);
    expect([playing.toasts, topScreen()]).toEqual([[toast], 'RestaurantShellUI']);
  });

  test.each([
    ['个人事件·关小火', 'CookPersonalEventCard'],
    ['抢救·客态', 'RescueCard'],
    ['抓虫·帮手', 'BugCatchCard'],
  ])('%s waits for the station, whose card then stays', async (label, card) => {
    await run(label, 2);
    expect(inSight(card)).not.toBeNull();
  });

  test('the cook button takes each phase, until the seats change', async () => {
    const { floats } = room().views;
    const phases = {
      上麦·他家: 'visitJoin',
      切换麦位: 'switchSeat',
      闲聊中: 'chatting',
      无订单: 'noOrder',
      上麦烹饪: 'join',
      烹饪中: 'cooking',
    };
    for (const [label, phase] of Object.entries(phases)) {
      await run(label, 0.4);
      expect(floats.getCookPhase()).toBe(phase);
    }
    await playing.game.play(5);
    expect(read('FloatActions').join(' ')).toMatch(/12800元 03:2[01]/);
    const { mic } = dataCenter();
    mic.setSeats(mic.seats);
    expect(floats.getCookPhase()).toBe('join');
  });

  test("a chat line brings the family's chat back, also to a guest with the sheet down", async () => {
    await run('上麦·他家');
    Reflect.get(globalThis, 'mockMiniMsgCountBadge')(7);
    await run('送礼卡');
    expect(read('SheetHeader')).toContain('我的家族');
    expect(read('ChatPanel').join()).toContain('惊喜盒');
    Reflect.get(globalThis, 'mockMiniMsgCountBadge')(7);
    await playing.game.play(1);
    expect(read('MsgCountBadge')).toEqual(['7']);
  });

  test('the red packet counts down, stands while paused, and starts over after a minute', async () => {
    const secondsLeft = () =>
      Number(
        read('RedPacketEntry')
          .at(-1)
          ?.replace(/^01:00$/, '00:60')
          .slice(3),
      );
    await run('红包·走进度 60s', 10);
    await run('红包·恢复', 5);
    await run('红包·暂停');
    const paused = secondsLeft();
    expect(paused).toBeGreaterThan(41);
    expect(paused).toBeLessThan(45);
    await playing.game.play(20);
    expect(secondsLeft()).toBe(paused);
    await run('红包·恢复', 20);
    expect(Math.abs(paused - 20 - secondsLeft())).toBeLessThanOrEqual(1);
    await playing.game.play(28);
    expect(secondsLeft()).toBe(60);
    await run('红包·隐藏');
    expect(inSight('RedPacketEntry')).toBeNull();
  });

  test('the seated speak for eight seconds, or until the seats are rebuilt', async () => {
    await startCooking(playing);
    const { mic, restaurant } = dataCenter();
    const isAnySpeaking = () => mic.seats.some(({ speaking }) => speaking);
    await run('麦位说话·音浪 8 秒', 7);
    expect(isAnySpeaking()).toBe(true);
    await playing.game.play(2.5);
    expect(isAnySpeaking()).toBe(false);
    await run('麦位说话·音浪 8 秒');
    mic.rebuildFromRoom(restaurant.roomSnapshot);
    await playing.game.play(1.5);
    expect(isAnySpeaking()).toBe(false);
  });

  test('the real invitation to a rescue finds the running order', async () => {
    await startCooking(playing);
    await run('邀请帮忙·联调');
    expect(playing.toasts).toEqual(['无进行中抢救事件：可看列表，点邀请需先触发料理异常']);
    expect(ui().getUI('InviteMicPopup')?.openData).toMatchObject({
      mode: 'rescue',
      orderId: String(orderOn(playing)?.id),
    });
  });

  test('the audience is 999, whoever sits on a seat', async () => {
    await startCooking(playing);
    await run('在线人数·999');
    expect(read('OnlineAudienceEntry').join()).toContain('999');
  });
});
