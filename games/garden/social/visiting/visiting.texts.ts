export const texts = {
  garden_return_home: { zh: '回家', en: 'Home' },
  garden_one_click_pluck: { zh: '一键摘取', en: 'Collect All' },
  garden_steal_disabled_no_flower: { zh: 'TA 暂时没有可偷的花', en: 'No flowers to collect here' },
  garden_steal_disabled_quota: { zh: '今日偷取次数已用完', en: 'Daily collect limit reached' },
  garden_steal_disabled_already_stolen: {
    zh: '对方这批花都已经被你偷过了',
    en: 'You already collected from this batch',
  },
};
