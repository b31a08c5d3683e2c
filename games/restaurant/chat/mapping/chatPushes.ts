import { GFM } from '#framework/core/GFM';
import { type Fields, textOf } from '#framework/core/helpers/record';
import { ChatMessageType, ChatSendStatus } from '#games/restaurant/chat/ChatMessage';
import { HostChat } from '#games/restaurant/host/HostChat';
import { pushEnvelope } from '#games/restaurant/host/pushEnvelope';
import { EWebGameEventBack, EWebSocketMessageType } from '#games/restaurant/messages';
import { dataCenter } from '#games/restaurant/models';
import { ChatRecord } from './ChatRecord';
import { giftLinesOf } from './giftLines';
import { mapChatMessage } from './mapChatMessage';
import { ownLineOf } from './ownLineOf';
import { skillLineOf } from './skillLine';

/** The viewer's own lines of these kinds have been shown since the host began to send them. */
const ECHOED_KINDS = ['text', 'image', 'gif'];

/** From now on the chat model takes the host's history and reports, and the server's pushes. */
export function bindChat(): void {
  new HostChat({ lineOf: mapChatMessage, ownLineOf }).bind();
  GFM.EventMgr.on(EWebGameEventBack.WebSocketMessageTrans, onWebSocketTrans);
}

export function pushSendGiftBroadcast(envelope: Fields): void {
  dataCenter().chat.appendMessages(giftLinesOf(envelope));
}

export function pushReleaseSkillBroadcast(envelope: Fields): void {
  const line = skillLineOf(envelope);
  if (line) dataCenter().chat.appendMessages([line]);
}

function onWebSocketTrans(message: unknown): void {
  const envelope = pushEnvelope(message, 'chatMsg', 'chat_msg');
  switch (textOf(envelope, 'msgType', 'msg_type')) {
    case EWebSocketMessageType.CHAT_MESSAGES:
      pushChatMessage(new ChatRecord(envelope));
      break;
    case EWebSocketMessageType.SEND_GIFT_BROADCAST:
      pushSendGiftBroadcast(envelope);
      break;
    case EWebSocketMessageType.RELEASE_SKILL_BROADCAST:
      pushReleaseSkillBroadcast(envelope);
  }
}

function pushChatMessage(record: ChatRecord): void {
  const { chat, restaurant, cookEvent } = dataCenter();
  // The gift's broadcast says the same.
  const mapped = record.metaType === 'gift_tip' ? null : mapChatMessage(record.envelope);
  if (!mapped) return;
  if (ECHOED_KINDS.includes(record.metaType) && restaurant.isSelf(mapped.sender?.userId)) return;
  const line = {
    sendStatus: ChatSendStatus.Success,
    ...mapped,
    timestampMs: mapped.timestampMs ?? Date.now(),
  };
  if (line.type !== ChatMessageType.BugHelp) {
    chat.appendMessages([line]);
    return;
  }
  chat.upsertMessage(line);
  cookEvent.applyBugCardFromChat(record.extra('bug_card', 'bugCard'), record.envelope);
}
