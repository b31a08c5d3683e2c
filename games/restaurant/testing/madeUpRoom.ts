/** For tests: a family's room as the server describes it. */
import type { Fields } from '#framework/core/helpers/record';
import { FamilyManageRole, FamilyRole } from '#games/restaurant/core/FamilyRole';
import { MicCookType } from '#games/restaurant/mic/MicCookType';
import { MicState } from '#games/restaurant/mic/MicState';

export const ROOM_ID = 1187;

/** A member record. Its encrypted id is "u" and the member id. */
export function member(memberId: number, nickname: string, more: Fields = {}) {
  const id = `u${memberId}`;
  const role = { family_role: FamilyRole.NEW_NORMAL_MEMBER, mic_state: MicState.Default };
  return { id, uid: id, member_id: String(memberId), nickname, ...role, ...more };
}
export type Member = ReturnType<typeof member>;

export const ME = member(7, '小满', {
  family_role: FamilyRole.OWNER,
  family_manage_role: FamilyManageRole.OWNER,
});
export const AYOU = member(8, '阿柚');
export const DOUDOU = member(9, '豆豆');

/** Seats 1 to 5 are the stoves of that cook type (fry, pan, boil, steam, roast); 17 and 18 are for chatting. */
const SEATS = [1, 2, 3, 4, 5, 17, 18];
const cookTypeOf = (micNum: number) => (micNum <= MicCookType.Roast ? micNum : MicCookType.Hang);

/** The room with these three members, of whom some are seated: `roomWith({ 2: ME, 17: AYOU })`. */
export function roomWith(seated: Partial<Record<number, Member>> = {}, more: Fields = {}): Fields {
  const members = new Map([ME, AYOU, DOUDOU].map((one): [string, Fields] => [one.id, one]));
  for (const [micNum, one] of Object.entries(seated))
    if (one) members.set(one.id, { ...one, mic_state: MicState.Open, mic_num: Number(micNum) });
  return {
    id: ROOM_ID,
    title_theme: '好味小馆',
    pretty_id: '1187',
    mode: 31,
    ext: { family_grade: { grade: 3 }, leader: { id: ME.id, member_id: ME.member_id } },
    member_list: [...members.values()],
    mic_areas: SEATS.map((micNum) => ({
      mic_num: micNum,
      mic_cook_type: cookTypeOf(micNum),
      state: 1,
      uid: seated[micNum]?.uid,
      member_id: seated[micNum]?.member_id,
    })),
    ...more,
  };
}

/** A record of "cook_seat_sync" and of the room's seats: a member cooks an order on a stove. */
export function cookingSeat(micNum: number, cook: Member, orderId: number, more: Fields = {}): Fields {
  return {
    mic_num: micNum,
    member_id: cook.member_id,
    order_id: orderId,
    mic_cook_type: cookTypeOf(micNum),
    cook_state: 'cooking',
    remain_seconds: 90,
    server_ts: Date.now(),
    current_amount: 1200,
    fish: { name: '三文鱼', count: 6 },
    ...more,
  };
}
