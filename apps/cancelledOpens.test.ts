/*
 * Checks that an open which the UI manager takes back stays silent, with no toast and no
 * UIOpenCancelledError on the console. Each row of the tables opens a screen in one of the game's
 * own ways. cancelAllOf makes every open reject while that happens, then looks at what was shown
 * and written.
 */
import { describe, expect, test, vi } from 'vitest';
import { profile as garden } from '#apps/garden/profile';
import { type Playing, playEachTest } from '#apps/host/testing/playEachTest';
import { profile as restaurant } from '#apps/restaurant/profile';
import { App } from '#framework/core/App';
import { UIOpenCancelledError } from '#framework/ui/UIManager';
import { GardenRewardClaimedToast } from '#games/garden/tasks/GardenRewardClaimedToast';
import { GardenTaskRouteUtil } from '#games/garden/tasks/routes/GardenTaskRouteUtil';
import { openUnlockTipCard } from '#games/restaurant/mic/tiers/UnlockTipCard';
import { askClaimNoMicConfirm } from '#games/restaurant/orders/confirm/openConfirmations';
import { settleFinishedOrder } from '#games/restaurant/orders/settle/settleFinishedOrder';
import { skipWelcome, startCooking, wish } from './restaurant/inTheKitchen';

type Opener = (playing: Playing) => unknown;

/** Lets the game open a screen in its own way, and takes every open back. */
async function cancelAllOf(playing: Playing, open: Opener): Promise<void> {
  // No screen is made from here on: whoever calls open, however deep in the game, gets the
  // rejection.
  const opened = vi.spyOn(App.instance.uiManager, 'open').mockImplementation(async () => {
    throw new UIOpenCancelledError();
  });
  // The console has to be mocked already, as vi.mocked changes only the type. Clearing drops what
  // the boot has written.
  vi.mocked(console.warn).mockClear();
  vi.mocked(console.error).mockClear();
  // Emptied in place, because a new array would not be the one that playing collects its toasts
  // in.
  playing.toasts.length = 0;
  await open(playing);
  // Gives opens that nobody waits for a second to happen and to fail.
  await playing.game.play(1);
  // Without this, a way that opens nothing at all would pass.
  expect(opened).toHaveBeenCalled();
  const written = [...vi.mocked(console.warn).mock.calls, ...vi.mocked(console.error).mock.calls];
  // Other warnings are allowed; a line counts only if one of its arguments is the cancellation
  // itself.
  const told = written.filter((line) => line.some((value) => value instanceof UIOpenCancelledError));
  expect([playing.toasts, told]).toEqual([[], []]);
}

describe('in the garden, nobody hears of an open that is taken back', () => {
  const playing = playEachTest(garden);

  test.each<[string, Opener]>([
    ['by a tap', ({ tap }) => tap('WarehouseEntry')],
    ['by the host', ({ host }) => host.tell(host.notices['Open buildings']!)],
    [
      'as a reward',
      () => GardenRewardClaimedToast.show([{ type: 'flower_coin', amount: 1, count: 1, icon: '' }]),
    ],
    ['by a route', () => GardenTaskRouteUtil.jump('vantor:///popup/GardenWarehousePopup')],
  ])('%s', (_, open) => cancelAllOf(playing, open));
});

describe('in the restaurant, nobody hears of an open that is taken back', () => {
  const playing = playEachTest(restaurant, { before: skipWelcome });

  test.each<[string, Opener]>([
    ['from the shell', ({ tap }) => tap('BtnHub')],
    // Nobody catches it, which would fail the whole run.
    ['without waiting', () => void openUnlockTipCard('mic_seat')],
    ['as a question', () => askClaimNoMicConfirm('?')],
    ['as a settlement', () => settleFinishedOrder(1, { outcome: 'normal' }, () => {})],
    [
      'by a push',
      async (playing) => {
        // The wish is sent to a kitchen at work, so cooking starts first and gets a second to
        // settle.
        await startCooking(playing);
        await playing.game.play(1);
        await wish(playing, 'run_out');
      },
    ],
  ])('%s', (_, open) => cancelAllOf(playing, open));
});
