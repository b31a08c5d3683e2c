import { people } from '#apps/host/server/people';
import { flowerOf } from './catalogue';
import { type GardenState, growSec } from './GardenState';
import { newCrop } from './lands';

/** Of each four plots, what stands on the first ones and how much of its time lies behind it. */
const GIFTS = [
  { flowerId: 1001, grown: 1 },
  { flowerId: 1002, grown: 0.5 },
];

/** How long ago friends came to pluck, the latest first. */
const VISITED_SEC_AGO = [420, 3 * 3600, 26 * 3600];

/** Lets the owner's first look find flowers to harvest, flowers that ripen soon, room for their own, and mail. */
export function giveHeadStart(garden: GardenState): void {
  const friends = people.filter((person) => person !== garden.owner);
  garden.visits = VISITED_SEC_AGO.map((ago, i) => ({
    visitor: friends[i]!.member_id,
    at: garden.now - ago,
    flowers: { 1001: i + 1, 1002: 1 },
  }));
  for (const [index, land] of garden.lands.entries()) {
    const gift = GIFTS[index % 4];
    land.crop = undefined;
    if (!gift || land.id === 0) continue;
    const flower = flowerOf(gift.flowerId)!;
    land.crop = newCrop(garden, flower, garden.now - Math.ceil(growSec(garden, flower) * gift.grown));
  }
}
