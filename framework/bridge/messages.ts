/**
 * The names of all messages between the games and their host, and of all pushes. Code takes them from here, so that
 * this list is complete.
 */

/** Each name: the games that know it (garden, restaurant, fishing, mining) and the text that travels. */
type Table = Record<string, readonly [games: string, text: string]>;

type NamesOf<T extends Table, Game extends string> = {
  readonly [K in keyof T as T[K][0] extends `${string}${Game}${string}` ? K : never]: T[K][1];
};

function namesOf<T extends Table, Game extends string>(table: T, game: Game): NamesOf<T, Game> {
  const known = Object.entries(table).filter(([, [games]]) => games.includes(game));
  return Object.fromEntries(known.map(([name, [, text]]) => [name, text])) as NamesOf<T, Game>;
}

/** A list of names that are written in code as they travel. */
function named<Text extends string>(...texts: Text[]): { readonly [Name in Text]: Name } {
  return Object.fromEntries(texts.map((text) => [text, text])) as { [Name in Text]: Name };
}

/** On the channel "GameState". */
export const EWebGameState = {
  NONE: 'PL_None',
  LOADING: 'PL_Loading',
  LOADERROR: 'PL_Loaderror',
  LOADED: 'PL_Loaded',
  GAMELAUNCH: 'PL_Launch',
  GAMESTART: 'PL_Start',
  GAMEPREPARE: 'PL_Prepare',
  GAMEGAMING: 'PL_Gaming',
  GAMEEND: 'PL_End',
} as const;
export type EWebGameState = (typeof EWebGameState)[keyof typeof EWebGameState];

/** On the channel "GameError". */
export const EWebGameError = { PLAYER_JOIN_TEAM_ERROR: 'PL_PlayerJoinTeamError' } as const;

