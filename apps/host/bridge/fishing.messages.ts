import { gameEvent, type MessagesFile } from './messages';

export const replies: MessagesFile['replies'] = {
  PL_Launch: () => [gameEvent('qz_fishing_start_bgm'), gameEvent('qz_fishing_start_sfx')],
};

export const notices: MessagesFile['notices'] = {
  'Signed in again': gameEvent('LoginSuccess'),
  'Room left': gameEvent('qz_fishing_leave_room'),
  'Room entered again': gameEvent('qz_fishing_reenter_room'),
};
