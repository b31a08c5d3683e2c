/**
 * Holds the Chinese and English words of the building list, its tabs and its cards, by text key.
 * The {level} in the unlock text is a placeholder and has to keep its name in both languages.
 */
export const texts = {
  daduzaru_building_list_title: { zh: '建筑列表', en: 'Buildings' },
  daduzaru_building_tab_permanent: { zh: '常驻', en: 'Permanent' },
  daduzaru_building_tab_limited: { zh: '限定', en: 'Limited' },
  daduzaru_building_limited_empty: { zh: '暂无限定建筑', en: 'No limited buildings yet' },
  daduzaru_building_growth_bonus: { zh: '成长加成', en: 'Growth Bonus' },
  daduzaru_building_redpacket_income: { zh: '红包收益', en: 'Red Packet' },
  daduzaru_building_unlock_level: { zh: 'LV.{level}解锁', en: 'LV.{level}' },
  daduzaru_building_already_built: { zh: '已建造', en: 'Built' },
  daduzaru_building_go_find_friend: { zh: '去找密友', en: 'Find close friends' },
  daduzaru_building_go_find_cp: { zh: '去找CP', en: 'Find CP' },
};
