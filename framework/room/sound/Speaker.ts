import type { AudioClip, Playing } from '#engine/audio/AudioOutput';
import { Game } from '#engine/scene/Game';
import { hostPresent } from '#framework/bridge/hostPresent';
import { EWebGameEvent } from '#framework/bridge/messages';
import { GFM } from '#framework/core/GFM';
import { clamp } from '#framework/core/helpers/numbers';

export interface SpeakerOptions {
  /** Stands before its lines in the log. */
  name: string;
  /** How the host is looked for whose player is used (see `hostPresent`). */
  hostTest: Parameters<typeof hostPresent>[0];
}

/** A sound that was started. The host never tells of an end, so its sounds count as playing until they are stopped. */
export interface Voice {
  readonly isPlaying: boolean;
  setVolume(volume: number): void;
  stop(): void;
}

/** The host's two players, each with the commands that start and stop a sound. */
const PLAYERS = {
  effect: [EWebGameEvent.PLAY_EFFECT, EWebGameEvent.STOP_EFFECT],
  music: [EWebGameEvent.PLAY_MUSIC, EWebGameEvent.STOP_MUSIC],
} as const;

interface Sound {
  audioType: 'bgm' | 'sfx';
  loop: boolean;
  /** From 0 to 1; more counts as 1. */
  volume: number;
  player?: keyof typeof PLAYERS;
}

const audible = (volume: number) => clamp(volume || 0, 0, 1);

/** Where a room's sounds go: to the host, which mixes them with the members' voices, or without one to the engine. */
export class Speaker {
  private readonly _options: SpeakerOptions;

  constructor(options: SpeakerOptions) {
    this._options = options;
  }

  get isHosted(): boolean {
    return hostPresent(this._options.hostTest);
  }

  /** One of the game's own clips, ready to play; null if it can't be had. */
  async load(path: string): Promise<AudioClip | null> {
    const clip = Game.running.assets.clip(path);
    // The host fetches the file itself, so the page needn't decode it.
    return clip && this.isHosted ? clip : this._fetch(clip, path);
  }

  /** The same for a clip at any address. */
  loadRemote(address: string): Promise<AudioClip | null> {
    return this._fetch(remoteClip(address), address);
  }

  play(clip: AudioClip, sound: Sound): Voice {
    if (this.isHosted) return playByHost(clip, sound);
    return voiceOf(Game.running.audio.play(clip, { loop: sound.loop, volume: audible(sound.volume) }));
  }

  private async _fetch(clip: AudioClip | null, source: string): Promise<AudioClip | null> {
    if (clip && (await Game.running.audio.load(clip)) !== null) return clip;
    console.warn(`[${this._options.name}] load failed`, source);
    return null;
  }
}

/** A clip that the game doesn't bring along, and whose length it doesn't know. */
export const remoteClip = (url: string): AudioClip => ({ name: url, url, seconds: 0 });

function voiceOf(playing: Playing): Voice {
  return {
    get isPlaying() {
      return playing.isPlaying;
    },
    setVolume(volume) {
      playing.volume = audible(volume);
    },
    stop: () => playing.stop(),
  };
}

function playByHost(clip: AudioClip, { audioType, loop, volume, player = 'effect' }: Sound): Voice {
  const [play, stop] = PLAYERS[player];
  const url = fullAddress(clip.url);
  let sent: number | undefined;
  const voice = {
    isPlaying: true,
    // The host takes a second play command for the same address as a change of volume.
    setVolume(wanted: number) {
      const percent = Math.round(audible(wanted) * 100);
      if (percent === sent) return;
      sent = percent;
      GFM.NativeWebBridge.sendGameEvent(play, { url, audioType, loop: String(loop), volume: percent });
    },
    stop() {
      voice.isPlaying = false;
      GFM.NativeWebBridge.sendGameEvent(stop, { url, audioType });
    },
  };
  voice.setVolume(volume);
  return voice;
}

/** The host's player doesn't know which page an address is relative to. */
function fullAddress(url: string): string {
  const page = globalThis.document?.baseURI;
  return page && !/^[a-z][\w+.-]*:/i.test(url) ? new URL(url, page).href : url;
}
