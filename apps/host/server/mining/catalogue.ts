import { hostPicture } from '#apps/host/hostPicture';
import { type Person, people } from '#apps/host/server/people';
import type { Fields } from '#framework/core/helpers/record';

/** The pictures that the mining server and its host name. */

const picture = (name: string) => hostPicture(`mining/${name}`);

export const oreIcon = (kind: string) => picture(`ore_${kind}`);
export const minePicture = (mineId: number) => picture(`site_${mineId}`);
export const TICKET_PICTURE = picture('ticket');

export const banners = [
  { id: 'rank', image: picture('banner_rank'), text: '矿工周榜', textColor: '#FFFFFF' },
  { id: 'gems', image: picture('banner_gems'), text: '钻石之夜', textColor: '#FFFFFF' },
];

/** The one avatar frame: a movie among the host's files, and a still for devices that play none. */
export const avatarFrame = { svga_name: 'avatar_gift_id_1.svga', decorate: picture('avatar_frame') };

export const adornments = new Map<Person, Fields>([
  [people[2]!, { brand: avatarFrame }],
  [people[3]!, { brand: avatarFrame }],
]);
