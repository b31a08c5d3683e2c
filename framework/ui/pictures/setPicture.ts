import { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/view/Sprite';
import { latest } from '#framework/core/helpers/latest';
import { looksLikeHttpUrl, sanitizeImageUrl } from '#framework/core/helpers/webAddress';
import { program } from '#framework/core/program';
import { type PictureUse, RemotePictures } from './RemotePictures';

export interface PictureOptions {
  /**
   * The resource path of what is shown until the picture is there, and for good when it can't be had; null for
   * nothing. Left out, the sprite keeps what it showed before.
   */
  meanwhile?: string | null;
  /** Sizes the node so that the picture, its proportions kept, covers a box of this width and height. */
  cover?: readonly [number, number];
  /** The same for a picture that lies wholly inside the box; "own" for the size that the node had before any picture. */
  inside?: readonly [number, number] | 'own';
  /** Hears that the server's picture can't be had for now. It follows later if it can. */
  onMiss?: () => void;
}

/** What a sprite has to do with pictures from servers. */
interface Usage {
  readonly ownBox: readonly [number, number];
  shown: PictureUse | null;
  awaited: PictureUse | null;
  readonly begin: () => () => boolean;
}

const usages = new WeakMap<Sprite, Usage>();

/**
 * Shows the picture at a server's address or a resource path, or one that is at hand. A picture that was asked for
 * earlier and comes later is dropped. True once it is shown, however long that takes; false when there is none, or when
 * something else was asked for meanwhile. Never fails. What can't wait uses `settledOrLate`. A sprite that gets pictures
 * in this way gets all of them so.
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
  const isWanted = () => sprite.isValid && isLatest();

  const show = (frame: SpriteFrame | null, picture: PictureUse | null) => {
    const former = usage.shown;
    usage.shown = picture;
    if (picture) usage.awaited = null;
    sprite.frame = frame;
    if (frame) resize(sprite.node, frame, options, usage.ownBox);
    if (former) pictures.letGo(former);
  };

  const address = source instanceof SpriteFrame ? '' : sanitizeImageUrl(source);
  const remote = looksLikeHttpUrl(address) ? pictures.take(address) : null;
  // Taken before it is let go of, so that the same picture isn't loaded anew.
  const overtaken = usage.awaited;
  usage.awaited = remote;
  if (overtaken) pictures.letGo(overtaken);
  const { meanwhile } = options;
  const frame = source instanceof SpriteFrame ? source : remote ? remote.picture.value : resource(address);
  if (frame) {
    if (meanwhile && canStandIn(meanwhile, frame)) {
      show(resource(meanwhile), null);
      await Game.running.assets.whenDrawable([frame.name]);
      if (!isWanted()) return false;
    }
    show(frame, remote);
    return true;
  }
  const standIn = resource(meanwhile);
  if (standIn || meanwhile === null) show(standIn, null);
  if (!remote) return false;
  void remote.picture.attempt.then((picture) => {
    if (!picture && isWanted()) options.onMiss?.();
  });
  const late = await remote.arrival;
  if (!late || !isWanted()) return false;
  show(late, remote);
  return true;
}

/** A picture by address or path for what isn't a sprite, such as a rich text; null when it can't be had. */
export async function loadPicture(source: string): Promise<SpriteFrame | null> {
  const address = sanitizeImageUrl(source);
  if (!looksLikeHttpUrl(address)) return resource(address);
  const pictures = program.getInstance(RemotePictures);
  const use = pictures.take(address);
  use.picture.isLent = true;
  const frame = await use.picture.attempt;
  pictures.letGo(use);
  return frame;
}

function usageOf(sprite: Sprite, pictures: RemotePictures): Usage {
  const known = usages.get(sprite);
  if (known) return known;
  const { width, height } = sprite.node;
  const usage: Usage = { ownBox: [width, height], shown: null, awaited: null, begin: latest() };
  usages.set(sprite, usage);
  sprite.atEnd(() => {
    for (const picture of [usage.shown, usage.awaited]) if (picture) pictures.letGo(picture);
  });
  return usage;
}

/** Whether it can be drawn, and the picture can't yet since its sheet is on its way. */
function canStandIn(path: string, picture: SpriteFrame): boolean {
  const { assets } = Game.running;
  return !assets.hasPixels([picture.name]) && assets.hasPicture(path) && assets.hasPixels([path]);
}

function resource(path: string | null | undefined): SpriteFrame | null {
  return path ? Game.running.assets.frame(path) : null;
}

function resize(
  node: Node,
  frame: SpriteFrame,
  { cover, inside }: PictureOptions,
  ownBox: readonly [number, number],
): void {
  const box = cover ?? (inside === 'own' ? ownBox : inside);
  if (!box) return;
  const [width, height] = [Math.max(1, frame.width), Math.max(1, frame.height)];
  const scales = [box[0] / width, box[1] / height];
  const scale = cover ? Math.max(...scales) : Math.min(...scales);
  node.setSize(width * scale, height * scale);
}
