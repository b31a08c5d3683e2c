export interface AudioClip {
  readonly name: string;
  readonly url: string;
  readonly seconds: number;
}

/** A sound that was started. */
export interface Playing {
  volume: number;
  readonly isPlaying: boolean;
  pause(): void;
  resume(): void;
  stop(): void;
}

export interface AudioOutput {
  /** Fetches a clip, so that it sounds at once when it is played. Never fails; null if it can't be had. */
  load(clip: AudioClip): Promise<unknown>;
  play(clip: AudioClip, options?: { volume?: number; loop?: boolean }): Playing;
}

/** Where there is no loudspeaker, clips still last as long as they do. */
export const silence: AudioOutput = {
  load: () => Promise.resolve(),
  play(clip, { volume = 1, loop = false } = {}) {
    let left = loop ? Number.POSITIVE_INFINITY : clip.seconds * 1000;
    let since: number | null = Date.now();
    const pause = () => {
      if (since !== null) left -= Date.now() - since;
      since = null;
    };
    return {
      volume,
      get isPlaying() {
        return since !== null && left > Date.now() - since;
      },
      pause,
      resume() {
        since ??= Date.now();
      },
      stop() {
        pause();
        left = 0;
      },
    };
  },
};
