/*
 * Tables that tie a message type to what the host does about it. Some requests are answered with
 * data from the host or its room, some act on the room or open a sheet, and the rest are handed to
 * `noted`. The tables work on the same host object, so the tier that an entry under `faults` sets
 * is the one that a later `PL_GetDevicePerf` reports.
 */
import { type MessagesFile, noted } from './messages';
import { inRoom } from './room/roomReplies';
import { namePage } from './sheets/pageSheet';

export const replies: MessagesFile['replies'] = {
  PL_GetUserInfo: async (_, host) => ({ type: 'GC_GetUserInfoBack', data: await host.userInfo() }),
  DaDuzaru_AuthRefresh: async (_, host) => ({
    type: 'DaDuzaru_AuthRefreshBack',
    data: { access_token: await host.refreshToken() },
  }),
  PL_GetDevicePerf: (_, host) => ({ type: 'GC_GetDevicePerfBack', data: { tier: host.tier } }),
  PL_GetRoomInfo: (_, { room }) => ({ type: 'GC_GetRoomInfoBack', data: { room_id: String(room.id) } }),
  'PL_GameStage/hide_native_ui': inRoom((room) => room.hideControls(true)),
  'PL_GameStage/show_native_ui': inRoom((room) => room.hideControls(false)),
  PL_Navigate: namePage('App 页面'),
  'DaDuzaru_Business_Event/qz_garden_jump_route': namePage('App 页面'),
  ...noted(
    'PL_Loading',
    'PL_Loaderror',
    'PL_Loaded',
    'PL_Launch',
    'PL_Start',
    'PL_Prepare',
    'PL_Gaming',
    'PL_End',
    'PL_GameStage',
    'PL_GetGameRoundInfo',
    'PL_PlayEffect',
    'PL_StopEffect',
    'PL_PlayMusic',
    'PL_StopMusic',
    'DaDuzaru_AndroidBackResult',
  ),
};

export const notices: MessagesFile['notices'] = {
  'Back key': { type: 'DaDuzaru_AndroidBack', data: {} },
};

export const faults: MessagesFile['faults'] = {
  Device: Object.fromEntries(
    (['high', 'mid', 'low'] as const).map((tier) => [
      tier,
      (host) => {
        // Nothing is sent from here, so a game learns of the new tier only when it asks again.
        host.tier = tier;
      },
    ]),
  ),
};
