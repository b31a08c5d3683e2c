import { textOf } from '#framework/core/helpers/record';
import { type MessagesFile, noted } from './messages';

export const replies: MessagesFile['replies'] = {
  PL_GetUserInfo: async (_, host) => ({ type: 'GC_GetUserInfoBack', data: await host.userInfo() }),
  DaDuzaru_AuthRefresh: async (_, host) => ({
    type: 'DaDuzaru_AuthRefreshBack',
    data: { access_token: await host.refreshToken() },
  }),
  PL_GetDevicePerf: (_, host) => ({ type: 'GC_GetDevicePerfBack', data: { tier: host.tier } }),
  PL_GetRoomInfo: async (_, host) => ({
    type: 'GC_GetRoomInfoBack',
    data: { room_id: textOf(await host.post('/v1/room_intimate/join_room', {}), 'id') },
  }),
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
    'PL_Navigate',
    'PL_PlayEffect',
    'PL_StopEffect',
    'PL_PlayMusic',
    'PL_StopMusic',
    'DaDuzaru_AndroidBackResult',
    'DaDuzaru_Business_Event/qz_garden_jump_route',
  ),
};

export const notices: MessagesFile['notices'] = {
  'Back key': { type: 'DaDuzaru_AndroidBack', data: {} },
};

export const switches: MessagesFile['switches'] = {
  Device: Object.fromEntries(
    (['high', 'mid', 'low'] as const).map((tier) => [
      tier,
      (host) => {
        host.tier = tier;
      },
    ]),
  ),
};
