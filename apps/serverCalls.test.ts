import { expect, test, vi } from 'vitest';
import type { ApiRequest } from '#framework/room/http/apiCalls';
import { roomCalls } from '#framework/room/http/RoomAPI';
import { fishingCalls } from '#games/fishing/core/net/fishingRoutes';
import { miningCalls } from '#games/mining/api/MiningAPI';
import { restaurantCalls } from '#games/restaurant/api/RestaurantAPI';

/** Every request that the loaded clients can make. */
const requests = vi.hoisted(() => [] as ApiRequest<unknown[]>[]);
vi.mock('#framework/room/http/apiCalls', () => ({
  apiCalls: () => (request: ApiRequest<unknown[]>) => {
    requests.push(request);
    return vi.fn();
  },
}));

const clients = import.meta.glob([
  '/games/{restaurant,mining,fishing}/**/*{Api,Controller}.ts',
  '!/games/**/legacy/**',
]);

// Whoever writes a server has only these tables. The compiler checks the garden's.
test("the room games' tables name every call, with its method and body", async () => {
  for (const load of Object.values(clients)) await load();
  const tables: Partial<Record<ApiRequest<[]>['send'], Record<string, string>>>[] = [
    roomCalls,
    restaurantCalls,
    miningCalls,
    fishingCalls,
  ];
  const listed = tables.flatMap((table) =>
    Object.entries(table).flatMap(([send, paths]) => Object.values(paths).map((path) => `${send} ${path}`)),
  );
  const made = requests.map(({ send, path }) => `${send} ${path}`);
  // A voice room is only joined this way without a host (see `MockJoinRoom`).
  expect([...new Set([...made, `json ${roomCalls.json.JOIN_ROOM}`])].sort()).toEqual(listed.sort());
});
