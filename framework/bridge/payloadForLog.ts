import { EWebGameEventBack, EWebSocketMessageType, MiningMessageBack } from '#framework/bridge/messages';
import { maskCredentials, maskValue } from '#framework/core/helpers/maskCredentials';
import { firstOf, ifPresent, isRecord, parsed, recordOf, withoutGaps } from '#framework/core/helpers/record';

/** These arrive many times a second, also where a game doesn't listen to them. */
export const frequent = new Set<unknown>([
  EWebGameEventBack.GC_MicVoiceNum,
  EWebGameEventBack.SHOW_RTC_EFFECT,
  EWebSocketMessageType.QZ_MINING_REALTIME,
]);

/** These carry long lists and whole pictures. */
const chat = new Set<unknown>([
  MiningMessageBack.GC_ChatBatch,
  MiningMessageBack.GC_ChatBubble,
  EWebGameEventBack.QZ_MINING_CHAT_UPSERT,
  EWebGameEventBack.QZ_MINING_CHAT_HISTORY,
  EWebSocketMessageType.CHAT_MESSAGES,
]);

/** What the log shows of a message's payload, without credentials; nothing for messages that would flood it. */
export function payloadForLog(type: unknown, data: unknown): unknown {
  // The host may answer with the bare token.
  if (type === EWebGameEventBack.DADUZARU_AUTH_REFRESH_BACK && !isRecord(data)) return maskValue(data);
  // The user info may name the member's encrypted id plainly "id".
  if (type === EWebGameEventBack.GET_USER_INFO_BACK && isRecord(data) && 'id' in data)
    return maskCredentials({ ...data, id: maskValue(data.id) });
  const kinds = [type, firstOf(data, 'msgType', 'msg_type')];
  if (kinds.some((kind) => frequent.has(kind))) return undefined;
  return kinds.some((kind) => chat.has(kind)) ? chatSummary(data) : maskCredentials(data);
}

/** A whole message of the host for a log line, also one that came as text or was cut off. */
export function messageForLog(message: unknown): string {
  if (isRecord(message)) {
    const data = payloadForLog(message.type, parsed(message.data));
    return JSON.stringify(maskCredentials({ ...message, data }));
  }
  const record = parsed(message);
  if (isRecord(record)) return messageForLog(record);
  // In plain text no field name tells which part is a credential, so of messages that carry one only the type is
  // logged.
  const text = String(message);
  const { DADUZARU_AUTH_REFRESH_BACK: token, GET_USER_INFO_BACK: userInfo } = EWebGameEventBack;
  const type = [token, userInfo].find((name) => text.includes(name));
  return type ? `${type} ***` : String(maskCredentials(text));
}

function chatSummary(data: unknown) {
  const lengthOf = (...names: string[]) =>
    ifPresent(firstOf(data, ...names), (value) => (value as { length?: number }).length);
  return withoutGaps({
    roomId: firstOf(data, 'roomId') ?? recordOf(data, 'room').id,
    nativeId: firstOf(data, 'nativeId'),
    type: firstOf(data, 'meta_type', 'metaType') ?? recordOf(data, 'chatMsg').meta_type,
    count: lengthOf('msgs', 'messages'),
    imageBytes: lengthOf('image'),
  });
}
