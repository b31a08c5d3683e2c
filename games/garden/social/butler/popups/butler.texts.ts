export const texts = {
  daduzaru_butler_popup_title: { zh: '花园管家', en: 'Garden Butler' },
  daduzaru_butler_popup_level_mid: { zh: '中级管家', en: 'Intermediate Butler' },
  daduzaru_butler_popup_level_high: { zh: '高级管家', en: 'Senior Butler' },
  daduzaru_butler_popup_quota_title: { zh: '今日可用托管次数：', en: 'Hosting times today:' },
  daduzaru_butler_popup_status_hosting: { zh: '托管中', en: 'Hosting' },
  daduzaru_butler_popup_status_available: { zh: '可托管', en: 'Available' },
  daduzaru_butler_popup_next_level: {
    zh: '再结识{count}位玩伴\n可升级{name}',
    en: 'Meet {count} more companions\nto unlock {name}',
  },
  daduzaru_butler_popup_pending_entry: { zh: '查看托管情况', en: 'View hosting' },
  daduzaru_butler_popup_acquire_title: { zh: '次数获取方式', en: 'How to get times' },
  daduzaru_butler_popup_base_quota: {
    zh: '{name}：每日基础{count}次',
    en: '{name}: {count} base times daily',
  },
  daduzaru_butler_popup_mic_rule: {
    zh: '增加次数：和玩伴上麦{minutes}分钟，可获得1次托管',
    en: 'Bonus: {minutes} min on mic with a companion grants 1 hosting',
  },
  daduzaru_butler_popup_mic_entry: { zh: '查看上麦情况', en: 'View mic progress' },
  daduzaru_butler_popup_notice: {
    zh: '一个玩伴每日最多增加{peer}次，每日最高增加{daily}次',
    en: 'Max {peer} bonus per companion daily, max {daily} total',
  },
  daduzaru_butler_popup_action_stop: { zh: '取消托管', en: 'Stop Hosting' },
  daduzaru_butler_popup_action_start: { zh: '去托管', en: 'Start Hosting' },
  daduzaru_butler_popup_no_quota: { zh: '今日次数已用完', en: 'No hosting times left today' },

  daduzaru_butler_stop_confirm_tip: {
    zh: '是否停止托管？\n停止后下次手动收获将无经验值加成',
    en: 'Stop hosting?\nManual harvest will no longer get EXP bonus',
  },
  daduzaru_butler_stop_confirm_ok: { zh: '确认停止', en: 'Confirm' },
  daduzaru_butler_stop_confirm_cancel: { zh: '再想想', en: 'Cancel' },

  daduzaru_butler_desc_title: { zh: '管家等级说明', en: 'Butler Levels' },
  daduzaru_butler_desc_confirm: { zh: '我知道了', en: 'Got it' },
  daduzaru_butler_desc_condition: { zh: '获得条件', en: 'Requirement' },
  daduzaru_butler_desc_condition_value_rich: {
    zh: '<color=#915418>当前玩伴数 ≥</color><color=#55891F>{count}个</color>',
    en: '<color=#915418>Companions ≥</color><color=#55891F>{count}</color>',
  },
  daduzaru_butler_desc_daily_host: { zh: '每日基础托管', en: 'Daily Hosting' },
  daduzaru_butler_desc_daily_host_value_rich: {
    zh: '<color=#55891F>{count}轮</color>',
    en: '<color=#55891F>{count} round(s)</color>',
  },
  daduzaru_butler_desc_effect: { zh: '托管效果', en: 'Hosting Effect' },
  daduzaru_butler_desc_effect_value_rich: {
    zh: '<color=#915418>自动收种+收获经验值加成</color><color=#55891F>{percent}%</color>',
    en: '<color=#915418>Auto plant/harvest +</color><color=#55891F>{percent}% EXP</color>',
  },

  daduzaru_butler_pending_title: { zh: '花园托管', en: 'Garden Hosting' },
  daduzaru_butler_pending_desc: {
    zh: '在你不在花园的时间里，你的猫管家为你精心打理花园',
    en: 'While you were away, your cat butler carefully tended your garden',
  },
  daduzaru_butler_pending_host_times: { zh: '{count}次', en: '{count} times' },
  daduzaru_butler_pending_exp_title: { zh: '获得经验', en: 'EXP Gained' },
  daduzaru_butler_pending_exp_hint: { zh: '基础收花经验+托管收花经验', en: 'Base harvest EXP + hosting EXP' },
  daduzaru_butler_pending_exp_base: { zh: '{exp}', en: '{exp}' },
  daduzaru_butler_pending_exp_bonus: { zh: '+ {exp}', en: '+ {exp}' },
  daduzaru_butler_pending_retry_tip: { zh: '领取失败，请重试', en: 'Claim failed, please retry' },
  daduzaru_butler_pending_retry: { zh: '再试一次', en: 'Retry' },
  daduzaru_butler_pending_confirm: { zh: '开心收下', en: 'Claim' },

  daduzaru_butler_mic_progress_title: { zh: '上麦进度', en: 'Mic Progress' },
  daduzaru_butler_mic_progress_empty: { zh: '暂无上麦进度', en: 'No mic progress' },
  daduzaru_butler_mic_progress_loading: { zh: '加载中…', en: 'Loading…' },
  daduzaru_butler_mic_progress_tips: {
    zh: '和玩伴上麦{minutes}分钟，可获得1次托管\n每位玩伴每日最多增加{limit}次',
    en: 'Stay on mic with a companion for {minutes} minutes to gain 1 hosting time\nUp to {limit} extra times daily',
  },
  daduzaru_butler_mic_progress_value: { zh: '{current}/{target}', en: '{current}/{target}' },
  daduzaru_butler_mic_progress_interactions: { zh: '今日互动{count}次', en: 'Interactions today: {count}' },
};
