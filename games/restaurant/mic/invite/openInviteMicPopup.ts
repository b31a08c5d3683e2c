import { App } from '#framework/core/App';
import type { InviteFriend } from '#games/restaurant/mic/InviteFriend';
import type { Invitation } from './sendInvitation';

export interface InviteMicOpenData extends Invitation {
  /** Sends the invitation in place of the popup. */
  onInvite?: (friend: InviteFriend) => unknown;
  /** Shown in place of the server's list, even if it is empty. */
  friends?: readonly InviteFriend[];
  useDemo?: boolean;
}

export function openInviteMicPopup(data: InviteMicOpenData = {}) {
  return App.instance.uiManager.open('InviteMicPopup', data);
}
