import { routesOn } from '#apps/host/server/routes';
import { gardenOf } from './gardenOf';
import { beginAsNewcomer } from './newcomer';

export const routes = routesOn(gardenOf, {
  'POST /stand-in/newcomer': (garden, { world }) => beginAsNewcomer(garden, world),
});
