import { MATCH_COUNTDOWN_SECONDS } from '#games/mining/match/MiningChallengePolicy';
import { dataCenter } from '#games/mining/models';
import type { GamePick } from '#games/mining/popups/gameSelect/gamePick';
import { MicState } from '#games/mining/room/mic/MicModel';
import { otherPlayerSeat } from '#games/mining/room/mic/seatNumbers';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';
import type { Match } from './Match';
import { WAITING_FOR_PARTNER } from './prepare/prepareHints';
import { mockSeat, setSeat } from './seats/seatRecords';

const ROOM_SECONDS = 180;
const PARTNER_SITS_AFTER = 1.2;
const PARTNER_PICKS_AFTER = 0.9;

/** Without a host: from the seats to the first stage, with a demo partner who agrees to everything. */
export class LocalRoad {
  constructor(private readonly _match: Match) {}

  seedRoom(): void {
    const { mining, mic } = dataCenter();
    mining.setRoomStats({ remainingSeconds: ROOM_SECONDS });
    mining.setSelfTicketCount(0);
    if (mic.seats.length === 0)
      mic.applySeats([2, 3, 4].map((micNum) => ({ micNum, state: MicState.Empty })));
  }

  /** The first seat tapped is the member's own; later ones go to demo members. */
  placeSeat(micNum: number): void {
    const { mic } = dataCenter();
    const isOwn = !mic.onMic;
    setSeat(micNum, mockSeat(micNum, isOwn));
    if (isOwn) mic.setSelfMicNum(micNum);
    const other = otherPlayerSeat(micNum);
    if (mic.occupantAt(other)) return;
    this._match.round.delay(PARTNER_SITS_AFTER, () => {
      if (!mic.occupantAt(other)) setSeat(other, mockSeat(other, false));
      mic.setRelation({ type: 'cp', level: 3 });
    });
  }

  async prepare(): Promise<void> {
    const { mining, mic } = dataCenter();
    const { round, room } = this._match;
    if (mining.selfReady) return;
    mining.setSelfReady(true);
    mining.setPhase(MiningPhase.Ready);
    room.shell.setPrepareState('ready_done', WAITING_FOR_PARTNER);

    round.step = 'choosing';
    const isCurrent = round.thisRound();
    const pick = await room.shell.openGameSelect(mic.selfMicNum === 3 ? 3 : 2);
    if (isCurrent() && pick) await this._countDownTo(pick);
  }

  onGameSelection(micNum: number, pick: GamePick): void {
    const { round, room } = this._match;
    round.delay(PARTNER_PICKS_AFTER, () => {
      if (round.step === 'choosing') room.shell.setGameSelection(otherPlayerSeat(micNum), pick);
    });
  }

  withdraw(): void {
    const { mining, mic } = dataCenter();
    mining.setSelfReady(false);
    mining.setMicReady(mic.onMic ? mic.selfMicNum : 2, false);
    mining.clearSelection();
    this._match.prepare.refresh();
  }

  private async _countDownTo(pick: GamePick): Promise<void> {
    const { mining } = dataCenter();
    const { round, room } = this._match;
    round.step = 'countdown';
    mining.setPhase(MiningPhase.Countdown);
    const isCurrent = round.thisRound();
    await room.shell.playCountdown(MATCH_COUNTDOWN_SECONDS);
    if (!isCurrent() || round.step !== 'countdown') return;
    mining.setSelfReady(false);
    await (pick === 'mining' ? this._match.mining.begin(0) : this._match.stack.begin());
  }
}
