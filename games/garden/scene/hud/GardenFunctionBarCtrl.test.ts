/*
 * Runs the function bar in a test garden whose server answers come from one shared table. The bar
 * is built from its prefab afresh for each test, and the checks read it as a player would, by the
 * words on its badges and by which entries are active. A test changes what the server says by
 * replacing an entry of that table and asking GardenContext to load again. The bar's own listener
 * then brings the new amount to the badge.
 */
import { beforeEach, expect, test } from 'vitest';
import { textsIn } from '#engine/testing/shown';
import type { TestGame } from '#engine/testing/TestGame';
import { build } from '#engine/view/build';
import { App } from '#framework/core/App';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import type { GardenHomeData } from '#games/garden/data/records/GardenTypes';
import { ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { ButlerEntryStatus } from '#games/garden/social/butler/ButlerTypes';
import { prefabs } from './GardenFunctionBar.prefab';
import { FUNCTION_ENTRIES, GardenFunctionBarCtrl } from './GardenFunctionBarCtrl';
import { texts } from './hud.texts';

const { HasQuota, Hidden, Hosting, Locked } = ButlerEntryStatus;
/**
 * A status of 1, the default, counts as a red packet that can be had; the cases below pass 3 and 4
 * for ones that can't.
 */
const building = (category_id: number, redpacket_amount: number, display_status = 1) => ({
  ...{ category_id, level: 1, redpacket_amount, display_status },
});

let game: TestGame;
let bar: GardenFunctionBarCtrl;
const part = (path: string) => bar.node.child(path)!;
/** What a badge reads, or null while it is hidden. */
const badge = (path: string) => textsIn(part(path))[0] ?? null;
/**
 * Looks at the entry's own active flag, which setButlerEntry turns off for a hidden butler.
 */
const shownEntries = () => FUNCTION_ENTRIES.map(part).filter(({ active }) => active);
const answers = { 'building/list': ok({}) };

// The language has to be loaded before the bar is added, since its onLoad writes the captions and
// amounts through i18nManager.
beforeEach(async () => {
  ({ game } = startGarden(answers, { texts }));
  await App.instance.i18nManager.loadLanguage('zh');
  const node = game.root.addChild(build(prefabs['prefab/daduzaru/hud/GardenFunctionBar']));
  bar = node.getComponent(GardenFunctionBarCtrl)!;
});

test.each([
  [Hidden, 3, null],
  [Locked, 3, null],
  [HasQuota, 0, null],
  [HasQuota, 3, '3次'],
  [Hosting, 0, '使用中'],
])('a butler who is %s with %d left reads %s', (status, left, words) => {
  // With Hidden and 3 left the badge itself is switched on; it reads null because the entry around
  // it is inactive.
  bar.setButlerEntry(status, left);
  expect(badge('ButlerEntry/ButlerStatusBadge')).toBe(words);
  const entries = shownEntries();
  expect(entries).toHaveLength(status === Hidden ? 5 : 6);
  // They stand evenly, whether there are five or six.
  expect(entries[0]!.x).toBeCloseTo(-entries.at(-1)!.x);
});

test('the entry to the buildings promises the largest red packet that can be had now', async () => {
  const load = async (limited_items: object[], items: object[]) => {
    answers['building/list'] = ok({ limited_items, items });
    await GardenContext.refreshBuildingConfig();
    return badge('BuildEntry/BuildEntryRewardBadge');
  };
  // 300 cents win: the 900 has status 4, and the permanent 500 doesn't count while a limited
  // building has something to give.
  expect(await load([building(2, 188), building(10, 300), building(11, 900, 4)], [building(4, 500)])).toBe(
    '3元',
  );
  // The limited building brings 0, so the permanent one's 105 cents are promised instead.
  expect(await load([building(2, 0)], [building(4, 105)])).toBe('1.05元');
  expect(await load([], [building(4, 100, 3)])).toBeNull();
  const catalogue = GardenContext;
  // Destroying the bar takes its listener off the catalogue, so a later refresh must still resolve
  // with no bar to write to.
  bar.node.destroy();
  await expect(catalogue.refreshBuildingConfig()).resolves.toBeDefined();
});

test('tells which entry was tapped, and where something waits', async () => {
  const tapped: unknown[] = [];
  bar.node.on(GardenFunctionBarCtrl.EVENT_ENTRY_CLICKED, (name) => tapped.push(name));
  await game.tap(part('ShopEntry'));
  expect(tapped).toEqual(['ShopEntry']);
  // Only the flower flag leads to a warning icon; a buildable building leaves BuildEntry without
  // one.
  bar.refresh({ hasSynthesizableFlower: true, hasBuildableBuilding: true } as GardenHomeData);
  const waiting = shownEntries().filter(({ name }) => part(`${name}/${name}WarningIcon`).active);
  expect(waiting.map(({ name }) => name)).toEqual(['FlowerEntry']);
  bar.refresh(null);
  expect(bar.node.active).toBe(false);
});
