/*
 * Turns a gift broadcast into chat lines. giftLinesOf checks the room, splits the sending into its
 * wrapped units and has mapGiftUnit make a line of each, which it then stamps with the current
 * time and, where it can, the server's id. mapGiftUnit needs no broadcast around its unit, so a
 * gift card in a chat message can go through it as well.
 */
import {
  type Fields,
  firstOf,
  isRecord,
  numberOf,
  optionalNumber,
  recordOf,
  recordsOf,
  textOf,
  toFlag,
  toId,
} from '#framework/core/helpers/record';
import { type ChatMessage, ChatMessageType, ChatSendStatus } from '#games/restaurant/chat/ChatMessage';
import { roomIdOf } from '#games/restaurant/core/roomIdOf';
import { nextBridgeSeq } from '#games/restaurant/host/nextBridgeSeq';
import { dataCenter } from '#games/restaurant/models';
import { senderOf } from './chatSender';
import { composeWithMentions } from './lineFields';

/** Gifts of this category get no line. */
const UNANNOUNCED_CATEGORY = 3;

/** One line for each gift of a broadcast; none for another room's. */
export function giftLinesOf(envelope: Fields): ChatMessage[] {
  if (!isGiftBroadcastRoom(envelope)) return [];
  const send = recordOf(envelope, 'gift_send', 'giftSend');
  const wrappers = recordsOf(send, 'multi_gift_wrapper', 'multiGiftWrapper');
  const isWrapped = wrappers.length > 0;
  // A sending flagged as multi but without wrappers gives no line; unchecked, its outer record
  // would pass for a single gift.
  if (!isWrapped && toFlag(firstOf(envelope, 'is_multi', 'isMulti'))) return [];
  // The outer price holds for every unit: at 39, a unit whose own gift costs 1 comes to 117 coins
  // for three targets.
  const price = optionalNumber(send.gift, 'price');
  return (isWrapped ? wrappers : [send]).flatMap((unit) => {
    const line = mapGiftUnit(unit, [unit.member, send.member].find(isRecord) ?? {}, price);
    if (!line) return [];
    // With the server's own id, the same gift in a page of history is recognised.
    const msgId = textOf(unit, 'msg_id');
    return { ...line, id: /^[1-9]\d*$/.test(msgId) ? msgId : line.id, timestampMs: Date.now() };
  });
}

/** The line of one gift to any number of members. `price` replaces the gift's own. */
export function mapGiftUnit(unit: Fields, giver: Fields, price?: number): ChatMessage | null {
  const { gift } = unit;
  const listed = recordsOf(unit, 'targets');
  const targets = listed.length > 0 ? listed : [unit.target].filter(isRecord);
  if (!isRecord(gift) || numberOf(gift, 'category') === UNANNOUNCED_CATEGORY || targets.length === 0)
    return null;
  const { text, mentions } = composeWithMentions(
    targets.flatMap((target, i) => [i ? '、' : '赠送给 ', target]),
  );
  // A target with no count, or a count of zero, still stands for one gift.
  const count = targets.reduce(
    (sum, target) => sum + Math.max(1, numberOf(target, ['gift_num', 'giftNum'])),
    0,
  );
  return {
    id: `sgb_${textOf(gift, 'uuid', 'id') || 'gift'}_${nextBridgeSeq()}`,
    type: ChatMessageType.Gift,
    sourceMetaType: 'send_gift',
    sendStatus: ChatSendStatus.Success,
    text,
    mentions,
    sender: senderOf(giver),
    gift: {
      iconUrl: textOf(gift, 'icon_url', 'iconUrl'),
      giftName: textOf(gift, 'name') || '礼物',
      count,
      coin: Math.max(0, price ?? numberOf(gift, 'price')) * count,
      giveText: text,
    },
  };
}

function isGiftBroadcastRoom(envelope: Fields): boolean {
  const { roomId, roomSnapshot } = dataCenter().restaurant;
  const named = toId(roomIdOf(envelope.room));
  const known = [roomId >= 0 ? String(roomId) : '', toId(roomIdOf(roomSnapshot))].filter(Boolean);
  // Refused only if the broadcast names a room and this client knows its own; with either unknown,
  // it passes.
  return !named || known.length === 0 || known.includes(named);
}
