/*
 * Plays sounds through the running game's audio output and keeps the volumes, the muting and the
 * current music. Music and effects both get their clips from `_load`, which caches those that
 * loaded. As loading takes time, the state is checked again after the wait: music must still be
 * the latest request, and an effect must not have been muted meanwhile.
 */
import type { AudioClip, Playing } from '#engine/audio/AudioOutput';
import { Game } from '#engine/scene/Game';
import { latest } from '#framework/core/helpers/latest';
import { clamp } from '#framework/core/helpers/numbers';

/**
 * `NaN` becomes 0 here, and values outside the range go to its nearer end, as 1.7 to 1.
 */
const toVolume = (volume: number) => clamp(volume || 0, 0, 1);

/** Plays one piece of music and any number of effects. A sound's id is its path under "audio/". */
export class AudioManager {
  private _bgmVolume = 1;
  private _sfxVolume = 1;
  private _isMuted = false;
  private _music: { id: string; playing: Playing } | null = null;
  /**
   * Each call makes the checks handed out by earlier calls answer false, which is how a newer
   * request overrules a pending one.
   */
  private readonly _newMusicRequest = latest();
  private readonly _audioCache = new Map<string, AudioClip>();

  get isMuted(): boolean {
    return this._isMuted;
  }

  get bgmVolume(): number {
    return this._bgmVolume;
  }

  get sfxVolume(): number {
    return this._sfxVolume;
  }

  /** The latest call decides what plays. The current piece goes on where it is, and stays if the new one fails. */
  async playBGM(id: string): Promise<void> {
    // Taken before the ids are compared, so that asking for the current piece also cancels another
    // one that is still loading.
    const isLatest = this._newMusicRequest();
    if (id === this._music?.id) return this.resumeBGM();
    const { audio } = Game.running;
    const clip = await this._load(id);
    if (!clip || !isLatest()) return;
    // The old piece is stopped only once the new clip is ready, so there is no silence during the
    // download and a failed one changes nothing.
    this._music?.playing.stop();
    this._music = { id, playing: audio.play(clip, { loop: true, volume: this._musicVolume }) };
  }

  stopBGM(): void {
    // Overrules a piece that is still loading, which would otherwise start after the stop.
    this._newMusicRequest();
    this._music?.playing.stop();
    this._music = null;
  }

  pauseBGM(): void {
    this._music?.playing.pause();
  }

  resumeBGM(): void {
    this._music?.playing.resume();
  }

  async playSFX(id: string): Promise<void> {
    if (this._isMuted || this._sfxVolume <= 0) return;
    const { audio } = Game.running;
    const clip = await this._load(id);
    if (clip && !this._isMuted) audio.play(clip, { volume: this._sfxVolume });
  }

  setBGMVolume(volume: number): void {
    this._bgmVolume = toVolume(volume);
    this._applyMusicVolume();
  }

  setSFXVolume(volume: number): void {
    // Applies to effects started from now on; those already playing keep their volume.
    this._sfxVolume = toVolume(volume);
  }

  /** Muted music plays on unheard. */
  setMute(isMuted: boolean): void {
    this._isMuted = isMuted;
    this._applyMusicVolume();
  }

  /** Fetches sounds that are about to be played. */
  async preload(ids: readonly string[]): Promise<void> {
    await Promise.all(ids.map((id) => this._load(id)));
  }

  releaseCache(): void {
    // The current music plays on, since `_music` holds it apart from the cache. The next request
    // for a sound goes through `audio.load` again.
    this._audioCache.clear();
  }

  private get _musicVolume(): number {
    return this._isMuted ? 0 : this._bgmVolume;
  }

  private _applyMusicVolume(): void {
    if (this._music) this._music.playing.volume = this._musicVolume;
  }

  private async _load(id: string): Promise<AudioClip | null> {
    const known = this._audioCache.get(id);
    if (known) return known;
    const { assets, audio } = Game.running;
    const clip = assets.clip(`audio/${id}`);
    // A failure is not remembered, so the next request tries again.
    if (!clip || (await audio.load(clip)) === null) {
      console.error(`[AudioManager] Failed to load: audio/${id}`);
      return null;
    }
    this._audioCache.set(id, clip);
    return clip;
  }
}
