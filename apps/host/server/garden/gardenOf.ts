import type { Request } from '#apps/host/server/routes';
import { catchUp } from './butler';
import { type GardenState, gardenAt } from './GardenState';

/** The garden of the member who asks, looked after up to now. */
export function gardenOf({ world, person }: Request): GardenState {
  const garden = gardenAt(world, person);
  garden.isPlayed = true;
  catchUp(garden);
  return garden;
}
