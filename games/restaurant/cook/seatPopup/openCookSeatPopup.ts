import { App } from '#framework/core/App';
import type { Inviter } from '#games/restaurant/mic/InviteFriend';
import type { MicCookKind } from '#games/restaurant/mic/MicCookType';
import type { MicKindSummary } from '#games/restaurant/mic/MicSeatData';

export type CookSeatFooterMode =
  'hasOrderOffMic' | 'noOrderOffMic' | 'noOrderOnMic' | 'switchCookSeat' | 'invite';

/** The member who has invited the viewer to the mic. */
export type InviteArriveInfo = Pick<Inviter, 'nick' | 'relation' | 'avatarUrl' | 'subtitle' | 'sex'>;

export interface CookSeatPopupOptions {
  hasOrder?: boolean;
  onMic?: boolean;
  /** On a stove, not on a chat seat. */
  onCookSeat?: boolean;
  /** By default the room tells. */
  isOwnFamily?: boolean;
  /** The kind of the viewer's order, or else its cook type. With neither, the server is asked. */
  matchedCookKind?: MicCookKind;
  matchedCookType?: number;
  /** What the footer's button takes when the order's kind isn't known; by default the pan. */
  selectedCookKind?: MicCookKind;
  /** The footer to show; by default order and seat decide. */
  footerMode?: CookSeatFooterMode;
  inviteFrom?: InviteArriveInfo;
  /** By default the room's seats, and the counts of those that are free. */
  seats?: MicKindSummary[];
  gameRemain?: number;
  hangRemain?: number;
  /** Called when a seat was asked for; the server may still refuse it. */
  onSeated?: (seat: MicKindSummary) => void;
}

/** Lets the viewer choose a seat by its kind. One that is open stays as it is. */
export function openCookSeatPopup(options: CookSeatPopupOptions = {}) {
  return App.instance.uiManager.open('CookSeatPopup', options);
}
