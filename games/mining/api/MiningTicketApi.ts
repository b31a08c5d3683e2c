import { ApiUtil } from '#framework/bridge/ApiUtil';
import { isRecord, toCount } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { call } from './call';
import { MiningAPI } from './MiningAPI';

export interface MiningTicketBalance {
  available: number;
  /** 0 if unknown. */
  nearestExpireAtMs: number;
  remindExpire: boolean;
  expireRemainSec: number;
}

const COUNT_NAMES = ['available', 'balance', 'count'];
const EXPIRY_NAMES = ['nearest_expire_at_ms', 'remind_expire', 'expire_remain_sec'];

/** Null for what can't be trusted: a wrong 0 would send the member to buy tickets that they have. */
function parse(data: unknown): MiningTicketBalance | null {
  const ticket = isRecord(data) && 'ticket' in data ? data.ticket : data;
  if (!isRecord(ticket)) return null;
  const names = Object.keys(ticket);
  const countName = COUNT_NAMES.find((name) => names.includes(name));
  // The server leaves out what is 0, so an empty record is a balance too.
  if (!countName && names.length > 0 && !EXPIRY_NAMES.some((name) => names.includes(name))) return null;
  const count = countName ? ticket[countName] : 0;
  const available = typeof count === 'string' && /^\d+$/.test(count) ? Number(count) : count;
  if (typeof available !== 'number' || !Number.isSafeInteger(available) || available < 0) return null;
  return {
    available,
    nearestExpireAtMs: toCount(ticket.nearest_expire_at_ms),
    remindExpire: Boolean(ticket.remind_expire),
    expireRemainSec: toCount(ticket.expire_remain_sec),
  };
}

const request = call({
  send: 'query',
  path: MiningAPI.TICKET_BALANCE,
  read: (answer) => (ApiUtil.isSuccess(answer) ? parse(answer.data) : null),
});

let inFlight: Promise<MiningTicketBalance | null> | null;
eachProgram(() => {
  inFlight = null;
});

/** The member's entry tickets; null when they can't be told. */
export const MiningTicketApi = {
  parse,

  fetch(): Promise<MiningTicketBalance | null> {
    inFlight ??= request().finally(() => {
      inFlight = null;
    });
    return inFlight;
  },

  /** Doesn't join a request that is under way, which may have been answered before the grant. */
  refreshAfterGrant(): Promise<MiningTicketBalance | null> {
    return inFlight ? inFlight.then(MiningTicketApi.fetch) : MiningTicketApi.fetch();
  },
};
