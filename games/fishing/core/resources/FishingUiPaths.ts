/** Resource paths of the fishing screens: pictures, skeletons and prefabs. */
export const FishingUiPaths = {
  btnMainAction: 'fishing/ui/btn/btn_main_action',

  spineCountdown: 'fishing/spine/count_down',
  spineFishRun: 'fishing/spine/fish_run',
  spineButtonBlue: 'fishing/spine/button_blue',
  spinePull: 'fishing/spine/pull',
  spineRareWindow: 'fishing/spine/rare_window',
  spineHighLevel: 'fishing/spine/high_level',
  spineLowLevel: 'fishing/spine/low_level',

  hudTurnTipCast: 'fishing/ui/hud/turn_tip_cast',
  hudTurnTipReel: 'fishing/ui/hud/turn_tip_reel',
  hudHpPanelBg: 'fishing/ui/hud/hp_panel_bg',
  hudDotWhite: 'fishing/ui/hud/dot_white',

  marqueeOrange: 'fishing/ui/marquee/marquee_orange',
  marqueeYellow: 'fishing/ui/marquee/marquee_yellow',
  marqueeGreen: 'fishing/ui/marquee/marquee_green',
  marqueeRed: 'fishing/ui/marquee/marquee_red',
  marqueePurple: 'fishing/ui/marquee/marquee_purple',
  marqueeAvatarDefault: 'fishing/ui/marquee/avatar_default',
  marqueeDigitDir: 'fishing/ui/marquee/digit',

  fishResultClose: 'fishing/ui/catch_result/catch_alert_close',
  fishResultNormalCard: 'fishing/ui/catch_result/catch_normal_card_bg',
  fishResultRareCard: 'fishing/ui/catch_result/catch_result_card_bg',
  fishResultBubble: 'fishing/ui/catch_result/catch_result_fish_bubble',
  fishResultGoldCoin: 'fishing/ui/catch_result/coin_gold',
  fishResultSilverCoin: 'fishing/ui/catch_result/coin_silver',
  fishResultSampleFish: 'fishing/ui/catch_result/fish_xinghe_huanying',

  settlePanelBg: 'fishing/ui/settle/settle_panel_bg',
  settleRelationPlaymate: 'fishing/ui/settle/settle_relation_playmate',
  settleBadgeS: 'fishing/ui/settle/settle_badge_b',
  settleBadgeA: 'fishing/ui/settle/settle_badge_a',
  settleSectionDivider: 'fishing/ui/settle/settle_section_divider',
  settleFishCardRare: 'fishing/ui/settle/settle_fish_card_rare',
  settleFishCardNormal: 'fishing/ui/settle/settle_fish_card_normal',
  settleFishCardA: 'fishing/ui/settle/settle_fish_card_a',
  settleFishCardS: 'fishing/ui/settle/settle_fish_card_s',
  settleFishCardSs: 'fishing/ui/settle/settle_fish_card_ss',
  settleFishCardSss: 'fishing/ui/settle/settle_fish_card_sss',
  settleFishSample: 'fishing/ui/settle/settle_fish_sample',
  settleIconCoin: 'fishing/ui/settle/settle_icon_coin',
  settleIconSilver: 'fishing/ui/settle/settle_icon_silver',
  settleIconHeart: 'fishing/ui/settle/settle_icon_heart',
  settleTagRare: 'fishing/ui/settle/settle_tag_rare',
  settleStatsPanel: 'fishing/ui/settle/settle_stats_panel',

  topbarCoinJar: 'fishing/ui/topbar/topbar_coin_jar',
  topbarTimerClock: 'fishing/ui/topbar/topbar_timer_clock',

  gaugeFallback: 'fishing/ui/gauge/cast_gauge_01',
  gaugeMarker: 'fishing/ui/gauge/gauge_marker',
  gaugeMarkerGold: 'fishing/ui/gauge/gauge_marker_gold',
  gaugeTipPerfect: 'fishing/ui/gauge/gauge_tip_perfect',
  gaugeTipGreat: 'fishing/ui/gauge/gauge_tip_great',
  gaugeTipNormal: 'fishing/ui/gauge/gauge_tip_normal',
  gaugeTipMiss: 'fishing/ui/gauge/gauge_tip_miss',

  prefabMainActionBtn: 'prefab/fishing/FishingMainActionBtn',
  prefabCountdownOverlay: 'prefab/fishing/FishingCountdownOverlay',
  prefabPlayHUD: 'prefab/fishing/FishingPlayHUD',
  prefabHitMarquee: 'prefab/fishing/FishingHitMarquee',
  prefabTurnTip: 'prefab/fishing/FishingTurnTip',
  prefabReelPullTip: 'prefab/fishing/FishingReelPullTip',
  prefabFishResult: 'prefab/fishing/FishingFishResult',
  prefabSettlePopup: 'prefab/fishing/FishingSettlePopup',
  prefabTopBar: 'prefab/fishing/FishingTopBar',
} as const;

/** The skeleton that plays over the pond, by the name of the theme's background. */
export const FISHING_POND_FX_BY_BG_NAME: Readonly<Record<string, string>> = {
  西湖: 'fishing/spine/pond_fx/xihu',
};
