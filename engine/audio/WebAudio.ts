import { type AudioClip, type AudioOutput, type Playing, silence } from './AudioOutput';

/**
 * The browser's loudspeaker. A page must stay silent until the player has touched it: effects played before that
 * are lost, music begins with the touch. While the page is hidden, everything stands still.
 */
export class WebAudio implements AudioOutput {
  readonly #context = new AudioContext();
  readonly #sounds = new Map<string, Promise<AudioBuffer | null>>();
  #isTouched = false;

  constructor() {
    const wake = () => void (document.hidden ? this.#context.suspend() : this.#context.resume());
    document.addEventListener('visibilitychange', wake);
    // At every touch, since a phone call or another app may take the sound away.
    document.addEventListener('pointerup', () => {
      this.#isTouched = true;
      wake();
    });
  }

  load({ url }: AudioClip): Promise<AudioBuffer | null> {
    const sound = this.#sounds.get(url) ?? this.#fetch(url);
    this.#sounds.set(url, sound);
    return sound;
  }

  play(clip: AudioClip, options: { volume?: number; loop?: boolean } = {}): Playing {
    const { volume = 1, loop = false } = options;
    // They would all sound at once later.
    if (!loop && (!this.#isTouched || document.hidden)) return silence.play(clip, options);
    return new Voice(this.#context, this.load(clip), volume, loop);
  }

  async #fetch(url: string): Promise<AudioBuffer | null> {
    try {
      // The first screen's pictures go before the music.
      const answer = await fetch(url, { priority: 'low' });
      return await this.#context.decodeAudioData(await answer.arrayBuffer());
    } catch (error) {
      console.warn(`[Audio] No sound at "${url}"`, error);
      this.#sounds.delete(url);
      return null;
    }
  }
}

class Voice implements Playing {
  readonly #gain: GainNode;
  readonly #loop: boolean;
  #sound: AudioBuffer | null = null;
  /** Runs once; to go on after a pause takes another one. */
  #source: AudioBufferSourceNode | null = null;
  #state: 'playing' | 'paused' | 'over' = 'playing';
  /** Seconds into the clip at which the source began, and the context's time then. */
  #position = 0;
  #since = 0;

  constructor(context: AudioContext, loading: Promise<AudioBuffer | null>, volume: number, loop: boolean) {
    this.#gain = new GainNode(context, { gain: volume });
    this.#gain.connect(context.destination);
    this.#loop = loop;
    loading.then((sound) => {
      this.#sound = sound;
      if (sound) this.#start();
      else this.stop();
    });
  }

  get volume(): number {
    return this.#gain.gain.value;
  }

  set volume(volume: number) {
    this.#gain.gain.value = volume;
  }

  get isPlaying(): boolean {
    return this.#state === 'playing';
  }

  pause(): void {
    if (this.#state === 'playing') this.#halt('paused');
  }

  resume(): void {
    if (this.#state !== 'paused') return;
    this.#state = 'playing';
    this.#start();
  }

  stop(): void {
    this.#halt('over');
    this.#gain.disconnect();
  }

  #start(): void {
    const { context } = this.#gain;
    if (!this.#sound || this.#state !== 'playing') return;
    this.#source = new AudioBufferSourceNode(context, { buffer: this.#sound, loop: this.#loop });
    this.#source.connect(this.#gain);
    this.#source.onended = () => this.stop();
    this.#source.start(0, this.#position);
    this.#since = context.currentTime;
  }

  #halt(state: 'paused' | 'over'): void {
    this.#state = state;
    if (!this.#source || !this.#sound) return;
    this.#position = (this.#position + this.#gain.context.currentTime - this.#since) % this.#sound.duration;
    this.#source.onended = null;
    this.#source.stop();
    this.#source = null;
  }
}
