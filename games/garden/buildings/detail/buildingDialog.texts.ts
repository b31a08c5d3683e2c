/**
 * Holds the upgrade button's words; upgradeFooter puts the sum in yuan in place of `{amount}`.
 */
export const texts = {
  daduzaru_building_upgrade_reward_btn: { zh: '升级可得{amount}元', en: 'Upgrade for {amount} yuan' },
};
