import { Speaker, type SpeakerOptions, type Voice } from './Speaker';

export interface RoomEffectsOptions<Name extends string> extends SpeakerOptions {
  pathOf(name: Name): string;
  /** The factor for a sound's volume as it is now; see `applyVolumes`. */
  scaleOf(name: Name): number;
  /** How many one-shots the engine plays at once; a further one cuts off the oldest. */
  maxOneShots?: number;
  /** Whether a one-shot that is asked for again before it has begun plays only once. */
  mergesRepeats?: boolean;
}

/** A request for a sound. It has no voice while its clip loads. */
interface Cue<Name> {
  readonly name: Name;
  readonly volume: number;
  /** A loop's channel; a one-shot has none. */
  readonly channel?: string;
  voice?: Voice;
}

/**
 * A room's sound effects: one-shots, and loops on named channels. Under a host they are silent until its start
 * command; one-shots asked for meanwhile are lost, loops begin then. A clip that arrives after its stop is dropped.
 */
export class RoomEffects<Name extends string> {
  private readonly _options: RoomEffectsOptions<Name>;
  private readonly _speaker: Speaker;
  /** Whether sound is allowed; undefined until the host or the game has said. */
  private _isAllowed: boolean | undefined;
  /** By channel, whether or not they may play. */
  private readonly _wantedLoops = new Map<string, Cue<Name>>();
  /** What loads or sounds, the oldest first. */
  private readonly _cues = new Set<Cue<Name>>();

  constructor(options: RoomEffectsOptions<Name>) {
    this._options = options;
    this._speaker = new Speaker(options);
  }

  get playbackAllowed(): boolean {
    return this._isAllowed ?? !this._speaker.isHosted;
  }

  async preload(names: readonly Name[]): Promise<void> {
    await Promise.all(names.map((name) => this._speaker.load(this._options.pathOf(name))));
  }

  play(name: Name, volume = 1): void {
    if (this._options.mergesRepeats) this._end((cue) => cue.name === name && !cue.channel && !cue.voice);
    void this._start({ name, volume });
  }

  /** Loops a sound in place of what its channel played; the one that loops there already goes on. */
  loop(name: Name, { channel = name, volume = 1 }: { channel?: string; volume?: number } = {}): void {
    const wanted = { name, volume, channel };
    this._wantedLoops.set(channel, wanted);
    if ([...this._cues].some((cue) => cue.channel === channel && cue.name === name)) return;
    this._end((cue) => cue.channel === channel);
    void this._start({ ...wanted });
  }

  /** Stops the loop of a channel, or the one-shots of a name. */
  stop(channelOrName: string): void {
    this._wantedLoops.delete(channelOrName);
    this._end((cue) => (cue.channel ?? cue.name) === channelOrName);
  }

  stopAll(): void {
    this._wantedLoops.clear();
    this._end(() => true);
  }

  /** Without permission all is silent, but the wanted loops come back with it. */
  setPlaybackAllowed(isAllowed: boolean): void {
    const wasAllowed = this.playbackAllowed;
    this._isAllowed = isAllowed;
    if (!isAllowed) this._end(() => true);
    else if (!wasAllowed) for (const loop of this._wantedLoops.values()) void this._start({ ...loop });
  }

  /** Gives the running loops their volume anew, after what `scaleOf` depends on has changed. */
  applyVolumes(): void {
    for (const cue of this._cues) if (cue.channel) cue.voice?.setVolume(this._volumeOf(cue));
  }

  /** Stops, and forgets the permission. */
  dispose(): void {
    this.stopAll();
    this._isAllowed = undefined;
  }

  private async _start(cue: Cue<Name>): Promise<void> {
    if (!this.playbackAllowed) return;
    this._cues.add(cue);
    const clip = await this._speaker.load(this._options.pathOf(cue.name));
    if (!clip) this._cues.delete(cue);
    if (!clip || !this._cues.has(cue)) return;
    const loop = cue.channel !== undefined;
    if (!loop) this._makeRoomFor(cue.name);
    cue.voice = this._speaker.play(clip, { audioType: 'sfx', loop, volume: this._volumeOf(cue) });
  }

  private _makeRoomFor(name: Name): void {
    const { isHosted } = this._speaker;
    const sounding: Cue<Name>[] = [];
    for (const cue of this._cues) {
      if (cue.channel || !cue.voice) continue;
      // The host stops by address, so the newest one-shot of a name stands for all of them.
      if (isHosted ? cue.name === name : !cue.voice.isPlaying) this._cues.delete(cue);
      else sounding.push(cue);
    }
    const { maxOneShots = Number.POSITIVE_INFINITY } = this._options;
    if (!isHosted && sounding.length >= maxOneShots) this._end((cue) => cue === sounding[0]);
  }

  private _volumeOf({ name, volume }: Cue<Name>): number {
    return volume * this._options.scaleOf(name);
  }

  private _end(isMeant: (cue: Cue<Name>) => boolean): void {
    for (const cue of this._cues) {
      if (!isMeant(cue)) continue;
      this._cues.delete(cue);
      cue.voice?.stop();
    }
  }
}
