/** Places that the garden itself leads to; tasks bring routes of their own. */
export const GardenJumpRoute = {
  MY_PACKAGE: 'zabuzo:///game/package/my_package',
  TAB_MINE: 'tab_mine',
  LIVE_ROOM: 'live_room',
  WAREHOUSE_POPUP: 'vantor:///popup/GardenWarehousePopup',
  FLOWER_COIN_SHOP_POPUP: 'vantor:///popup/GardenFlowerCoinShopPopup',
  FISHING_RECOMMEND_ROOM: 'zabuzo:///echo/goto/varno/fishing_recommend_room?enter_type=pond_building',
} as const;

/** What the player reads when a route leads nowhere. */
export const CANNOT_JUMP = '暂无法跳转，请稍后再试';
