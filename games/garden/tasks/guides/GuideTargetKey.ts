/** What guides can point at. Screens register these, so that they need not know of any guide. */
export type GuideTargetKey =
  /** A plot by its index. */
  | `daduzaru.land.${number}`
  /** The plot that lies highest on the map. */
  | 'daduzaru.land.top'
  /** The first plot that is open and empty. */
  | 'daduzaru.land.first_available'
  /** The first plot that isn't the owner's yet. */
  | 'daduzaru.land.first_locked'
  /** Plants: a growing one, and one that can be harvested. */
  | 'daduzaru.land.planted'
  | 'daduzaru.land.harvestable'
  | 'daduzaru.map.center'
  | 'daduzaru.function.build'
  | 'hud.task.entry'
  | 'hud.task.claimButton'
  | 'hud.redPacket.withdrawBadge'
  | 'map.signPavilion'
  | 'popup.flowerSelect.firstSeed'
  | 'popup.guideFlowerSelect.firstSeed'
  | 'popup.plantDetail.speed5MinButton'
  | 'popup.reward.acceptButton'
  | 'popup.newbieGift.acceptButton'
  | 'popup.buildingExchange.firstBuildableCard'
  | 'popup.buildDialog.confirmButton'
  | 'popup.buildSuccess.confirmButton'
  | 'popup.levelUp.confirmButton'
  | 'popup.growthDirection.confirmButton'
  /** The choice of a growth direction by its number. */
  | `popup.growthDirection.option.${number}`
  | 'popup.growthDirectionInfo.confirmButton';
