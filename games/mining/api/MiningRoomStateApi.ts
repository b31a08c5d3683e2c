import { ApiConfig } from '#framework/bridge/ApiConfig';
import { toNumber } from '#framework/core/helpers/record';
import { singleFlight } from '#framework/core/helpers/singleFlight';
import { eachProgram } from '#framework/core/program';
import { type Answer, call, type Numeric, refuseRoom } from './call';
import { MiningAPI } from './MiningAPI';

const request = call<[roomId: number]>({
  send: 'query',
  path: MiningAPI.ROOM_STATE,
  refusal: refuseRoom,
  fields: (roomId) => ({ room_id: roomId }),
});

/** The key is the room's id, then server and member: the answer to one member is no answer for another. */
let flights: (key: string) => Promise<Answer>;

/** The server's state of the match. Several callers poll it, and share the request that is under way. */
export const MiningRoomStateApi = {
  fetch(roomId: Numeric): Promise<Answer> {
    return flights([toNumber(roomId), ApiConfig.baseUrl, ApiConfig.memberId, ApiConfig.uid].join(' '));
  },

  /** Makes the next `fetch` ask anew, because what is under way may be outdated. */
  invalidate(): void {
    flights = singleFlight((key: string) => request(Number.parseFloat(key)));
  },
};

eachProgram(MiningRoomStateApi.invalidate);
