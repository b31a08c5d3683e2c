import { shopPicture } from '#games/garden/buildings/looks';
import { GrowthDirection } from '#games/garden/data/records/BuildingTypes';

/** How a growth direction is shown: its option's node in the chooser, its text keys and its pictures. */
const look = (direction: GrowthDirection, nodeName: string, word: string, bigIcon = 'icon') => ({
  direction,
  nodeName,
  nameKey: `daduzaru_growth_direction_${word}`,
  descKey: `daduzaru_growth_direction_${word}_desc`,
  introKey: `daduzaru_growth_direction_info_${word}_intro`,
  icon: shopPicture(`garden_growth_direction_${word}_icon`),
  bigIcon: shopPicture(`garden_growth_direction_${word}_${bigIcon}`),
});

const PROSPERITY = look(GrowthDirection.Prosperity, 'ProsperityButton', 'prosperity', 'big_icon');

/** From left to right. */
export const DIRECTIONS = [
  look(GrowthDirection.Craft, 'CraftButton', 'craft'),
  PROSPERITY,
  look(GrowthDirection.Inspiration, 'InspirationButton', 'inspiration'),
];

/** Prosperity for a number that names no direction. */
export const lookOf = (direction?: number) =>
  DIRECTIONS.find((row) => row.direction === direction) ?? PROSPERITY;
