/*
 * Gathers the server paths in one table, grouped by how a request carries its fields: in the
 * query, as JSON or as a form. `calledBy` takes each group with its way of sending, so a path
 * belongs in the group that its caller uses; `fetchCenter`, for one, sends `CENTER` as a 'query'.
 * The room's common paths are spread in first, so a key repeated further down replaces the common
 * one. The paths after the groups are plain entries that don't pass through `calledBy`.
 */
import { calledBy } from '#framework/bridge/callPaths';
import { RoomAPI } from '#framework/room/http/RoomAPI';

/**
 * The prefix of the game's own play: orders, cooking, bags, the center and the contests between
 * players.
 */
const LIVE = '/live/v1/qz_restaurant';
/**
 * The prefix of the rankings and the hall's rewards. `GOODS_EXCHANGE` has neither prefix.
 */
const ACTIVITY = '/v1/activity/qz_restaurant';

/** The paths of the restaurant's servers. */
export const RestaurantAPI = {
  ...RoomAPI,

  // GET, with a query.
  ...calledBy('query', {
    ORDERS: `${LIVE}/orders`,
    COOK_ROOM_SEATS: `${LIVE}/cooking/room_seats`,
    COOK_PANEL: `${LIVE}/cooking/panel`,
    COOK_INVITE_LIST: `${LIVE}/cooking/invite_list`,
    FISH_BAG: `${LIVE}/fish_bag`,
    CENTER: `${LIVE}/center/home`,
    CENTER_HISTORY: `${LIVE}/center/history`,
    RANK: `${ACTIVITY}/rank`,
    PROPS_BAG: `${LIVE}/props_bag`,
    RATING: `${LIVE}/rating`,
    PVP_REVENGE_OPTIONS: `${LIVE}/pvp/revenge_options`,
    PVP_PUT_BUG_TARGETS: `${LIVE}/pvp/put_bug_targets`,
    PVP_BUY_PREVIEW: `${LIVE}/pvp/buy_preview`,
  }),

  // POST, with a JSON body.
  ...calledBy('json', {
    ORDER_CLAIM: `${LIVE}/orders/claim`,
    ORDER_PUT_BACK: `${LIVE}/orders/put_back`,
    ORDER_ABORT: `${LIVE}/orders/abort`,
    ORDER_DELETE: `${LIVE}/orders/delete`,
    COOK_EVENT: `${LIVE}/cooking/event`,
    COOK_FISH: `${LIVE}/cooking/fish`,
    COOK_PLATE: `${LIVE}/cooking/plate`,
    COOK_SEASONING: `${LIVE}/cooking/seasoning`,
    COOK_RESCUE: `${LIVE}/cooking/rescue`,
    COOK_RESCUE_INVITE: `${LIVE}/cooking/rescue_invite`,
    COOK_INVITE: `${LIVE}/cooking/invite`,
    COOK_BURST_DELIVER: `${LIVE}/cooking/burst_deliver`,
    COOK_RECIPE_SELL: `${LIVE}/cooking/recipe_sell`,
    HALL_REWARDS: `${ACTIVITY}/hall_rewards`,
    PVP_BAD_REVIEW: `${LIVE}/pvp/bad_review`,
    PVP_CLEAR_CRISIS: `${LIVE}/pvp/clear_crisis`,
    PVP_PUT_BUG: `${LIVE}/pvp/put_bug`,
    PVP_CATCH_BUG: `${LIVE}/pvp/catch_bug`,
  }),

  // POST, with a URL-encoded body.
  ...calledBy('form', { GOODS_EXCHANGE: '/member-asset/v1/goods_exchange' }),

  // The servers have these too, but the game never calls them.
  ROOM_STATE: `${LIVE}/room_state`,
  SHOP_LIST: `${LIVE}/mall/list`,
  SHOP_BUY: `${LIVE}/mall/buy`,
  PVP_PUT_BUG_CHECK: `${LIVE}/pvp/put_bug/check`,
  RANK_FAMILY: `${ACTIVITY}/rank/family`,
  RANK_PERSONAL: `${ACTIVITY}/rank/personal`,

  // Other names for paths above.
  ORDER_LIST: `${LIVE}/orders`,
  ORDER_RELEASE: `${LIVE}/orders/put_back`,
  CENTER_HUB: `${LIVE}/center/home`,
  SNAPSHOT: `${LIVE}/room_state`,
} as const;
