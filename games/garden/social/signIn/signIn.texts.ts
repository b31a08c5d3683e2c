/**
 * Holds the Chinese and English wording for signing in and for the mic rewards, looked up by key
 * through t. Numbers in braces are filled from the object given to t, so both languages need the
 * same placeholders: with 3 for {0} the day label reads "Day 3". The hint about the next milestone
 * gets its values already coloured by inPink, hence it has to be shown as markup. The week's
 * description spells out 15 and 30 minutes, so a change of MIC_REWARD_MILESTONE_MINS needs a
 * change here as well.
 */
export const texts = {
  daduzaru_sign_pavilion_completed_tip: {
    zh: '花园7日签到小亭，已完成签到',
    en: 'Garden 7-day sign-in pavilion — already completed',
  },
  daduzaru_sign_in_title: { zh: '新人签到专属红包', en: 'Newcomer Sign-in Red Packet' },
  daduzaru_sign_in_claimed: { zh: '已领取', en: 'Claimed' },
  daduzaru_sign_in_day: { zh: '第{0}天', en: 'Day {0}' },
  daduzaru_sign_in_action: { zh: '签到', en: 'Sign In' },

  daduzaru_mic_pavilion_redpacket_tip_rich: {
    zh: '<color=#ff488a>{amount}</color><color=#333333>元待领</color>',
    en: '<color=#ff488a>{amount}</color><color=#333333> yuan left</color>',
  },
  daduzaru_mic_reward_title: { zh: '每日连麦奖励', en: 'Daily Mic Rewards' },
  daduzaru_mic_reward_week_title: { zh: '7天连麦领{0}元红包', en: '7-Day Mic for {0} Yuan Red Packet' },
  daduzaru_mic_reward_week_desc: {
    zh: '每分钟领0.05元，满15分钟、30分钟可额外领红包',
    en: 'Earn 0.05 yuan per minute; bonus at 15 and 30 minutes',
  },
  daduzaru_mic_reward_go_mic: { zh: '去连麦', en: 'Go On Mic' },
  daduzaru_mic_reward_today: { zh: '今天', en: 'Today' },
  daduzaru_mic_reward_milestone: { zh: '{0}分钟 +{1}元', en: '{0} min +{1} yuan' },
  daduzaru_mic_reward_claimed: { zh: '已领{0}元', en: 'Claimed {0} yuan' },
  daduzaru_mic_reward_missed_plain: { zh: '错过', en: 'Missed' },
  daduzaru_mic_reward_in_progress: { zh: '进行中', en: 'In Progress' },
  daduzaru_mic_reward_pending: { zh: '待完成', en: 'Pending' },
  daduzaru_mic_reward_hint_done: { zh: '已连麦 {0} 分钟', en: 'On mic for {0} min' },
  daduzaru_mic_reward_hint_more: {
    zh: '已连麦 {0} 分钟，再连 {1} 分钟，可额外得 {2} 元',
    en: 'On mic {0} min; {1} more min for extra {2} yuan',
  },
  daduzaru_mic_reward_earned: { zh: '已得{0}元', en: 'Earned {0} yuan' },
  daduzaru_mic_reward_daily_title: { zh: '每日奖励', en: 'Daily Reward' },
  daduzaru_mic_reward_daily_desc: {
    zh: '任意房间上麦{0}分钟，得一张钓鱼券',
    en: 'Stay on mic {0} min in any room for a fishing ticket',
  },
  daduzaru_mic_reward_daily_progress: { zh: '{0}/{1}分钟', en: '{0}/{1} min' },
};
