/** Where the screens' parts stand, in design units. A "Top" counts from the top edge, a "Bottom" from the bottom edge. */
export const FishingLayout = {
  designWidth: 720,
  /** The host draws the room's seats over so much of the screen. */
  nativeOverlayTop: 700,
  topBarTop: 200,
  hpPanelGap: 24,
  playHudTopExtra: 124,
  gaugeBelowHp: 93,
  legendBottom: 280,
  hpPanelWidth: 656,
  bottomActionBottom: 164,
  reelPullTipBottom: 540,
  // The rest are offsets from the screen's centre.
  mainActionY: -300,
  reelPullTipX: 136,
  wrongTurnToastYOffset: -220,
  turnTipY: 110,
} as const;

export function fishingCountdownRingTop(): number {
  return FishingLayout.nativeOverlayTop + FishingLayout.hpPanelGap;
}

export function fishingHpPanelTop(): number {
  return fishingCountdownRingTop() + FishingLayout.playHudTopExtra;
}

export function fishingCastGaugeTop(): number {
  return fishingHpPanelTop() + FishingLayout.gaugeBelowHp;
}
