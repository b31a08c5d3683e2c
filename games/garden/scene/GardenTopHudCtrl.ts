import { Component } from '#engine/scene/Component';
import type { GardenLevelUpInfo } from '#games/garden/data/GardenLevelUpInfo';
import type { GardenHomeData } from '#games/garden/data/GardenTypes';

/** The strip at the top of the garden. It shows nothing yet. */
export class GardenTopHudCtrl extends Component {
  static readonly EVENT_FLOWER_COIN_CLICKED = 'garden-top-hud-flower-coin-clicked';
  static readonly EVENT_RED_PACKET_CLICKED = 'garden-top-hud-red-packet-clicked';
  static readonly EVENT_USER_INFO_CLICKED = 'garden-top-hud-user-info-clicked';
  static readonly EVENT_LEVEL_INFO_CLICKED = 'garden-top-hud-level-info-clicked';

  refresh(_homeData: GardenHomeData): void {}

  /** Experience has flown to the level bar. */
  applyExpGained(_gained: number, _levelUp?: GardenLevelUpInfo | null): void {}

  /** Money, in cents, begins to fly here: the balance leaves it out until it has landed. */
  prepareRedPacketRewardFly(_cents: number): void {}

  applyRedPacketGained(_cents: number): void {}
}
