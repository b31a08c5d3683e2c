import type { Texts } from '#framework/ui/I18nManager';

export const texts: Texts = {
  daduzaru_guide_v2_plant_seed_tip: { zh: '种花花～', en: 'Plant a flower!' },
  daduzaru_guide_v2_harvest_tip: { zh: '收花花', en: 'Harvest time!' },
  daduzaru_guide_v2_withdraw_tip: {
    zh: '快去<color=#FF488A>提现</color>吧～',
    en: 'Go and <color=#FF488A>withdraw</color>!',
  },
  daduzaru_guide_v2_withdraw_188_resident: {
    zh: '去提现<color=#FF488A>1.88</color>',
    en: 'Withdraw <color=#FF488A>1.88</color>',
  },
  daduzaru_guide_v2_progress_withdraw_188: { zh: '3步提现1.88红包', en: '3 steps to 1.88' },
  daduzaru_guide_v2_progress_generic: { zh: '新人红包进度', en: 'Your first red packet' },
  daduzaru_guide_v2_progress_step_plant: { zh: '种花花', en: 'Plant' },
  daduzaru_guide_v2_progress_step_harvest: { zh: '收花花', en: 'Harvest' },
  daduzaru_guide_v2_progress_step_build: { zh: '建建造', en: 'Build' },
  daduzaru_guide_v2_build_title_prefix: { zh: '完成建造即可领取', en: 'Build it to get ' },
  daduzaru_guide_v2_build_title_reward: { zh: '{amount}红包', en: '¥{amount}' },
  daduzaru_guide_v2_build_btn: { zh: '建造领红包', en: 'Build & claim' },
  daduzaru_guide_v2_build_resource: { zh: '建造资源', en: 'Materials' },
  guide_daduzaru_top_land: { zh: '点击这块土地，开始种植鲜花', en: 'Tap this plot to plant flowers' },
  guide_daduzaru_build_entry: {
    zh: '点击建造入口，打开建筑建造与兑换',
    en: 'Tap Build to see the buildings',
  },
};
