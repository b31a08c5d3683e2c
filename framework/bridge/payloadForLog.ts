import { EWebGameEventBack, EWebSocketMessageType } from '#framework/bridge/messages';
import { maskCredentials, maskValue } from '#framework/core/maskCredentials';
import { firstOf, isRecord, listOf, recordOf } from '#framework/core/record';

/** These arrive many times a second. */
const silent = new Set<unknown>([
  EWebGameEventBack.GC_MicVoiceNum,
  EWebGameEventBack.SHOW_RTC_EFFECT,
  EWebSocketMessageType.QZ_MINING_REALTIME,
]);

/** These carry long lists and whole pictures. */
const chat = new Set<unknown>([
  'GC_ChatBatch',
  'GC_ChatBubble',
  EWebGameEventBack.QZ_MINING_CHAT_UPSERT,
  EWebGameEventBack.QZ_MINING_CHAT_HISTORY,
  EWebSocketMessageType.CHAT_MESSAGES,
]);

/** What the log shows of a message's payload, without credentials; nothing for messages that would flood it. */
export function payloadForLog(type: unknown, data: unknown): unknown {
  // The host may answer with the bare token.
  if (type === EWebGameEventBack.DADUZARU_AUTH_REFRESH_BACK && !isRecord(data)) return maskValue(data);
  const kinds = [type, firstOf(data, 'msgType', 'msg_type')];
  if (kinds.some((kind) => silent.has(kind))) return undefined;
  return kinds.some((kind) => chat.has(kind)) ? chatSummary(data) : maskCredentials(data);
}

function chatSummary(data: unknown) {
  return {
    roomId: firstOf(data, 'roomId') ?? recordOf(data, 'room').id,
    nativeId: firstOf(data, 'nativeId'),
    type: firstOf(data, 'meta_type', 'metaType') ?? recordOf(data, 'chatMsg').meta_type,
    count: listOf(data, 'msgs', 'messages').length,
    imageBytes: String(firstOf(data, 'image') ?? '').length,
  };
}
