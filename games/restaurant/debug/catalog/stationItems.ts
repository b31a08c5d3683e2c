/*
 * Builds the debug entries that open the cooking station in a given state or show one event on it.
 * Simple entries just open the popup with a set of options. The others go through `onStation`,
 * which opens a quiet station, waits until it is ready and then hands it to a callback that calls
 * one of its demo objects. One entry opens nothing and acts on the station that is already there.
 */
import { Toast } from '#framework/ui/Toast';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { currentCookStation, openCookStationPopup } from '#games/restaurant/cook/openCookStationPopup';
import { item } from './items';

/**
 * The base for entries that add their own event: the three demo flags are off, so that none of
 * them joins in. `BUSY` turns the same three on.
 */
const QUIET = {
  hasOrder: true,
  useDemo: true,
  demoPersonalEvent: false,
  demoRescue: false,
  demoBugCatch: false,
};
const BUSY = { ...QUIET, demoPersonalEvent: true, demoRescue: true, demoBugCatch: true };

/** An entry that shows something on a station with a made-up order. */
const onStation = (label: string, show: (station: CookStationPopup) => void) =>
  item(label, async () => {
    const station = await openCookStationPopup(QUIET);
    // A new station is handed over before it has its bench and its order.
    while (station.isValid && !station.isClosing && !station.isReady) await station.wait(0);
    // The wait also ends when the popup goes away, so both conditions are checked again. A station
    // closed before it was ready is left alone, without a message.
    if (station.isValid && station.isReady) show(station);
  });

export const stationItems = [
  item('烹饪台·有单', () => openCookStationPopup(QUIET)),
  item('当前订单·烹饪结束', finishCurrentOrder),
  onStation('稀有鱼辅料', ({ demo }) => demo.showRareFishMock()),
  item('烹饪台·无单', () => openCookStationPopup({ hasOrder: false, useDemo: true })),
  item('烹饪台·事件轮播', () => openCookStationPopup(BUSY)),
  item('烹饪台·联调接口', () => openCookStationPopup({ hasOrder: true })),
  onStation('个人事件·翻面', ({ demo }) => demo.showPersonalEvent('flip')),
  onStation('个人事件·加油', ({ demo }) => demo.showPersonalEvent('oil')),
  onStation('个人事件·关小火', ({ demo }) => demo.showPersonalEvent('fire_down')),
  onStation('协助·帮翻面', ({ demo }) => demo.showPersonalEvent('flip', { assist: true })),
  onStation('协助·帮加油', ({ demo }) => demo.showPersonalEvent('oil', { assist: true })),
  onStation('协助·帮关小火', ({ demo }) => demo.showPersonalEvent('fire_down', { assist: true })),
  onStation('抢救·主态', ({ troubleDemo }) => troubleDemo.showRescue('host', { action: 'flip' })),
  onStation('抢救·客态', ({ troubleDemo }) => troubleDemo.showRescue('guest', { action: 'oil' })),
  onStation('料理异常 tip', ({ demo }) => demo.showPersonalEvent('flip', { waitOnly: true })),
  onStation('抓虫·被害', ({ troubleDemo }) => troubleDemo.showBugCatch('victim')),
  onStation('抓虫·帮手', ({ troubleDemo }) => troubleDemo.showBugCatch('helper', { catchCount: 1 })),
];

/**
 * Works on the current station, whichever entry opened it, and asks for one when there is none.
 */
function finishCurrentOrder(): void {
  const station = currentCookStation();
  if (station) station.demo.mockFinishCurrentOrder();
  else Toast.show('请先打开有订单的烹饪台');
}
