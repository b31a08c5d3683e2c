import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { profile as fishing } from '#apps/fishing/profile';
import { profile as garden } from '#apps/garden/profile';
import { type BootedGame, type BootOptions, bootGame } from '#apps/host/testing/bootGame';
import { profile as mining } from '#apps/mining/profile';
import { profile as restaurant } from '#apps/restaurant/profile';
import { Component } from '#engine/scene/Component';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { captureConsole } from '#framework/bridge/hostFixture';
import { EWebGameState } from '#framework/bridge/messages';
import { App } from '#framework/core/App';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';

/** The least that a game's first scene does. */
class Launcher extends Component {
  override async start() {
    await App.instance.startGame();
    GFM.setGameState(EWebGameState.GAMELAUNCH);
  }
}
const launched = (profile: Partial<GameProfile>): Partial<GameProfile> => ({
  ...profile,
  firstScene: 'Test',
  prefabs: { 'scene/Test': { name: 'Test', with: [Launcher] } },
});

let booted: BootedGame;
const boot = async (profile: Partial<GameProfile>, options?: BootOptions) => {
  booted = await bootGame(profile, options);
  return booted;
};
beforeEach(() => {
  captureConsole();
});
afterEach(() => booted.end());

const START = ['PL_Loading', 'PL_GetUserInfo', 'PL_Loaded', 'PL_Prepare', 'PL_Gaming', 'PL_Launch'];

describe.each(
  Object.entries({
    garden,
    restaurant: launched(restaurant),
    mining: launched(mining),
    fishing: launched(fishing),
  }),
)('the %s', (_, profile) => {
  test('tells its host how the start goes on', async () => {
    const { told, player } = await boot(profile);
    expect(told()).toEqual(START);
    expect(ApiConfig.nickname).toBe(player.nickname);
  });
});
