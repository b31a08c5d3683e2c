import { ApiUtil } from '#framework/bridge/ApiUtil';
import { Toast } from '#framework/ui/Toast';
import { MiningReadyApi } from '#games/mining/api/MiningReadyApi';
import { MiningTicketApi } from '#games/mining/api/MiningTicketApi';
import type { Match } from '#games/mining/flow/Match';
import { dataCenter } from '#games/mining/models';
import type { MicSeatInfo } from '#games/mining/room/mic/MicModel';
import { isPlayerSeat, PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';
import { NO_TICKET, WAITING_FOR_PARTNER } from './prepareHints';
import { TICKET_QUERY_FAILED } from './TicketCounter';

/** A press that follows another so soon is a slip of the finger. */
const DOUBLE_PRESS_MS = 500;

/** Tells the server that the player is ready, or no longer is. The mark shows at once and is undone on a refusal. */
export class ReadyCheck {
  private _isPending = false;
  private _requestSeq = 0;
  private _pressedAt = Number.NEGATIVE_INFINITY;
  private _hadNoTicket = false;

  constructor(private readonly _match: Match) {}

  /** While a request is in flight there is no second one, and no pick. */
  get isPending(): boolean {
    return this._isPending;
  }

  /** Whether the latest press found no ticket, and none has come since. */
  get lacksTicket(): boolean {
    return this._hadNoTicket && dataCenter().mining.selfTicketCount === 0;
  }

  reset(): void {
    this._requestSeq++;
    this._isPending = false;
    this._hadNoTicket = false;
  }

  /** The result tells whether it is still the same round, room and seat, with no ready request since. */
  thisAttempt(): () => boolean {
    const { mining, mic } = dataCenter();
    const [seq, roomId, micNum] = [this._requestSeq, mining.roomId, mic.selfMicNum];
    const isSameRound = this._match.round.thisRound();
    return () =>
      isSameRound() && seq === this._requestSeq && roomId === mining.roomId && micNum === mic.selfMicNum;
  }

  async toggle(): Promise<void> {
    if (this._isPending || !canAsk()) return;
    const { mining } = dataCenter();
    const wantsReady = !mining.selfReady;
    if (!wantsReady && performance.now() - this._pressedAt < DOUBLE_PRESS_MS) return;
    this._pressedAt = performance.now();
    const areSameSeats = theseSeats();
    await this._request(async (isSameAttempt) => {
      const isCurrent = () => isSameAttempt() && areSameSeats();
      if (wantsReady && !(await this._hasTicket(isCurrent))) return;
      this._mark(wantsReady);
      const answer = await MiningReadyApi.ready(wantsReady, mining.roomId);
      if (!isCurrent()) return;
      this._isPending = false;
      if (!ApiUtil.checkResp(answer)) {
        this._mark(!wantsReady);
        void this._match.tickets.refresh({ force: true });
        return;
      }
      if (wantsReady) mining.setPhase(MiningPhase.Ready);
      void this._match.feed.applyOrRefresh(answer);
      // A push may have overtaken the answer and found the request still pending.
      this._match.projection.run();
    });
  }

  /** The player has closed the pick. */
  async withdraw(): Promise<void> {
    if (!canAsk()) return;
    const { mining } = dataCenter();
    const { feed, projection, prepare, room } = this._match;
    await this._request(async (isCurrent) => {
      mining.setSelectionStage('idle');
      room.shell.showPrepare();
      this._mark(false);
      const answer = await MiningReadyApi.ready(false, mining.roomId);
      if (!isCurrent()) return;
      await (ApiUtil.checkResp(answer) ? feed.applyOrRefresh(answer) : feed.refresh());
      if (!isCurrent()) return;
      this._isPending = false;
      projection.run();
      prepare.refresh();
    });
  }

  private async _request(work: (isCurrent: () => boolean) => Promise<void>): Promise<void> {
    const seq = ++this._requestSeq;
    this._isPending = true;
    try {
      await work(this.thisAttempt());
    } finally {
      if (seq === this._requestSeq) this._isPending = false;
    }
  }

  private async _hasTicket(isCurrent: () => boolean): Promise<boolean> {
    const { mining } = dataCenter();
    const { round, room } = this._match;
    room.shell.setPrepareState('ready', '正在查询入场券');
    const balance = await MiningTicketApi.fetch();
    if (!isCurrent() || round.step !== 'idle' || mining.selfReady) return false;
    this._hadNoTicket = balance?.available === 0;
    if (balance) mining.setSelfTicketCount(balance.available);
    if (balance && balance.available >= 1) return true;
    room.shell.setPrepareState('ready', balance ? NO_TICKET : TICKET_QUERY_FAILED);
    Toast.show(balance ? '入场券不足，暂时无法准备' : TICKET_QUERY_FAILED);
    return false;
  }

  private _mark(isReady: boolean): void {
    const { mining, mic } = dataCenter();
    const { shell } = this._match.room;
    mining.setSelfReady(isReady);
    mining.setMicReady(mic.selfMicNum, isReady);
    if (isReady) shell.setPrepareState('ready_done', WAITING_FOR_PARTNER);
    else shell.setPrepareState('ready');
  }
}

function canAsk(): boolean {
  const { mining, mic } = dataCenter();
  return mining.roomId > 0 && isPlayerSeat(mic.selfMicNum);
}

/** The result tells whether the players who are seated now still are. */
function theseSeats(): () => boolean {
  const { mic } = dataCenter();
  const seated = PLAYER_SEATS.flatMap((micNum) => mic.occupantAt(micNum) ?? []);
  const isStillThere = ({ micNum, encId, memberId }: MicSeatInfo) => {
    const now = mic.occupantAt(micNum);
    return Boolean((encId && encId === now?.encId) || (memberId && memberId === now?.memberId));
  };
  return () => seated.every(isStillThere);
}
