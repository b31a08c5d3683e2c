/*
 * Checks two sources of placements: the random layout of a local round, tested by counts, limits
 * and distances, and the conversion of server ores, tested by exact numbers.
 */
import { expect, test } from 'vitest';
import { MiningOre } from '#games/mining/core/MiningMessages';
import { localPlacements, remotePlacements } from './orePlacements';

/** Half a board unit to the field unit. */
const band = { left: -250, right: 250, top: 0, bottom: -700 };

test.each([0, 4])('the ores of site %d lie inside the band and apart, diamonds in the deep', (site) => {
  const ores = localPlacements(band, site);
  expect(ores.length).toBeGreaterThan(40);
  for (const [index, { x, y, radius, def }] of ores.entries()) {
    expect(Math.abs(x) + radius).toBeLessThanOrEqual(250);
    expect(y - radius).toBeGreaterThanOrEqual(-700);
    expect(y + radius).toBeLessThanOrEqual(def.category === 'diamond' ? -490 : 0);
    for (const other of ores.slice(index + 1))
      expect(Math.hypot(other.x - x, other.y - y)).toBeGreaterThanOrEqual(radius + other.radius);
  }
});

// The fixed 0.5 puts ordinary ores at y -350 and diamonds, whose zone starts at -490, at -595,
// both at x 0. The first of each takes its place, and the others use up their tries.
test('an ore that finds no free place is left out', () => {
  // Every try gives the same place, one for diamonds and one for the rest.
  expect(localPlacements(band, 0, () => 0.5)).toHaveLength(2);
});

test("the server's ores are scaled to the band; those without id or centre are left out", () => {
  const ore = (fields: Partial<MiningOre>) => ({
    ...MiningOre.read(undefined),
    center: { x: 750, y: 400 },
    ...fields,
  });
  // Ore "a" has no radius, so the 21 comes from its definition. The last one fails because NaN
  // makes the sum of its coordinates not finite.
  const ores = [
    ore({ oreId: 'a', category: 4, spec: 4, coin: 7 }),
    ore({ oreId: 'b', kind: 'chest', radius: 30 }),
    ore({}),
    ore({ oreId: 'c', center: { x: Number.NaN, y: 0 } }),
  ];
  expect(remotePlacements(ores, band)).toMatchObject([
    { key: 'a', x: 125, y: -200, radius: 21, coin: 7, def: { kind: 'gold_large' } },
    { key: 'b', radius: 15, def: { kind: 'chest_unknown' } },
  ]);
});
