import { type Fields, numberOf, optionalNumber, recordsOf, textOf } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { BuildingDisplayStatus } from '#games/garden/buildings/list/GardenBuildingExchangeItem';
import { clientRequestId, isRequestIdRefused } from '#games/garden/data/calls/clientRequestId';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenApiCall, gardenGet } from '#games/garden/data/calls/GardenApiWrap';
import { gardenPost } from '#games/garden/data/calls/gardenPost';
import { QzGardenErrorCode } from '#games/garden/data/calls/QzGardenErrorCode';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { GARDEN_BAG_REFRESHED_EVENT } from '#games/garden/data/model/GardenModel';
import { GrowthDirection } from '#games/garden/data/records/BuildingTypes';
import type {
  GardenWarehouseData,
  GardenWarehouseItem,
} from '#games/garden/data/records/GardenWarehouseData';
import { pictureName } from '#games/garden/data/records/pictureName';
import { dataCenter } from '#games/garden/models';
import { takeBalance } from './takeBalance';

export interface Sale {
  new_balance?: number;
  gained_coins: number;
  /** What the garden's buildings brought on top. */
  prosperity_bonus_coins?: number;
  sold_count: number;
}

const FRAGMENT_NAMES = new Map([
  ['low', '基础种子碎片'],
  ['mid', '中级种子碎片'],
  ['high', '高级种子碎片'],
]);

/** The owner's store of flowers, fragments and props. Null means that a request failed and the player knows why. */
export class WarehouseService {
  static async fetchBag(): Promise<GardenWarehouseData | null> {
    const bag = await gardenApiCall(gardenGet(DaDuzaruAPI.BAG_LIST), '加载仓库失败');
    return (
      bag &&
      WarehouseService.ensureWarehouseGrowthMeta({
        flowers: recordsOf(bag, 'flowers').map(toFlower),
        fragments: recordsOf(bag, 'fragments').map(toFragment),
        props: recordsOf(bag, 'items').map(toProp),
        growth_direction: optionalNumber(bag, 'growth_direction'),
        core_bonus_percent: optionalNumber(bag, 'core_bonus_percent'),
      })
    );
  }

  static async fetchPropAll(): Promise<GardenWarehouseItem[] | null> {
    const request = gardenGet(DaDuzaruAPI.BAG_PROP_ALL);
    const props = await gardenApiCall(request, '加载道具失败');
    return props && recordsOf(props, 'items').map(toProp);
  }

  static async sellFlower(flowerId: number, count: number): Promise<Sale | null> {
    const request = gardenPost(DaDuzaruAPI.BAG_SELL, {
      flower_id: flowerId,
      count,
      client_req_id: clientRequestId(flowerId),
    });
    const data = await gardenApiCall(request, '售卖失败', (code, answer) => {
      if (code === QzGardenErrorCode.BagSell5202) void announceChangedBag();
      if (!isRequestIdRefused(code, answer)) return false;
      Toast.show('售卖参数异常，请刷新后重试');
      return true;
    });
    if (!data) return null;
    const sale = {
      new_balance: optionalNumber(data, 'new_balance'),
      gained_coins: numberOf(data, 'gained_coins'),
      prosperity_bonus_coins: optionalNumber(data, 'prosperity_bonus_coins'),
      sold_count: numberOf(data, 'sold_count', count),
    };
    takeBalance(sale.new_balance);
    Toast.show(`售卖成功 获得 ${sale.gained_coins} 花朵币`);
    const bonus = sale.prosperity_bonus_coins ?? 0;
    if (bonus > 0) setTimeout(() => Toast.show(`繁荣花园加成 +${bonus}`), 1500);
    return sale;
  }

  /** What the core buildings on display add to the price of flowers. */
  static computePlacedCoreBonusPercent(): number {
    const percent = GardenContext.buildingListItems
      .filter((item) => item.display_status === BuildingDisplayStatus.Displaying && item.is_core_building)
      .reduce((sum, item) => sum + (item.core_bonus_percent ?? 0), 0);
    return Math.min(99, percent);
  }

