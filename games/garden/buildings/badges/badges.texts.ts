/**
 * Holds the words before a reward; three English ones end in a space so that the amount can
 * follow.
 */
export const texts = {
  daduzaru_map_can_build_reward_prefix: { zh: '可建造', en: 'Buildable' },
  daduzaru_map_upgrade_reward_prefix: { zh: '升级得', en: 'Upgrade for ' },
  daduzaru_pavilion_guide_build_prefix: { zh: '建成得', en: 'Build for ' },
  daduzaru_pavilion_guide_upgrade_prefix: { zh: '升级得', en: 'Upgrade for ' },
};
