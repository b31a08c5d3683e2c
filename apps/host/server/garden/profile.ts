import type { Fields } from '#framework/core/helpers/record';
import { buildingsOnMap, canBuild } from './buildings';
import { canSynthesize } from './flowers';
import type { GardenState } from './GardenState';
import { landRecord } from './lands';
import { levelRecord } from './levels';

/** All that the owner's garden shows at first sight. */
export function profileInfo(garden: GardenState): Fields {
  const { member_id, nickname, avatar } = garden.owner;
  const isNewcomer = Object.keys(garden.built).length === 0;
  return {
    profile: {
      user_id: member_id,
      ...levelRecord(garden),
      flower_coins: garden.coins,
      red_packet_balance: garden.redPacket,
      growth_direction: garden.growthDirection,
    },
    user_info: { user_id: member_id, nickname, avatar },
    lands: garden.lands.map((_, index) => landRecord(garden, index)),
    buildings: buildingsOnMap(garden),
    unlocked_seeds: garden.seeds,
    server_now: garden.now,
    has_synthesizable_flower: canSynthesize(garden),
    has_buildable_building: canBuild(garden),
    // While it is there, the client leads the newcomer to the first building.
    newbie_giftbox: isNewcomer ? { red_packet_amount: 188 } : undefined,
  };
}
