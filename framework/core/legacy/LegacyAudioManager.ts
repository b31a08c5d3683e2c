/*
 * Plays one piece of music and any number of effects, either through the game's own audio output
 * or by commands to the host, as `useNativePlayer` says. Requests by path load the clip first and
 * then go one of these two ways; requests with a clip do nothing while the host plays. Music is
 * remembered apart from its playback, so that it can begin again after a stop. Effects are held
 * under their ids until they are stopped or found to have ended.
 */
import type { AudioClip, Playing } from '#engine/audio/AudioOutput';
import { Game } from '#engine/scene/Game';
import { EWebGameEvent, type GameMessage } from '#framework/bridge/messages';
import { NativeWebBridge } from '#framework/bridge/NativeWebBridge';
import { latest } from '#framework/core/helpers/latest';
import { pageStorage } from '#framework/core/pageStorage';
import { program } from '#framework/core/program';
import { LegacyResManager } from './LegacyResManager';

/**
 * `loop` lets `stopEffect` find an effect without an id. `isPaused` tells a paused effect from an
 * ended one, since neither is playing.
 */
interface Effect {
  playing: Playing;
  loop: boolean;
  isPaused: boolean;
}

const tellHost = (event: GameMessage, data: object) =>
  program.getInstance(NativeWebBridge).sendGameEvent(event, data);

const loadClip = (path: string, bundleName?: string) =>
  program.getInstance(LegacyResManager).loadAsset(path, 'audio', bundleName);

/** The older audio manager, `GFM.AudioMgr`: music and numbered effects, played here or by the host. */
export class LegacyAudioManager {
  /** Leaves the playing to the host and only sends it commands. */
  useNativePlayer = false;
  vibrateSwitch = true;
  private _effectSwitch = true;
  private _soundSwitch = true;
  private _bgmVolume = 1;
  private _effectVolume = 1;
  /**
   * What `resumeMusic` starts again. It outlives `stopMusic`; only `clear` empties it.
   */
  private _music: { clip: AudioClip; loop: boolean } | null = null;
  private _audioSource: Playing | null = null;
  /** The music that the host was last told to play. */
  private _musicUrl = '';
  /**
   * Drawn anew by each request by path, each stop and `clear`, which outdates any load still under
   * way.
   */
  private readonly _newMusicRequest = latest();
  /**
   * Counted up before use, so the first id is 1 and 0 is free to mean "no id".
   */
  private _effectUniqueId = 0;
  private readonly _effects = new Map<number, Effect>();

  setup(): void {
    this.useNativePlayer = false;
  }

  // --- settings

  get effectSwitch(): boolean {
    return this._effectSwitch;
  }

  /**
   * Holds for effects asked for by path from now on; those already playing go on.
   */
  set effectSwitch(isOn: boolean) {
    this.setStoItem('effectSwitch', isOn);
    this._effectSwitch = isOn;
  }

  get soundSwitch(): boolean {
    return this._soundSwitch;
  }

  set soundSwitch(isOn: boolean) {
    this.setStoItem('soundSwitch', isOn);
    this._soundSwitch = isOn;
    // Pausing keeps the playback, so switching on again continues it where it stood.
    if (isOn) this.resumeMusic();
    else this.pauseMusic();
  }

  /** Also starts music that stands still, unless music is switched off. */
  set bgmVolume(volume: number) {
    // Stored first, because music that begins again in `resumeMusic` takes its volume from here.
    // Music already playing gets it from `unduckBgm` at the end.
    this._bgmVolume = volume;
    if (this._soundSwitch && !this.useNativePlayer) this.resumeMusic();
    this.unduckBgm();
  }

  set effectVolume(volume: number) {
    this._effectVolume = volume;
    for (const { playing } of this._effects.values()) playing.volume = volume;
  }

  /** The switches are kept without the game's prefix. */
  setStoItem(key: string, isOn: boolean): void {
    pageStorage().setItem(key, isOn ? '1' : '0');
  }

  getStoItem(key: string, fallback: boolean): boolean {
    const stored = pageStorage().getItem(key);
    // A stored "0" is a non-empty text and so reads as off; only a missing or empty entry gives
    // the fallback.
    return stored ? Number(stored) !== 0 : fallback;
  }

  // --- effects

  async playEffectByUrl(path: string, bundleName?: string, loop = false, volumeScale = 1): Promise<void> {
    if (!path || !this._effectSwitch) return;
    const clip = await loadClip(path, bundleName);
    // A clip that couldn't be had also goes to `playEffect`, which then plays nothing.
    if (clip && this.useNativePlayer) tellHost(EWebGameEvent.PLAY_EFFECT, { url: clip.url, loop });
    else this.playEffect(clip, loop, volumeScale);
  }

