import { Component } from '#engine/scene/Component';
import { component, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { Pin } from '#engine/view/Pin';
import { type Fields, isRecord, textOf } from '#framework/core/helpers/record';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { LayoutMode } from '#framework/room/layout/LayoutMode';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { showFace } from '#framework/ui/pictures/showFace';
import { isMemberInMic } from '#games/restaurant/mic/MicState';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';

const WIDTH = 112;
const HEIGHT = 60;
const GAP = 4;
const MAX_TEXT_WIDTH = 76;
/** Between the screen's edge and the pill, and half as much beyond it. */
const PILL_INSET = 10;

function isListening({ is_hidden, isInMic, mic_state }: Fields): boolean {
  if (is_hidden === true || is_hidden === 1) return false;
  return typeof isInMic === 'boolean' ? !isInMic : !isMemberInMic(mic_state);
}

/** The badge above the sheet: how many are in the room without a seat, and the face of the first. */
export class OnlineAudienceEntryView extends Component {
  private _isCookStationOpen = false;
  private _onAction: (() => void) | null = null;
  private _members: unknown = [];

  override onLoad(): void {
    onTap(this, this.node, () => this._onAction?.());
    this.applyFromMemberList(this._members);
  }

  setActionHandler(handler: () => void): void {
    this._onAction = handler;
  }

  applyFromMemberList(members: unknown): void {
    this._members = members;
    const audience = Array.isArray(members) ? members.filter(isRecord).filter(isListening) : [];
    showFace(nodeIn(this.node, 'Avatar'), textOf(audience[0], 'avatar_url', 'avatar'), '');
    this._showCount(audience.length);
  }

  /** The caller applies the layout mode afterwards. */
  setCookStationOpen(isOpen: boolean): void {
    this._isCookStationOpen = isOpen;
  }

  applyLayoutMode(
    mode: LayoutMode,
    sheetHeight = LayoutMetrics.sheetHeight(mode),
    inputBarHeight = LayoutMetrics.inputBarTotalHeight,
  ): void {
    const isWanted = mode === LayoutMode.Half || (mode === LayoutMode.Mini && !this._isCookStationOpen);
    // Over a keyboard the sheet may rise so far that the badge would cover the top bar and the rating.
    const { visibleHeight, topChromeHeight } = LayoutMetrics;
    const top = inputBarHeight + sheetHeight + GAP + HEIGHT;
    this.node.active = isWanted && top <= visibleHeight - topChromeHeight;
    if (this.node.active) this.pinAboveSheet(sheetHeight, inputBarHeight);
  }

  pinAboveSheet(sheetHeight: number, inputBarHeight: number): void {
    const pin = this.node.ensure(Pin).set({ left: 0, bottom: inputBarHeight + sheetHeight + GAP });
    pin.align();
  }

  private _showCount(count: number): void {
    const label = componentIn(this.node, 'CountLabel', Label).set({ text: `${count}在线` });
    const textWidth = Math.min(label.node.width, MAX_TEXT_WIDTH);
    label.node.scale = textWidth / label.node.width;
    const pillWidth = Math.max(28, textWidth + 16);
    nodeIn(this.node, 'CountBg')!.width = pillWidth;
    nodeIn(this.node, 'Column')!.x = PILL_INSET + (pillWidth - WIDTH) / 2;
    nodeIn(this.node, 'BadgeBg')!.width = pillWidth + PILL_INSET * 1.5;
  }
}

const { avatarEmpty, badge, pill } = RestaurantUiPaths.onlineAudience;

export const onlineAudienceEntry: NodeSpec = {
  name: 'OnlineAudienceEntry',
  size: [WIDTH, HEIGHT],
  reach: [0, 12],
  with: [OnlineAudienceEntryView],
  children: [
    { name: 'BadgeBg', x: -WIDTH / 2, y: -5, anchor: [0, 0.5], sprite: badge },
    {
      name: 'Column',
      children: [
        {
          name: 'Avatar',
          y: 17,
          size: [40, 40],
          with: [component(RoundAvatar, { face: avatarEmpty })],
        },
        { name: 'CountBg', y: -14, size: [28, 28], sprite: pill },
        { name: 'CountLabel', y: -14, label: { fontSize: 23, lineHeight: 28 } },
      ],
    },
  ],
};
