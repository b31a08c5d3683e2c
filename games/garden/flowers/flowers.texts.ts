export const texts = {
  daduzaru_warehouse_title: { zh: '仓库', en: 'Warehouse' },
  daduzaru_flower_coin_shop_title: { zh: '花朵币商城', en: 'Flower Coin Shop' },
  daduzaru_flower_collection_title: { zh: '鲜花橱窗', en: 'Flower Showcase' },
  daduzaru_flower_desc_title: { zh: '玩法说明', en: 'Game Rules' },
  daduzaru_flower_desc_content: {
    zh: [
      '1. 花园升级后，会解锁新的建筑。',
      '2. 建造建筑需要消耗鲜花。',
      '3. 鲜花来自种植和收获：种下花种，成熟后记得采收。',
      '4. 每建成一座建筑，都有红包奖励。',
      '5. 建成的建筑会展示在花园里，每一类同时展示一座。',
      '6. 建造核心建筑后，可以为花园选择成长方向。',
      '7. 展示中的核心建筑会带来成长加成，等级越高，加成越多。',
    ].join('\n'),
    en: [
      '1. New buildings unlock as your garden levels up.',
      '2. Buildings cost flowers.',
      '3. Flowers come from planting and harvesting: sow a seed and pick it once it blooms.',
      '4. Every building you finish brings a red packet.',
      '5. Finished buildings stand in your garden, one of each kind at a time.',
      '6. A core building lets you choose how your garden grows.',
      '7. Core buildings on display add growth bonuses; higher levels add more.',
    ].join('\n'),
  },
};
