/** Where recommended playmates are shown; the server picks them to suit. */
export const PLAYMATE_RECOMMEND_SCENE_HOST_PREVIEW = 'host_preview';
export const PLAYMATE_RECOMMEND_SCENE_PLAYMATE_LIST = 'playmate_list';
