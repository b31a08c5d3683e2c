import { expect, test } from 'vitest';
import { type Person, people } from '#apps/host/server/people';
import type { OpenGame } from '#apps/host/testing/browser';
import { browserEachTest } from '#apps/host/testing/browserHooks';
import { tapInBuild } from '#apps/host/testing/tapInBuild';
import { postsTo } from '#apps/host/testing/wishes';
import type { Fields } from '#framework/core/helpers/record';
import { matchOn } from './atThePond';

const [first, second] = people as [Person, Person];
const PATIENCE = { timeout: 60_000 };

const browser = browserEachTest();

const ask = (person: Person, path: string, body: Fields) =>
  postsTo(browser.standIn, 'fishing', person)(path, body);

/** Opens the game and waits until it has the room's state. */
async function enter(as: Person, built = false): Promise<OpenGame> {
  const opened = await browser.open('fishing', { as, built });
  await opened.whenLogged('GC_GetRoomInfoBack');
  return opened;
}

/** Runs code in a window, with its `session` and `model` at hand. As text, since the test runner rewrites imports. */
const inside = ({ frame }: OpenGame, code: string) =>
  frame.evaluate(`import('/games/fishing/core/session/FishingSessionService.ts').then((module) => {
    const session = module.FishingSessionService.instance, { model } = session.sm;
    return ${code};
  })`);

test("two windows play one match, and each sees the other's swing and pull", async () => {
  const reeler = await enter(first);
  // From the finger's first look on, a window is no longer drawn, which leaves the machine to the other.
  await reeler.whenStill('FishingTopBar');
  const caster = await enter(second);
  const both = [reeler, caster];
  const expectInBoth = async (code: string, value: unknown) => {
    for (const window of both) await expect.poll(() => inside(window, code), PATIENCE).toEqual(value);
  };
  ask(first, '/stand-in/fishing/role', { role: 'reeler' });
  ask(second, '/stand-in/fishing/role', { role: 'caster' });
  await expectInBoth('model.bothSeatsFilled', true);
  for (const window of both) {
    await inside(
      window,
      `(seen = [], model.on('fishing:gesture', ({ kind, local }) => local || seen.push(kind)))`,
    );
    await window.tap('准备');
  }

  await expectInBoth('model.phase', 'Cast');
  const [reelersRole, castersRole] = both.map(({ page }) => page.getByLabel('My role'));
  expect(await reelersRole!.inputValue()).toBe('reeler');
  // The seat is taken. Forced, since such narrow windows have no room for the panel.
  await castersRole!.selectOption('reeler', { force: true });
  await expect.poll(() => castersRole!.inputValue()).toBe('caster');
  await caster.tap('CastActionGroup');
  await expectInBoth('model.phase', 'Reel');
  const fight = matchOn(browser.standIn).game!.round.fight!;
  await reeler.touch('touchStart', await reeler.whenStill('ReelActionGroup'));
  await expect.poll(() => inside(caster, 'model.reelPressing'), PATIENCE).toBe(true);
  await reeler.touch('touchEnd');
  await expectInBoth('model.hitSeq', 1);
  for (const window of both) expect(await window.read('HpBar')).toEqual([`${fight.hp} / ${fight.fish.hp}`]);
  // A finger from outside the page can't aim, so the rest of the hits are sent for it.
  while (fight.hp > 0) await inside(reeler, '(session.beginReelGesture(), session.doReel(0.5))');
  await expectInBoth('model.currentFishCoin', fight.fish.coin);

  expect(await inside(reeler, 'seen')).toEqual(['cast_start']);
  expect(await inside(caster, 'seen')).toEqual(Array(fight.hits).fill(['reel_press', 'reel_release']).flat());
  expect(both.flatMap(({ errors }) => errors)).toEqual([]);
});

test('the build is played through a catch', async () => {
  const opened = await enter(first, true);
  const { page, errors, shoot } = opened;
  const tap = await tapInBuild(opened);
  ask(first, '/stand-in/fishing/role', { role: 'caster' });
  ask(first, '/stand-in/room/companions', { awake: true });
  await tap('FishingMainActionBtn');
  const cast = page.waitForResponse(/qz_fishing\/cast$/);
  await tap('CastActionGroup');
  expect(await (await cast).json()).toMatchObject({ code: 0 });
  // The game fetches the room anew when it has seen a catch.
  await page.waitForResponse(
    async (response) => response.url().includes('room_state') && (await response.text()).includes('"catch"'),
  );
  await shoot('built-fishing-catch');
  expect(await page.locator('#traffic li', { hasText: 'PL_Start' }).count()).toBe(1);
  expect(errors).toEqual([]);
});
