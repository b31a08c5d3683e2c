import { Component } from '#engine/scene/Component';
import { component, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { looksLikeHttpUrl } from '#framework/core/helpers/webAddress';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { showFace } from '#framework/ui/pictures/showFace';
import { setShown } from '#framework/ui/setShown';
import { kindToMicCookType, type MicCookKind, micCookTypeLabel } from '#games/restaurant/mic/MicCookType';
import type { MicSeatData } from '#games/restaurant/mic/MicSeatData';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { kindInk, overKitchen } from '#games/restaurant/ui/specs';
import { MIC_SEAT_TAG_PATH, MicSeatCellMetrics } from './MicSeatItem';
import { SeatNotices } from './SeatNotices';
import { SpeakWave } from './SpeakWave';

const { mic: pictures } = RestaurantUiPaths;

/** One mic seat: who sits on it, its kind, whether they speak, and what happens in their pot. */
export class MicSeatCellView extends Component {
  /** Off where the cell's host shows the tips and countdowns itself. */
  cookEventTipEnabled = true;

  private _seat: MicSeatData | null = null;

  get data(): MicSeatData | null {
    return this._seat;
  }

  bind(seat: MicSeatData): void {
    this._show(seat);
  }

  unbind(): void {
    this._show(null);
  }

  setSpeaking(isSpeaking: boolean): void {
    if (this._seat) this._seat.speaking = isSpeaking;
    setShown(this.node, 'SpeakWave', isSpeaking);
    setShown(this.node, 'SpeakBadge', isSpeaking);
  }

  private _show(seat: MicSeatData | null): void {
    this._seat = seat;
    const sitter = seat?.uid || seat?.avatarUrl ? seat : null;
    setShown(this.node, 'Empty', !sitter);
    setShown(this.node, 'Avatar', sitter !== null);
    setShown(this.node, 'AvatarRing', sitter !== null);
    if (sitter) showFace(nodeIn(this.node, 'Avatar'), sitter.avatarUrl, '');
    const frameUrl = sitter?.frameUrl?.trim() ?? '';
    void setPicture(nodeIn(this.node, 'AvatarFrame'), looksLikeHttpUrl(frameUrl) ? frameUrl : null, {
      meanwhile: null,
    });
    this._showTag(seat?.kind ?? null);
    this.setSpeaking(seat?.speaking ?? false);
    componentIn(this.node, 'Notices', SeatNotices).follow(this.cookEventTipEnabled ? (seat?.micNum ?? 0) : 0);
  }

  private _showTag(kind: MicCookKind | null): void {
    setShown(this.node, 'Tag', kind !== null);
    if (!kind) return;
    void setPicture(nodeIn(this.node, 'Tag'), MIC_SEAT_TAG_PATH[kind]);
    componentIn(this.node, 'Kind', Label).set({
      text: micCookTypeLabel(kindToMicCookType(kind)) || '闲聊',
      outline: { color: kindInk[kind], width: 2.5 },
    });
  }
}

interface CellOptions {
  avatarLocalY?: number;
  /** The picture of the free seat, and its size. */
  empty?: readonly [path: string, size: number];
  cookEventTipEnabled?: boolean;
}

export function micSeatCell({
  avatarLocalY: y = 4,
  empty: [emptyPicture, emptySize] = [pictures.avatarEmpty, MicSeatCellMetrics.avatarEmptyDraw],
  cookEventTipEnabled = true,
}: CellOptions = {}): NodeSpec {
  const { width, height, avatar, frame, tagW, tagH, tagY, speakBadge } = MicSeatCellMetrics;
  const ripple: NodeSpec = { name: 'Ripple', size: [100, 100], sprite: pictures.ripple };
  return {
    name: 'MicSeatCell',
    size: [width, height],
    with: [component(MicSeatCellView, { cookEventTipEnabled })],
    children: [
      {
        name: 'SpeakWave',
        y,
        size: [114, 114],
        active: false,
        sprite: pictures.ripple,
        with: [SpeakWave],
        children: [ripple, ripple, ripple],
      },
      { name: 'Empty', y, size: [emptySize, emptySize], sprite: emptyPicture },
      {
        name: 'Avatar',
        y,
        size: [avatar, avatar],
        active: false,
        with: [component(RoundAvatar, { face: pictures.faceless, ring: '' })],
      },
      { name: 'AvatarRing', y, active: false, sprite: pictures.ring },
      { name: 'AvatarFrame', y, size: [frame, frame] },
      {
        name: 'Tag',
        y: tagY,
        size: [tagW, tagH],
        active: false,
        children: [
          { name: 'Kind', x: 15, size: [42, 28], label: overKitchen('', 22, { overflow: 'shrink' }) },
        ],
      },
      {
        name: 'SpeakBadge',
        x: 33,
        y: y + 31,
        size: [speakBadge, speakBadge],
        active: false,
        sprite: pictures.speakingBadge,
      },
      { name: 'Notices', y: 34, with: [component(SeatNotices, { tipScale: 0.78 })] },
    ],
  };
}
