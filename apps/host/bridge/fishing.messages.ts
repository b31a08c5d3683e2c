import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { gameEvent, type MessagesFile } from './messages';
import { companionActions, companionSwitches } from './room/roomReplies';

const events = (...names: string[]) => names.map((name) => gameEvent(`qz_fishing_${name}`));
const soundOn = events('start_bgm', 'start_sfx');

export const dialect: MessagesFile['dialect'] = {
  roomId: ROOM_IDS.fishing,
  onEnter: () => [...events('reenter_room'), ...soundOn],
  onLeave: () => events('leave_room'),
  onMinimise: events('stop_bgm', 'stop_sfx'),
  onRestore: soundOn,
  seatNames: ['房主', '收线', '抛竿', '观众', '观众', '观众'],
};

export const replies: MessagesFile['replies'] = {
  PL_Launch: async (_, { room }) => {
    await room.join();
    return soundOn;
  },
};

export const actions = companionActions;
export const switches = companionSwitches;

export const notices: MessagesFile['notices'] = {
  'Signed in again': gameEvent('LoginSuccess'),
  'Room left': gameEvent('qz_fishing_leave_room'),
  'Room entered again': gameEvent('qz_fishing_reenter_room'),
};
