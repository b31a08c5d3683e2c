/*
 * Connects the requests about plots, cards and the profile to their rules, passing on ids from the
 * body unchecked.
 */
import { people } from '#apps/host/server/people';
import { routesOn } from '#apps/host/server/routes';
import { gardenAt } from './GardenState';
import { gardenOf } from './gardenOf';
import { harvest, plant, setPace, speedUp, unlockLand } from './lands';
import { profileInfo } from './profile';

export const routes = routesOn(gardenOf, {
  'GET /live/v1/qz_garden/profile/info': profileInfo,
  'POST /live/v1/qz_garden/land/unlock': (garden, { body }) => unlockLand(garden, body.land_index),
  'POST /live/v1/qz_garden/land/plant': (garden, { body }) => plant(garden, body.land_id, body.flower_id),
  'POST /live/v1/qz_garden/land/harvest': (garden, { body }) => harvest(garden, body.land_id),
  'POST /live/v1/qz_garden/bag/use_prop': (garden, { body }) => speedUp(garden, body.land_id, body.prop_id),
  'POST /stand-in/growth': (_, { body, world }) => {
    // Sets the pace in everyone's garden, so that friends' flowers grow like the player's own.
    // Anything but 'real' means quick.
    for (const person of people) setPace(gardenAt(world, person), body.pace === 'real' ? 'real' : 'quick');
  },
});
