/*
 * Pins down which status a catalogue item gets on the map, and which red packet the badges promise
 * from it.
 */
import { expect, test } from 'vitest';
import type { GardenBuildingListItem } from '#games/garden/data/records/GardenBuildingListItem';
import { GardenBuildingStatus } from '#games/garden/data/records/GardenTypes';
import { buildableCents, mentorHallOffer, pavilionOffer, resolveMapStatus } from './badgeRules';

/**
 * A plot without a building, so the offers below depend on the items alone.
 */
const EMPTY = { status: GardenBuildingStatus.Empty, level: 0 };
/** Levels from 1 up with these statuses, listed backwards; each level's red packet is ten times its number. */
const levels = (...statuses: number[]) =>
  statuses
    .map((display_status, i) => ({ display_status, level: i + 1, redpacket_amount: 10 * (i + 1) }))
    .reverse();

// 6 is the highest status taken from the server; 7 is ignored, and ownership decides instead.
test.each<[GardenBuildingListItem, number]>([
  [{ display_status: 6, building_id: 1 }, 6],
  [{ display_status: 7, building_id: 1, placed: true }, 2],
  [{ building_id: 1 }, 5],
  [{ unlock_level: 4 }, 4],
  [{ unlock_level: 4, building_type: 2 }, 1],
  [{ unlock_level: 3, material_cost_items: [{ count: 9 }] }, 1],
])('at level 3, %j has the status %i on the map', (item, status) => {
  expect(resolveMapStatus(item, 3)).toBe(status);
});

test('a badge promises the lowest level that can be built above the one that stands', () => {
  // With level 2 standing, level 1 is passed over although it is buildable, and level 3 pays 30.
  expect([buildableCents(levels(1, 1), 1), buildableCents(levels(1, 2, 1), 1, 2)]).toEqual([10, 30]);
  expect(buildableCents(levels(1, 2, 3), 1, 2)).toBeNull();
});

test('the pavilion names its next level until there is none, the mentor hall only its first', () => {
  // A dusty level 1 counts as built, so level 2 is next, even while locked.
  expect([levels(4, 4), levels(6, 4), levels(5, 2), []].map((items) => pavilionOffer(items, EMPTY))).toEqual([
    { mode: 'build', cents: 10 },
    { mode: 'upgrade', cents: 20 },
    null,
    null,
  ]);
  // Once level 1 stands the hall falls silent, as it does for a level without a red packet.
  expect([levels(4), levels(2, 4), [{ level: 1 }]].map((items) => mentorHallOffer(items, EMPTY))).toEqual([
    { mode: 'build', cents: 10 },
    null,
    null,
  ]);
});
