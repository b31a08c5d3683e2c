import { joinRoom } from './joinRoom';
import { gameEvent, type MessagesFile, noted } from './messages';

const restaurant = (...names: string[]) => noted(...names.map((name) => `qz_restaurant_${name}`));

export const replies: MessagesFile['replies'] = {
  PL_Launch: () =>
    ['room_displayed', 'start_bgm', 'start_sfx'].map((event) => gameEvent(`qz_restaurant_${event}`)),
  qz_restaurant_join_room: joinRoom('qz_restaurant_join_room_back'),
  ...restaurant(
    'open_webview',
    'open_member',
    'open_member_list',
    'open_chat',
    'open_hub',
    'open_gift',
    'open_family_info',
    'open_family_home',
    'go_my_family',
    'open_share',
    'open_top_menu',
    'open_red_packet',
    'toggle_mic',
    'toggle_speaker',
    'up_mic',
    'leave_mic',
    'cooking_panel',
    'sls',
    'dataStatics',
  ),
};

export const notices: MessagesFile['notices'] = {
  'Signed in again': gameEvent('LoginSuccess'),
  'Room shown': gameEvent('qz_restaurant_room_displayed'),
  'Room left': gameEvent('qz_restaurant_leave_room'),
  'Room entered again': gameEvent('qz_restaurant_reenter_room'),
};