/** From game to host, on the channel "GameEvent". */
const toHost = {
  PLAY_EFFECT: ['GRFM', 'PL_PlayEffect'],
  STOP_EFFECT: ['GRFM', 'PL_StopEffect'],
  PLAY_MUSIC: ['GRFM', 'PL_PlayMusic'],
  STOP_MUSIC: ['GRFM', 'PL_StopMusic'],
  GET_USER_INFO: ['GRFM', 'PL_GetUserInfo'],
  GET_DEVICE_PERF: ['RFM', 'PL_GetDevicePerf'],
  GET_ROOM_INFO: ['GRFM', 'PL_GetRoomInfo'],
  GET_GAMEROUND_INFO: ['GRFM', 'PL_GetGameRoundInfo'],
  PLAYER_JOIN_TEAM: ['GRFM', 'PL_PlayerJoinTeam'],
  PLAYER_QUIT_TEAM: ['GRFM', 'PL_PlayerQuitTeam'],
  OPEN_PLAYER_INFO: ['GRFM', 'PL_OpenPlayerInfo'],
  OPEN_NO_TICKET_DIALOG: ['M', 'PL_OpenNoTicketDialog'],
  GAME_STAGE: ['GRFM', 'PL_GameStage'],
  REMATCH_GAME: ['GRFM', 'PL_RematchGame'],
  EXIT_GAME: ['GRFM', 'PL_ExitGame'],
  DADUZARU_AUTH_REFRESH: ['GRFM', 'DaDuzaru_AuthRefresh'],
  DaDuzaru_Business_Event: ['GRFM', 'DaDuzaru_Business_Event'],
  QZ_GARDEN_DATA_STATICS: ['GRFM', 'qz_garden_dataStatics'],
  QZ_GARDEN_APM_STATICS: ['G', 'qz_garden_apmStatics'],
  PL_SetStorage: ['GRFM', 'PL_SetStorage'],
  PL_GetStorage: ['GRFM', 'PL_GetStorage'],
  PL_DataStatics: ['GRFM', 'PL_DataStatics'],
  PL_GetApiHeader: ['GRFM', 'PL_GetApiHeader'],
  PL_VantorLog: ['GRFM', 'PL_VantorLog'],
  PL_HideNativeUI: ['GRFM', 'PL_HideNativeUI'],
  PL_ShowNativeUI: ['GRFM', 'PL_ShowNativeUI'],
  PL_UserBecomeActive: ['GRFM', 'PL_UserBecomeActive'],
  DADUZARU_ANDROID_BACK_RESULT: ['GRFM', 'DaDuzaru_AndroidBackResult'],
  GET_TARGET_SHOW_ENCRYPTED_USER_ID: ['GRFM', 'PL_GetTargetShowEncryptedUserId'],
  NAVIGATE: ['RFM', 'PL_Navigate'],

  QZ_RESTAURANT_JOIN_ROOM: ['R', 'qz_restaurant_join_room'],
  QZ_RESTAURANT_OPEN_INPUT: ['R', 'qz_restaurant_open_input'],
  QZ_RESTAURANT_OPEN_CHAT: ['R', 'qz_restaurant_open_chat'],
  QZ_RESTAURANT_LOAD_OLDER_CHAT: ['R', 'qz_restaurant_load_older_chat'],
  QZ_RESTAURANT_OPEN_HUB: ['R', 'qz_restaurant_open_hub'],
  QZ_RESTAURANT_OPEN_WEBVIEW: ['R', 'qz_restaurant_open_webview'],
  QZ_RESTAURANT_OPEN_GIFT: ['R', 'qz_restaurant_open_gift'],
  QZ_RESTAURANT_TOGGLE_MIC: ['R', 'qz_restaurant_toggle_mic'],
  QZ_RESTAURANT_TOGGLE_SPEAKER: ['R', 'qz_restaurant_toggle_speaker'],
  QZ_RESTAURANT_OPEN_FAMILY_INFO: ['R', 'qz_restaurant_open_family_info'],
  QZ_RESTAURANT_OPEN_FAMILY_HOME: ['R', 'qz_restaurant_open_family_home'],
  QZ_RESTAURANT_GO_MY_FAMILY: ['R', 'qz_restaurant_go_my_family'],
  QZ_RESTAURANT_OPEN_SHARE: ['R', 'qz_restaurant_open_share'],
  QZ_RESTAURANT_OPEN_TOP_MENU: ['R', 'qz_restaurant_open_top_menu'],
  QZ_RESTAURANT_OPEN_MEMBER: ['R', 'qz_restaurant_open_member'],
  QZ_RESTAURANT_OPEN_MEMBER_LIST: ['R', 'qz_restaurant_open_member_list'],
  QZ_RESTAURANT_UP_MIC: ['R', 'qz_restaurant_up_mic'],
  QZ_RESTAURANT_LEAVE_MIC: ['R', 'qz_restaurant_leave_mic'],
  QZ_RESTAURANT_COOKING_PANEL: ['R', 'qz_restaurant_cooking_panel'],
  QZ_RESTAURANT_OPEN_RED_PACKET: ['R', 'qz_restaurant_open_red_packet'],
  QZ_RESTAURANT_SLS: ['R', 'qz_restaurant_sls'],
  QZ_RESTAURANT_DATA_STATICS: ['R', 'qz_restaurant_dataStatics'],

  QZ_MINING_JOIN_ROOM: ['M', 'qz_join_room'],
  QZ_MINING_OPEN_INPUT: ['M', 'PL_OpenInput'],
  QZ_MINING_OPEN_CHAT: ['M', 'PL_OpenChat'],
  QZ_MINING_OPEN_HUB: ['M', 'qz_mining_open_hub'],
  QZ_MINING_OPEN_WEBVIEW: ['M', 'PL_OpenWebView'],
  QZ_MINING_OPEN_GIFT: ['M', 'PL_OpenGift'],
  QZ_MINING_TOGGLE_MIC: ['M', 'PL_ToggleMic'],
  QZ_MINING_TOGGLE_SPEAKER: ['M', 'PL_ToggleSpeaker'],
  QZ_MINING_OPEN_FAMILY_INFO: ['M', 'PL_OpenFamilyInfo'],
  QZ_MINING_OPEN_FAMILY_HOME: ['M', 'PL_OpenFamilyHome'],
  QZ_MINING_GO_MY_FAMILY: ['M', 'qz_mining_go_my_family'],
  QZ_MINING_OPEN_SHARE: ['M', 'PL_OpenShare'],
  QZ_MINING_OPEN_TOP_MENU: ['M', 'PL_OpenTopMenu'],
  QZ_MINING_OPEN_MEMBER: ['M', 'PL_OpenMember'],
  QZ_MINING_OPEN_MEMBER_LIST: ['M', 'PL_OpenMemberList'],
  QZ_MINING_CHANGE_ROOM_TYPE: ['M', 'qz_change_room_type'],
  QZ_MINING_UP_MIC: ['M', 'qz_mining_up_mic'],
  QZ_MINING_LEAVE_MIC: ['M', 'qz_mining_leave_mic'],
  QZ_MINING_PLAYING: ['M', 'qz_mining_playing'],
  QZ_MINING_READY: ['M', 'qz_mining_ready'],
  QZ_MINING_COOKING_PANEL: ['M', 'qz_mining_cooking_panel'],
  QZ_MINING_OPEN_RED_PACKET: ['M', 'qz_mining_open_red_packet'],
  QZ_MINING_SLS: ['M', 'qz_mining_sls'],
  QZ_MINING_DATA_STATICS: ['M', 'qz_mining_dataStatics'],
  QZ_MINING_READ_SVGA_RES: ['M', 'qz_read_svga_res'],
  QZ_MINING_REALTIME_INPUT: ['M', 'qz_mining_realtime_input'],
} as const satisfies Table;

