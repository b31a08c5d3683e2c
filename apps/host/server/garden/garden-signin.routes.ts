/*
 * Serves the sign-in activity, which belongs to a person in the world and is reached without the
 * garden.
 */
import type { RoutesFile } from '#apps/host/server/routes';
import { activity, awaitFirstNight, sign, skipToNextSignIn, spendOnMic } from './signIn';

/** What one visit to a room counts as. */
const MIC_MINUTES = 12;

export const routes: RoutesFile['routes'] = {
  'GET /member-asset/v1/sign_mic_activity/info': ({ world, person }) => {
    // Comes before the answer is put together, so that activity already reflects it.
    awaitFirstNight(world, person);
    return activity(world, person);
  },
  'POST /member-asset/v1/sign_mic_activity/sign': ({ world, person }) => sign(world, person),
  'POST /stand-in/next-sign-in': ({ world, person }) => skipToNextSignIn(world, person),
  'POST /stand-in/mic': ({ world, person }) => spendOnMic(world, person, MIC_MINUTES),
};
