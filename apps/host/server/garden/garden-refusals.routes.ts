import type { RoutesFile } from '#apps/host/server/routes';
import { numberOf, textOf } from '#framework/core/helpers/record';

export const routes: RoutesFile['routes'] = {
  /** Lets whoever plays see how the game takes a refusal that the rules seldom bring about. */
  'POST /stand-in/refusal': ({ body, world }) =>
    world.refuseNext(textOf(body, 'route'), numberOf(body, 'code'), textOf(body, 'message')),
};