/** From host to game. */
const fromHost = {
  GET_USER_INFO_BACK: ['GRFM', 'GC_GetUserInfoBack'],
  GET_DEVICE_PERF_BACK: ['RFM', 'GC_GetDevicePerfBack'],
  GET_ROOM_INFO_BACK: ['GRFM', 'GC_GetRoomInfoBack'],
  GET_GAMEROUND_INFO_BACK: ['GRFM', 'GC_GetGameRoundInfoBack'],
  PLAYER_JOIN_TEAM_BACK: ['GRFM', 'GC_PlayerJoinTeamBack'],
  PLAYER_QUIT_TEAM_BACK: ['GRFM', 'GC_PlayerQuitTeamBack'],
  REMATCH_GAME_BACK: ['GRFM', 'GC_RematchGameBack'],
  EXIT_GAME_BACK: ['GRFM', 'GC_ExitGameBack'],
  NATIVE_EXIT_GAME: ['GRFM', 'GC_ExitGame'],
  GET_GAME_PROGRESS: ['GRFM', 'GC_GameProgress'],
  IM_PUSH: ['GRFM', 'GC_IMPush'],
  GAME_EVENT: ['GRFM', 'GC_Event'],
  SHOW_RTC_EFFECT: ['GRFM', 'GC_ShowRTCEffect'],
  GAME_PAGE_EVENT: ['GRFM', 'GC_PageEvent'],
  GC_REFRESHINFO: ['GRFM', 'GC_RefreshInfo'],
  DADUZARU_AUTH_REFRESH_BACK: ['GRFM', 'DaDuzaru_AuthRefreshBack'],
  GC_AUTH_REFRESH: ['GRFM', 'GC_AuthRefresh'],
  GC_ReturnApiHeader: ['GRFM', 'GC_ReturnApiHeader'],
  ENTER_ROOM: ['GRFM', 'ENTER_ROOM'],
  CHAT_MESSAGES: ['GRFM', 'CHAT_MESSAGES'],
  GC_MicVoiceNum: ['GRFM', 'GC_MicVoiceNum'],
  GC_AssetsChange: ['GRFM', 'GC_AssetsChange'],
  onRecvFrame: ['GRFM', 'onRecvFrame'],
  GC_SocketTransBusiness: ['GRFM', 'GC_SocketTransBusiness'],
  GC_SetStorageBack: ['GRFM', 'GC_SetStorageBack'],
  GC_GetStorageBack: ['GRFM', 'GC_GetStorageBack'],
  WebSocketMessageTrans: ['GRFM', 'WebSocketMessageTrans'],
  DADUZARU_ANDROID_BACK: ['GRFM', 'DaDuzaru_AndroidBack'],
  GET_TARGET_SHOW_ENCRYPTED_USER_ID_BACK: ['GRFM', 'GC_GetTargetShowEncryptedUserIdBack'],

  QZ_RESTAURANT_JOIN_ROOM_BACK: ['R', 'qz_restaurant_join_room_back'],
  QZ_RESTAURANT_UP_MIC_BACK: ['R', 'qz_restaurant_up_mic_back'],
  QZ_RESTAURANT_LEAVE_ROOM: ['R', 'qz_restaurant_leave_room'],
  QZ_RESTAURANT_REENTER_ROOM: ['R', 'qz_restaurant_reenter_room'],
  QZ_RESTAURANT_ROOM_DISPLAYED: ['R', 'qz_restaurant_room_displayed'],
  QZ_RESTAURANT_OPEN_INPUT_BACK: ['R', 'qz_restaurant_open_input_back'],
  QZ_RESTAURANT_CHAT_UPSERT: ['R', 'qz_restaurant_chat_upsert'],
  QZ_RESTAURANT_KEYBOARD_INSET: ['R', 'qz_restaurant_keyboard_inset'],
  QZ_RESTAURANT_CHAT_HISTORY: ['R', 'qz_restaurant_chat_history'],
  QZ_RESTAURANT_INVITE_ARRIVE: ['R', 'qz_restaurant_invite_arrive'],
  QZ_RESTAURANT_HUB_ACTION: ['R', 'qz_restaurant_hub_action'],
  QZ_RESTAURANT_RED_PACKET_SYNC: ['R', 'qz_restaurant_red_packet_sync'],
  QZ_RESTAURANT_ROOM_TOP_SYNC: ['R', 'qz_restaurant_room_top_sync'],
  QZ_RESTAURANT_PUT_BUG: ['R', 'qz_restaurant_put_bug'],

  QZ_MINING_JOIN_ROOM_BACK: ['M', 'qz_join_room_back'],
  QZ_MINING_UP_MIC_BACK: ['M', 'qz_mining_up_mic_back'],
  QZ_MINING_LEAVE_ROOM: ['M', 'qz_mining_leave_room'],
  QZ_MINING_REENTER_ROOM: ['M', 'qz_mining_reenter_room'],
  QZ_MINING_OPEN_INPUT_BACK: ['M', 'GC_OpenInputBack'],
  QZ_MINING_CHAT_UPSERT: ['M', 'GC_ChatUpsert'],
  QZ_MINING_KEYBOARD_INSET: ['M', 'GC_KeyboardInset'],
  QZ_MINING_CHAT_HISTORY: ['M', 'GC_ChatHistory'],
  QZ_MINING_INVITE_ARRIVE: ['M', 'qz_mining_invite_arrive'],
  QZ_MINING_HUB_ACTION: ['M', 'qz_mining_hub_action'],
  QZ_MINING_RED_PACKET_SYNC: ['M', 'qz_mining_red_packet_sync'],
  QZ_MINING_ROOM_TOP_SYNC: ['M', 'qz_mining_room_top_sync'],
  QZ_MINING_PUT_BUG: ['M', 'qz_mining_put_bug'],
  QZ_MINING_READ_SVGA_RES_BACK: ['M', 'qz_read_svga_res_back'],
} as const satisfies Table;

