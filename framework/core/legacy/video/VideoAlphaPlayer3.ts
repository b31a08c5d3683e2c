import { GFM } from '#framework/core/GFM';
import { AlphaPlayerBase } from './AlphaPlayerBase';
import type { AlphaMaterial } from './joinHalves';
import { type SequenceFrame, VideoFrameSequenceCache } from './VideoFrameSequenceCache';
import { VideoTexture } from './VideoTexture';
import { VideoState } from './videoTypes';

export { EEventType, EResourceType } from './videoTypes';

/** An alpha-video player that decodes a video once: it records the first run, then plays the recorded frames. */
export class VideoAlphaPlayer3 extends AlphaPlayerBase {
  enableTextureCache = true;
  /** Called at the end of a video without `loop`, and at each restart of one that is still decoded. */
  onComplete: (() => void) | null = null;
  /** Holds a sequence at its first frame. */
  Debug = false;

  protected readonly tag = 'VideoAlphaPlayer3';
  protected readonly events = ['preparing', 'loaded', 'ready', 'completed'] as const;
  private _currentUrl = '';
  private _mode: 'live' | 'recording' | 'sequence' = 'live';
  /** Those recorded so far, or those being played. The player holds their textures. */
  private _frames: SequenceFrame[] = [];
  private _currentFrameIndex = 0;

  set materialTemplete(material: AlphaMaterial) {
    this.spriteMaterial = material;
  }

  getCacheInfo(): ReturnType<typeof VideoFrameSequenceCache.getMemoryInfo> {
    return VideoFrameSequenceCache.getMemoryInfo();
  }

  /** Loads the source first if that hasn't been done. */
  override play(): void {
    if (this._mode !== 'sequence' && !this.video) this.updateVideoSource();
    if (this._mode === 'sequence') this.state = VideoState.PLAYING;
    else super.play();
  }

  protected override load(address: string): void {
    this._dropFrames();
    this._currentUrl = address;
    const cached = this.enableTextureCache && VideoFrameSequenceCache.get(address);
    if (cached) this._startSequencePlayback(cached);
    else {
      if (this.enableTextureCache) this._mode = 'recording';
      super.load(address);
    }
  }

  protected override unload(): void {
    this._dropFrames();
    super.unload();
  }

  protected override tick(): void {
    if (this._mode !== 'sequence') super.tick();
    else if (this.isPlaying()) this._updateSequenceFrame();
  }

  protected override refresh(): boolean {
    if (!super.refresh()) return false;
    if (this._mode === 'recording') this._recordCurrentFrame(this.texture!, this.video!.currentTime);
    return true;
  }

  protected override onCompleted(): void {
    if (this._mode === 'recording' && this._frames.length > 0) {
      VideoFrameSequenceCache.set(this._currentUrl, this._frames);
      this.closeElement();
      this._mode = 'sequence';
    }
    const restarts = this.isPlaying() && this.video !== undefined;
    super.onCompleted();
    if (!this.loop || restarts) this.onComplete?.();
    if (!this.loop) GFM.LogMgr.log('视频播放完成');
  }

  private _startSequencePlayback(frames: readonly SequenceFrame[]): void {
    this.closeElement();
    this._frames = [...frames];
    for (const { texture } of frames) texture.hold();
    this._mode = 'sequence';
    this.loaded = true;
    this.state = VideoState.PREPARED;
    this.showTexture(frames[0]!.texture);
    this.emit('ready');
    if (this.playOnWake) this.play();
  }

  private _updateSequenceFrame(): void {
    if (this.loop) this._currentFrameIndex %= this._frames.length;
    const frame = this._frames[this._currentFrameIndex];
    if (!frame) {
      this.onCompleted();
      return;
    }
    this.showTexture(frame.texture);
    this._currentFrameIndex = this.Debug ? 0 : this._currentFrameIndex + 1;
  }

  /** Only new positions, or a video that stands still would fill the memory. */
  private _recordCurrentFrame(live: VideoTexture, timestamp: number): void {
    if (timestamp === this._frames.at(-1)?.timestamp) return;
    const texture = new VideoTexture(live.width, live.height).hold();
    texture.upload(live.canvas);
    this._frames.push({ texture, timestamp });
  }

  private _dropFrames(): void {
    for (const { texture } of this._frames.splice(0)) texture.release();
    this._mode = 'live';
    this._currentFrameIndex = 0;
  }
}
