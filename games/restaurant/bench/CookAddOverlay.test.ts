/*
 * Checks the helpers that turn a cook panel's loosely typed data into rows, pictures, send items
 * and yes-or-no answers about the pot. The inputs mix numbers with numeric text, leave fields out
 * or pass null, and each test compares the plain result, so no scene or mock is needed. The tables
 * of cases pin down which field wins when several disagree.
 */
import { expect, test } from 'vitest';
import {
  buildFishItems,
  ensurePlateRows,
  ensureSeasoningRows,
  isActivelyCooking,
  localPlateIcon,
  localSeasonIcon,
  mapRareFishRows,
  panelHasPlate,
  panelHasSeasoning,
  shouldShowPotDish,
} from '#games/restaurant/bench/CookAddOverlay';
import type { CookPanel } from '#games/restaurant/cook/CookPanel';

test('reads the plates that the cook has', () => {
  // The text id becomes 7, the quantity -2 is raised to 0, the missing name gets the default, and
  // the entry without an id is dropped.
  const plates = [{ plate_id: '7', quantity: -2, bonus_pct: 5 }, { name: 'no id' }];
  expect(ensurePlateRows(plates)).toEqual([{ id: 7, name: '盘子', icon: '', quantity: 0, bonusPct: 5 }]);
});

// Each case is a list of arguments, hence the extra brackets: an empty list, no list, and a list
// whose only entry has no id.
test.each([[[]], [undefined], [[{ name: 'no id' }]]])('shows what there is to buy instead of %j', (list) => {
  expect(ensurePlateRows(list).map((row) => [row.id, row.name, row.bonusPct, row.quantity])).toEqual([
    [-1, '蓝格盘', 3, 0],
    [-2, '花漾盘', 3, 0],
    [-3, '金边盘', 10, 0],
  ]);
  expect(ensureSeasoningRows(list).map((row) => [row.id, row.name])).toEqual([
    [-1, '黄油'],
    [-2, '芥末'],
    [-3, '迷迭香'],
  ]);
});

test('reads the seasonings that the cook has', () => {
  expect(
    ensureSeasoningRows([
      { seasoning_id: '4', name: '盐', icon: 'salt', quantity: '3' },
      { seasoning_id: 5 },
    ]),
  ).toEqual([
    { id: 4, name: '盐', icon: 'salt', quantity: 3, used: false },
    { id: 5, name: '调料', icon: '', quantity: 0, used: false },
  ]);
});

test('marks the seasoning that the order already has', () => {
  // With 2 as the used id, the second row is marked although its own flag is false. Without it,
  // only the flag '1' counts.
  const seasonings = [{ seasoning_id: 1, used: '1' }, { seasoning_id: 2, used: false }, { seasoning_id: 3 }];
  expect(ensureSeasoningRows(seasonings, 2).map((row) => row.used)).toEqual([true, true, false]);
  expect(ensureSeasoningRows(seasonings).map((row) => row.used)).toEqual([true, false, false]);
});

test('finds a local picture by name, else by place', () => {
  // The name holds 迷迭, the first two characters of 迷迭香, so the index is ignored. 盐 matches
  // nothing, and 4 % 3 = 1 picks the second picture.
  expect(localSeasonIcon('法式迷迭叶', 0)).toMatch(/season_rosemary$/);
  expect(localSeasonIcon('盐', 4)).toMatch(/season_wasabi$/);
  expect(localPlateIcon(3)).toBe(localPlateIcon(0));
});

test('offers both kinds of rare fish, whatever the server sends', () => {
  expect(mapRareFishRows(null)).toMatchObject([
    { key: 'supreme', name: '至尊三文鱼', fishId: 0, stock: 0, remainQuota: 0, bonusPctPer: 100 },
    { key: 'rainbow', name: '七彩三文鱼', bonusPctPer: 500 },
  ]);
  // A remaining quota of 0 is kept rather than replaced by the maximum of 2, whereas a bonus of 0
  // gives way to the default 100.
  const supply = {
    supreme: { remain_quota: 0, max: 2, bonus_pct_per: 0 },
    rainbow: {
      max: 2,
      bonus_pct_per: 40,
      stock: '3',
      added: 1,
      hint: '限量',
      fish: { fish_id: '102', icon: 'i' },
    },
  };
  expect(mapRareFishRows({ fish_supply: supply })).toMatchObject([
    { remainQuota: 0, bonusPctPer: 100 },
    { remainQuota: 2, bonusPctPer: 40, stock: 3, added: 1, hint: '限量', fishId: 102, icon: 'i' },
  ]);
});

test('sends only fish that were chosen', () => {
  const chosen = [
    { fishId: 101, qty: 2.7 },
    { fishId: 0, qty: 1 },
    { fishId: 102, qty: 0 },
  ];
  expect(buildFishItems(chosen)).toEqual([{ fish_id: 101, qty: 2 }]);
});

const dish = { meat_cooked_icon: 'dish.png' };
// The two answers are independent: at 0 seconds an order in state 2 still cooks but hides its
// dish, while a paused one shows it.
test.each<[CookPanel | null, { cooking: boolean; dish: boolean }]>([
  [null, { cooking: false, dish: false }],
  [
    { state: 2, fish: dish },
    { cooking: true, dish: true },
  ],
  [{ state: '2' }, { cooking: true, dish: false }],
  [
    { state: 2, fish: { meat_cooked_icon: '  ' } },
    { cooking: true, dish: false },
  ],
  [
    { state: 2, cook_state: 'Paused', fish: dish },
    { cooking: false, dish: true },
  ],
  [
    { state: 2, pot_qty: 0, fish: dish },
    { cooking: false, dish: false },
  ],
  [
    { state: 2, remain_seconds: 0, fish: dish },
    { cooking: true, dish: false },
  ],
  [
    { state: 8, remain_seconds: 0, fish: dish },
    { cooking: false, dish: true },
  ],
  [
    { state: 1, fish: dish },
    { cooking: false, dish: false },
  ],
])('tells from %j whether the order cooks and its dish shows', (panel, expected) => {
  expect({ cooking: isActivelyCooking(panel), dish: shouldShowPotDish(panel) }).toEqual(expected);
});

test('reads either spelling of a field, the first one that is present', () => {
  expect(panelHasPlate({ plateId: 4 } as CookPanel)).toBe(true);
  expect(panelHasPlate({ plate_id: 0, plateId: 4 } as CookPanel)).toBe(false);
  expect(panelHasSeasoning({ seasoningId: 4 } as CookPanel)).toBe(true);
  expect(panelHasSeasoning({ seasoning_id: 0, seasoningId: 4 } as CookPanel)).toBe(false);
  // The empty cook_state is present, so it hides the other spelling's 'paused', and an empty state
  // counts as cooking.
  expect(isActivelyCooking({ state: 2, cook_state: '', cookState: 'paused' } as CookPanel)).toBe(true);
});
