import { vi } from 'vitest';
import { shownIn } from '#engine/testing/shown';
import { Skeleton } from '#engine/view/Skeleton';
import type { GameFixture } from '#framework/core/gameFixture';
import type { CookBenchOverlayHost } from '#games/restaurant/cook/CookBenchOverlayHost';
import type { CookPanel } from '#games/restaurant/cook/CookPanel';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { UiPrefab } from '#games/restaurant/resources/UiPrefab';
import { startRoom } from '#games/restaurant/testing/roomFixture';
import { createDemoRareFishPanel } from './CookAddOverlay';
import { CookBenchSceneView } from './CookBenchSceneView';

/** A cooking order of 1,000 yuan whose cook has some of everything. */
export const cookingPanel = (more: CookPanel = {}): CookPanel => ({
  ...createDemoRareFishPanel(88),
  current_amount: 1000,
  plates: [3, 10, 10].map((bonus_pct, i) => ({ plate_id: i + 1, quantity: 2, bonus_pct })),
  seasonings: [
    { seasoning_id: 4, quantity: 0 },
    { seasoning_id: 5, quantity: 1, used: true },
    { seasoning_id: 6, quantity: 1 },
  ],
  ...more,
});

/** For tests: a bench without a station. `order` is what its host answers with. */
export async function startBench(answers: GameFixture['answers'] = {}) {
  const room = await startRoom(answers);
  const node = await UiPrefab.require(room.game.root, RestaurantPrefabPaths.cookBenchScene);
  node.setPosition(360, 800);
  const bench = node.ensure(CookBenchSceneView);
  // The host reads these fields at each call, so a test can change them after the start. The two
  // panels are separate objects, so changing one leaves the other as it was; null stands for no
  // panel.
  const order = {
    id: '88',
    amount: 1000,
    cached: cookingPanel() as CookPanel | null,
    fresh: cookingPanel() as CookPanel | null,
  };
  // `satisfies` checks the host but keeps the mocks' own types, so tests can still inspect their
  // calls or change their answers.
  const host = {
    getOrderId: () => order.id,
    getOrderAmount: () => order.amount,
    getCachedPanel: () => order.cached,
    isLocalDemo: vi.fn(() => false),
    fetchPanel: vi.fn(async () => order.fresh),
    onPersonalToolTap: vi.fn(() => false),
    onOverlayApplied: vi.fn(),
    onOverlayChanged: vi.fn(),
  } satisfies CookBenchOverlayHost;
  await bench.ensureReady();
  bench.setOverlayHost(host);
  // Searches anew at each call and gives the first shown node of that name, so a result from
  // before a change can be stale.
  const seen = (name: string) => shownIn(node).find((shown) => shown.name === name) ?? null;
  // Null both when the node isn't shown and when it has no skeleton.
  const figure = (name: string) => seen(name)?.getComponent(Skeleton) ?? null;
  return { ...room, bench, order, host, seen, figure };
}

export type BenchFixture = Awaited<ReturnType<typeof startBench>>;
