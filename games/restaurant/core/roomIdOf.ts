import { firstOf, toText } from '#framework/core/helpers/record';

/** The id of a room record, under either of its names; "" if it has none. */
export const roomIdOf = (room: unknown): string => toText(firstOf(room, 'id', 'room_id'));