  /** Fills in what the server left out of the growth bonus, as far as the building catalogue is known. */
  static enrichWarehouseGrowthMetaSync(data: GardenWarehouseData): GardenWarehouseData {
    return {
      ...data,
      growth_direction: data.growth_direction ?? GardenContext.growthDirection,
      core_bonus_percent: data.core_bonus_percent ?? WarehouseService.computePlacedCoreBonusPercent(),
    };
  }

  /** The same, but loads the catalogue where the bonus depends on it. */
  static async ensureWarehouseGrowthMeta(data: GardenWarehouseData): Promise<GardenWarehouseData> {
    const enriched = WarehouseService.enrichWarehouseGrowthMetaSync(data);
    const isMissing =
      enriched.growth_direction === GrowthDirection.Prosperity &&
      (enriched.core_bonus_percent ?? 0) <= 0 &&
      GardenContext.buildingListItems.length === 0;
    if (!isMissing) return enriched;
    await GardenContext.refreshBuildingConfig();
    return { ...enriched, core_bonus_percent: WarehouseService.computePlacedCoreBonusPercent() };
  }

  static resolveSellGrowthMeta(data?: GardenWarehouseData | null) {
    const meta = WarehouseService.enrichWarehouseGrowthMetaSync(
      data ?? { flowers: [], fragments: [], props: [] },
    );
    return { growthDirection: meta.growth_direction ?? 0, coreBonusPercent: meta.core_bonus_percent ?? 0 };
  }

  static calcProsperitySellBonus(baseReward: number, direction: number, percent: number): number {
    if (direction !== GrowthDirection.Prosperity || percent <= 0 || baseReward <= 0) return 0;
    return Math.round((baseReward * percent) / 100);
  }

  /** What a sale will bring in flower coins. */
  static calcSellRewardPreview(unitPrice: number, count: number, data?: GardenWarehouseData | null) {
    const { growthDirection, coreBonusPercent } = WarehouseService.resolveSellGrowthMeta(data);
    const baseReward = unitPrice * count;
    const bonusReward = WarehouseService.calcProsperitySellBonus(
      baseReward,
      growthDirection,
      coreBonusPercent,
    );
    return { baseReward, bonusReward, totalReward: baseReward + bonusReward };
  }
}

/** Another device may have sold the flowers meanwhile: lets the warehouse show what is left. */
async function announceChangedBag(): Promise<void> {
  const bag = await WarehouseService.fetchBag();
  if (!bag) Toast.show('仓库数据已变化，请退出仓库重试');
  dataCenter().garden.notify(GARDEN_BAG_REFRESHED_EVENT, bag);
}

function toItem(item: Fields) {
  const image_url = textOf(item, 'image_url');
  return {
    name: textOf(item, 'name'),
    count: numberOf(item, 'count'),
    image_url,
    imageResource: pictureName(image_url),
    desc: textOf(item, 'description'),
    source: textOf(item, 'obtain_source'),
    actionText: '获取更多',
  };
}

function toFlower(flower: Fields): GardenWarehouseItem {
  const flower_id = numberOf(flower, 'flower_id');
  return {
    ...toItem(flower),
    id: `flower_${flower_id}`,
    type: 'flower',
    actionText: '出售',
    unit_sell_price: numberOf(flower, 'unit_sell_price'),
    flower_id,
  };
}

function toFragment(fragment: Fields): GardenWarehouseItem {
  const fragment_type = textOf(fragment, 'fragment_type');
  return {
    ...toItem(fragment),
    id: `fragment_${fragment_type}`,
    type: 'seedFragment',
    name: FRAGMENT_NAMES.get(fragment_type) ?? fragment_type,
    fragment_type,
    resourceTaskId: optionalNumber(fragment, 'shop_id'),
  };
}

function toProp(prop: Fields): GardenWarehouseItem {
  const id = optionalNumber(prop, 'shop_id', 'prop_id') ?? 0;
  return { ...toItem(prop), id: `prop_${id}`, type: 'prop', prop_id: id, shop_id: id };
}
