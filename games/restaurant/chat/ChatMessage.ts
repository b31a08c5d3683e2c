import { twoDigits } from '#framework/core/helpers/format';
import type { ChatMention } from '#games/restaurant/chat/ChatMention';

export enum ChatMessageType {
  Text = 'text',
  Image = 'image',
  Notice = 'notice',
  Quote = 'quote',
  BugHelp = 'bug_card',
  Gift = 'send_gift',
}

export enum ChatSendStatus {
  None = 0,
  Sending = 1,
  Success = 2,
  Failed = 3,
}

/** One line of the room's chat. */
export interface ChatMessage {
  /** The same line always has the same id, whichever way it arrives. */
  id: string;
  type: ChatMessageType;
  text?: string;
  sender?: ChatSender;
  timestampMs?: number;
  /** A ready label, for a line without `timestampMs`. */
  timeText?: string;
  sendStatus?: ChatSendStatus;
  /** The server refused the line for its content, and why. */
  riskRejected?: boolean;
  riskTip?: string;
  /** The server's name for the kind of line, such as "gif" or "hint". */
  sourceMetaType?: string;
  /** As the server sent them; `normalizeAtMentions` finds their places in the text. */
  mentions?: Partial<ChatMention>[];

  imageUrl?: string;
  /** The size at which the picture was last shown, so that the list can lay it out before it has loaded. */
  imageDisplayW?: number;
  imageDisplayH?: number;

  quoteMsgId?: string;
  quoteSenderNickname?: string;
  quoteSummary?: string;
  quoteMetaType?: string;
  quoteImageUrl?: string;

  noticeStyle?: 'fraud' | 'violation';
  hintLink?: ChatHintLink;
  gift?: ChatGiftInfo;
  bugHelp?: BugHelpInfo;
}

export interface ChatSender {
  /** The member id; "0" when unknown. */
  userId: string;
  name: string;
  avatarUrl?: string;
  /** The encrypted user id. */
  uid?: string;
  /** Role and nameplate, only for roles that have one. */
  familyManageRole?: number;
  familyPlateText?: string;
  familyPlateBgUrl?: string;
  titlePlateUrl?: string;
  wealthLv?: number;
  wealthClass?: number;
}

/** The link at the end of a notice. */
export interface ChatHintLink {
  title: string;
  url: string;
}

export interface ChatGiftInfo {
  iconUrl: string;
  giftName: string;
  count: number;
  /** The price of all of them together. */
  coin: number;
  giveText: string;
}

/** A call for help against a bug in the sender's pot. */
export interface BugHelpInfo {
  eventId?: string;
  orderId?: string;
  /** Who put the bug there. */
  familyName?: string;
  attackerName?: string;
  attackerMemberId?: string;
  catchCount: number;
  catchNeed: number;
  /** In seconds since the epoch. */
  expireAt: number;
  /** "active", "done" or "expired". */
  state: string;
}

/** For the developer's made-up lines: a picture that every game has, so it needs no server. */
export const MOCK_CHAT_AVATAR_URL = 'common/avatar_1';

/** "09:05" today, else "03-07 09:05"; "" for no time. */
export function formatChatTime(timeMs: number, nowMs = Date.now()): string {
  const time = new Date(timeMs);
  if (!(timeMs > 0) || Number.isNaN(time.getTime())) return '';
  const clock = `${twoDigits(time.getHours())}:${twoDigits(time.getMinutes())}`;
  if (time.toDateString() === new Date(nowMs).toDateString()) return clock;
  return `${twoDigits(time.getMonth() + 1)}-${twoDigits(time.getDate())} ${clock}`;
}
