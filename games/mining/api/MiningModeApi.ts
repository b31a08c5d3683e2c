import { toNumber } from '#framework/core/helpers/record';
import { MiningChoice } from '#games/mining/session/model/MiningChoice';
import { call, type Numeric, refuseRoom, requestIds, withToast } from './call';
import { MiningAPI } from './MiningAPI';

export { MiningChoice };

const newRequestId = requestIds();

const choose = call<
  [roomId: Numeric, sessionId: string, expectedSelectionId: string | undefined, choice: MiningChoice]
>({
  send: 'json',
  path: MiningAPI.MODE,
  refusal(roomId, sessionId, _, choice) {
    if (refuseRoom(roomId) || !sessionId) return '房间或对局未就绪';
    return choice !== MiningChoice.Advanced && choice !== MiningChoice.Default && '选择无效';
  },
  fields: (roomId, sessionId, expectedSelectionId, choice) => ({
    room_id: toNumber(roomId),
    session_id: sessionId,
    expected_selection_id: expectedSelectionId,
    choice,
    request_id: newRequestId(toNumber(roomId), sessionId, choice),
  }),
});

/** A player's pick of a mine. */
export const MiningModeApi = { choose, chooseAndToast: withToast(choose) };
