import { flowerOf } from './catalogue';
import { type GardenState, growSec } from './GardenState';
import { newCrop } from './lands';

/** Of each four plots, what stands on the first ones and how much of its time lies behind it. */
const GIFTS = [
  { flowerId: 1001, grown: 1 },
  { flowerId: 1002, grown: 0.5 },
];

/** Lets the owner's first look find flowers to harvest, flowers that ripen soon, and room for their own. */
export function giveHeadStart(garden: GardenState): void {
  for (const [index, land] of garden.lands.entries()) {
    const gift = GIFTS[index % 4];
    land.crop = undefined;
    if (!gift || land.id === 0) continue;
    const flower = flowerOf(gift.flowerId)!;
    land.crop = newCrop(garden, flower, garden.now - Math.ceil(growSec(garden, flower) * gift.grown));
  }
}
