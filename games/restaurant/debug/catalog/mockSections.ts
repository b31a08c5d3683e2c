/*
 * Gathers the panel's entries into titled sections. Entries that need nothing from the shell are
 * built once, when the module loads; the chat, red packet and float entries are built anew for
 * each call, because they close over the callbacks in the options. Entries made by `item` or
 * `telling` close the panel after a tap, while the `staying` ones and the float rows leave it open
 * for the next.
 */
import type { UiMockItem, UiMockSection } from '#framework/ui/developer/MockPanelBase';
import { openLargeImageMockPreview } from '#games/restaurant/debug/previews/LargeImageMockPreview.lazy';
import { LARGE_IMAGE_MOCK_NEXT_CATALOG } from '#games/restaurant/debug/previews/largeImageCatalog';
import { openSpineWebpMockPreview } from '#games/restaurant/debug/previews/SpineWebpMockPreview.lazy';
import { SPINE_WEBP_MOCK_CATALOG } from '#games/restaurant/debug/previews/spineCatalog';
import type { RedPacketMockAction } from '#games/restaurant/debug/RedPacketMock';
import { openMicAdminNoticeMock } from '#games/restaurant/mic/adminNotice/presentMicAdminNotice';
import { openOrderSettleDemo } from '#games/restaurant/orders/settle/openOrderSettleDemo';
import type { FloatCookPhase } from '#games/restaurant/shell/float/cookPhase';
import { chatItems } from './chatItems';
import { item, staying, telling } from './items';
import { popupItems } from './popupItems';
import { rivalItems } from './rivalItems';
import { audienceItem, mapItems } from './roomItems';
import { stationItems } from './stationItems';

/** What only the shell can do. Without one of them, its entries do the rest. */
export interface UiMockPanelOptions {
  onFloatPhase?: (phase: FloatCookPhase) => void;
  onRedPacketMock?: (action: RedPacketMockAction) => void;
  onOwnFamilySheet?: () => void;
}

/**
 * The same numbers as `OWNER` and `VICE_OWNER` in the family role enums.
 */
const LEADER = 4;
const DEPUTY = 6;

const adminNoticeItems = [
  item('麦管·被闭麦（家族长）', () => openMicAdminNoticeMock('mute', LEADER)),
  item('麦管·被抱下麦（副族长）', () => openMicAdminNoticeMock('kick', DEPUTY)),
  item('麦管·长昵称', () => openMicAdminNoticeMock('mute', DEPUTY, '每天都要吃三碗饭的副族长呀')),
];

/**
 * The panel stays open so that several previews can be looked at in turn. The second catalogue is
 * made at the tap, not at load.
 */
const imageItems = [
  staying('前30大图·翻页预览', () => openLargeImageMockPreview({ index: 0 })),
  staying('下一批29张·翻页预览', () =>
    openLargeImageMockPreview({ index: 0, catalog: LARGE_IMAGE_MOCK_NEXT_CATALOG() }),
  ),
];

/**
 * One entry plays the whole catalogue, then each catalogue entry gets a row of its own, so an
 * addition there needs no change here.
 */
const skeletonItems = [
  staying('Spine·轮播全部', () => openSpineWebpMockPreview({ playAll: true, holdSec: 2.8 })),
  ...SPINE_WEBP_MOCK_CATALOG.map((entry) => staying(entry.label, () => openSpineWebpMockPreview({ entry }))),
];

const settleItems = [
  item('结算·没配方', () => openOrderSettleDemo('normal')),
  item('结算·极品配方', () => openOrderSettleDemo('premium_recipe')),
  item('结算·排队加单', () => openOrderSettleDemo('burst_queue', { baseAmount: 1_000_000 })),
  item('结算·加单交付失败', () => openOrderSettleDemo('burst_queue', { burstFail: true })),
  item('结算·黑暗料理', () => openOrderSettleDemo('hospital')),
];

/**
 * These entries close the panel, so pausing a running countdown takes a second opening. The
 * countdown's state must therefore live with whoever supplies the callback.
 */
function redPacketItems({ onRedPacketMock }: UiMockPanelOptions): UiMockItem[] {
  const row = (label: string, action: RedPacketMockAction) =>
    telling(label, label, () => onRedPacketMock?.(action));
  return [
    row('红包·显示 idle', 'idle'),
    row('红包·走进度 60s', 'run'),
    row('红包·暂停', 'pause'),
    row('红包·恢复', 'resume'),
    row('红包·隐藏', 'hide'),
  ];
}

function floatItems({ onFloatPhase }: UiMockPanelOptions): UiMockItem[] {
  // `telling` makes an entry that closes the panel; `keepOpen` turns that round, so that the
  // phases can be tried one after another.
  const row = (label: string, phase: FloatCookPhase) => ({
    ...telling(label, `Float → ${label}`, () => onFloatPhase?.(phase)),
    keepOpen: true,
  });
  return [
    row('上麦烹饪', 'join'),
    row('上麦·他家', 'visitJoin'),
    row('切换麦位', 'switchSeat'),
    row('闲聊中', 'chatting'),
    row('烹饪中', 'cooking'),
    row('无订单', 'noOrder'),
  ];
}

/** All that the mock panel lists. */
export const mockSections = (options: UiMockPanelOptions): UiMockSection[] => [
  { title: '麦位管理提醒', items: adminNoticeItems },
  { title: '大图·体积验收', items: imageItems },
  { title: 'Spine·WebP验收', items: skeletonItems },
  { title: '公屏', items: chatItems(options.onOwnFamilySheet) },
  { title: '弹窗 / 说明卡', items: [...popupItems, ...rivalItems] },
  { title: '结算 2壳×配方态', items: settleItems },
  { title: '烹饪台 / 事件卡', items: [...stationItems, ...mapItems] },
  { title: '开麦红包', items: redPacketItems(options) },
  { title: '壳层入口', items: [audienceItem] },
  { title: 'Float 六态（不关面板）', items: floatItems(options) },
];
