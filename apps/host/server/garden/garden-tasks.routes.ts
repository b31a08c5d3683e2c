/*
 * Connects the requests about tasks to their rules. The current task is wrapped in a field of its
 * own, and the recommended room has a fixed id.
 */
import { routesOn } from '#apps/host/server/routes';
import { toText } from '#framework/core/helpers/record';
import { gardenOf } from './gardenOf';
import { claimReward, currentTask, resourceTasks } from './tasks';

export const routes = routesOn(gardenOf, {
  'GET /live/v1/qz_garden/task/current': (garden) => ({ current_task: currentTask(garden) }),
  'GET /live/v1/qz_garden/task/resource/list': (garden, { query }) =>
    resourceTasks(garden, query.resource_type, toText(query.id)),
  'POST /live/v1/qz_garden/task/claim_reward': (garden, { body }) => claimReward(garden, body.task_id),
  'GET /live/v1/qz_garden/rec_room': () => ({ id: 1187 }),
});
