import { Toast } from '#framework/ui/Toast';
import {
  type CookSeatPopupOptions,
  type InviteArriveInfo,
  openCookSeatPopup,
} from '#games/restaurant/cook/seatPopup/openCookSeatPopup';
import { inviteArriveSubtitle } from './InviteFriend';

/** Announces an invitation and offers the seats in the inviter's name. The host's live invitations go to the shell. */
export function openInviteMicArrive(options: CookSeatPopupOptions & { inviteFrom: InviteArriveInfo }) {
  Toast.show(`${options.inviteFrom.nick}：${inviteArriveSubtitle(options.inviteFrom)}`);
  return openCookSeatPopup({
    ...options,
    footerMode: 'invite',
    onSeated: (seat) => {
      Toast.show(`已上麦 · ${seat.kind}`);
      options.onSeated?.(seat);
    },
  });
}
