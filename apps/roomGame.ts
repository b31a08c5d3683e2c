import { ApiConfig } from '#framework/bridge/ApiConfig';
import { HostEvent } from '#framework/bridge/messages';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';

/** What the profiles of the three games in a voice room have in common. */
export const roomGame: Partial<GameProfile> = {
  popupNativeUiHooks: NativeUiGuard,
  firstSteps: { 'GFM.setup': () => GFM.setup() },
  hostEvents: { [HostEvent.LoginSuccess]: () => ApiConfig.init() },
};
