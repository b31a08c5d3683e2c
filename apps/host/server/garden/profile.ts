/*
 * Gathers one snapshot of the garden for its owner out of records that the other garden modules
 * build. Plots are passed by index, since landRecord finds both the land and its catalogue entry
 * by it. The server_now sent along is the same time by which ripeness was judged, so mature_at can
 * be measured against it.
 */
import type { Fields } from '#framework/core/helpers/record';
import { buildingsOnMap, canBuild } from './buildings';
import { canSynthesize } from './flowers';
import type { GardenState } from './GardenState';
import { landRecord } from './lands';
import { levelRecord } from './levels';
import { giftboxOf } from './newcomer';

/** All that the owner's garden shows at first sight. */
export function profileInfo(garden: GardenState): Fields {
  const { member_id, nickname, avatar } = garden.owner;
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
    newbie_giftbox: giftboxOf(garden),
  };
}
