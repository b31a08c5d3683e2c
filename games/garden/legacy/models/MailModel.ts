/*
 * Keeps the player's mail in a list and tracks what has been read and claimed. The server's
 * payload replaces the list and `addMail` puts a new one in front. Single and joint claims share
 * the test `isClaimable`, and both set `hasClaimed` before they notify, so the same rewards aren't
 * handed out twice.
 */
import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, listOf, numberOf, recordsOf, textOf, toFlag } from '#framework/core/helpers/record';

export enum MailType {
  System = 1,
  BattleReport = 2,
  Friend = 3,
  Reward = 4,
}

export interface Mail {
  mailId: string;
  sendTime: number;
  isRead: boolean;
  rewards: unknown[];
  hasClaimed: boolean;
}

/**
 * Mail without rewards doesn't count as unclaimed, whatever its flag says.
 */
const isClaimable = (mail: Mail) => mail.rewards.length > 0 && !mail.hasClaimed;

/** The player's mail and the rewards in it. */
export class MailModel extends BaseModel<{
  'mail:updated': [];
  'mail:read': [{ mailId: string }];
  'mail:claimed': [{ mailId: string; rewards: unknown[] }];
  'mail:deleted': [{ mailId: string }];
  'mail:received': [Mail];
  'mail:claimedAll': [{ rewards: unknown[]; mailIds: string[] }];
}> {
  private _mails: Mail[] = [];

  get unreadCount(): number {
    return this._mails.filter(({ isRead }) => !isRead).length;
  }

  get unclaimedCount(): number {
    return this._mails.filter(isClaimable).length;
  }

  /** Newest first. */
  getAllMails(): Mail[] {
    // `sort` works in place, so it gets a copy and the stored order stays. Mails of equal
    // `sendTime` keep their stored order.
    return [...this._mails].sort((a, b) => b.sendTime - a.sendTime);
  }

  updateFromServer(payload: Fields): void {
    this._mails = recordsOf(payload, 'mails').map((record) => ({
      ...record,
      mailId: textOf(record, 'mailId'),
      sendTime: numberOf(record, 'sendTime'),
      isRead: toFlag(record.isRead),
      rewards: listOf(record, 'rewards'),
      hasClaimed: toFlag(record.hasClaimed),
    }));
    this.notify('mail:updated');
  }

  addMail(mail: Mail): void {
    // The list keeps a shallow copy, so marking it read or claimed leaves the caller's `isRead`
    // and `hasClaimed` alone.
    this._mails.unshift({ ...mail });
    this.notify('mail:received', mail);
  }

  markRead(mailId: string): void {
    const mail = this._mail(mailId);
    if (!mail || mail.isRead) return;
    mail.isRead = true;
    this.notify('mail:read', { mailId });
  }

  deleteMail(mailId: string): void {
    if (!this._mail(mailId)) return;
    this._mails = this._mails.filter((mail) => mail.mailId !== mailId);
    this.notify('mail:deleted', { mailId });
  }

  /**
   * Returns null, without an event, for an unknown id, mail without rewards or a repeated claim.
   */
  claimRewards(mailId: string): unknown[] | null {
    const mail = this._mail(mailId);
    if (!mail || !isClaimable(mail)) return null;
    mail.hasClaimed = true;
    this.notify('mail:claimed', { mailId, rewards: mail.rewards });
    return mail.rewards;
  }

  claimAllRewards(): { rewards: unknown[]; mailIds: string[] } {
    // The list is fixed before the flags change; filtering again after the loop would find nothing
    // to pay out.
    const mails = this._mails.filter(isClaimable);
    for (const mail of mails) mail.hasClaimed = true;
    const claimed = {
      rewards: mails.flatMap((mail) => mail.rewards),
      mailIds: mails.map((mail) => mail.mailId),
    };
    // With nothing to claim no event is sent, and the caller gets two empty lists.
    if (mails.length > 0) this.notify('mail:claimedAll', claimed);
    return claimed;
  }

  private _mail(mailId: string): Mail | undefined {
    return this._mails.find((mail) => mail.mailId === mailId);
  }
}
