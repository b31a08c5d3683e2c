import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  numberOf,
  textOf,
  withoutGaps,
} from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';
import {
  type BugHelpInfo,
  type ChatMessage,
  ChatMessageType,
  type ChatSender,
  formatChatTime,
} from '#games/restaurant/chat/ChatMessage';
import { ChatRecord } from '#games/restaurant/chat/mapping/ChatRecord';
import { UNKNOWN_NAME } from '#games/restaurant/chat/mapping/chatSender';
import { expiryMs } from '#games/restaurant/core/expiryMs';
import { BUG_CATCH_MAX, BUG_CATCH_TTL_SEC } from '#games/restaurant/events/BugCatchEvent';
import { dataCenter } from '#games/restaurant/models';

/** Keeps one chat line for each bug, though both the restaurant's pushes and the chat tell of it, in any order. */

export const BUG_CARD_CONTENT_TEMPLATE = '我被{family_name}家族的{user_name}放虫了，快来三个人帮忙抓虫';

export function mapBugHelpFromChatEnvelope(envelope: Fields): ChatMessage | null {
  const record = new ChatRecord(envelope);
  const { message, member } = record;
  const card = record.extra('bug_card', 'bugCard') ?? envelope.bug_card;
  if (!isRecord(card)) return null;
  const victim = {
    userId:
      textOf(member, 'member_id', 'id') ||
      textOf(message, 'sender_id') ||
      textOf(card, 'target_member_id', 'targetMemberId') ||
      undefined,
    name: textOf(member, 'nickname', 'user_name') || textOf(message, 'sender_nickname') || undefined,
    avatarUrl: textOf(member, 'avatar_url', 'avatar') || textOf(message, 'sender_avatar') || undefined,
  };
  return cardLine(
    card,
    victim,
    textOf(message, 'msg_id', 'id') || textOf(envelope, 'msg_id'),
    record.text('content'),
  );
}

/** The victim's face and badges only come with the chat's copy of the card, which may have been there first. */
export function upsertBugHelpFromPush(payload: unknown): void {
  if (!isRecord(payload)) return;
  const victim = {
    userId: textOf(payload, 'victim_member_id', 'target_member_id', 'member_id') || undefined,
    name: textOf(payload, 'victim_nickname', 'victimNickname', 'member_nickname') || undefined,
  };
  dataCenter().chat.upsertMessage(cardLine(payload, victim));
}

/** The card's countdown keeps the end that it began with. */
export function patchBugHelpProgress(payload: unknown): void {
  const line = lineOfEvent(eventIdOf(payload));
  const before = line?.bugHelp;
  if (!line || !before) return;
  const { progress, need } = asRecord(payload);
  const { catchCount, catchNeed } = readBugHelp({
    progress: progress ?? before.catchCount,
    need: need ?? before.catchNeed,
  });
  const bugHelp = { ...before, catchCount, catchNeed, state: textOf(payload, 'state') || before.state };
  dataCenter().chat.upsertMessage({ ...line, bugHelp });
}

/** What this copy of the card lacks stays as an earlier one has told it. */
function cardLine(card: Fields, victim: Partial<ChatSender>, messageId = '', text = ''): ChatMessage {
  const eventId = eventIdOf(card);
  const held = dataCenter().chat.messages.find(({ id }) => id === messageId) ?? lineOfEvent(eventId);
  return {
    id: held?.id ?? (messageId || `bug_card_${eventId || Date.now()}`),
    type: ChatMessageType.BugHelp,
    sourceMetaType: 'bug_card',
    text: text || BUG_CARD_CONTENT_TEMPLATE,
    sender: { userId: '0', name: UNKNOWN_NAME, ...held?.sender, ...withoutGaps(victim) },
    timeText: formatChatTime(Date.now()),
    bugHelp: readBugHelp(card, held?.bugHelp),
  };
}

const eventIdOf = (card: unknown) => textOf(card, 'event_id', 'eventId');

function lineOfEvent(eventId: string): ChatMessage | undefined {
  return dataCenter().chat.messages.find(({ bugHelp }) => bugHelp?.eventId === eventId);
}

function readBugHelp(card: Fields, held?: BugHelpInfo): BugHelpInfo {
  const endMs = expiryMs(firstOf(card, 'expire_at', 'expireAt'));
  return {
    eventId: eventIdOf(card) || undefined,
    orderId: textOf(card, 'order_id', 'orderId') || undefined,
    familyName: textOf(card, 'attacker_family_name', 'attackerFamilyName') || undefined,
    attackerName: textOf(card, 'attacker_nickname', 'attackerNickname') || undefined,
    attackerMemberId: textOf(card, 'attacker_member_id', 'attackerMemberId') || undefined,
    catchCount: Math.max(0, numberOf(card, 'progress')),
    catchNeed: Math.max(1, numberOf(card, 'need') || BUG_CATCH_MAX),
    expireAt: endMs
      ? Math.floor(endMs / 1000)
      : (held?.expireAt ?? Math.floor(serverNow() / 1000) + BUG_CATCH_TTL_SEC),
    state: textOf(card, 'state') || 'active',
  };
}
