import { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/view/Sprite';
import { latest } from '#framework/core/helpers/latest';
import { looksLikeHttpUrl, sanitizeImageUrl } from '#framework/core/helpers/webAddress';
import { program } from '#framework/core/program';
import { type RemotePicture, RemotePictures } from './RemotePictures';

export interface PictureOptions {
  /**
   * The resource path of what is shown until the picture is there, and for good when it can't be had; null for
   * nothing. Left out, the sprite keeps what it showed before.
   */
  meanwhile?: string | null;
  /** Sizes the node so that the picture, its proportions kept, covers a box of this width and height. */
  cover?: readonly [number, number];
  /** The same for a picture that lies wholly inside the box. */
  inside?: readonly [number, number];
}

/** What a sprite has to do with pictures from servers. */
interface Usage {
  held: RemotePicture | null;
  readonly begin: () => () => boolean;
}

const usages = new WeakMap<Sprite, Usage>();

/**
 * Shows the picture at a server's address or a resource path, or one that is at hand. A picture that was asked for
 * earlier and comes later is dropped. True once it is shown; false when it can't be had or something else was asked
 * for meanwhile. Never fails. A sprite that gets pictures in this way gets all of them so.
 */
export async function setPicture(
  target: Node | Sprite | null | undefined,
  source: string | SpriteFrame | null | undefined,
  options: PictureOptions = {},
): Promise<boolean> {
  if (!target?.isValid) return false;
  const sprite = target instanceof Sprite ? target : target.ensure(Sprite);
  const pictures = program.getInstance(RemotePictures);
  const usage = usageOf(sprite, pictures);
  const isLatest = usage.begin();

  const show = (frame: SpriteFrame | null, picture: RemotePicture | null) => {
    const former = usage.held;
    usage.held = picture;
    sprite.frame = frame;
    if (frame) resize(sprite.node, frame, options);
    if (former) pictures.letGo(former);
  };

  if (source instanceof SpriteFrame) {
    show(source, null);
    return true;
  }
  const address = sanitizeImageUrl(source);
  const remote = looksLikeHttpUrl(address) ? pictures.take(address) : null;
  let frame = remote ? remote.frame : resource(address);
  if (!frame) {
    const { meanwhile } = options;
    const standIn = resource(meanwhile);
    if (standIn || meanwhile === null) show(standIn, null);
    frame = (await remote?.loaded) ?? null;
  }
  if (frame && sprite.isValid && isLatest()) {
    show(frame, remote);
    return true;
  }
  if (remote) pictures.letGo(remote);
  return false;
}

/** A picture by address or path for what isn't a sprite, such as a rich text; null when it can't be had. */
export async function loadPicture(source: string): Promise<SpriteFrame | null> {
  const address = sanitizeImageUrl(source);
  if (!looksLikeHttpUrl(address)) return resource(address);
  const pictures = program.getInstance(RemotePictures);
  const picture = pictures.take(address);
  picture.isLent = true;
  const frame = await picture.loaded;
  pictures.letGo(picture);
  return frame;
}

function usageOf(sprite: Sprite, pictures: RemotePictures): Usage {
  const known = usages.get(sprite);
  if (known) return known;
  const usage: Usage = { held: null, begin: latest() };
  usages.set(sprite, usage);
  sprite.atEnd(() => {
    if (usage.held) pictures.letGo(usage.held);
  });
  return usage;
}

function resource(path: string | null | undefined): SpriteFrame | null {
  return path ? Game.running.assets.frame(path) : null;
}

function resize(node: Node, frame: SpriteFrame, { cover, inside }: PictureOptions): void {
  const box = cover ?? inside;
  if (!box) return;
  const [width, height] = [Math.max(1, frame.width), Math.max(1, frame.height)];
  const scales = [box[0] / width, box[1] / height];
  const scale = cover ? Math.max(...scales) : Math.min(...scales);
  node.setSize(width * scale, height * scale);
}
