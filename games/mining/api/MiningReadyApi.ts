import { toNumber } from '#framework/core/helpers/record';
import { call, type Numeric, refuseRoom, requestIds, withToast } from './call';
import { MiningAPI } from './MiningAPI';

const newRequestId = requestIds();

const ready = call<[isReady: boolean, roomId: Numeric]>({
  send: 'json',
  path: MiningAPI.READY,
  refusal: (_, roomId) => refuseRoom(roomId),
  fields: (isReady, roomId) => ({
    room_id: toNumber(roomId),
    ready: isReady,
    request_id: newRequestId(toNumber(roomId)),
  }),
});

/** Getting ready for a match, and taking that back. */
export const MiningReadyApi = { ready, readyAndToast: withToast(ready) };
