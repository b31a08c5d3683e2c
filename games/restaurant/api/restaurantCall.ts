/** What the restaurant's clients share: a call is a row, it never rejects, and it shows nothing. */
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { toastTextOf } from '#framework/bridge/ApiUtil';
import { type Fields, recordsOf, toId, toWireId, withoutGaps } from '#framework/core/helpers/record';
import { learnServerTime } from '#framework/core/serverClock';
import { apiCalls } from '#framework/room/http/apiCalls';
import { readVerdict, type Verdict, type VerdictRules } from '#framework/room/http/readVerdict';
import { restaurantLog } from '#games/restaurant/projectDef';
import { stampOf } from '#games/restaurant/session/cooking/CookRoomSeat';

interface Outcome {
  /** The server's code, an HTTP status, or one of the client's negative codes. */
  code: number;
  /** The server's words for the player, for the calls that have any. */
  tips?: string;
}

/** How a call ended, with what it `Gives` on success. `error` is never empty for a failure, and fit for a toast. */
export type RestaurantApiResult<Gives = unknown> =
  | (Outcome & { ok: true; error?: string } & Gives)
  | (Outcome & { ok: false; error: string } & Partial<Gives>);

export type Id = number | string;

/** Whose request it is; by default the signed-in member's. */
export interface ForMember {
  memberId?: Id;
}

export interface ForFamily extends ForMember {
  familyId?: Id;
}

/** A verdict with the whole answer, for the few calls whose data isn't a plain record. */
export type Reply = Verdict & { answer: unknown };

export const call = apiCalls((answer, rules: VerdictRules, askedAtMs): Reply => {
  const verdict = readVerdict(answer, rules);
  const stamp = stampOf(verdict.data);
  if (stamp) learnServerTime(stamp, askedAtMs);
  if (!verdict.ok) restaurantLog(`[RestaurantApi] ${rules.tag} error`, verdict.error);
  return { ...verdict, answer };
});

export function resultOf<Gives extends object>(reply: Reply, gives: Gives): RestaurantApiResult<Gives> {
  const { ok, code, error = '' } = reply;
  const tips = reply.tips && toastTextOf(reply.tips);
  if (ok) return withoutGaps({ ok, code, tips, ...gives });
  const nothing: Partial<Gives> = {};
  return withoutGaps({ ok, code, tips, error: toastTextOf(error), ...nothing });
}

// The usual ways to read a reply.

export const outcomeOnly = (reply: Reply) => resultOf(reply, {});
export const withData = (reply: Reply) => resultOf(reply, { data: reply.data });

/** The list is there for a failure too, empty. */
export function withList<Entry = Fields>(
  reply: Reply,
  list: Entry[],
): RestaurantApiResult & { list: Entry[] } {
  return { ...outcomeOnly(reply), list: reply.ok ? list : [] };
}

export const entriesOf = (reply: Reply): Fields[] => recordsOf(reply.data, 'list');

// Ids as they are sent. Undefined leaves the field out.

/** Left out if it is empty. */
export const givenId = (id?: Id) => (id === '' ? undefined : toWireId(id));
/** Left out if it is empty or 0. */
export const realId = (id?: Id) => (toId(id) ? toWireId(id) : undefined);
/** Sent even if it is empty. */
export const actingMember = ({ memberId }: ForMember) => toWireId(memberId ?? ApiConfig.memberId);
export const memberOf = ({ memberId }: ForMember) => givenId(memberId ?? ApiConfig.memberId);

export function familyAndMember(ids: ForFamily = {}): Fields {
  return { family_id: givenId(ids.familyId), member_id: memberOf(ids) };
}
