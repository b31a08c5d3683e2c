export const texts = {
  daduzaru_level_intro_title: { zh: '花园等级', en: 'Garden Level' },
  daduzaru_level_intro_unlock_hint: { zh: '花园等级越高，可以解锁：', en: 'Higher garden levels unlock:' },
  daduzaru_level_intro_unlock_flower: { zh: '鲜花', en: 'Flowers' },
  daduzaru_level_intro_unlock_building: { zh: '建筑', en: 'Buildings' },
  daduzaru_level_intro_unlock_withdraw: { zh: '提现档位', en: 'Withdraw Tiers' },
  daduzaru_level_intro_building_tip: { zh: '可获得高额红包', en: 'Earn bigger red packets' },
  daduzaru_level_intro_exp_desc: {
    zh: '通过获得经验值来提升花园等级！\n经验值达标后将自动升级，花园会变得更繁荣。',
    en: "Gain EXP to raise your garden level!\nYou'll level up automatically and your garden will thrive.",
  },
  daduzaru_level_intro_source_title: { zh: '经验值来源', en: 'EXP Sources' },
  daduzaru_level_intro_source_plant: { zh: '种植、建造可获得经验值', en: 'Planting & building grant EXP' },
  daduzaru_level_intro_butler_link: { zh: '花园管家', en: 'Garden Butler' },
  daduzaru_level_intro_butler_suffix: { zh: '托管可获得经验加成', en: ' hosting boosts EXP' },
  daduzaru_level_desc_title: { zh: '升级介绍', en: 'Level Guide' },
  daduzaru_level_desc_content: {
    zh: [
      '1. 花园等级越高，可解锁的鲜花和建筑越多。',
      '2. 合成鲜花、建造建筑需要达到对应的等级。',
      '3. 收获鲜花和建造建筑可获得经验值。',
      '4. 经验值达标后，花园将自动升级。',
      '5. 升级会让花园变得更繁荣。',
    ].join('\n'),
    en: [
      '1. Higher garden levels unlock more flowers and buildings.',
      '2. Synthesising a flower or constructing a building needs its level.',
      '3. Harvesting and building earn EXP.',
      '4. Your garden levels up by itself when the EXP is reached.',
      '5. Each level makes your garden more prosperous.',
    ].join('\n'),
  },
};
