import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import type { MiningChatMessage } from '#games/mining/room/chat/MiningChatMessage';
import { RecentMap } from './RecentMap';

/** The framed bubbles of members who own one. The host draws each to size, and is asked once for each size. */
export class HostBubbles {
  private readonly _assets = Game.running.assets;
  private readonly _requested = new RecentMap<true>(200);
  private readonly _frames = new RecentMap<Promise<SpriteFrame | null>>(100, async (decoding) => {
    const frame = await decoding;
    if (frame) this._assets.free(frame);
  });

  /** Null until the host's answer for this size is part of the message, and if that can't be decoded. */
  async frameFor(
    message: MiningChatMessage,
    bubble: { width: number; height: number },
  ): Promise<SpriteFrame | null> {
    const { nativeId = '', roomId = '', nativeBubble, chatFrameId } = message;
    const [width, height] = [Math.ceil(bubble.width), Math.ceil(bubble.height)];
    const request = [roomId, nativeId, width, height].join(':');
    if (!this._requested.get(request)) {
      this._requested.set(request, true);
      MiningBridge.requestChatBubble(nativeId, roomId, width, height);
    }
    if (nativeBubble?.width !== width || nativeBubble.height !== height) return null;
    const key = `${request}:${chatFrameId}`;
    const decoding = this._frames.get(key) ?? this._assets.loadImage(nativeBubble.image);
    this._frames.set(key, decoding);
    return decoding;
  }

  /** To be called when the chat is emptied: messages that come again have lost the host's answers. */
  askAnew(): void {
    this._requested.clear();
  }

  clear(): void {
    this._frames.clear();
  }
}