/** What a "WebSocketMessageTrans" relays from the server, named in its `msgType` or `msg_type`. */
const pushes = {
  RELEASE_SKILL_BROADCAST: ['R', 'ReleaseSkillBroadcast'],
  MIC_CHANGE: ['GRFM', 'MIC_CHANGE'],
  ROOM_INFO_CHANGE: ['RM', 'ROOM_INFO_CHANGE'],
  ENTER_ROOM: ['RM', 'ENTER_ROOM'],
  QUIT_ROOM: ['GRFM', 'QUIT_ROOM'],
  FORCE_QUIT_ROOM: ['RM', 'FORCE_QUIT_ROOM'],
  FAMILY_MINING_INFO_CHANGE: ['G', 'FAMILY_MINING_INFO_CHANGE'],
  STEAL_PLAYMATE_RECOMMEND: ['G', 'ROOM_TRY_STEAL_MINE'],
  ON_ROOM_MINE_GAME_REWARD: ['G', 'mine_game_mic_on_reward'],
  GAME_QUIZ_MESSAGE: ['G', 'GAME_FARM_QUIZ_PRE_START'],
  GAME_QUIZ_MESSAGE2: ['G', 'GAME_FARM_QUIZ_PRE_START2'],
  GAME_FARM_QUIZ_SIGN_UP: ['G', 'GAME_FARM_QUIZ_SIGN_UP'],
  QZ_GARDEN_TASK_PROGRESS: ['G', 'QZ_GARDEN_TASK_PROGRESS'],
  GARDEN_GET_RED_PACKET: ['G', 'GARDEN_GET_RED_PACKET'],
  QZ_GARDEN_BUTLER_HOSTED: ['G', 'QZ_GARDEN_BUTLER_HOSTED'],
  PAID_BUILD_RELATION_APPLYING: ['G', 'PAID_BUILD_RELATION_APPLYING'],
  MEMBER_FOLLOW: ['G', 'MemberFollow'],
  ROOM_RELATION_BIND: ['GRFM', 'ROOM_RELATION_BIND'],
  QZ_FISHING: ['RFM', 'QZ_FISHING'],
  QZ_RESTAURANT: ['R', 'QZ_RESTAURANT'],
  QZ_MINING: ['M', 'QZ_MINING'],
  QZ_MINING_ROOM_STATE: ['M', 'QZ_MINING_ROOM_STATE'],
  QZ_MINING_REALTIME: ['M', 'QZ_MINING_REALTIME'],
  CHAT_MESSAGES: ['RM', 'CHAT_MESSAGES'],
  SEND_GIFT_BROADCAST: ['RM', 'SEND_GIFT_BROADCAST'],
} as const satisfies Table;

