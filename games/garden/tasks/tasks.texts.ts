export const texts = {
  garden_task_popup_title: { zh: '任务', en: 'Tasks' },
  garden_task_popup_main_section: { zh: '当前主线任务', en: 'Current Main Task' },
  garden_task_popup_resource_section: { zh: '资源任务', en: 'Resource Tasks' },
  garden_task_popup_tab_flower_coin: { zh: '花朵币', en: 'Flower Coins' },
  garden_task_popup_tab_fragment: { zh: '碎片', en: 'Fragments' },
  garden_task_popup_tab_prop: { zh: '加速卡', en: 'Boosters' },
  garden_task_popup_action_claim: { zh: '领取', en: 'Claim' },
  garden_task_popup_action_go: { zh: '去完成', en: 'Go' },
  garden_task_popup_loading: { zh: '加载中...', en: 'Loading...' },
  garden_task_popup_empty: { zh: '暂无任务', en: 'No tasks yet' },
  garden_task_popup_progress: { zh: '{current}/{total}', en: '{current}/{total}' },
  garden_task_popup_reward: { zh: '+{count}', en: '+{count}' },
};
