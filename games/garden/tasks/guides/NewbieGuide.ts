/**
 * What the garden's services and popups tell and ask the newbie guide. `DaDuzaruNewbieGuideV2Controller` is the one
 * that there is; it needs them itself, so they can't import it and come here.
 */
export abstract class NewbieGuide {
  /** Null while no garden is on the screen. */
  static instance: NewbieGuide | null = null;

  /** From a newcomer's start until the withdrawal was pointed at. Other guides hold back meanwhile. */
  abstract isGuideActive(): boolean;
  /** While it keeps the garden dimmed and out of reach. */
  abstract holdsGarden(): boolean;

  abstract notifyPlantSeedClick(): void;
  abstract notifyPlantSeedSuccess(): void;
  abstract notifyHarvestSuccess(): void;

  /** Marks the build that is about to be sent as the guide's own. */
  abstract beginAwaitingBuildResult(): void;
  abstract cancelAwaitingBuildResult(): void;
  /** True during the guide's own build, whose rewards it shows itself. */
  abstract shouldSkipPostBuildPopups(): boolean;
  abstract notifyBuildSuccess(categoryId: number, reply: unknown): void;
}
