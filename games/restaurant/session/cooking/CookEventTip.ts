/** The tips over the seats, and how the server's records become them. An `older` tip is the one on the same seat. */
import {
  asRecord,
  type Fields,
  firstOf,
  numberOf,
  textOf,
  toId,
  toText,
  withoutGaps,
} from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';
import { expiryMs } from '#games/restaurant/core/expiryMs';
import { BUG_CATCH_TTL_SEC } from '#games/restaurant/events/BugCatchEvent';
import {
  PERSONAL_EVENT_TTL_SEC,
  type PersonalEventType,
  personalEventTypeFromServer,
} from '#games/restaurant/events/PersonalEvent';
import { RESCUE_TTL_SEC } from '#games/restaurant/events/RescueEvent';
import { memberIdOf, orderIdOf } from './CookRoomSeat';

/** What happens on a seat for a limited time: an event for its cook, a call for help, or a bug in the pot. */
export interface CookEventTip {
  micNum: number;
  type: PersonalEventType | 'rescue' | 'bug';
  expireAtMs: number;
  eventId?: string;
  orderId?: string;
  /** The cook. */
  memberId?: string;
  /** For a personal event: the server's words. */
  tips?: string;
  /** For a rescue: 1 flip, 2 oil, 3 less fire. */
  helpType?: number;

  // Only for a tip of the type "bug".
  attackerFamilyName?: string;
  attackerNickname?: string;
  attackerAvatarUrl?: string;
  attackerMemberId?: string;
  attackerFamilyId?: string;
  victimNickname?: string;
  victimAvatarUrl?: string;
  catchCount?: number;
}

export const isPersonalTip = ({ type }: CookEventTip): boolean => type !== 'rescue' && type !== 'bug';

const optionalText = (record: unknown, ...names: string[]) => toText(firstOf(record, ...names)) || undefined;

export const eventIdOf = (record: unknown) => optionalText(record, 'event_id', 'eventId');
export const catchesOf = (record: unknown) => Math.max(0, numberOf(record, ['progress', 'catch_count']));
export const hasEnded = (record: unknown) => /^(done|expired)$/i.test(textOf(record, 'state'));

/** Whose tip it is. */
export type TipOwner = Pick<CookEventTip, 'orderId' | 'memberId'>;

export function ownerOfEvent(payload: unknown): TipOwner {
  const { member_id, target_member_id, from_member_id, from_member, to_member_id } = asRecord(payload);
  const named = [member_id, target_member_id, from_member_id, asRecord(from_member).member_id, to_member_id];
  return { orderId: orderIdOf(payload) || undefined, memberId: named.map(toId).find(Boolean) };
}

export function ownerOfSeat(seat: Fields): TipOwner {
  return { orderId: orderIdOf(seat) || undefined, memberId: memberIdOf(seat) || undefined };
}

/** Null for a kind of event that seats don't show. */
export function personalTip(payload: Fields, micNum: number): CookEventTip | null {
  const kind = firstOf(payload, 'event_type', 'eventType');
  // Only a cook's panel may call the oil so.
  const type = kind === 'fuel' ? null : personalEventTypeFromServer(kind);
  if (!type) return null;
  return withoutGaps({
    micNum,
    type,
    eventId: eventIdOf(payload),
    ...ownerOfEvent(payload),
    expireAtMs: endOf(payload, PERSONAL_EVENT_TTL_SEC),
    tips: optionalText(payload, 'tips'),
  });
}

/** Null without an event id, since nobody could answer it. */
export function rescueTip(payload: Fields, micNum: number, older?: CookEventTip): CookEventTip | null {
  const continued = older?.type === 'rescue' ? older : undefined;
  const eventId = toId(eventIdOf(payload)) || continued?.eventId;
  if (!eventId) return null;
  const helpType = numberOf(payload, ['help_type', 'helpType']);
  return withoutGaps({
    micNum,
    type: 'rescue',
    eventId,
    ...ownerOfEvent(payload),
    expireAtMs: endOf(payload, RESCUE_TTL_SEC, continued),
    // Where the server doesn't say, every client derives the same help from the id.
    helpType: helpType > 0 ? helpType : (continued?.helpType ?? 1 + (Number(eventId) % 3)),
  });
}

/** The same from a seat record, which may leave out what the older tip knows. */
export function seatRescueTip(seat: Fields, micNum: number, older?: CookEventTip): CookEventTip | null {
  const rescue = asRecord(seat.rescue);
  const continued = older?.type === 'rescue' ? older : undefined;
  const { orderId, memberId } = ownerOfSeat(seat);
  const asker = optionalText(rescue, 'from_member_id', 'fromMemberId', 'member_id', 'memberId');
  const payload = {
    event_id: firstOf(rescue, 'event_id', 'eventId', 'personal_event_id', 'personalEventId'),
    help_type: firstOf(rescue, 'help_type', 'helpType', 'event_type', 'eventType'),
    expire_at: firstOf(rescue, 'expire_at', 'expireAt'),
    order_id: orderId ?? continued?.orderId,
    member_id: memberId ?? asker ?? continued?.memberId,
  };
  return rescueTip(payload, micNum, continued);
}

export function bugTip(card: Fields, micNum: number, older?: CookEventTip): CookEventTip {
  return withoutGaps({
    ...bugOf(card, micNum, sameBug(card, older)),
    ...ownerOfEvent(card),
    victimNickname: optionalText(card, 'victim_nickname', 'victimNickname', 'member_nickname', 'nickname'),
    victimAvatarUrl: optionalText(card, 'victim_avatar_url', 'victimAvatarUrl', 'avatar_url'),
  });
}

/** The same from a seat record, which may leave out what the older tip knows. */
export function seatBugTip(seat: Fields, micNum: number, older?: CookEventTip): CookEventTip {
  const continued = sameBug(seat.bug, older);
  const tip = withoutGaps({ ...bugOf(seat.bug, micNum, continued), ...ownerOfSeat(seat) });
  return { ...continued, ...tip, catchCount: tip.catchCount || continued?.catchCount || 0 };
}

function sameBug(bug: unknown, older?: CookEventTip): CookEventTip | undefined {
  const eventId = eventIdOf(bug);
  const isSame = older?.type === 'bug' && (!eventId || !older.eventId || eventId === older.eventId);
  return isSame ? older : undefined;
}

function bugOf(bug: unknown, micNum: number, continued?: CookEventTip): CookEventTip {
  return {
    micNum,
    type: 'bug',
    eventId: eventIdOf(bug) ?? continued?.eventId,
    expireAtMs: endOf(bug, BUG_CATCH_TTL_SEC, continued),
    attackerFamilyName: optionalText(bug, 'attacker_family_name', 'attackerFamilyName'),
    attackerNickname: optionalText(bug, 'attacker_nickname', 'attackerNickname'),
    attackerMemberId: optionalText(bug, 'attacker_member_id', 'attackerMemberId'),
    attackerFamilyId: optionalText(bug, 'attacker_family_id', 'attackerFamilyId'),
    attackerAvatarUrl: optionalText(bug, 'attacker_avatar_url', 'attackerAvatarUrl', 'attacker_avatar'),
    catchCount: catchesOf(bug),
  };
}

/** The server's end time, else that of the tip which goes on, else a whole lifetime from now. */
function endOf(record: unknown, lifetimeSec: number, continued?: CookEventTip): number {
  const now = serverNow();
  const inherited = continued && continued.expireAtMs > now ? continued.expireAtMs : undefined;
  return expiryMs(firstOf(record, 'expire_at', 'expireAt')) ?? inherited ?? now + lifetimeSec * 1000;
}