/** More that mining alone says on the channel "GameEvent". */
export const MiningMessage = named(
  'PL_MiningRoomSessionProtocolReady',
  'PL_MiningRoomReady',
  'PL_MiningFindGuestState',
  'PL_MiningFindGuest',
  'PL_GameSummonInfo',
  'PL_OpenGameSummon',
  'PL_GameSummonExpose',
  'PL_GameSummonTimeout',
  'PL_OpenMicRelation',
  'PL_RoomDoubleEntry',
  'PL_OpenRoomDoubleEntry',
  'PL_RoomSideEntries',
  'PL_RoomSideEntryClick',
  'PL_SubscribeRoomChat',
  'PL_RoomChatBubble',
  'PL_RoomChatAction',
  'PL_OpenChatMember',
  'PL_PreviewChatImage',
  'PL_RetryChatMessage',
  'qz_mining_get_svga_enabled',
);

/** More that mining alone hears from its host. */
export const MiningMessageBack = named(
  'GC_MiningFindGuestState',
  'GC_GameSummonInfo',
  'GC_GameSummonState',
  'MINING_GAME_SUMMON_STATE',
  'GC_MicRelationChanged',
  'GC_MicMemberInfoChanged',
  'GC_RoomDoubleEntry',
  'GC_RoomSideEntries',
  'GC_ChatBatch',
  'GC_ChatBubble',
  'GC_ChatSource',
  'GC_ChatClear',
  'qz_mining_get_svga_enabled_back',
);

