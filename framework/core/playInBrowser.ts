import type { Manifest } from '#engine/assets/Manifest';
import { WebAudio } from '#engine/audio/WebAudio';
import { browserLoader } from '#engine/platform/browserLoader';
import { startInBrowser } from '#engine/platform/startInBrowser';
import { EWebGameState } from '#framework/bridge/messages';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { openGame } from '#framework/core/openGame';
import { program } from '#framework/core/program';

/** Runs a game in this page. A host hears when that isn't possible, since it covers the page until the launch. */
export async function playInBrowser(profile: Partial<GameProfile>): Promise<void> {
  GFM.reset(profile);
  const { name, prefabs } = program.profile;
  const [width, height] = program.profile.designSize;
  const base = `${import.meta.env.BASE_URL}art/${name}/`;
  try {
    const manifest: Manifest = JSON.parse(await browserLoader.text(`${base}manifest.json`));
    const assets = { manifest, base, prefabs };
    const game = await startInBrowser({ width, height, assets, audio: new WebAudio() });
    if (!game) throw new Error('This device has no WebGL');
    await openGame(game);
  } catch (error) {
    console.error('[Game] The game could not be opened:', error);
    GFM.setGameState(EWebGameState.LOADERROR, { error: String(error) });
  }
}
