/*
 * Follows a new member through the popups of the first entry: guide, gift, report and order board.
 * Removing the stored guide key before each test makes the device a new one. The tests name the
 * top screen after each tap and compare the gift with the fish in the server's bag. Two of them
 * disturb the sequence, with a second entry and with invitations that arrive in between.
 */
import { expect, test } from 'vitest';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { App } from '#framework/core/App';
import { pageStorage } from '#framework/core/pageStorage';
import { cookOn, GUIDE_DONE_KEY, wish } from './inTheKitchen';
import { profile } from './profile';

/** A member's first entry, on a device that has never shown the game. */

const playing = playEachTest(profile, { before: () => pageStorage().removeItem(GUIDE_DONE_KEY) });

const topScreen = () => App.instance.uiManager.getTopUI()?.constructor.name;
const fishInBag = () => [...cookOn(playing).bag.values()].reduce((sum, count) => sum + count, 0);

async function enter(roomId: number): Promise<void> {
  await Promise.all([playing.host.room.enter(roomId), playing.game.play(3)]);
}

test('the first entry brings guide, gift, board and report, and the next brings none', async () => {
  const fishBefore = fishInBag();
  // The guide takes five taps, and until the last one the server must not count the player as
  // welcomed.
  for (let step = 0; step < 5; step++) {
    expect([topScreen(), cookOn(playing).wasWelcomed]).toEqual(['NewbieGuidePopup', false]);
    await playing.tap('ClickArea');
  }
  expect(pageStorage().getItem(GUIDE_DONE_KEY)).toBe('true');

  expect(topScreen()).toBe('NewcomerRewardPopup');
  // Each text has one character before its number, so "x3" gives 3. The sum must equal the growth
  // of the bag on the server.
  const given = playing.read('Grid').map((text) => Number(text.slice(1)));
  expect(given.reduce((sum, count) => sum + count)).toBe(fishInBag() - fishBefore);
  expect(playing.read('Line2')).toEqual([`送你${given.length}种鱼，快去烹饪吧～`]);
  await playing.tap('去领订单');

  expect(topScreen()).toBe('YesterdayReportPopup');
  expect(playing.read('FamilyCol').join(' ')).toMatch(/^家族榜 总奖励 8000 银币 大树 瓜分 3200 /);
  await playing.tap('知道了');
  expect(topScreen()).toBe('OrderPopup');
  await playing.tap('BtnClose');

  const fishAfter = fishInBag();
  // Leaves for the rival's room and comes back; neither entry may open a popup or add fish.
  for (const room of [ROOM_IDS.rivalRestaurant, ROOM_IDS.restaurant]) {
    await enter(room);
    expect([topScreen(), fishInBag()]).toEqual(['RestaurantShellUI', fishAfter]);
  }
});

test('a second entry while the guide is open makes no second guide, and the gift comes once', async () => {
  // The guide from the start is still open here. A second one would remain after the skip and hide
  // the gift.
  await enter(ROOM_IDS.restaurant);
  await playing.tap('SkipBtn');
  expect(topScreen()).toBe('NewcomerRewardPopup');
  await playing.tap('BtnClose');
  await playing.tap('知道了');
  expect(topScreen()).toBe('RestaurantShellUI');
});

test('an invitation to a rescue takes neither guide nor gift nor report away', async () => {
  for (const [screen, done] of [
    ['NewbieGuidePopup', 'SkipBtn'],
    ['NewcomerRewardPopup', '去领订单'],
    ['YesterdayReportPopup', '知道了'],
  ] as const) {
    // Another invitation arrives while each screen is open, and the screen has to survive it.
    await wish(playing, 'invite', { who: 'relative', rescue: true });
    await playing.game.play(1);
    expect(App.instance.uiManager.isOpen(screen)).toBe(true);
    await playing.tap(done);
  }
  // The invitation is not lost: its station opens once the last welcome screen has been closed.
  expect(topScreen()).toBe('CookStationPopup');
});
