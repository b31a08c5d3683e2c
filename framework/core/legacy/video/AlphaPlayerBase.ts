import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { Sprite } from '#engine/view/Sprite';
import { GFM } from '#framework/core/GFM';
import { latest } from '#framework/core/helpers/latest';
import { type AlphaMaterial, joinHalves } from './joinHalves';
import { VideoTexture } from './VideoTexture';
import { openVideo, type VideoReports } from './videoElement';
import { EResourceType, type VideoEvent, VideoState } from './videoTypes';
import { ZipLoader } from './ZipLoader';

/** A looping video starts again so many seconds before its end, which hides the pause there. */
const LOOP_LEAD = 0.15;

/** An element's `readyState`. */
const HAVE = { METADATA: 1, CURRENT_DATA: 2, ENOUGH_DATA: 4 };

/**
 * What the alpha-video players share: choosing the source, the video element and its reports, and the sprite.
 * Each frame of such a video holds a mask and a colour picture, which a material joins; the result fills the node.
 */
export abstract class AlphaPlayerBase extends Component {
  /** Shows the video element itself over the game, with its controls. */
  showVideo = true;
  resourceType = EResourceType.LOCAL;
  /** Loads the source at the start, and plays whatever source becomes ready. */
  playOnWake = true;
  /** The halves stand side by side, not one above the other. */
  isHorizontal = true;
  loop = true;
  spriteMaterial: AlphaMaterial = joinHalves;

  /** Names the player in the log. */
  protected abstract readonly tag: string;
  /** The node events that this player emits. */
  protected abstract readonly events: readonly VideoEvent[];
  protected state = VideoState.IDLE;
  /** Whether the current source is ready. */
  protected loaded = false;
  /** Seconds between refreshes. */
  protected interval = 0.032;
  protected texture: VideoTexture | null = null;

  private _url = '';
  private _videoClip = '';
  /** `url` itself, or the object address of an archive's video. */
  private _realUrl = '';
  private _element: ReturnType<typeof openVideo> | null = null;
  private _hasStarted = false;
  private _time = 0;
  private readonly _sources = latest();

  /** The address of a remote video: ".mp4", ".webm", or ".zip" for an archive with an ".mp4" in it. */
  get url(): string {
    return this._url;
  }

  set url(url: string) {
    this._url = url;
    this._expect('url', 'REMOTE');
    if (url.endsWith('.zip')) void this.excuteZipFile(url);
    else if (/\.(mp4|webm)$/.test(url)) this._useAddress(url);
    else this.logError('url', 'Invalid video url, must be .mp4 or .webm or .zip');
  }

  /** The resource path of a video that the game brings along. */
  get videoClip(): string {
    return this._videoClip;
  }

  set videoClip(path: string) {
    this._videoClip = path;
    this._expect('videoClip', 'LOCAL');
    if (this.resourceType === EResourceType.LOCAL) this._sources();
    this.updateVideoSource();
  }

  isPlaying(): boolean {
    return this.state === VideoState.PLAYING;
  }

  play(): void {
    if (!this.video) return;
    this.trace('开始播放视频');
    this._startElement();
    this.state = VideoState.PLAYING;
    this.emit('playing');
  }

  /** A source that was set earlier has waited for the other settings. Without `playOnWake` it has to be set again. */
  override start(): void {
    this._hasStarted = true;
    if (this.playOnWake) this.updateVideoSource();
  }

  override onEnable(): void {
    if (this.loaded && this.isPlaying()) this.play();
  }

  override update(seconds: number): void {
    this._time += seconds;
    if (this._time < this.interval || !this.loaded) return;
    this._time = 0;
    this.tick();
  }

  override onDestroy(): void {
    this.unload();
    this._revokeAddress();
  }

  protected get video(): HTMLVideoElement | undefined {
    return this._element?.video;
  }

  // --- the source

  protected async excuteZipFile(url: string): Promise<void> {
    const isLatest = this._sources();
    const [, archive] = await ZipLoader.loadRemoteZip(url);
    if (!archive) return;
    const entry = archive.find(({ path }) => path.includes('.mp4'));
    const address = entry && (await ZipLoader.toVideo(entry));
    if (!address)
      this.logError(
        'loadRemoteZip',
        entry ? 'Failed to load video file from zip' : 'No video file found in zip',
      );
    else if (this.isValid && isLatest()) this._useAddress(address);
    else URL.revokeObjectURL(address);
  }

  protected updateVideoSource(): void {
    if (!this._hasStarted || !this.isValid) return;
    const isRemote = this.resourceType === EResourceType.REMOTE;
    const address = isRemote
      ? this._realUrl
      : this._videoClip && Game.running.assets.addressOf(this._videoClip);
    if (address) this.load(address);
  }

  /** Each source gets an element of its own, so that no report of the last one is taken for it. */
  protected load(address: string): void {
    this.closeElement();
    this.state = VideoState.PREPARING;
    this.loaded = false;
    this._time = 0;
    this._element = openVideo(
      address,
      { isShown: this.showVideo, isAttached: this.isAttached() },
      this.reports(),
    );
    this.emit('preparing');
  }

