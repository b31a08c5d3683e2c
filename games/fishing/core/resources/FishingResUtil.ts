import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import type { Sprite } from '#engine/view/Sprite';
import { loadPicture, setPicture } from '#framework/ui/pictures/setPicture';
import { UiSprite } from '#framework/ui/pictures/UiSprite';

/**
 * The game's names for the framework's picture loaders, which share and cache their loads. None fails: what can't be
 * had is null. Where a picture is only wanted on a node, `setPicture` and `RoundAvatar` are shorter.
 */

export const loadFishingSpriteFrame = loadPicture;
export const loadRemoteFishingSpriteFrame = loadPicture;
export const loadRemoteFishingAvatar = UiSprite.loadAvatar;

/** Shows a picture as large as it fits into the box. */
export function applySpriteFrameContain(
  sprite: Sprite,
  frame: SpriteFrame,
  width: number,
  height: number,
): void {
  void setPicture(sprite, frame, { inside: [width, height] });
}
