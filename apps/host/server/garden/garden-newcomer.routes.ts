/*
 * Starts a player over as a newcomer, in the garden as well as in the sign-ins.
 */
import { routesOn } from '#apps/host/server/routes';
import { gardenOf } from './gardenOf';
import { beginAsNewcomer } from './newcomer';
import { forgetSignIns } from './signIn';

export const routes = routesOn(gardenOf, {
  'POST /stand-in/newcomer': (garden, { world, person }) => {
    beginAsNewcomer(garden, world);
    forgetSignIns(world, person);
  },
});
