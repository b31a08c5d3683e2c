import { joinRoom } from './joinRoom';
import { gameEvent, type MessagesFile, noted } from './messages';

export const replies: MessagesFile['replies'] = {
  PL_Launch: () => [gameEvent('qz_mining_start_bgm'), gameEvent('qz_mining_start_sfx')],
  qz_join_room: joinRoom('qz_join_room_back'),
  ...noted(
    'PL_MiningRoomSessionProtocolReady',
    'PL_MiningRoomReady',
    'PL_SubscribeRoomChat',
    'PL_OpenChat',
    'PL_OpenGift',
    'PL_OpenMember',
    'PL_OpenMemberList',
    'PL_OpenFamilyInfo',
    'PL_OpenShare',
    'PL_OpenTopMenu',
    'PL_OpenNoTicketDialog',
    'PL_ToggleMic',
    'PL_ToggleSpeaker',
    'PL_ExitGame',
    'qz_change_room_type',
    'qz_mining_up_mic',
    'qz_mining_leave_mic',
    'qz_mining_playing',
    'qz_mining_ready',
  ),
};

export const notices: MessagesFile['notices'] = {
  'Signed in again': gameEvent('LoginSuccess'),
  'Game shown': gameEvent('show_game'),
  'Game hidden': gameEvent('hide_game'),
  'Host closes the game': { type: 'GC_ExitGame', data: {} },
};
