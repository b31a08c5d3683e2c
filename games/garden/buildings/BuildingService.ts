import { firstOf, ifPresent, numberOf, toText } from '#framework/core/helpers/record';
import { PopupQueue } from '#framework/ui/PopupQueue';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenApiCall } from '#games/garden/data/calls/GardenApiWrap';
import { gardenPost } from '#games/garden/data/calls/gardenPost';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { type GrowthDirection, getBuildingCategoryMeta } from '#games/garden/data/records/BuildingTypes';
import { type GardenBuildingRecord, GardenBuildingStatus } from '#games/garden/data/records/GardenTypes';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { dataCenter } from '#games/garden/models';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import { NewbieGuide } from '#games/garden/tasks/guides/NewbieGuide';
import { GardenBuildingAreaCtrl } from './area/GardenBuildingAreaCtrl';
import { type GardenBuildDisplayInfo, type GardenBuildReply, readBuildReply } from './GardenBuildReply';

/** The server's answer to the choice of a direction. A text that it left out is undefined. */
export interface GrowthDirectionReply {
  growth_direction: number;
  bonus_percent: number;
  name?: string;
  desc?: string;
  bonus_desc?: string;
}

/**
 * What the owner does with buildings. Each action gives the server's answer and has put it into the garden by then;
 * null means that it failed and the player knows why.
 */
export class BuildingService {
  static async build(
    request: { category_id: number; target_level: number },
    displayInfo: GardenBuildDisplayInfo,
  ): Promise<GardenBuildReply | null> {
    const sentAt = performance.now();
    const balanceBefore = dataCenter().garden.homeData?.resource.redPacketBalance;
    const data = await gardenApiCall(gardenPost(DaDuzaruAPI.BUILDING_BUILD, request), '建造失败');
    if (!data) return null;
    const reply = readBuildReply(data, sentAt);
    // The guide celebrates its own build.
    if (!NewbieGuide.instance?.shouldSkipPostBuildPopups()) celebrate(reply, displayInfo);
    putIntoGarden(reply, displayInfo, balanceBefore);
    void GardenInfoRefreshService.requestRefresh('building:buildSuccess');
    ButlerService.refreshUnlockProgressIfNeeded('build:success');
    return reply;
  }

  static async setGrowthDirection(direction: GrowthDirection): Promise<GrowthDirectionReply | null> {
    const request = gardenPost(DaDuzaruAPI.BUILDING_SET_GROWTH_DIRECTION, { direction });
    const data = await gardenApiCall(request, '设置成长方向失败');
    if (!data) return null;
    const text = (name: string) => ifPresent(firstOf(data, name), toText);
    const reply = {
      growth_direction: numberOf(data, 'growth_direction', direction),
      bonus_percent: numberOf(data, 'bonus_percent'),
      name: text('name'),
      desc: text('desc'),
      bonus_desc: text('bonus_desc'),
    };
    GardenContext.growthDirection = reply.growth_direction;
    void GardenInfoRefreshService.refreshNow('growthDirection:setSuccess');
    return reply;
  }
}

/** Queues the popups, and keeps the old look on the map until the player has confirmed the first. */
function celebrate(resp: GardenBuildReply, displayInfo: GardenBuildDisplayInfo): void {
  const { level_up, category_id } = resp;
  const revealAtOnce = () => GardenBuildingAreaCtrl.instance?.cancelPendingBuildReveal(category_id);
  PopupQueue.enqueueOrElse(revealAtOnce, 'GardenBuildingBuildSuccessPopup', {
    resp,
    displayInfo,
    source: 'build',
  });
  if (level_up) PopupQueue.enqueue('GardenBuildingLevelUpPopup', { level_up, source: 'build' });
  GardenBuildingAreaCtrl.instance?.markPendingBuildReveal(category_id);
}

function putIntoGarden(
  { category_id, placed_level: level, red_packet_amount }: GardenBuildReply,
  { iconUrl }: GardenBuildDisplayInfo,
  balanceBefore?: number,
): void {
  const { garden } = dataCenter();
  if (!garden.homeData) return;
  const { buildings, resource } = garden.homeData;
  const nodeName = getBuildingCategoryMeta(category_id)?.nodeName;
  if (buildings.some(({ id }) => id === nodeName)) {
    const built = { status: GardenBuildingStatus.Built, level, placedAt: Math.floor(Date.now() / 1000) };
    // The map asks for a level's picture only once, so the new one must be known before the garden is loaded.
    // Where a higher level stands already, that one stays, with its picture.
    const pictureOf = (old: GardenBuildingRecord) => (old.level === level ? old.iconUrl : iconUrl);
    garden.updateBuildings(
      buildings.map((old) => (old.id === nodeName ? { ...old, ...built, iconUrl: pictureOf(old) } : old)),
    );
  } else console.warn('[BuildingService] no building on the map for category', category_id, nodeName);
  // A balance that a load has changed meanwhile may hold the red packet already; the next load settles it.
  if (red_packet_amount > 0 && resource.redPacketBalance === balanceBefore)
    garden.updateRedPacket(resource.redPacketBalance + red_packet_amount);
}
