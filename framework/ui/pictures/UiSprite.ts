import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import type { Node } from '#engine/scene/Node';
import { settledOrLate } from '#engine/scene/settledOrLate';
import { Sprite } from '#engine/view/Sprite';
import { withOssImageFill } from '#framework/core/helpers/webAddress';
import { loadPicture, setPicture } from './setPicture';

type Loading = Promise<SpriteFrame | null>;

interface EnsureOptions {
  /** False replaces the picture that the sprite has. */
  onlyIfMissing?: boolean;
}

/**
 * The room games' words for loading pictures, by address or resource path. Nothing here fails: what can't be had is
 * null. Where a picture is only wanted on a node, `setPicture` is shorter, and frees it when it is no longer shown.
 */
export const UiSprite = {
  load: loadPicture,
  loadRemote: loadPicture,
  loadSpriteFrame: loadPicture,
  loadRemoteImageOriginal: loadPicture,
  applySprite: setPicture,
  setSpriteOf: setPicture,

  /** The server's small copy, cropped to this size. */
  loadAvatar: (address: string, width = 'w_60', height = 'h_60'): Loading =>
    loadPicture(withOssImageFill(address, width, height)),

  loadRemoteImage: (address: string, width = 'w_120', height = 'h_120'): Loading =>
    UiSprite.loadAvatar(address, width, height),

  setRemoteSpriteFrame(sprite: Sprite, frame: SpriteFrame | null): void {
    void setPicture(sprite, frame, { meanwhile: null });
  },

  /** Gives a sprite that has no picture the one at this path. Whether it has one afterwards. */
  async ensure(
    sprite: Sprite | null,
    path = '',
    { onlyIfMissing = true }: EnsureOptions = {},
  ): Promise<boolean> {
    if (!sprite) return false;
    if (path && !(onlyIfMissing && sprite.frame)) await settledOrLate(setPicture(sprite, path));
    return sprite.isValid && sprite.frame !== null;
  },

  ensureOn: (node: Node | null, path?: string, options?: EnsureOptions): Promise<boolean> =>
    UiSprite.ensure(node?.getComponent(Sprite) ?? null, path, options),
};
