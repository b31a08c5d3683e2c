import { Component } from '#engine/scene/Component';
import { looksLikeHttpUrl } from '#framework/core/helpers/webAddress';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { GifDecoder } from './GifDecoder';

/**
 * The picture, gif or dice face of a message, fitted into its box. A gif shows its first frame, and moves where the
 * browser can decode it. Each view shows one thing and ends with it, which drops what is still under way.
 */
export class MiningChatMediaView extends Component {
  /** `source` is an address or a resource path. */
  async load(source: string, kind: string, box: readonly [number, number]): Promise<void> {
    await setPicture(this.node, source, { inside: box });
    if (!this.isValid || kind !== 'gif' || !GifDecoder.isOffered || !looksLikeHttpUrl(source)) return;
    const gif = new GifDecoder();
    this.atEnd(() => gif.close());
    try {
      if ((await gif.open(source)) < 2) return;
      while (this.isValid) {
        const { frame, seconds } = await gif.next();
        void setPicture(this.node, frame, { inside: box });
        await this.wait(seconds);
      }
    } catch {
      // What is shown stays, as a still picture.
    }
  }
}
