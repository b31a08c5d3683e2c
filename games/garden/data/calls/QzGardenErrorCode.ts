/** What the player reads when the garden's server refuses something. Each name ends in the server's code. */
const TOASTS = {
  Common5100: '土地状态已变化，请刷新',

  LandUnlock5101: '花园等级不足，无法解锁此块土地',
  LandUnlock5102: '花朵币不足',
  LandUnlock5103: '暂无可解锁的土地',
  LandUnlock5108: '该土地已解锁',
  LandUnlock5109: '解锁成功',

  LandPlant5104: '该土地当前不能种植',
  LandPlant5105: '该花种尚未解锁',
  LandPlant5113: '该花种暂不可用',

  LandHarvest5106: '花朵尚未成熟',
  LandHarvest5107: '该土地无法收获',

  SeedSynth5110: '该花种已解锁',
  SeedSynth5111: '种子碎片不足',
  SeedSynth5112: '花园等级不足',

  BagUseProp5120: '加速道具数量不足',
  BagUseProp5121: '该土地无法加速',
  BagUseProp5122: '加速道具类型异常',

  Showcase5130: '配置加载中，请稍后重试',

  BagList5200: '仓库加载失败，请重试',
  BagSell5201: '该花种已下架',
  BagSell5202: '花朵数量不足',
  BagSell5203: '售卖数量不合法',
  BagSell5204: '网络异常，请稍后重试',

  ShopList5205: '配置加载中，请稍后重试',
  ShopList5206: '商城加载失败，请重试',
  ShopPurchase5210: '该商品已下架',
  ShopPurchase5211: '花朵币不足，去任务赚币',
  ShopPurchase5212: '今日已购完',
  ShopPurchase5214: '购买数量不合法',
  ShopPurchase5215: '网络异常，请稍后重试',

  Building5301: '花园等级不足，无法建造此档建筑',
  Building5302: '该建筑已建造过',
  Building5303: '材料不足，请去仓库查看',
  Building5306: '建造失败，请稍后重试',
  Building5307: '建造配置缺失，请联系客服',
  Building5308: '升级配置异常，请稍后重试',
  Building5309: '请退出后重新进入花园',
  Building5310: '该建筑已下架',

  GrowthDirection5304: '已选择过成长方向',
  GrowthDirection5305: '成长方向参数异常',

  Task5400: '任务状态已变化，请刷新',
  Task5401: '该任务已领取',
  Task5402: '任务尚未完成',
  Task5405: '奖励配置异常，请稍后重试',
  Task5406: '请先完成前置任务',
  Task5407: '资源任务类型异常',
  Task5499: '任务加载失败，请稍后重试',

  Steal5500: '好友列表加载失败，请重试',
  Steal5501: '非好友不可访问',
  Steal5502: '对方还没开始玩花园',
  Steal5510: 'TA 暂时没有可偷的花',
  Steal5511: '今日偷取次数已用完',
  Steal5512: '对方这批花都已经被你偷过了',
  Steal5513: '偷取失败，请稍后重试',
  Steal5520: '信箱加载失败，请重试',

  Butler5701: '花园管家还未解锁',
  Butler5702: '今日次数已用完',
  /** Already hosting. */
  Butler5703: null,
  /** Already stopped. */
  Butler5704: null,
  Butler5705: '暂无可收取的收益',
  Butler5706: '领取失败，可重试',
  Butler5707: null,
  Butler5708: '管家收取处理中',
};

/**
 * Taken from the table's keys, so a misspelt code name in a caller fails to compile.
 */
type Name = keyof typeof TOASTS;

/**
 * The last four characters of a name are its code: `LandHarvest5106` gives 5106. A new name must
 * therefore end in exactly four digits, and in a code that no other name has, because the map of
 * toasts below keeps only the last entry for a code.
 */
const codes = Object.keys(TOASTS).map((name) => [name, Number(name.slice(-4))] as const);

/**
 * Lets callers compare a code by name, as in `QzGardenErrorCode.ShopList5205`, which is 5205. The
 * cast brings back the exact names, which `Object.fromEntries` reduces to plain strings. Names
 * whose toast is null are here as well, so they can be compared like the others.
 */
export const QzGardenErrorCode = Object.fromEntries(codes) as Record<Name, number>;

/** By code. Codes without a text of their own show the server's message. */
export const GARDEN_ERROR_TOAST = new Map(codes.map(([name, code]) => [code, TOASTS[name as Name]]));
