import { asRecord, listOf, toFlag } from '#framework/core/helpers/record';
import type { MicSeatData } from '#games/restaurant/mic/MicSeatData';
import { FLOOR_PLANS } from './floorPlans.art';

const COUNTS = FLOOR_PLANS.map(({ seatCount }) => seatCount);
const LARGEST = Math.max(...COUNTS);

const exactly = (count: number) => (COUNTS.includes(count) ? count : undefined);
/** Thirteen stoves and eight chat seats leave one place of their map free. */
const nearly = (count: number) => exactly(count === 21 ? 22 : count);

/** The seat count of the map for these seats. Without any, the `current` map stays. */
export function chooseSeatCount(seats: readonly MicSeatData[], room: unknown, current = LARGEST): number {
  const areas = listOf(room, 'mic_areas')
    .map(asRecord)
    .filter((area) => !toFlag(area.sightless));
  const unlocked = seats.filter((seat) => !seat.levelLocked).length;
  const wanted = areas.length || unlocked || current;
  return (
    nearly(seats.length) ??
    (areas.some((area) => toFlag(area.level_locked)) ? nearly(unlocked) : undefined) ??
    exactly(areas.length) ??
    nearly(unlocked) ??
    COUNTS.find((count) => count >= wanted) ??
    LARGEST
  );
}
