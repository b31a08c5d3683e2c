import { Component } from '#engine/scene/Component';
import { GardenTimeUtil, MATURE_SAFE_DELAY_SEC } from '#games/garden/data/model/GardenTimeUtil';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { ButlerRealtimeHarvester } from '#games/garden/social/butler/ButlerRealtimeHarvester';

/** Turns a growing plot into a ripe one when its time has come, once, and only while it is on the screen. */
export class PlantCountdownComponent extends Component {
  private _stop = () => {};

  /** `matureAt` is in epoch seconds of the server's clock. */
  setLand(landId: number, matureAt: number): void {
    this.clear();
    if (landId <= 0 || matureAt <= 0) return;
    const tick = () => {
      if (!this.node.activeInHierarchy || GardenTimeUtil.now() < matureAt + MATURE_SAFE_DELAY_SEC) return;
      this.clear();
      dataCenter().garden.updatePlot(landId, {
        status: GardenPlotStatus.CanHarvest,
        remainingTime: undefined,
      });
      ButlerRealtimeHarvester.onLandMature(landId);
    };
    this._stop = this.every(1, tick);
    tick();
  }

  clear(): void {
    this._stop();
  }
}
