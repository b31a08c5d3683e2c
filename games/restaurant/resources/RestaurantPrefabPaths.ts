/** The prefabs that code makes nodes of. Each screen's `X.prefab.ts` exports its own under this path. */
export const RestaurantPrefabPaths = {
  unlockTipCard: 'prefab/restaurant/ui/UnlockTipCard',
  newbieGuidePopup: 'prefab/restaurant/ui/NewbieGuidePopup',

  bottomSheet: 'prefab/restaurant/sheet/BottomSheet',

  chatPanel: 'prefab/restaurant/chat/ChatPanel',
  chatTextCell: 'prefab/restaurant/chat/ChatTextCell',
  chatImageCell: 'prefab/restaurant/chat/ChatImageCell',
  chatNoticeCell: 'prefab/restaurant/chat/ChatNoticeCell',
  chatBugHelpCell: 'prefab/restaurant/chat/ChatBugHelpCell',
  chatGiftCell: 'prefab/restaurant/chat/ChatGiftCell',

  fishPanel: 'prefab/restaurant/fish/FishPanel',
  fishToolbar: 'prefab/restaurant/fish/FishToolbar',
  fishCell: 'prefab/restaurant/fish/FishCell',

  inputBar: 'prefab/restaurant/input/InputBar',

  floatActions: 'prefab/restaurant/float/FloatActions',

  micStrip: 'prefab/restaurant/mic/MicStrip',
  micSeatCell: 'prefab/restaurant/mic/MicSeatCell',
  mapMicEventTip: 'prefab/restaurant/mic/MapMicEventTip',
  micReleaseBubble: 'prefab/restaurant/mic/MicReleaseBubble',

  cookSeatPopup: 'prefab/restaurant/cook/CookSeatPopup',
  cookSeatCell: 'prefab/restaurant/cook/CookSeatCell',
  cookStationPopup: 'prefab/restaurant/cook/CookStationPopup',
  cookBenchScene: 'prefab/restaurant/cook/CookBenchScene',
  cookPersonalEventCard: 'prefab/restaurant/cook/CookPersonalEventCard',
  cookFireSlider: 'prefab/restaurant/cook/CookFireSlider',
  inviteMicPopup: 'prefab/restaurant/cook/InviteMicPopup',
  boostEntryBar: 'prefab/restaurant/cook/BoostEntryBar',
  bugCatchCard: 'prefab/restaurant/cook/BugCatchCard',
  cookStockEmptyTip: 'prefab/restaurant/cook/CookStockEmptyTip',
  personalEventBubble: 'prefab/restaurant/cook/PersonalEventBubble',
  rescueCard: 'prefab/restaurant/cook/RescueCard',

  orderPopup: 'prefab/restaurant/popup/OrderPopup',

  hubPopup: 'prefab/restaurant/hub/HubPopup',
  hubOrderHistoryPopup: 'prefab/restaurant/hub/HubOrderHistoryPopup',
  hubScaleHelpPopup: 'prefab/restaurant/hub/HubScaleHelpPopup',
  hubHistoryCell: 'prefab/restaurant/hub/HubHistoryCell',

  orderCard: 'prefab/restaurant/order/OrderCard',
  orderSettleNormal: 'prefab/restaurant/order/OrderSettleNormal',
  orderSettlePremium: 'prefab/restaurant/order/OrderSettlePremium',
  orderSettleBurst: 'prefab/restaurant/order/OrderSettleBurst',
  orderSettleHospital: 'prefab/restaurant/order/OrderSettleHospital',
  orderDeliverResultPopup: 'prefab/restaurant/order/OrderDeliverResultPopup',
  cookStockEmptyPopup: 'prefab/restaurant/order/CookStockEmptyPopup',
  putBackOrderPopup: 'prefab/restaurant/order/PutBackOrderPopup',
  deleteOrderPopup: 'prefab/restaurant/order/DeleteOrderPopup',

  newcomerRewardPopup: 'prefab/restaurant/shell/NewcomerRewardPopup',
  yesterdayReportPopup: 'prefab/restaurant/shell/YesterdayReportPopup',
  ratingCrisisPopup: 'prefab/restaurant/shell/RatingCrisisPopup',
  clearCrisisConfirmPopup: 'prefab/restaurant/shell/ClearCrisisConfirmPopup',
  clearCrisisSuccessPopup: 'prefab/restaurant/shell/ClearCrisisSuccessPopup',
  revengePopup: 'prefab/restaurant/shell/RevengePopup',
  revengeStockPopup: 'prefab/restaurant/shell/RevengeStockPopup',
  guestBadReviewPopup: 'prefab/restaurant/shell/GuestBadReviewPopupDynamic',
  guestPutBugPopup: 'prefab/restaurant/shell/GuestPutBugPopup',
  roomTopBar: 'prefab/restaurant/shell/RoomTopBar',
  topMask: 'prefab/restaurant/shell/TopMask',
  ratingEntry: 'prefab/restaurant/shell/RatingEntry',
  redPacketEntry: 'prefab/restaurant/shell/RedPacketEntry',
  onlineAudienceEntry: 'prefab/restaurant/shell/OnlineAudienceEntry',
} as const;
