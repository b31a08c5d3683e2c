import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  numberOf,
  optionalNumber,
  recordOf,
  textOf,
  toId,
  toNumberOrText,
  withoutGaps,
} from '#framework/core/helpers/record';
import { serverTimestampMs } from '#games/restaurant/cook/CookStationState';
import { MicCookType } from '#games/restaurant/mic/MicCookType';

/** Who cooks what on a mic seat. An update makes a new record, so a change shows by identity. */
export interface CookRoomSeat {
  readonly micNum: number;
  /** "" for none, like `orderId`. */
  readonly memberId: string;
  readonly orderId: string;
  readonly micCookType: number;
  /** "idle", "cooking", "paused" or "bugged", in the server's letter case. */
  readonly cookState: string;
  /** Cooking time left at the server time `remainAtMs`. */
  readonly remainSeconds: number;
  readonly remainAtMs?: number;
  /** What the order has earned so far. */
  readonly currentAmount: number;
  readonly fishName?: string;
  readonly fishCount?: number;
  readonly cookedCount?: number;
  readonly fishIcon?: string;
  readonly meatRawIcon?: string;
  readonly meatCookedIcon?: string;
  readonly meatType?: number | string;
  readonly meatSkin?: number | string;
  readonly grade?: number;
}

/** The seat records of a push or an answer, in whichever of its shapes. */
export function seatRecordsIn(payload: unknown): Fields[] {
  const { seats, list, room_seats, seat } = asRecord(payload);
  const many = [payload, seats, list, room_seats].find(Array.isArray);
  if (many) return many.filter(isRecord);
  if (isRecord(seat)) return [seat];
  return firstOf(payload, 'mic_num', 'micNum') === undefined ? [] : [asRecord(payload)];
}

/** The seat number that a record names; 0 or less for none. */
export const micNumOf = (record: unknown): number => numberOf(record, ['mic_num', 'micNum']);
export const orderIdOf = (record: unknown): string => toId(firstOf(record, 'order_id', 'orderId'));
export const memberIdOf = (record: unknown): string => toId(firstOf(record, 'member_id', 'memberId'));

/** When the server made a record; undefined if it doesn't say. */
export const stampOf = (record: unknown): number | undefined =>
  serverTimestampMs(firstOf(record, 'server_ts', 'serverTs'));

export const isIdle = (seat: CookRoomSeat): boolean => seat.cookState.toLowerCase() === 'idle';

/** The order waits. Its cook may still sit at a stove of another kind than it needs. */
export const isPaused = (seat: CookRoomSeat): boolean => seat.cookState.toLowerCase() === 'paused';

/** Whether an order is on this stove, be it paused or not. */
export function holdsOrder(seat: CookRoomSeat): boolean {
  return seat.orderId !== '' && seat.micCookType !== MicCookType.Hang && !isIdle(seat);
}

export function readCookRoomSeat(record: Fields, micNum: number, defaultStampMs?: number): CookRoomSeat {
  const orderId = orderIdOf(record);
  const micCookType = numberOf(record, ['mic_cook_type', 'micCookType']);
  const fish = recordOf(record, 'fish');
  const grade = numberOf(record, 'grade');
  return withoutGaps({
    micNum,
    memberId: memberIdOf(record),
    orderId,
    micCookType,
    cookState: textOf(record, 'cook_state', 'cookState') || (orderId && micCookType ? 'cooking' : 'idle'),
    remainSeconds: Math.max(0, numberOf(record, ['remain_seconds', 'remainSeconds'])),
    remainAtMs: stampOf(record) ?? defaultStampMs,
    currentAmount: Math.max(0, numberOf(record, ['current_amount', 'currentAmount'])),
    fishName: textOf(fish, 'name') || undefined,
    fishCount: optionalNumber(fish, 'count'),
    cookedCount: optionalNumber(record, 'cooked_count'),
    fishIcon: textOf(fish, 'icon') || undefined,
    meatRawIcon: textOf(fish, 'meat_raw_icon', 'meatRawIcon') || undefined,
    meatCookedIcon: textOf(fish, 'meat_cooked_icon', 'meatCookedIcon') || undefined,
    meatType: toNumberOrText(firstOf(fish, 'meat_type', 'meatType')),
    meatSkin: toNumberOrText(firstOf(fish, 'meat_skin', 'meatSkin', 'meat_shape', 'meatShape')),
    grade: grade > 0 ? grade : undefined,
  });
}
