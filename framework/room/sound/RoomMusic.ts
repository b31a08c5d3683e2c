import type { AudioClip } from '#engine/audio/AudioOutput';
import { latest } from '#framework/core/helpers/latest';
import { remoteClip, Speaker, type SpeakerOptions, type Voice } from './Speaker';

/** The host's music player has a level of its own; everywhere else, music must leave room for the voices. */
const BASE_VOLUME = { music: 1, effect: 0.576 };

interface Track {
  path: string;
  address: string;
}

/**
 * A room's background music: one looping track. It remembers what is wanted and plays it while that is allowed, which
 * under a host begins with the host's start command. A clip that arrives after a newer wish or a stop is dropped.
 */
export class RoomMusic {
  private readonly _speaker: Speaker;
  private readonly _newRequest = latest();
  /** Whether sound is allowed; undefined until the host or the game has said. */
  private _isAllowed: boolean | undefined;
  private _wanted: Track | null = null;
  private _isLoading = false;
  private _current: { track: Track; voice: Voice; player: keyof typeof BASE_VOLUME } | null = null;
  private _scale = 1;

  constructor(options: SpeakerOptions) {
    this._speaker = new Speaker(options);
  }

  get playbackAllowed(): boolean {
    return this._isAllowed ?? !this._speaker.isHosted;
  }

  async preload(paths: readonly string[]): Promise<void> {
    await Promise.all(paths.map((path) => this._speaker.load(path)));
  }

  /**
   * Wants the game's own track at `path`, or the one at a server's `address`, for which the own one stands in if it
   * can't be had. The track that already plays goes on, so this may be called at every change of a model.
   */
  play(path: string, address = ''): void {
    const isSame = path === this._wanted?.path && address === this._wanted.address;
    if (isSame && (this._current?.track === this._wanted || this._isLoading)) return;
    this._wanted = { path, address };
    void this._start();
  }

  /** Wants silence. */
  stop(): void {
    this._wanted = null;
    this._silence();
  }

  /** Each permission starts the track from its beginning, since the host may have ended it without telling. */
  setPlaybackAllowed(isAllowed: boolean): void {
    this._isAllowed = isAllowed;
    if (isAllowed) void this._start();
    else this._silence();
  }

  /** The server's factor for the volume. */
  setVolumeScale(scale: number): void {
    this._scale = scale;
    this._current?.voice.setVolume(BASE_VOLUME[this._current.player] * scale);
  }

  /** Stops, and forgets the permission and the volume. */
  dispose(): void {
    this.stop();
    this._isAllowed = undefined;
    this._scale = 1;
  }

  private async _start(): Promise<void> {
    const track = this._wanted;
    if (!track || !this.playbackAllowed) return;
    const isLatest = this._newRequest();
    const { path, address } = track;
    if (this._speaker.isHosted && isStream(address))
      return this._switchTo(track, remoteClip(address), 'music');
    this._isLoading = true;
    const remote = address ? await this._speaker.loadRemote(address) : null;
    if (!isLatest()) return;
    const clip = remote ?? (await this._speaker.load(path));
    if (!isLatest()) return;
    this._isLoading = false;
    if (clip) this._switchTo(track, clip, 'effect');
  }

  private _switchTo(track: Track, clip: AudioClip, player: keyof typeof BASE_VOLUME): void {
    this._silence();
    const volume = BASE_VOLUME[player] * this._scale;
    this._current = {
      track,
      voice: this._speaker.play(clip, { audioType: 'bgm', loop: true, volume, player }),
      player,
    };
  }

  private _silence(): void {
    this._newRequest();
    this._isLoading = false;
    this._current?.voice.stop();
    this._current = null;
  }
}

/** Whether the host's music player can fetch it: the files of a downloaded game only look as if they were on the web. */
function isStream(address: string): boolean {
  return /^https?:\/\//i.test(address) && !address.includes('downloaded-game');
}
