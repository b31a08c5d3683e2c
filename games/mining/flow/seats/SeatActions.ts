import { ApiUtil } from '#framework/bridge/ApiUtil';
import { firstOf, numberOf, textOf, toText, withoutGaps } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { MiningMicApi } from '#games/mining/api/MiningMicApi';
import { MiningTicketApi } from '#games/mining/api/MiningTicketApi';
import type { Match } from '#games/mining/flow/Match';
import { TICKET_QUERY_FAILED } from '#games/mining/flow/prepare/TicketCounter';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { dataCenter } from '#games/mining/models';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';
import type { SeatAction } from '#games/mining/room/mic/SeatAction';
import { isPlayerSeat } from '#games/mining/room/mic/seatNumbers';
import { seatOfMember, selfSeat, setSeat } from './seatRecords';

/** The server has no code for this refusal, only its words. */
const ALREADY_SEATED = /已在麦上|已经在麦上|已上麦/;

const saysAlreadySeated = (answer: unknown) => ALREADY_SEATED.test(textOf(answer, 'error', 'errmsg'));

/** The seat that the server knows as this member's, as far as its pushes have told. */
const heldSeat = () => seatOfMember(dataCenter().mining.selfMemberId)?.micNum;

/** What a tap on a seat does. Taking, changing and leaving a seat are requests, one at a time. */
export class SeatActions {
  private _isPending = false;

  constructor(private readonly _match: Match) {}

  reset(): void {
    this._isPending = false;
  }

  async onSeatAction(micNum: number, action: SeatAction): Promise<void> {
    const { room, local } = this._match;
    switch (action) {
      case 'findGuest':
        return MiningBridge.findGuest(micNum);
      case 'summon':
        return MiningBridge.openSummon(micNum);
      case 'relation':
        return MiningBridge.openMicRelation(micNum);
      case 'profile':
        return openSeatProfile(micNum);
      case 'leaveMic':
        return room.notice.inMatch ? room.notice.requestLeaveMic(micNum) : this.leaveNow(micNum);
      default:
        if (MINING_LOCAL_MOCK) return local.placeSeat(micNum);
        return this._request((roomId, isCurrent) => this._take(micNum, roomId, isCurrent));
    }
  }

  /** Leaving always works, even where the room isn't known. */
  async leaveNow(micNum: number): Promise<void> {
    if (!MiningBridge.available) return this._showLeft(micNum);
    await this._request(async (roomId, isCurrent) => {
      const isRefused = roomId > 0 && !(await MiningMicApi.leaveAndToast({ roomId }));
      if (isRefused || dataCenter().mining.roomId !== roomId) return;
      // The leave itself ends a match, and that news may come first. The host must hear of it all the same.
      if (isCurrent()) this._showLeft(micNum);
      MiningBridge.leaveMic({ vantorApplied: true });
    });
  }

  private async _request(work: (roomId: number, isCurrent: () => boolean) => Promise<void>): Promise<void> {
    if (this._isPending) return;
    this._isPending = true;
    const isCurrent = this._match.round.thisRound();
    try {
      const roomId = await MiningMicApi.resolveRoomId();
      if (isCurrent()) await work(roomId, isCurrent);
    } finally {
      if (isCurrent()) this._isPending = false;
    }
  }

  private async _take(micNum: number, roomId: number, isCurrent: () => boolean): Promise<void> {
    if (!(roomId > 0)) return Toast.show('房间信息加载中，请稍后重试');
    if (heldSeat() === micNum) return;
    if (isPlayerSeat(micNum) && !(await hasTicket(roomId, isCurrent))) return;
    const from = heldSeat();
    if (from === micNum) return;

    const answer = await (from
      ? MiningMicApi.jump({ roomId, micNum })
      : MiningMicApi.apply({ roomId, micNum }));
    if (!isCurrent()) return;
    if (ApiUtil.isSuccess(answer)) this._showTaken(micNum, from ? 'jump' : 'apply');
    else if (!from && saysAlreadySeated(answer)) await this._recoverOnMic(micNum, roomId, answer, isCurrent);
    else ApiUtil.toastError(answer);
  }

  /** The server has the member on a seat that this screen doesn't know of, so the take becomes a jump. */
  private async _recoverOnMic(
    micNum: number,
    roomId: number,
    refusal: unknown,
    isCurrent: () => boolean,
  ): Promise<void> {
    const answer = await MiningMicApi.jump({ roomId, micNum });
    if (!isCurrent()) return;
    const named = numberOf(firstOf(refusal, 'data'), ['mic_num', 'micNum']);
    if (ApiUtil.isSuccess(answer)) this._showTaken(micNum, 'recover');
    else if (named > 0) this._showTaken(named, 'recover');
    else if (saysAlreadySeated(answer)) this._showTaken(micNum, 'recover');
    else ApiUtil.toastError(answer);
  }

  private _showTaken(micNum: number, action: 'apply' | 'jump' | 'recover'): void {
    const { mining, mic } = dataCenter();
    // Looked up now: the push may have come first, and somebody else may have taken the old seat since.
    const old = heldSeat() ?? mic.selfMicNum;
    if (old > 0 && old !== micNum) setSeat(old);
    // The push's record is the fuller one.
    if (heldSeat() !== micNum) setSeat(micNum, selfSeat(micNum));
    mic.setSelfMicNum(micNum);
    mining.onMic = true;
    this._afterMove();
    MiningBridge.upMic({ micNum, vantorApplied: true, action });
  }

  private _showLeft(micNum: number): void {
    const { mining, mic } = dataCenter();
    setSeat(micNum);
    if (mic.selfMicNum === micNum) mic.setSelfMicNum(-1);
    mining.onMic = false;
    mining.setMicReady(micNum, false);
    this._afterMove();
  }

  /** A match that is on goes on, whoever changes seats; it is the server that ends it. */
  private _afterMove(): void {
    const { round, pick, prepare } = this._match;
    if (round.isAt('choosing', 'preparing')) pick.close();
    else prepare.refresh();
  }
}

async function hasTicket(roomId: number, isCurrent: () => boolean): Promise<boolean> {
  const { mining } = dataCenter();
  const balance = await MiningTicketApi.fetch();
  if (!isCurrent() || mining.roomId !== roomId) return false;
  if (!balance) {
    Toast.show(TICKET_QUERY_FAILED);
    return false;
  }
  mining.setSelfTicketCount(balance.available);
  if (balance.available < 1) MiningBridge.openNoTicketDialog();
  return balance.available >= 1;
}

function openSeatProfile(micNum: number): void {
  const { mining, mic } = dataCenter();
  const seat = mic.occupantAt(micNum);
  if (!seat) return;
  const isOwn = seat.memberId && seat.memberId === mining.selfMemberId;
  const memberId = toText(seat.encId) || (isOwn ? toText(mining.selfUid) : '');
  if (!memberId) Toast.show('资料加载中，请稍后重试');
  else MiningBridge.openMember(withoutGaps({ memberId, nickname: toText(seat.nickname) || undefined }));
}
