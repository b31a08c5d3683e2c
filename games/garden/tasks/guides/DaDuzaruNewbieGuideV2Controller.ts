/** Leads newcomers through their first harvest and building. It does nothing yet. */
export class DaDuzaruNewbieGuideV2Controller {
  static instance: DaDuzaruNewbieGuideV2Controller | null = null;

  constructor() {
    DaDuzaruNewbieGuideV2Controller.instance = this;
  }

  tryStart(): void {}

  tryShowByTrigger(_stepId: string, _reason: string): void {}

  notifyPlantSeedSuccess(): void {}

  notifyHarvestSuccess(): void {}

  shouldSkipPostBuildPopups(): boolean {
    return false;
  }

  notifyBuildSuccess(_categoryId: number, _reply: object): void {}

  cancelAwaitingBuildResult(): void {}

  tryShowWithdraw188ResidentOnGardenTabVisible(): void {}

  dispose(): void {
    DaDuzaruNewbieGuideV2Controller.instance = null;
  }
}
