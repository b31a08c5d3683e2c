import { Component } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { looksLikeHttpUrl } from '#framework/core/helpers/webAddress';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { placeMineBackdrop } from '#games/mining/ui/mineBackdrop';
import { minersCamp } from './camp/MinersCamp';

const ROOM = MiningUiPaths.bgRoomFull;
const LONGEST_ADDRESS = 2048;

/** The picture behind everything: the room's own, that of the stacking stage, or a server's mine site. */
export class RoomBackdrop extends Component {
  private _wanted: string = ROOM;
  private _showsMine = true;
  private _mineY = 0;
  private _floor = 0;

  /** The board's edges count from the canvas's middle. */
  cover(canvas: { width: number; height: number }, boardTop: number, boardBottom: number): void {
    const { scale, y } = placeMineBackdrop(canvas, boardTop);
    this.node.scale = scale;
    this._mineY = y;
    this._floor = (boardBottom - y) / scale;
    this._align();
  }

  /** Lines of the chat are hard to read over bright ores. */
  setBehindChat(isBehind: boolean): void {
    nodeIn(this.node, 'Ores')!.opacity = isBehind ? 80 : 255;
  }

  showRoom(): void {
    void this._show(ROOM);
  }

  showStack(): void {
    void this._show(MiningUiPaths.stack.bg);
  }

  /** The room's picture stands in until the site's has come, and for good if it can't be had. */
  showSite(address: unknown): void {
    void this._show(isPlainWebAddress(address) ? address : ROOM);
  }

  private async _show(source: string): Promise<void> {
    if (source === this._wanted) return;
    this._wanted = source;
    const shown = setPicture(this.node, source, { meanwhile: ROOM });
    // Each picture has a place of its own, and the room's is seen until the stacking stage's has come.
    if (source === MiningUiPaths.stack.bg) await shown;
    if (!this.isValid || source !== this._wanted) return;
    this._showsMine = source !== MiningUiPaths.stack.bg;
    this._align();
  }

  private _align(): void {
    this.node.y = this._showsMine ? this._mineY : 0;
    const den = nodeIn(this.node, 'Den')!;
    den.y = this._floor;
    den.scale = 1 / this.node.scale;
  }
}

export const roomBackdropSpec: NodeSpec = {
  name: 'RoomBackdrop',
  size: [720, 1600],
  sprite: ROOM,
  with: [RoomBackdrop],
  children: [minersCamp],
};

function isPlainWebAddress(address: unknown): address is string {
  if (typeof address !== 'string' || address.length > LONGEST_ADDRESS) return false;
  if (address !== address.trim() || !looksLikeHttpUrl(address)) return false;
  try {
    const { hostname, username, password } = new URL(address);
    return hostname !== '' && !username && !password;
  } catch {
    return false;
  }
}
