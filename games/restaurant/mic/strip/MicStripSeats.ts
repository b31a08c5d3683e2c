import { toText } from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';
import { type InviteRelation, resolveMicStripRelation } from '#games/restaurant/mic/InviteFriend';
import { MicModel } from '#games/restaurant/mic/MicModel';
import type { MicSeatData } from '#games/restaurant/mic/MicSeatData';
import { dataCenter } from '#games/restaurant/models';
import { type CookEventTip, isPersonalTip } from '#games/restaurant/session/cooking/CookEventTip';

const CLOSEST_FIRST: readonly InviteRelation[] = ['cp', 'friend', 'partner', 'other'];

/** What is left out comes from the models. */
interface StripInput {
  seats?: readonly MicSeatData[];
  room?: unknown;
  selfUid?: string;
  selfMemberId?: string;
  tips?: readonly CookEventTip[];
}

/** The taken seats as the strip lists them: the viewer, those who need help, then by closeness and by number. */
export function buildMicStripSeats(input: StripInput = {}): MicSeatData[] {
  const { restaurant, cookEvent } = dataCenter();
  const {
    seats = [],
    room = restaurant.roomSnapshot,
    selfUid = restaurant.selfUid,
    selfMemberId = restaurant.selfMemberId,
    tips = cookEvent.tips,
  } = input;
  const calls = tips.filter(
    (tip) => !isPersonalTip(tip) && (tip.expireAtMs <= 0 || tip.expireAtMs > serverNow()),
  );

  const rankOf = (seat: MicSeatData): number[] => {
    const ids = [seat.uid, seat.memberId].map(toText).filter(Boolean);
    const isSelf = [selfUid, selfMemberId].some((id) => ids.includes(toText(id)));
    const needsHelp = calls.some((tip) => tip.micNum === seat.micNum || ids.includes(toText(tip.memberId)));
    const relation = resolveMicStripRelation({
      ...MicModel.findMember(room, seat.uid, seat.memberId),
      ...restaurant.findRelationOverlay(ids),
    });
    const number = seat.micNum ?? Number.MAX_SAFE_INTEGER;
    return [isSelf ? 0 : 1, needsHelp ? 0 : 1, CLOSEST_FIRST.indexOf(relation), number];
  };

  return seats
    .filter((seat) => toText(seat.uid))
    .map((seat) => ({ seat, rank: rankOf(seat) }))
    .sort((a, b) => a.rank.map((place, i) => place - b.rank[i]!).find(Boolean) ?? 0)
    .map(({ seat }) => seat);
}