  /** Whether the element is put into the page. */
  protected isAttached(): boolean {
    return true;
  }

  protected closeElement(): void {
    this._element?.close();
    this._element = null;
  }

  /** Lets go of the element and of all textures. */
  protected unload(): void {
    this.loaded = false;
    this.closeElement();
    this.showTexture(null);
  }

  // --- what the element reports

  protected reports(): VideoReports {
    const check = () => this._checkReadiness();
    const stall = () => this._onLoadError();
    return {
      loadstart: () => this.trace('视频加载开始'),
      progress: () => {
        const { buffered, duration } = this.video!;
        if (buffered.length > 0)
          this.trace(`已缓冲 ${(buffered.end(buffered.length - 1) / duration) * 100}%`);
      },
      loadedmetadata: () => {
        this.trace(`视频分辨率：${this.pictureSize().join('x')}`);
        this.emit('loaded');
      },
      canplay: check,
      canplaythrough: check,
      suspend: check,
      stalled: stall,
      abort: stall,
      error: () => this._giveUp(`The video can't be played: ${this.video?.error?.message}`),
      ended: () => this.onCompleted(),
    };
  }

  protected onReadyToPlay(video: HTMLVideoElement): void {
    const wasStarted = this.isPlaying();
    // Any seek takes the picture away for a while.
    if (video.currentTime > 0) video.currentTime = 0;
    this.loaded = true;
    this.state = VideoState.PREPARED;
    this.showTexture(this.textureFor(...this.pictureSize()));
    this.refresh();
    if (this.playOnWake || wasStarted) this.play();
  }

  protected onCompleted(): void {
    if (!this.loop) {
      this.state = VideoState.COMPLETED;
      this.emit('completed');
    } else if (this.isPlaying() && this.video) {
      this.video.currentTime = 0;
      this._startElement();
    }
  }

  // --- the picture

  protected tick(): void {
    this.refresh();
    const { video } = this;
    if (this.loop && video && video.currentTime > video.duration - LOOP_LEAD) this.onCompleted();
  }

  /** Uploads the element's frame, if it has one and the state is one of playback. Says whether it did. */
  protected refresh(): boolean {
    const { video, texture } = this;
    if (!video || !texture || this.state < VideoState.PREPARED || video.readyState < HAVE.CURRENT_DATA)
      return false;
    try {
      texture.upload(this.spriteMaterial(video, this.isHorizontal, texture));
      return true;
    } catch (error) {
      console.error(`${this.tag}: Failed to upload texture data:`, error);
      return false;
    }
  }

  protected textureFor(width: number, height: number): VideoTexture {
    return new VideoTexture(width, height);
  }

  protected showTexture(texture: VideoTexture | null): void {
    texture?.hold();
    this.texture?.release();
    this.texture = texture;
    const sprite = texture ? this.node.ensure(Sprite) : this.node.getComponent(Sprite);
    if (sprite) sprite.frame = texture?.frame ?? null;
  }

  protected pictureSize(): [width: number, height: number] {
    const { videoWidth, videoHeight } = this.video!;
    return this.isHorizontal
      ? [Math.floor(videoWidth / 2), videoHeight]
      : [videoWidth, Math.floor(videoHeight / 2)];
  }

  // --- telling others

  protected emit(event: VideoEvent): void {
    if (this.events.includes(event)) this.node.emit(event, this);
  }

  protected trace(_line: string): void {}

  protected logWarning(text: string): void {
    GFM.LogMgr.warn(`${this.tag}: ${text}`);
  }

  protected logError(where: string, text: string): void {
    GFM.LogMgr.error(this.tag, where, text);
  }

  private _expect(setting: string, type: keyof typeof EResourceType): void {
    if (this.resourceType !== EResourceType[type])
      this.logWarning(`${setting} is only valid when resourceType is EResourceType.${type}`);
  }

  /** Also outdates an archive that is still under way. */
  private _useAddress(address: string): void {
    this._sources();
    this._revokeAddress();
    this._realUrl = address;
    this.updateVideoSource();
  }

  private _revokeAddress(): void {
    if (this._realUrl.startsWith('blob:')) URL.revokeObjectURL(this._realUrl);
  }

  /** A refused start counts as playing: enabling the node tries again. */
  private _startElement(): void {
    this.video?.play().catch((error) => this.trace(String(error)));
  }

  private _checkReadiness(): void {
    const { video } = this;
    if (!video || this.loaded) return;
    if (video.readyState !== HAVE.METADATA && video.readyState !== HAVE.ENOUGH_DATA) return;
    if (this.pictureSize().includes(0)) this._giveUp('The video has no picture');
    else this.onReadyToPlay(video);
  }

  /** The element may still recover: a later report makes a source ready that wasn't yet. */
  private _onLoadError(): void {
    this.trace('视频加载异常');
    this.state = VideoState.ERROR;
    this.emit('error');
  }

  private _giveUp(reason: string): void {
    this.logError('video', reason);
    this.unload();
    this._onLoadError();
  }
}