  /** The effect's id, or -1 when none is played. */
  playEffect(clip: AudioClip | null, loop = false, volumeScale = 1): number {
    if (!clip || this.useNativePlayer) return -1;
    this._forgetEndedEffects();
    const playing = Game.running.audio.play(clip, { loop, volume: this._effectVolume * volumeScale });
    this._effects.set(++this._effectUniqueId, { playing, loop, isPaused: false });
    return this._effectUniqueId;
  }

  /** Without an id, the first looping effect. Like the next two it gives the id, or -1 when there is no such effect. */
  stopEffect(effectId = 0): number {
    // The map keeps the order of insertion, so this is the oldest looping effect, paused or not.
    // If there is none the id stays 0, which no effect has, and the result is -1.
    const id = effectId || ([...this._effects].find(([, { loop }]) => loop)?.[0] ?? 0);
    return this._withEffect(id, ({ playing }) => {
      playing.stop();
      this._effects.delete(id);
    });
  }

  pauseEffect(effectId: number): number {
    return this._withEffect(effectId, (effect) => {
      // Without this mark the next clean-up would take the silent effect for an ended one, and it
      // could no longer be resumed.
      effect.isPaused = true;
      effect.playing.pause();
    });
  }

  resumeEffect(effectId: number): number {
    return this._withEffect(effectId, (effect) => {
      effect.isPaused = false;
      effect.playing.resume();
    });
  }

  // --- music

  audioSource(): Playing | null {
    return this._audioSource;
  }

  async playMusicByUrl(path: string, bundleName?: string, loop = true): Promise<void> {
    if (!path || !this._soundSwitch || this._bgmVolume <= 0) return;
    // Must be drawn before the load. If "a" and then "b" are asked for and "a" arrives last, "a"
    // is dropped.
    const isLatest = this._newMusicRequest();
    const clip = await loadClip(path, bundleName);
    // The switch is looked at again, since it may have been turned off during the load.
    if (!clip || !isLatest() || !this._soundSwitch) return;
    if (!this.useNativePlayer) return this.playMusic(clip, loop);
    this._musicUrl = clip.url;
    tellHost(EWebGameEvent.PLAY_MUSIC, { url: clip.url, loop });
  }

  playMusic(clip: AudioClip | null, loop = true): void {
    // Leaves before the stop below, so a missing clip or a volume of 0 doesn't interrupt the music
    // that plays.
    if (!clip || this.useNativePlayer || this._bgmVolume <= 0) return;
    this._audioSource?.stop();
    this._music = { clip, loop };
    this._audioSource = Game.running.audio.play(clip, { loop, volume: this._bgmVolume });
  }

  /** Turns the music down until `unduckBgm`. */
  duckBgm(volume = 0.1): void {
    if (this._audioSource) this._audioSource.volume = volume;
  }

  unduckBgm(): void {
    this.duckBgm(this._bgmVolume);
  }

  stopMusic(): void {
    // Otherwise music still loading would start after the stop.
    this._newMusicRequest();
    if (this.useNativePlayer && this._musicUrl) tellHost(EWebGameEvent.STOP_MUSIC, { url: this._musicUrl });
    this._audioSource?.stop();
  }

  /** The host knows no pause; it stops. */
  pauseMusic(): void {
    if (this.useNativePlayer) this.stopMusic();
    else this._audioSource?.pause();
  }

  /** Music that was stopped or has ended begins again. */
  resumeMusic(): void {
    if (this.useNativePlayer) {
      if (this._musicUrl) tellHost(EWebGameEvent.PLAY_MUSIC, { url: this._musicUrl, loop: true });
      return;
    }
    // Paused music must get the chance to continue first. Only if it still isn't playing, because
    // it was stopped or has ended, does it start from the beginning.
    this._audioSource?.resume();
    if (this._music && !this._audioSource?.isPlaying) this.playMusic(this._music.clip, this._music.loop);
  }

  /** Silences and forgets all that plays here. */
  clear(): void {
    // Keeps a load under way from starting music after all has been silenced.
    this._newMusicRequest();
    this._audioSource?.stop();
    this._audioSource = null;
    this._music = null;
    for (const { playing } of this._effects.values()) playing.stop();
    this._effects.clear();
    // Ids start from 1 again, so those given out before must not be used any longer.
    this._effectUniqueId = 0;
  }

  private _withEffect(id: number, change: (effect: Effect) => void): number {
    // Comes before the lookup, so that the id of an ended effect gives -1 and `change` isn't
    // called for it.
    this._forgetEndedEffects();
    const effect = this._effects.get(id);
    if (!effect) return -1;
    change(effect);
    return id;
  }

  /**
   * Nothing reports the end of an effect; ended ones stay in the map until the next effect is
   * played or looked up by id.
   */
  private _forgetEndedEffects(): void {
    for (const [id, { playing, isPaused }] of this._effects)
      if (!playing.isPlaying && !isPaused) this._effects.delete(id);
  }
}
