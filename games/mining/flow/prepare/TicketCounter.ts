import { firstOf, parsed, textOf } from '#framework/core/helpers/record';
import { MiningTicketApi } from '#games/mining/api/MiningTicketApi';
import type { Match } from '#games/mining/flow/Match';
import { dataCenter } from '#games/mining/models';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';

export const TICKET_QUERY_FAILED = '入场券查询失败，请重试';

const THROTTLE_MS = 5000;

/** Keeps the model's count of the member's entry tickets up to date. */
export class TicketCounter {
  private _fetchedAt = 0;

  constructor(private readonly _match: Match) {}

  forget(): void {
    this._fetchedAt = 0;
  }

  /** `afterGrant` doesn't join a request in flight, whose answer may be from before the grant. */
  async refresh({ force = false, afterGrant = false } = {}): Promise<void> {
    if (MINING_LOCAL_MOCK || (!force && Date.now() - this._fetchedAt < THROTTLE_MS)) return;
    this._fetchedAt = Date.now();
    const { mining } = dataCenter();
    const { selfMemberId } = mining;
    const isCurrent = this._match.round.thisRound();
    const balance = await (afterGrant ? MiningTicketApi.refreshAfterGrant() : MiningTicketApi.fetch());
    if (!balance || !this._match.room.owner.isValid || mining.roomId <= 0) return;
    if (isCurrent() && selfMemberId === mining.selfMemberId) mining.setSelfTicketCount(balance.available);
    // The round that has ended meanwhile may have cost or given one.
    else await this.refresh({ force: true });
  }

  onAssetsChanged(payload: unknown): void {
    const message = parsed(payload);
    const change = firstOf(message, 'data') ?? message;
    if (textOf(change, 'asset') !== 'entry_ticket') return;
    const { mining } = dataCenter();
    if (textOf(change, 'roomId') !== String(mining.roomId)) return;
    // Until they are counted anew: a ticket that has come mustn't be denied.
    if (mining.selfTicketCount === 0) mining.setSelfTicketCount(-1);
    void this.refresh({ force: true, afterGrant: true });
  }
}
