import { Component } from '#engine/scene/Component';
import { latest } from '#framework/core/helpers/latest';
import { withOssImageFill } from '#framework/core/helpers/webAddress';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { MicSeatFrameOverlay } from './MicSeatFrameOverlay';

/** The frame around a member's avatar: their movie where it can play, else its still picture. It rests while hidden. */
export class AvatarFrameView extends Component {
  private readonly _overlay = new MicSeatFrameOverlay();
  private readonly _plays = latest();
  private _svgaName = '';
  private _frameUrl = '';
  private _isStill = false;

  show(svgaName: string, frameUrl: string): void {
    const isOtherMovie = svgaName.trim() !== this._svgaName;
    const isOtherPicture = frameUrl !== this._frameUrl;
    this._svgaName = svgaName.trim();
    this._frameUrl = frameUrl;
    if (!this.node.activeInHierarchy) return;
    if (isOtherMovie) this._start();
    else if (isOtherPicture && this._isStill) this._showStill();
  }

  override onEnable(): void {
    this._start();
  }

  override lateUpdate(): void {
    this._overlay.follow(this.node);
  }

  override onDisable(): void {
    this._plays();
    this._overlay.stop();
  }

  private _start(): void {
    this.onDisable();
    this._isStill = false;
    void setPicture(this.node, null, { meanwhile: null });
    // The second try asks for no download, or a host that never keeps the file would be asked for ever.
    if (this._svgaName) void this._play(() => void this._play());
    else this._showStill();
  }

  private async _play(onDownloaded?: () => void): Promise<void> {
    const isLatest = this._plays();
    const isPlaying = await this._overlay.play(this._svgaName, onDownloaded);
    if (!isLatest()) return;
    if (isPlaying) this._isStill = false;
    else this._showStill();
  }

  private _showStill(): void {
    this._isStill = true;
    void setPicture(this.node, withOssImageFill(this._frameUrl, 'w_200', 'h_200'), { meanwhile: null });
  }
}
