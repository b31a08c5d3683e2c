import { afterEach, expect, test } from 'vitest';
import { build } from '#engine/view/build';
import { ok, slowly } from '#framework/core/gameFixture';
import { requestCookFloatSync } from '#games/restaurant/cook/CookFloatSync';
import { kitchenMap } from '#games/restaurant/map/KitchenMapView';
import { PlaqueRevenueView } from '#games/restaurant/map/PlaqueRevenueView';
import { type ShellFixture, startShell } from '#games/restaurant/shell/shellFixture';

let room: ShellFixture;
afterEach(() => room.game.dispose());

const center = (today_revenue: number) => ok({ family: { today_revenue } });
const plaque = () => PlaqueRevenueView.instance?.revenue;

/** The map comes after the shell's first request, so the plaque is blank. */
async function startBlank(): Promise<void> {
  room = await startShell({ 'center/home': center(1000) });
  room.game.root.addChild(build(kitchenMap));
}

async function startAt1000(): Promise<void> {
  await startBlank();
  requestCookFloatSync();
  await room.game.play(0.1);
}

test.each([
  ['the later of two totals lands', [{ family_amount: 1500 }, { family_amount: 1300 }], 1300],
  ['deltas add up in the air', [{ delta: 60 }, { delta: 40 }], 1100],
  ['a delta adds to the total in the air', [{ family_amount: 1500 }, { delta: 40 }], 1540],
])('%s', async (_, pushes, landed) => {
  await startAt1000();
  for (const push of pushes) {
    room.push('revenue_fly', push);
    await room.game.play(0.2);
  }
  expect(plaque()).toBe(1000);
  await room.game.play(1);
  expect(plaque()).toBe(landed);
});

test('a delta for a blank plaque makes it ask the center', async () => {
  await startBlank();
  room.push('revenue_fly', { delta: 60 });
  await room.game.play(1.5);
  expect(plaque()).toBe(1000);
});

test.each([
  ['a push', () => room.push('revenue_fly', { family_amount: 1500 })],
  ['a later answer', () => requestCookFloatSync()],
])("the center's answer doesn't lower it when %s has overtaken it", async (_, overtake) => {
  await startAt1000();
  room.answers['center/home'] = [slowly(center(1200)), center(1500)];
  requestCookFloatSync();
  await room.game.play(0.1);
  overtake();
  await room.game.play(2);
  expect(plaque()).toBe(1500);
});
