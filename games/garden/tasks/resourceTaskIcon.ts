/** Shown for a resource task, or a reward, without a picture of its own. */
export const RESOURCE_TASK_ICON_FALLBACK = 'daduzaru/flowercoinshop/garden_flower_coin_task_icon_game';