/** More pushes that mining takes. */
export const MiningPush = named(
  'QZ_MINING_SESSION_RESULT',
  'QZ_MINING_DOUBLE',
  'MEMBER_INFO_CHANGE',
  'GAME_SUMMON_STATE',
  'PAID_BUILD_RELATION_APPLYING',
  'MemberFollow',
  'ROOM_REFRESH',
);

/** From host to game, as the `event` of a "GC_Event". */
export const HostEvent = named(
  // To the garden.
  'DaDuzaru_Native2Vantor_LoginSuccess',
  'DaDuzaru_Native2Vantor_CashSuccess',
  'DaDuzaru_Native2Vantor_ProfileUpdated',
  'DaDuzaru_Native2Vantor_GardenVisible',
  'DaDuzaru_Native2Vantor_GardenInvisible',
  'DaDuzaru_Native2Vantor_GardenTabVisible',
  'DaDuzaru_Native2Vantor_OpenBuilding',
  'DaDuzaru_Native2Vantor_OpenButler',
  'DaDuzaru_Native2Vantor_AddPlaymateResult',
  // To all three room games: another member has signed in.
  'LoginSuccess',
  // To the restaurant.
  'qz_restaurant_room_displayed',
  'qz_restaurant_leave_room',
  'qz_restaurant_reenter_room',
  'qz_restaurant_start_bgm',
  'qz_restaurant_stop_bgm',
  'qz_restaurant_start_sfx',
  'qz_restaurant_stop_sfx',
  // To fishing.
  'qz_fishing_leave_room',
  'qz_fishing_reenter_room',
  'qz_fishing_start_bgm',
  'qz_fishing_stop_bgm',
  'qz_fishing_start_sfx',
  'qz_fishing_stop_sfx',
  // To mining, which also takes the two names below.
  'qz_mining_leave_room',
  'qz_mining_reenter_room',
  'qz_mining_start_bgm',
  'qz_mining_stop_bgm',
  'qz_mining_start_sfx',
  'qz_mining_stop_sfx',
);
export const EWebGamePageEvent = { SHOW_GAME: 'show_game', HIDE_GAME: 'hide_game' } as const;

/** From game to host, as the `event` of a "DaDuzaru_Business_Event". */
export const BusinessEvent = named(
  // From the garden, fishing and mining: opens the page that `jump_route` names.
  'qz_garden_jump_route',
  // From the garden.
  'qz_garden_add_playmate',
  'qz_garden_change_full_screen',
  'qz_garden_open_cp_house',
  'qz_garden_steal_pluck_done',
);
export type BusinessEvent = keyof typeof BusinessEvent;

/** From game to host, as the `event` of a "PL_GameStage". */
export const StageEvent = named(
  // From all three room games: a screen needs the place of the host's own controls, or gives it back.
  'hide_native_ui',
  'show_native_ui',
  // From fishing.
  'fishing_rare_shadow_visible',
);

/** The names that one game knows. A game's code takes its names from here, as `#games/<game>/messages`. */
export function messagesOf<Game extends 'G' | 'R' | 'F' | 'M' | ''>(game: Game) {
  return {
    EWebGameEvent: namesOf(toHost, game),
    EWebGameEventBack: namesOf(fromHost, game),
    EWebSocketMessageType: namesOf(pushes, game),
  };
}

/** All names of all games, for the framework and for whoever plays the host. */
export const { EWebGameEvent, EWebGameEventBack, EWebSocketMessageType } = messagesOf('');

/** Whatever a game may say on the channel "GameEvent". The compiler refuses a name that isn't listed above. */
export type GameMessage = (typeof EWebGameEvent)[keyof typeof EWebGameEvent] | keyof typeof MiningMessage;
