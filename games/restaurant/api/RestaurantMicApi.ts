import { ApiUtil } from '#framework/bridge/ApiUtil';
import { toNumber, toText, toWireId } from '#framework/core/helpers/record';
import { apiCalls } from '#framework/room/http/apiCalls';
import { isMicCookType } from '#games/restaurant/mic/MicCookType';
import { RestaurantAPI } from './RestaurantAPI';
import type { Id } from './restaurantCall';

interface Application {
  roomId: Id;
  micCookType: Id;
  /** Without it, the server picks a seat of that type. */
  micNum?: Id;
  /** The kind of application; 1 by default. */
  type?: number;
}

interface Jump {
  roomId: Id;
  micNum?: Id;
}

interface Leave {
  roomId: Id;
  /** Without it, the member leaves their own seat. */
  targetId?: Id;
}

/** These calls give the server's answer as it is. */
const call = apiCalls((answer) => answer);

const roomRefusal = ({ roomId }: { roomId: Id }) => toNumber(roomId) <= 0 && '房间无效';

const apply = call({
  send: 'form',
  path: RestaurantAPI.MIC_APPLY,
  refusal: (seat: Application) => roomRefusal(seat) || (!isMicCookType(seat.micCookType) && '麦位类型无效'),
  fields: (seat: Application) => ({
    room_id: toWireId(seat.roomId),
    type: seat.type ?? 1,
    mic_cook_type: toNumber(seat.micCookType),
    mic_num: Math.max(0, toNumber(seat.micNum)),
  }),
});

const jump = call({
  send: 'form',
  path: RestaurantAPI.MIC_JUMP,
  refusal: (seat: Jump) => roomRefusal(seat) || (toNumber(seat.micNum) <= 0 && '麦位无效'),
  fields: (seat: Jump) => ({ room_id: toWireId(seat.roomId), mic_num: toNumber(seat.micNum) }),
});

const leave = call({
  send: 'form',
  path: RestaurantAPI.MIC_OFF,
  refusal: (seat: Leave) => roomRefusal(seat),
  fields: (seat: Leave) => ({
    room_id: toWireId(seat.roomId),
    target_id: toText(seat.targetId) || undefined,
  }),
});

/** Takes, changes and leaves mic seats. The toast variants show a refusal and say whether it went well. */
export const RestaurantMicApi = {
  apply,
  jump,
  leave,
  applyAndToast: async (seat: Application) => ApiUtil.checkResp(await apply(seat)),
  jumpAndToast: async (seat: Jump) => ApiUtil.checkResp(await jump(seat)),
  leaveAndToast: async (seat: Leave) => ApiUtil.checkResp(await leave(seat)),
};
