export const texts = {
  daduzaru_butler_unlock_guide_title: { zh: '解锁花园管家', en: 'Unlock Garden Butler' },
  daduzaru_butler_unlock_guide_subtitle: { zh: '让花园成长更轻松', en: 'Make garden growth easier' },
  daduzaru_butler_unlock_guide_benefit: {
    zh: '自动种花、收花 | 经验+10%，升级更快，解锁更多红包',
    en: 'Auto plant & harvest | EXP +10%, level faster, unlock more red packets',
  },
  daduzaru_butler_unlock_guide_section: { zh: '推荐玩伴', en: 'Recommended Playmates' },
  daduzaru_butler_unlock_guide_footer: {
    zh: '对方同意后，立即解锁花园管家',
    en: 'Unlocks after they accept',
  },
  daduzaru_butler_unlock_guide_refresh: { zh: '换一批', en: 'Refresh' },
  daduzaru_butler_unlock_guide_later: { zh: '稍后再说', en: 'Maybe later' },
  daduzaru_butler_unlock_guide_lock_hint: {
    zh: '还差 {0} 位玩伴即可解锁',
    en: '{0} more playmate(s) to unlock',
  },
  daduzaru_butler_unlock_guide_add: { zh: '加玩伴', en: 'Add' },
  daduzaru_butler_unlock_guide_applied: { zh: '申请已发出', en: 'Request sent' },
  daduzaru_butler_unlock_guide_add_fail: {
    zh: '暂无法发起申请，请稍后再试',
    en: 'Unable to send request, please try again',
  },

  daduzaru_butler_unlocked_tip_rich: {
    zh: '<color=#4c2f1e>{nickname}已成为你的玩伴，</color><color=#e85538>花园管家已解锁</color>',
    en: '<color=#4c2f1e>{nickname} is now your playmate. </color><color=#e85538>Garden Butler unlocked</color>',
  },

  daduzaru_butler_unlock_title: { zh: '花园管家', en: 'Garden Butler' },
  daduzaru_butler_unlock_level_lv1: { zh: '初级管家', en: 'Junior Butler' },
  daduzaru_butler_unlock_perk_auto: { zh: '自动收获补种', en: 'Harvests and replants for you' },
  daduzaru_butler_unlock_perk_exp_rich: {
    zh: '收获经验值加成<color=#55891F>{percent}%</color>',
    en: 'Harvest EXP <color=#55891F>+{percent}%</color>',
  },
  daduzaru_butler_unlock_perk_upgrade: {
    zh: '结识更多玩伴，管家可升级',
    en: 'More playmates raise his level',
  },
  daduzaru_butler_unlock_section_title: { zh: '解锁条件', en: 'Unlock Requirements' },
  daduzaru_butler_unlock_progress_rich: {
    zh: '<color=#ff2c5f>{current}</color><color=#915418>/{total}</color>',
    en: '<color=#ff2c5f>{current}</color><color=#915418>/{total}</color>',
  },
  daduzaru_butler_unlock_confirm: { zh: '去完成', en: 'Go' },
};
