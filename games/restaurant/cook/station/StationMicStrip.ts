import { LAYOUT_EVENT } from '#framework/room/layout/LayoutModel';
import { nodeIn } from '#framework/ui/nodeIn';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { MIC_EVENT, MIC_SPEAK_EVENT } from '#games/restaurant/mic/MicModel';
import { bindMicStripSeatClick } from '#games/restaurant/mic/MicSeatActions';
import { buildMicStripSeats } from '#games/restaurant/mic/strip/MicStripSeats';
import { MicStripView } from '#games/restaurant/mic/strip/MicStripView';
import { dataCenter } from '#games/restaurant/models';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { UiPrefab } from '#games/restaurant/resources/UiPrefab';
import { shellRoot } from '#games/restaurant/shell/shellRoot';
import { STAGE } from './stage';

const REFRESH_DELAY_SEC = 0.12;

/** The row of seated members above the console, by which the viewer goes from station to station. */
export class StationMicStrip {
  private readonly _station: CookStationPopup;
  private _view: MicStripView | null = null;
  private _cancelRefresh: (() => void) | null = null;

  constructor(station: CookStationPopup) {
    this._station = station;
  }

  async build(): Promise<void> {
    const station = this._station;
    const node = await UiPrefab.instantiate(
      nodeIn(station.node, 'MicStripHost')!,
      RestaurantPrefabPaths.micStrip,
    );
    if (!node || station.isClosing) return;
    const view = node.ensure(MicStripView);
    view.setPinned(true);
    view.applyLayout(STAGE.width, STAGE.stripHeight);
    node.setPosition(0, 0);
    bindMicStripSeatClick(view);
    this._view = view;
    const { mic, layout } = dataCenter();
    station.listen(mic, MIC_EVENT, () => this.refresh());
    station.listen(mic, MIC_SPEAK_EVENT, () => view.applySpeaking(mic.seats));
    station.listen(layout, LAYOUT_EVENT, () => this.refresh());
    const giveWay = () => this.giveWay();
    RestaurantBridge.onRedPacketSync(giveWay);
    station.atEnd(() => RestaurantBridge.offRedPacketSync(giveWay));
  }

  /** On a short phone the station reaches up to the red packet. */
  giveWay(): void {
    this._view?.keepClearOf(shellRoot()?.child('RedPacketEntry') ?? null);
  }

  refresh(): void {
    if (this._station.isClosing || !this._station.frame.hasStrip) return;
    this._view?.setSeats(buildMicStripSeats({ seats: dataCenter().mic.seats }));
  }

  /** Debounced, for the tips that change the members' order: they come in bursts. */
  refreshSoon(): void {
    this._cancelRefresh?.();
    this._cancelRefresh = this._station.after(REFRESH_DELAY_SEC, () => this.refresh());
  }
}
