/*
 * Plays one movie for several sprites by counting its users. The first acquire asks the gate and
 * then starts or loads the player; the last release stops it but keeps the texture, so that the
 * next start needs no loading. Until the gate has agreed and the texture is there, drawInto clears
 * the sprite. Each acquire needs exactly one release.
 */
import { Game } from '#engine/scene/Game';
import type { Sprite } from '#engine/view/Sprite';
import { latest } from '#framework/core/helpers/latest';
import { textOf } from '#framework/core/helpers/record';
import { playSvga } from '#framework/ui/svga/SvgaLiteRuntime';
import { SvgaTexture } from '#framework/ui/svga/SvgaTexture';
import { miningLog } from '#games/mining/projectDef';
import { canPlayMiningSvga } from '#games/mining/room/svga/MiningSvgaGate';

/** One movie with one player for all seats that show it. It runs while at least one does. */
export class SpeakingSource {
  private readonly _path: string;
  private readonly _size: number;
  private readonly _gateQueries = latest();
  private _users = 0;
  private _isEnabled = false;
  private _loading: Promise<void> | null = null;
  private _texture: SvgaTexture | null = null;

  constructor(path: string, size: number) {
    this._path = path;
    this._size = size;
  }

  acquire(): void {
    this._users += 1;
    if (this._users === 1) void this._wake();
  }

  release(): void {
    this._users -= 1;
    if (this._users > 0) return;
    // Begins a new query only to outdate a gate answer still under way, which could otherwise
    // start the player after the last user has left.
    this._gateQueries();
    this._isEnabled = false;
    this._texture?.slot.player.stop();
  }

  drawInto(sprite: Sprite): void {
    if (this._isEnabled && this._texture) this._texture.drawInto(sprite);
    else sprite.frame = null;
  }

  private async _wake(): Promise<void> {
    const isLatest = this._gateQueries();
    if (!(await canPlayMiningSvga()) || !isLatest()) return;
    this._isEnabled = true;
    this._texture?.slot.player.start();
    // While a load runs or has succeeded, the promise stays set and later wakes start no second
    // one.
    this._loading ??= this._load();
  }

  private async _load(): Promise<void> {
    try {
      const file = textOf(await Game.running.assets.loadJson(this._path), 'base64');
      this._texture = new SvgaTexture(await playSvga(file, this._size));
      // The last user may have left during the load, so the new player has to be stopped here.
      if (!this._isEnabled) this._texture.slot.player.stop();
    } catch (error) {
      miningLog('[MicSpeaking] 加载失败', this._path, error);
      // The next who speaks tries again.
      this._loading = null;
    }
  }
}
