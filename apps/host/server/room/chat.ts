import { findPerson } from '#apps/host/server/people';
import { fail } from '#apps/host/server/routes';
import { type Fields, isRecord, numberOf, textOf, toNumber } from '#framework/core/helpers/record';
import { album, gifts, LONGEST_LINE, mentionsIn, RISKY_LINE } from './chatThings';
import { findMember, type Member, type Room, tell } from './Room';
import { memberRecord } from './records';

const KEPT_LINES = 500;
const PAGE = 20;
/** Lets a player see what becomes of a line that the censor refuses. */
const RISKY_WORD = '广告';

/** Adds a line to the history, and gives it with its id. */
function keep(room: Room, { person }: Member, content: Fields): Fields {
  const line = {
    id: String(++room.linesSoFar),
    room_id: room.plan.id,
    timestamp_ms: room.world.now(),
    member: memberRecord(room, person),
    ...content,
  };
  room.lines.push(line);
  if (room.lines.length > KEPT_LINES) room.lines.shift();
  return line;
}

/** Sends a line of any kind to everybody; the games' rules post their cards and hints with it. */
export function post(room: Room, member: Member, content: Fields): Fields {
  const line = keep(room, member, content);
  tell(room, 'CHAT_MESSAGES', { room: { id: room.plan.id }, member: line.member, chatMsg: line });
  return line;
}

/** A text, perhaps with a quote, or a picture of the album. */
export function say(room: Room, member: Member, body: Fields): Fields {
  const picture = album.find(({ name }) => name === body.picture);
  if (picture) return post(room, member, { meta_type: 'image', meta: { url: picture.url, w: 240, h: 180 } });
  const text = textOf(body, 'text');
  if (text === '' || text.length > LONGEST_LINE) fail(4201, `请输入 1 到 ${LONGEST_LINE} 个字`);
  if (text.includes(RISKY_WORD)) fail(RISKY_LINE, '消息含有违规内容');
  return post(room, member, {
    meta_type: 'text',
    meta: { content: text },
    mentions: mentionsIn(text),
    quote: isRecord(body.quote) ? body.quote : undefined,
  });
}

export function give(room: Room, giver: Member, giftId: unknown, targetId: unknown): void {
  const gift = gifts.find(({ id }) => id === toNumber(giftId)) ?? fail(4203, '没有这个礼物');
  const target = findMember(room, findPerson(targetId)) ?? fail(4003, '对方不在房间里');
  const targets = [{ ...memberRecord(room, target.person), gift_num: 1 }];
  const { id: gift_id, name: gift_name, icon_url, price: unit_price } = gift;
  const line = keep(room, giver, {
    meta_type: 'gift_card',
    extra: { gift_card: { gift_id, gift_name, icon_url, unit_price, targets } },
  });
  tell(room, 'SEND_GIFT_BROADCAST', {
    room: { id: room.plan.id },
    gift_send: { msg_id: line.id, member: line.member, gift, targets },
  });
}

/** The newest lines before the one with this id, or the newest of all. */
export function historyPage(room: Room, beforeId: unknown): Fields {
  const older = room.lines.filter((line) => numberOf(line, 'id') < (toNumber(beforeId) || Infinity));
  const msgs = older.slice(-PAGE);
  return { msgs, nextBeforeId: msgs[0]?.id, hasMore: older.length > PAGE };
}
