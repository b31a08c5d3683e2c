/*
 * Puts the host's account of the entries on the screen and sends taps back through the bridge. A
 * new state first sets what is visible and hands the banners to the carousel, then writes the
 * values and the ring, and lays out the row last. Without a state everything is hidden and the
 * rest is skipped.
 */
import { Component } from '#engine/scene/Component';
import { Graphics } from '#engine/view/Graphics';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import type { RoomEntries } from '#games/mining/host/MiningRoomEntries';
import { MiningRoomBannerCarousel } from './MiningRoomBannerCarousel';

/** From left to right. */
const ENTRIES = [
  ['RedPacket', 'redPacket'],
  ['HostTask', 'hostTask'],
  ['Graduation', 'graduation'],
] as const;
/**
 * Only under these actions is the red packet's ring drawn.
 */
const COUNTING_ACTIONS = ['running', 'pause', 'resume'];

/** The row above the input bar that leads into the host's features. The host says what it shows. */
export class MiningRoomEntriesView extends Component {
  override onLoad(): void {
    for (const [name, kind] of ENTRIES)
      onTap(this, nodeIn(this.node, name), () => MiningBridge.openRoomEntry(kind));
    this._carousel.onClick = (id) => MiningBridge.openRoomEntry('banner', id);
  }

  applyState(entries: RoomEntries | null): void {
    const { node } = this;
    for (const [name, kind] of ENTRIES) setShown(node, name, entries?.[kind].visible ?? false);
    setShown(node, 'Banner', Boolean(entries?.banners.length));
    // Stands before the return for null, so that the carousel gets an empty list too and drops the
    // pictures of the old one.
    this._carousel.applyBanners(entries?.banners ?? []);
    if (!entries) return;
    this._writeValue('RedPacket', entries.redPacket.amountText);
    this._writeValue('HostTask', entries.hostTask.scoreText);
    setShown(node, 'Graduation/Unread', entries.graduation.unread);
    this._drawRing(entries.redPacket);
    // Has to follow the changes of visibility, since hidden entries take up no room.
    this.applyLayout(node.width);
  }

  /**
   * At a width of 720 the row begins at -322. An entry 88 wide is centred at -278, and the next
   * begins at -226. The banner is placed from the other side, with its right edge 16 from the
   * row's end.
   */
  applyLayout(width: number): void {
    this.node.setSize(width, 120);
    let left = 38 - width / 2;
    for (const [name] of ENTRIES) {
      const entry = nodeIn(this.node, name);
      if (!entry?.active) continue;
      entry.x = left + entry.width / 2;
      left += entry.width + 8;
    }
    const banner = this._carousel.node;
    banner.x = width / 2 - 16 - banner.width / 2;
  }

  private get _carousel(): MiningRoomBannerCarousel {
    return componentIn(this.node, 'Banner', MiningRoomBannerCarousel);
  }

  /** The unit follows the value, and the two stand in the middle. */
  private _writeValue(entry: string, text: string): void {
    const value = componentIn(this.node, `${entry}/Value`, Label).set({ text }).node;
    const unit = componentIn(this.node, `${entry}/Unit`, Label).node;
    // Here x is a left edge: a value 30 wide with a unit of 20 begins at -25, and the unit runs
    // from 5 to 25.
    value.x = -(value.width + unit.width) / 2;
    unit.setPosition(value.x + value.width, value.y);
  }

  /** The time that is left, as an arc that ends at twelve o'clock. */
  private _drawRing({ action, progress }: RoomEntries['redPacket']): void {
    const pen = componentIn(this.node, 'RedPacket/Progress/Arc', Graphics).clear();
    // `progress` is the part used up, in degrees. At 0 the arc runs from 90 to 450, the full ring;
    // at 270 it runs from 90 to 180, a quarter. From 360 on only the clearing above takes effect.
    if (COUNTING_ACTIONS.includes(action) && progress < 360)
      pen.arc(0, 0, 26, 90, 450 - progress).stroke('#ffde4b', 3);
  }
}
