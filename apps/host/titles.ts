import { hostPicture } from '#apps/host/hostPicture';

interface Title {
  name: string;
  about: string;
  /** The steps of a first round. They quote the games' buttons, for those who read no Chinese. */
  steps: string[];
}

/** The games in the order of the start page, and how they introduce themselves. */
export const titles: Record<string, Title> = {
  garden: {
    name: 'Flower Garden',
    about: 'Plant, harvest, build, and drop in on your friends’ gardens.',
    steps: [
      'Tap a ripe flower to harvest it, an empty plot to plant.',
      'Sell flowers in 仓库, and build with them in 建造.',
      'The task at the bottom says what comes next.',
    ],
  },
  restaurant: {
    name: 'Family Restaurant',
    about: 'Cook together against the clock, and keep rival kitchens at bay.',
    steps: [
      'After the guide, open 订单, pick a dish and tap 认领.',
      'At your stove, do what the cards ask for.',
      'Collect the pay when the dish is done.',
    ],
  },
  mining: {
    name: 'Gold Mine',
    about: 'Two hooks, one mine: stack your way down, then grab the best ores.',
    steps: [
      'Tap seat 2 or 3, then 准备, and pick a mine.',
      'For a richer mine, stack a tower with 放置.',
      'Tap the mine to shoot your hook.',
    ],
  },
  fishing: {
    name: 'Fishing for Two',
    about: 'One casts, one reels. Bring in the big ones together.',
    steps: [
      'Tap 准备. Your partner casts, or, as 抛竿, you with a tap.',
      'When a fish bites, hold the round button a moment.',
      'Let go in the middle of the bar, until the fish is in.',
    ],
  },
};

export const cardPicture = (game: string) => hostPicture(`card_${game}`);
