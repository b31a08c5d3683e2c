/** Where the room's pictures, prefabs and skeletons are, by resource path. */
export const MiningUiPaths = {
  /** The bar with the round's time and coins. */
  roomInfo: {
    timerBg: 'mining/ui/room/topbar/topbar_timer_bg',
    timerClock: 'mining/ui/room/topbar/topbar_timer_clock',
    coinBg: 'mining/ui/room/topbar/topbar_coin_bg',
    coinJar: 'mining/ui/room/topbar/topbar_mining_points',
  },
  /** The countdown. */
  action: {
    countdownTitle: 'mining/ui/room/countdown/countdown_title',
    countdownSpine: 'mining/spine/count_down',
  },
  /** The popup in which the players pick: "higher" is the stacking challenge for a better mine. */
  gameSelect: {
    higherCardOn: 'mining/ui/room/game-select/game_select_card_higher_on',
    higherCardOff: 'mining/ui/room/game-select/game_select_card_higher_off',
    higherCardDim: 'mining/ui/room/game-select/game_select_card_higher_dim',
    defaultCardOn: 'mining/ui/room/game-select/game_select_card_default_on',
    defaultCardOff: 'mining/ui/room/game-select/game_select_card_default_off',
    defaultCardDim: 'mining/ui/room/game-select/game_select_card_default_dim',
    buttonOn: 'mining/ui/room/game-select/game_select_button_on',
    buttonOff: 'mining/ui/room/game-select/game_select_button_off',
    recommended: 'mining/ui/room/game-select/game_select_badge_recommended',
    hintIdle: 'mining/ui/room/game-select/game_select_hint_idle',
    hintLineLeft: 'mining/ui/room/game-select/game_select_hint_line_left',
    hintLineRight: 'mining/ui/room/game-select/game_select_hint_line_right',
  },
  /** The seats. */
  mic: {
    tag2: 'mining/ui/room/mic/mic_tag_2',
    tag3: 'mining/ui/room/mic/mic_tag_3',
  },
  /** The handle that folds the chat away. */
  chat: {
    arrowLeft: 'mining/room/chat/chat_arrow_left',
    arrowRight: 'mining/room/chat/chat_arrow_right',
  },
  /** The stacking stage, its HUD and its result. */
  stack: {
    bg: 'mining/ui/stack/stack_bg',
    baseGlow: 'mining/ui/stack/stack_base_glow',
    oreStone: 'mining/ui/stack/ore_stone',
    oreCopper: 'mining/ui/stack/ore_copper',
    oreSilver: 'mining/ui/stack/ore_silver',
    oreGold: 'mining/ui/stack/ore_gold',
    oreDiamond: 'mining/ui/stack/ore_diamond',
    placeHandBg: 'mining/ui/stack/place_hand_bg',
    placeHand: 'mining/ui/stack/place_hand',
    placeHandBgGray: 'mining/ui/stack/place_hand_bg_gray',
    placeHandGray: 'mining/ui/stack/place_hand_gray',
    resultLaurel: 'mining/ui/stack/result_laurel',
    resultCardLarge: 'mining/ui/stack/result_card_large',
    tierToastBg: 'mining/ui/stack/tier_toast_bg',
    scorePlus: 'mining/ui/stack/score_plus',
    /** A digit completes it. */
    scoreDigitPrefix: 'mining/ui/stack/score_digit_',
  },
  /** The settlement. */
  settle: {
    relationHeart: 'mining/ui/room/settle/settle_relation_heart',
    cardBg: 'mining/ui/room/settle/settle_card_bg',
    box: 'mining/ui/room/settle/settle_box',
    headLine: 'mining/ui/room/settle/settle_head_line',
    avatarDefault: 'mining/room/chat/avatar_owner',
  },
  /** The room's notice dialog. */
  notice: {
    ticketIcon: 'mining/ui/room/dialog/notice_ticket_chip',
  },
  diamondGlow: 'mining/ui/stack/ore_diamond_glow',
  bgRoomFull: 'mining/bg/bg_room_full',
  prefabStackSeatCard: 'prefab/mining/room/stack/StackSeatCard',
  prefabStackScoreBar: 'prefab/mining/room/stack/StackScoreBar',
  prefabStackMineProgress: 'prefab/mining/room/stack/StackMineProgress',
  prefabStackPlacePanel: 'prefab/mining/room/stack/StackPlacePanel',
  prefabStackTierToast: 'prefab/mining/room/stack/StackMineTierToast',
  prefabStackScoreDelta: 'prefab/mining/room/stack/StackScoreDelta',
  prefabStackResultPopup: 'prefab/mining/room/stack/StackResultPopup',
  prefabSettle: 'prefab/mining/room/settle/MiningSettlePopup',
  prefabNotice: 'prefab/mining/room/dialog/RoomNoticePopup',
} as const;
