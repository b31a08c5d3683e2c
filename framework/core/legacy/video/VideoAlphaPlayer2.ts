import { clamp } from '#framework/core/helpers/numbers';
import { eachProgram } from '#framework/core/program';
import { AlphaPlayerBase } from './AlphaPlayerBase';
import { VideoTexture } from './VideoTexture';
import type { VideoReports } from './videoElement';
import { VideoState } from './videoTypes';

export { EEventType, EResourceType as EReourceType } from './videoTypes';

/** By the picture's size, as "640x720". */
let textureCache: Map<string, VideoTexture>;
eachProgram(() => {
  textureCache = new Map();
});

/** An alpha-video player with controls, which uploads less often and reuses textures. */
export class VideoAlphaPlayer2 extends AlphaPlayerBase {
  /** Uploads only after the element has reported a new position. Set it before the source. */
  enableFrameOptimization = true;
  /** From 15 to 60. */
  maxUpdateFPS = 30;
  /** Players with pictures of one size share a texture, so only one of them should play at a time. */
  enableTextureCache = true;

  protected readonly tag = 'VideoAlphaPlayer2';
  protected readonly events = [
    'preparing',
    'loaded',
    'ready',
    'playing',
    'paused',
    'stopped',
    'completed',
    'error',
  ] as const;
  /** The position of the last upload. */
  private _lastVideoTime = -1;
  private _textureNeedsUpdate = false;

  /** A texture that is being shown goes when its last player lets go of it. */
  static clearTextureCache(): void {
    for (const texture of textureCache.values()) texture.release();
    textureCache.clear();
    console.log('VideoAlphaPlayer2: Texture cache cleared');
  }

  pause(): void {
    if (!this.video) return;
    this.video.pause();
    this.state = VideoState.PAUSED;
    this.emit('paused');
  }

  stop(): void {
    if (!this.video) return;
    this.video.pause();
    this.video.currentTime = 0;
    this.state = VideoState.IDLE;
    this.emit('stopped');
  }

  getCurrentTime(): number {
    return this.video?.currentTime ?? 0;
  }

  /** 0 until it is known. */
  getDuration(): number {
    return this.video?.duration || 0;
  }

  seekTo(seconds: number): void {
    if (this.video) this.video.currentTime = clamp(seconds, 0, this.getDuration());
  }

  /** Holds until the next source. */
  setPlaybackRate(rate: number): void {
    if (!this.video) return;
    this.video.playbackRate = rate;
    this.interval = 1 / (this.maxUpdateFPS * rate);
  }

  protected override load(address: string): void {
    this.interval = 1 / this.maxUpdateFPS;
    this._lastVideoTime = -1;
    this._textureNeedsUpdate = false;
    super.load(address);
  }

  protected override isAttached(): boolean {
    return this.showVideo;
  }

  protected override reports(): VideoReports {
    const timeupdate = () => {
      this._textureNeedsUpdate ||= this._hasMoved();
    };
    return { ...super.reports(), ...(this.enableFrameOptimization && { timeupdate }) };
  }

  protected override onReadyToPlay(video: HTMLVideoElement): void {
    super.onReadyToPlay(video);
    this.emit('ready');
  }

  protected override refresh(): boolean {
    if (this.enableFrameOptimization && !(this._textureNeedsUpdate && this._hasMoved())) return false;
    if (!super.refresh()) return false;
    this._lastVideoTime = this.getCurrentTime();
    this._textureNeedsUpdate = false;
    return true;
  }

  protected override textureFor(width: number, height: number): VideoTexture {
    if (!this.enableTextureCache) return super.textureFor(width, height);
    const key = `${width}x${height}`;
    const texture = textureCache.get(key) ?? new VideoTexture(width, height).hold();
    textureCache.set(key, texture);
    return texture;
  }

  protected override trace(line: string): void {
    console.log(`${this.tag}: ${line}`);
  }

  protected override logWarning(text: string): void {
    console.warn(`${this.tag}: ${text.replace('EResourceType', 'EReourceType')}`);
  }

  protected override logError(_where: string, text: string): void {
    console.error(`${this.tag}: ${text}`);
  }

  private _hasMoved(): boolean {
    return this.getCurrentTime() !== this._lastVideoTime;
  }
}
