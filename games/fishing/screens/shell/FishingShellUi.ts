import { App } from '#framework/core/App';
import { eachProgram } from '#framework/core/program';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import { dataCenter } from '#games/fishing/models';
import { isFishingDebugPack } from '#games/fishing/projectDef';
import { FishingInviteWait } from '#games/fishing/screens/invite/FishingInviteWait';
import { FishingFishShadowHint } from '#games/fishing/screens/rare/FishingFishShadowHint';
import { PreviewButtons } from './debug/PreviewButtons';
import { MatchScreens } from './MatchScreens';
import { ReadyButtonDriver } from './ReadyButtonDriver';
import { RoundOverlays } from './RoundOverlays';
import { SettlementFlow } from './SettlementFlow';
import { TopBarDriver } from './TopBarDriver';

/** What the shell remembers of one stay in a room. */
const newDrivers = () => ({
  topBar: new TopBarDriver(),
  match: new MatchScreens(),
  overlays: new RoundOverlays(),
  readyButton: new ReadyButtonDriver(),
  settlement: new SettlementFlow(),
});

let drivers: ReturnType<typeof newDrivers>;
eachProgram(() => {
  drivers = newDrivers();
});

/** Decides from the model which screens are open. The session alone calls it; it never writes the model. */
export class FishingShellUi {
  static async openReadyShell(): Promise<void> {
    const model = dataCenter().fishing;
    const ofThisStay = drivers;
    await Promise.all([drivers.topBar.sync(model), drivers.readyButton.sync(model)]);
    if (!App.isRunning || drivers !== ofThisStay) return;
    if (isFishingDebugPack()) PreviewButtons.show();
    FishingShellUi.sync(model);
  }

  static sync(model: FishingModel): void {
    const { topBar, match, overlays, readyButton, settlement } = drivers;
    FishingInviteWait.sync(model);
    void topBar.sync(model);
    match.sync(model);
    overlays.sync(model);
    void readyButton.sync(model);
    if (model.phase === FishingPhase.Settle) void settlement.open(model);
    // In the next ready stage the players may go on reading it.
    else if (!ReadyButtonDriver.isReadyStage(model)) void settlement.close();
  }

  static async closeAll(): Promise<void> {
    if (!App.isRunning) return;
    const left = Object.values(drivers);
    drivers = newDrivers();
    FishingInviteWait.hide();
    await Promise.all(left.map((driver) => driver.closeAll()));
  }

  static resyncTeaser(): void {
    if (App.isRunning) FishingFishShadowHint.resync();
  }
}
