import { Game } from '#engine/scene/Game';

/** Plays the game's sound effects: the clips under "audio/". */
export class AudioManager {
  /** Fetches effects that are about to be played. */
  async preload(ids: readonly string[]): Promise<void> {
    const { assets, audio } = Game.running;
    await Promise.all(ids.map((id) => assets.clip(`audio/${id}`)).map((clip) => clip && audio.load(clip)));
  }

  playSFX(id: string): void {
    const { assets, audio } = Game.running;
    const clip = assets.clip(`audio/${id}`);
    if (clip) audio.play(clip);
  }
}
