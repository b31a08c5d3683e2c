import { type CallKind, type CallPath, calledBy } from '#framework/bridge/callPaths';

/** Where the garden's server answers. Relative to the addresses that the host names. */
export const DaDuzaruAPI = {
  // GET, with a query.
  ...calledBy('query', {
    QZ_GARDEN_PROFILE_INFO: '/live/v1/qz_garden/profile/info',
    FLOWER_SHOWCASE: '/live/v1/qz_garden/flower/showcase',
    FLOWER_LIST: '/live/v1/qz_garden/flower/list',
    QZ_GARDEN_SEED_LIST: '/live/v1/qz_garden/seed/list',
    QZ_GARDEN_SEED_RECOMMEND: '/live/v1/qz_garden/seed/recommend',
    BAG_LIST: '/live/v1/qz_garden/bag/list',
    BAG_PROP_ALL: '/live/v1/qz_garden/bag/prop_all',
    SHOP_LIST: '/live/v1/qz_garden/shop/list',
    QZ_GARDEN_BUILDING_LIST: '/live/v1/qz_garden/building/list',
    QZ_GARDEN_TASK_CURRENT: '/live/v1/qz_garden/task/current',
    QZ_GARDEN_TASK_RESOURCE_LIST: '/live/v1/qz_garden/task/resource/list',
    GARDEN_REC_ROOM: '/live/v1/qz_garden/rec_room',
    QZ_GARDEN_STEAL_FRIENDS: '/live/v1/qz_garden/steal/friends',
    QZ_GARDEN_STEALER_LIST: '/live/v1/qz_garden/stealer_list',
    QZ_GARDEN_BUTLER_INFO: '/live/v1/qz_garden/butler/info',
    QZ_GARDEN_BUTLER_PENDING: '/live/v1/qz_garden/butler/pending',
    QZ_GARDEN_BUTLER_MIC_PROGRESS: '/live/v1/qz_garden/butler/mic_progress',
    MATCH_PLAYMATE_RECOMMEND: '/live/v1/match/playmate/recommend',
    GARDEN_RED_PACKETS_PREVIEW: '/cash_requests/v1/garden_red_packets/preview',
    SIGN_MIC_ACTIVITY_INFO: '/member-asset/v1/sign_mic_activity/info',
  }),

  // POST, with a JSON body.
  ...calledBy('json', {
    LAND_UNLOCK: '/live/v1/qz_garden/land/unlock',
    LAND_PLANT: '/live/v1/qz_garden/land/plant',
    LAND_HARVEST: '/live/v1/qz_garden/land/harvest',
    LAND_BUTLER_BATCH_HARVEST: '/live/v1/qz_garden/land/butler_batch_harvest',
    SEED_SYNTHESIZE: '/live/v1/qz_garden/seed/synthesize',
    BAG_USE_PROP: '/live/v1/qz_garden/bag/use_prop',
    BAG_SELL: '/live/v1/qz_garden/bag/sell',
    SHOP_PURCHASE: '/live/v1/qz_garden/shop/purchase',
    BUILDING_BUILD: '/live/v1/qz_garden/building/build',
    BUILDING_SET_GROWTH_DIRECTION: '/live/v1/qz_garden/building/set_growth_direction',
    QZ_GARDEN_TASK_CLAIM_REWARD: '/live/v1/qz_garden/task/claim_reward',
    QZ_GARDEN_STEAL_ENTER: '/live/v1/qz_garden/steal/enter',
    QZ_GARDEN_STEAL_PLUCK: '/live/v1/qz_garden/steal/pluck',
    QZ_GARDEN_BUTLER_START: '/live/v1/qz_garden/butler/start',
    QZ_GARDEN_BUTLER_STOP: '/live/v1/qz_garden/butler/stop',
    QZ_GARDEN_BUTLER_PENDING_CONFIRM: '/live/v1/qz_garden/butler/pending/confirm',
    SIGN_MIC_ACTIVITY_SIGN: '/member-asset/v1/sign_mic_activity/sign',
  }),
};

/** The paths that are called in this way. */
export type GardenPath<Kind extends CallKind> = Extract<
  (typeof DaDuzaruAPI)[keyof typeof DaDuzaruAPI],
  CallPath<Kind>
>;
