import { BaseModel } from '#framework/core/BaseModel';
import type { GardenLevelUpInfo } from '#games/garden/data/records/GardenLevelUpInfo';
import type {
  GardenBuildingRecord,
  GardenHomeData,
  GardenLevel,
  GardenMainTask,
  GardenPlot,
} from '#games/garden/data/records/GardenTypes';
import type { GardenWarehouseData } from '#games/garden/data/records/GardenWarehouseData';
import { GardenTimeUtil } from './GardenTimeUtil';
import { levelAfterGain } from './levelAfterGain';

/** The server had fewer flowers than a sale wanted, so the bag was read again; null when that failed. */
export const GARDEN_BAG_REFRESHED_EVENT = 'garden:bagRefreshed';

/** What listeners are told. After an event of its own, a change is also announced as "garden:updated". */
type GardenEvents = {
  'garden:updated': [homeData: GardenHomeData];
  'garden:buildingUpdated': [buildings: GardenBuildingRecord[]];
  'garden:taskUpdated': [task: GardenMainTask | null];
  'garden:seedUnlocked': [flowerId: number];
  'garden:balanceUpdated': [flowerCoin: number];
  'garden:redPacketUpdated': [cents: number];

  // These stand alone:
  'garden:plotUpdated': [plot: GardenPlot];
  'garden:levelUpdated': [level: GardenLevel];
  'garden:serverTimeSynced': [serverNow: number];
  'garden:newbieGiftboxUpdated': [giftbox: unknown];
  [GARDEN_BAG_REFRESHED_EVENT]: [bag: GardenWarehouseData | null];
};

/**
 * The owner's garden; a visited one never gets here. Every change makes a new `homeData` that shares with the
 * old one what stayed the same, so whoever kept the old one still sees it as it was. Before the first home load
 * there is nothing to change, and changes are ignored.
 */
export class GardenModel extends BaseModel<GardenEvents> {
  /** The lands that the player has set out to harvest, in turn. */
  readonly harvestedLands: number[] = [];
  private _homeData: GardenHomeData | null = null;
  private _newbieGiftbox: unknown = null;
  /** When the server last told the total of the experience (monotonic clock). */
  private _expToldAt = 0;

  get homeData(): GardenHomeData | null {
    return this._homeData;
  }

  /** As the server sent it. Newcomers are led through their first steps while there is one. */
  get newbieGiftbox(): unknown {
    return this._newbieGiftbox;
  }

  updateFromServer(homeData: GardenHomeData): void {
    this._homeData = homeData;
    this._expToldAt = performance.now();
    this.notify('garden:updated', homeData);
  }

  updateNewbieGiftbox(giftbox: unknown): void {
    this._newbieGiftbox = giftbox ?? null;
    this.notify('garden:newbieGiftboxUpdated', this._newbieGiftbox);
  }

  updateBuildings(buildings: GardenBuildingRecord[]): void {
    if (this._change({ buildings })) this._announce('garden:buildingUpdated', buildings);
  }

  updateTask(mainTask: GardenMainTask | null): void {
    if (this._change({ mainTask })) this._announce('garden:taskUpdated', mainTask);
  }

  /**
   * Whether the total may already include this gain, which must then not be added again. `sentAt` is when its action
   * was sent (monotonic clock): a total that came later may include it. If it doesn't, the load that follows each
   * action corrects it.
   */
  mayHoldExp(sentAt: number, levelUp?: GardenLevelUpInfo | null): boolean {
    if (levelUp?.exp == null) return this._expToldAt >= sentAt;
    return levelUp.exp <= (this._homeData?.level.currentExp ?? 0);
  }

  applyExpGained(gained: number, levelUp?: GardenLevelUpInfo | null): void {
    const level = this._homeData && levelAfterGain(this._homeData.level, gained, levelUp);
    if (!level) return;
    if (levelUp?.exp != null) this._expToldAt = performance.now();
    this._change({ level });
    this.notify('garden:levelUpdated', level);
  }

  plotOf(landId: number): GardenPlot | undefined {
    return this._homeData?.plots.find(({ cropId }) => cropId === String(landId));
  }

  /** Changes the plot with this land id. A field given as undefined is cleared. */
  updatePlot(landId: number | string, patch: Partial<GardenPlot>): void {
    this._changePlot((plot) => plot.cropId === String(landId), patch);
  }

  updatePlotByIndex(index: number, patch: Partial<GardenPlot>): void {
    this._changePlot((plot) => plot.index === index, patch);
  }

  unlockSeed(flowerId: number): void {
    const seeds = this._homeData?.unlocked_seeds ?? [];
    if (seeds.includes(flowerId)) return;
    if (this._change({ unlocked_seeds: [...seeds, flowerId] }))
      this._announce('garden:seedUnlocked', flowerId);
  }

  /** Sets the garden's clock, also before the first home load. */
  setServerNow(serverNow: number): void {
    GardenTimeUtil.setServerNowOffset(serverNow - Math.floor(Date.now() / 1000));
    if (this._change({ serverNow })) this.notify('garden:serverTimeSynced', serverNow);
  }

  updateFlowerCoin(flowerCoin: number): void {
    if (this._changeResource({ flowerCoin })) this._announce('garden:balanceUpdated', flowerCoin);
  }

  updateRedPacket(redPacketBalance: number): void {
    if (this._changeResource({ redPacketBalance }))
      this._announce('garden:redPacketUpdated', redPacketBalance);
  }

  /** An empty value leaves what was there. */
  updateUserProfile(avatar?: string, nickname?: string): void {
    if (!this._homeData) return;
    const { user } = this._homeData;
    this._change({ user: { ...user, avatar: avatar || user.avatar, nickname: nickname || user.nickname } });
    this.notify('garden:updated', this._homeData);
  }

  /** False while there is nothing to change. */
  private _change(changes: Partial<GardenHomeData>): boolean {
    if (!this._homeData) return false;
    this._homeData = { ...this._homeData, ...changes };
    return true;
  }

  private _changeResource(changes: Partial<GardenHomeData['resource']>): boolean {
    return this._homeData !== null && this._change({ resource: { ...this._homeData.resource, ...changes } });
  }

  private _changePlot(matches: (plot: GardenPlot) => boolean, patch: Partial<GardenPlot>): void {
    const plots = this._homeData?.plots ?? [];
    const at = plots.findIndex(matches);
    if (at < 0) return;
    const plot = { ...plots[at]!, ...patch };
    this._change({ plots: plots.map((old, i) => (i === at ? plot : old)) });
    this.notify('garden:plotUpdated', plot);
  }

  private _announce<E extends keyof GardenEvents>(event: E, ...payload: GardenEvents[E]): void {
    this.notify(event, ...payload);
    // A listener may have changed the garden again.
    if (this._homeData) this.notify('garden:updated', this._homeData);
  }
}
