/** The games in the order of the start page, and how they introduce themselves. */
export const titles: Record<string, { name: string; about: string }> = {
  garden: { name: 'Flower Garden', about: 'Plant, harvest, build, and drop in on your friends’ gardens.' },
  restaurant: {
    name: 'Family Restaurant',
    about: 'Cook together against the clock, and keep rival kitchens at bay.',
  },
  mining: { name: 'Gold Mine', about: 'Two hooks, one mine: stack your way down, then grab the best ores.' },
  fishing: { name: 'Fishing for Two', about: 'One casts, one reels. Bring in the big ones together.' },
};

export const cardPicture = (game: string) => `/pictures/host/card_${game}.png`;
