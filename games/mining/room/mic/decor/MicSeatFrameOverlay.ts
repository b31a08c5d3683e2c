/*
 * Loads a named movie from the device and copies its current picture into a node's sprite. `play`
 * reads and mounts the file, the owner then calls `follow` in each frame, and `stop` releases
 * everything. Each start or stop takes a new token from `_plays`, and the loading steps check
 * theirs after waiting, so an outdated load cannot replace a newer one.
 */
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/view/Sprite';
import { latest } from '#framework/core/helpers/latest';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { destroySvgaSlot, playSvga } from '#framework/ui/svga/SvgaLiteRuntime';
import { SvgaTexture } from '#framework/ui/svga/SvgaTexture';
import { miningLog } from '#games/mining/projectDef';
import { canPlayMiningSvga } from '#games/mining/room/svga/MiningSvgaGate';
import { MiningSvgaRes, SvgaResCode } from '#games/mining/room/svga/MiningSvgaRes';

const CANVAS_SIZE = 200;

/** Plays an animated avatar frame, whose file the host keeps on the device. */
export class MicSeatFrameOverlay {
  private _name = '';
  private _texture: SvgaTexture | null = null;
  private _target: Sprite | null = null;
  private readonly _plays = latest();

  get playing(): boolean {
    return this._texture !== null;
  }

  /** Whether it plays. With `onDownloaded`, the host is asked to fetch a file that it lacks. */
  async play(svgaName: string, onDownloaded?: () => void): Promise<boolean> {
    const name = svgaName.trim();
    // Only a movie that already plays is kept. A repeated call during loading starts again, and
    // the earlier call resolves to false.
    if (this.playing && name === this._name) return true;
    this.stop();
    if (!name) return false;
    this._name = name;
    const isLatest = this._plays();
    if (!(await canPlayMiningSvga()) || !isLatest()) return false;

    const { code, msg, base64 } = await MiningSvgaRes.readFile(name);
    if (!isLatest()) return false;
    if (code === SvgaResCode.Ok && base64) return this._mount(base64, isLatest);
    miningLog('[MicFrame] 本地 SVGA 读失败', name, code, msg);
    if (code === SvgaResCode.NotOnDevice && onDownloaded) {
      // Not awaited: the caller learns at once that nothing plays and can show something else. The
      // callback follows only if no other `play` or `stop` came in between.
      void MiningSvgaRes.downloadFile(name).then((download) => {
        if (download.code === SvgaResCode.Ok && isLatest()) onDownloaded();
      });
    }
    return false;
  }

  /** Shows the movie's present frame on the node; to be called in each frame. */
  follow(node: Node): void {
    if (!this._texture || !node.activeInHierarchy) return;
    const sprite = node.ensure(Sprite);
    // When the target changes, the former sprite is emptied first, so it does not keep a picture
    // of the movie.
    if (sprite !== this._target) this._clearTarget();
    this._target = sprite;
    this._texture.drawInto(sprite);
  }

  stop(): void {
    this._plays();
    // Must precede the destruction, since it compares the sprite's frame with that of the texture.
    this._clearTarget();
    this._texture?.destroy();
    this._texture = null;
    this._name = '';
  }

  private async _mount(base64: string, isLatest: () => boolean): Promise<boolean> {
    try {
      const slot = await playSvga(base64, CANVAS_SIZE);
      if (isLatest()) this._texture = new SvgaTexture(slot);
      else destroySvgaSlot(slot);
      return isLatest();
    } catch (error) {
      miningLog('[MicFrame] SVGA 解析失败', this._name, error);
      return false;
    }
  }

  private _clearTarget(): void {
    // Empties the sprite only while it still shows this movie; a picture set by other code stays.
    if (this._target?.frame === this._texture?.frame)
      void setPicture(this._target, null, { meanwhile: null });
    this._target = null;
  }
}
