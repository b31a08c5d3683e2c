import { hostRequest } from '#framework/bridge/hostRequest';
import { EWebGameEvent, EWebGameEventBack } from '#framework/bridge/messages';
import { numberOf } from '#framework/core/helpers/record';

/** Asks the host which room it is in: a positive number, 0 if it names none, undefined if it doesn't answer. */
export async function askRoomId(timeoutMs: number): Promise<number | undefined> {
  const answer = await hostRequest({
    event: EWebGameEvent.GET_ROOM_INFO,
    data: {},
    answer: EWebGameEventBack.GET_ROOM_INFO_BACK,
    timeoutMs,
  });
  return answer === undefined ? undefined : Math.max(0, numberOf(answer, ['room_id', 'roomId', 'id']));
}
