import { firstOf, numberOf, toCount } from '#framework/core/helpers/record';
import { type GardenLevelUpInfo, readLevelUp } from '#games/garden/data/records/GardenLevelUpInfo';

/** The server's answer to a build. */
export interface GardenBuildReply {
  /** The category's number; 0 if the answer names none. */
  category_id: number;
  /** The level that stands on the map now. */
  placed_level: number;
  /** In cents. */
  red_packet_amount: number;
  exp_gained: number;
  level_up?: GardenLevelUpInfo;
  /** Flowers that the Inspiration direction saved. */
  inspiration_saved_count: number;
  /** When the request was sent (monotonic clock), for `GardenModel.mayHoldExp`. */
  sentAt: number;
}

/** A building's name, text and picture, as its card in the building list showed them. */
export interface GardenBuildDisplayInfo {
  name?: string;
  iconUrl?: string;
  imageResource?: string;
  description?: string;
}

export function readBuildReply(data: unknown, sentAt: number): GardenBuildReply {
  const count = (name: string) => toCount(firstOf(data, name));
  return {
    category_id: count('category_id'),
    placed_level: numberOf(data, ['placed_level', 'level'], 1),
    red_packet_amount: count('red_packet_amount'),
    exp_gained: count('exp_gained'),
    level_up: readLevelUp(firstOf(data, 'level_up')),
    inspiration_saved_count: count('inspiration_saved_count'),
    sentAt,
  };
}
