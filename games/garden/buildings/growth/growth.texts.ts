/**
 * Holds the words of the growth direction popups in Chinese and English, one record for each key.
 * The keys of the directions can't be found by a plain search, since look in directions.ts builds
 * them from a word: craft gives daduzaru_growth_direction_craft, the same with _desc, and
 * daduzaru_growth_direction_info_craft_intro. A key renamed here must therefore change there too.
 * In the info title, {direction} marks where the direction's name goes; the info popup passes it
 * under exactly that name, so each translation has to keep the mark unchanged.
 */
export const texts = {
  confirm: { zh: '确认', en: 'Confirm' },
  daduzaru_growth_direction_title: {
    zh: '选择喷泉影响的成长方向',
    en: 'Choose the growth direction affected by the fountain',
  },
  daduzaru_growth_direction_craft: { zh: '匠心花园', en: 'Craft Garden' },
  daduzaru_growth_direction_prosperity: { zh: '繁荣花园', en: 'Prosperity Garden' },
  daduzaru_growth_direction_inspiration: { zh: '灵感花园', en: 'Inspiration Garden' },
  daduzaru_growth_direction_craft_desc: {
    zh: '匠心花园：花朵种植时间更短',
    en: 'Craft Garden: shorter flower planting time',
  },
  daduzaru_growth_direction_prosperity_desc: {
    zh: '繁荣花园：每次花朵售卖价格更高',
    en: 'Prosperity Garden: higher flower selling price each time',
  },
  daduzaru_growth_direction_inspiration_desc: {
    zh: '灵感花园：每次建筑物兑换资源更少',
    en: 'Inspiration Garden: fewer resources needed per building exchange',
  },
  daduzaru_growth_direction_fixed_tip: { zh: '选择后不可更改', en: 'Cannot be changed after selection' },
  daduzaru_growth_direction_success: { zh: '已选择成长方向', en: 'Growth direction selected' },
  daduzaru_growth_direction_info_title: {
    zh: '你的花园成长方向:{direction}',
    en: 'Your garden growth direction: {direction}',
  },
  daduzaru_growth_direction_info_intro_prefix: { zh: '成长方向介绍:', en: 'Growth direction:' },
  daduzaru_growth_direction_info_bonus_prefix: { zh: '当前加成值:', en: 'Current bonus:' },
  daduzaru_growth_direction_info_craft_intro: { zh: '花朵种植时间更短', en: 'Shorter flower planting time' },
  daduzaru_growth_direction_info_prosperity_intro: {
    zh: '每次花朵售卖价格更高',
    en: 'Higher flower selling price each time',
  },
  daduzaru_growth_direction_info_inspiration_intro: {
    zh: '每次建筑物兑换资源更少',
    en: 'Fewer resources needed per building exchange',
  },
  daduzaru_growth_direction_info_upgrade_tip: {
    zh: '兑换更高级的喷泉可获得更高的加成值',
    en: 'Exchange for a higher-level fountain to gain a higher bonus',
  },
};
