import type { Request } from '#apps/host/server/routes';
import { catchUp } from './butler';
import { type GardenState, gardenAt } from './GardenState';
import { giveHeadStart } from './headStart';

/** The garden of the member who asks, looked after up to now. */
export function gardenOf({ world, person }: Request): GardenState {
  const garden = gardenAt(world, person);
  if (!garden.isPlayed && world.headStart) giveHeadStart(garden);
  garden.isPlayed = true;
  catchUp(garden);
  return garden;
}
