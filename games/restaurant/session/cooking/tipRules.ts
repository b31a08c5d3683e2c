/** What the server's pushes and answers do to the tips over the seats. */
import { type Fields, isRecord, numberOf, toId, toText } from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';
import { dataCenter } from '#games/restaurant/core/dataCenter';
import { BUG_CATCH_MAX } from '#games/restaurant/events/BugCatchEvent';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import {
  bugTip,
  type CookEventTip,
  catchesOf,
  eventIdOf,
  hasEnded,
  isPersonalTip,
  ownerOfEvent,
  ownerOfSeat,
  personalTip,
  rescueTip,
  seatBugTip,
  seatRescueTip,
  type TipOwner,
} from './CookEventTip';
import { micNumOf, orderIdOf } from './CookRoomSeat';
import { roomSeats, tipPart } from './refreshCookRoomSeats';
import { stoveOf, type TipTable } from './TipTable';

/** Whether pushes have told of a seat since the list of all seats was asked for. */
type HasNews = (micNum: number) => boolean;

export function applyCookEvent(tips: TipTable, payload: Fields): void {
  const micNum = seatOrOwnStove(payload);
  if (!micNum) return;
  const older = tips.at(micNum);
  // The bug has to go first.
  if (older?.type === 'bug' && older.expireAtMs > serverNow()) return;
  const tip = personalTip(payload, micNum);
  if (tip) tips.set(tip);
}

export function applyRescue(tips: TipTable, payload: Fields): void {
  const micNum = seatOf(payload, ownerOfEvent(payload));
  const state = payload.state ?? 'ask';
  if (state !== 'ask' && state !== 'pending') {
    // Also for one that isn't known, as in `endBug`.
    roomSeats.noteNews(micNum ? tipPart(micNum) : eventIdOf(payload));
    if (micNum) tips.clear(isOnSeat(micNum, 'rescue'));
    return;
  }
  if (!micNum) return;
  const tip = rescueTip(payload, micNum, tips.at(micNum));
  if (tip) tips.set(tip);
  else
    console.warn('[CookEvent] cook_rescue skip: missing event_id', { micNum, orderId: orderIdOf(payload) });
}

export function applyBugCard(tips: TipTable, card: Fields): void {
  if (hasEnded(card)) {
    endBug(tips, card);
    return;
  }
  const micNum = seatOrOwnStove(card);
  if (micNum) tips.set(bugTip(card, micNum, tips.at(micNum)));
}

export function applyBugProgress(tips: TipTable, payload: Fields): void {
  const bug = tips.all.find(isBug(eventIdOf(payload)));
  const catchCount = catchesOf(payload);
  // The last catch is told too, before the bug goes: its victim is shown each of them.
  if (bug) tips.set({ ...bug, catchCount });
  if (hasEnded(payload) || catchCount >= numberOf(payload, 'need', BUG_CATCH_MAX)) endBug(tips, payload);
}

/** Takes the bug or else the rescue that each seat tells of. A cooking seat that tells of neither keeps them. */
export function mergeSeats(tips: TipTable, seats: Fields[], hasNews: HasNews = () => false): void {
  for (const seat of seats) {
    const micNum = seatOf(seat, ownerOfSeat(seat));
    if (!micNum || hasNews(micNum)) continue;
    if (isRecord(seat.bug)) {
      if (hasEnded(seat.bug)) tips.clear(isOnSeat(micNum, 'bug'));
      else tips.set(seatBugTip(seat, micNum, tips.at(micNum)));
    } else if (isRecord(seat.rescue)) {
      mergeRescue(tips, seat, micNum);
    } else if (toText(seat.cook_state ?? seat.cookState).toLowerCase() === 'idle' || !orderIdOf(seat)) {
      tips.clear((tip) => tip.micNum === micNum);
    } else if (seat.has_personal_event === false) {
      tips.clear((tip) => tip.micNum === micNum && isPersonalTip(tip));
    }
  }
}

/** After a list of all seats: bugs and rescues that it doesn't tell of are over. Personal events are never in it. */
export function pruneTips(tips: TipTable, seats: Fields[], hasNews: HasNews): void {
  const byMic = new Map(seats.map((seat) => [seatOf(seat, ownerOfSeat(seat)), seat]));
  const isOver = ({ micNum, type }: CookEventTip) => !isRecord(byMic.get(micNum)?.[type]);
  tips.clear((tip) => !isPersonalTip(tip) && !hasNews(tip.micNum) && isOver(tip));
}

/** A test for the bug with this id. Without an id, no tip passes. */
export const isBug = (eventId?: string) => (tip: CookEventTip) =>
  tip.type === 'bug' && Boolean(eventId) && tip.eventId === eventId;

/** A test for the tip on this seat, if it is of this type. */
export const isOnSeat = (micNum: number, type: CookEventTip['type']) => (tip: CookEventTip) =>
  tip.micNum === micNum && tip.type === type;

function mergeRescue(tips: TipTable, seat: Fields, micNum: number): void {
  if (hasEnded(seat.rescue)) {
    tips.clear(isOnSeat(micNum, 'rescue'));
    return;
  }
  const tip = seatRescueTip(seat, micNum, tips.at(micNum));
  if (tip) tips.set(tip);
  else console.warn('[CookEvent] seat rescue skip: missing event_id', { micNum, ...ownerOfSeat(seat) });
}

/**
 * Also one that isn't known: a list of all seats that is under way may still bring it. Without an id, that whole list
 * counts as outdated.
 */
function endBug(tips: TipTable, payload: Fields): void {
  const id = eventIdOf(payload);
  roomSeats.noteNews(id);
  tips.clear(isBug(id));
}

function seatOf(record: Fields, owner: TipOwner): number | undefined {
  return micNumOf(record) > 0 ? micNumOf(record) : stoveOf(owner);
}

/** What names no cook is meant for the viewer; what names another one never is. */
function seatOrOwnStove(payload: Fields): number | undefined {
  const { restaurant } = dataCenter();
  const owner = ownerOfEvent(payload);
  const named = [owner.memberId, payload.target_member_id].map(toId).filter(Boolean);
  const isOwn = named.every((id) => restaurant.isSelf(id));
  const ownStove = isOwn ? stoveOf({ memberId: resolveOrderSessionIds().memberId }) : undefined;
  return seatOf(payload, owner) ?? ownStove;
}
