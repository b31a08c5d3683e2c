import { ApiConfig } from '#framework/bridge/ApiConfig';
import { GFM } from '#framework/core/GFM';
import { AndroidBackManager } from '#framework/ui/AndroidBackManager';
import { closeScreen } from '#framework/ui/closeScreen';
import { EWebGameEventBack } from '#games/mining/messages';
import { dataCenter } from '#games/mining/models';
import { MIC_EVENT } from '#games/mining/room/mic/MicModel';
import { HOST_SEAT, PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import { MiningRoomNoticePopup } from './MiningRoomNoticePopup';
import type { RoomNoticeOptions } from './noticeKinds';
import { openRoomNotice } from './openRoomNotice';
import { type SeatAbort, SeatWatch } from './SeatWatch';

/** Between the confirmation and the warning, so that they read as two dialogs. */
const PAUSE_MS = 120;

/** What the notices need of the match's controller. */
export interface RoomNoticeHost {
  isInMatch(): boolean;
  /** True when a server decides whether a match breaks off. */
  waitForSessionResult?(): boolean;
  /** Ends the match on this device. */
  abortRound(reason: string): void;
  exitRoom(): void;
  leaveMic(micNum: number): void;
}

/** Asks before anybody leaves a match that needs them, and tells the room when one breaks off. One notice at a time. */
export class MiningRoomNoticeFlow {
  private readonly _seats: SeatWatch;
  private _stopListening: (() => void) | null = null;
  private _busy = false;
  /** The member is asked whether to leave the match. */
  private _isAsking = false;
  /** Grows when the notices that are open lose their meaning, so that their answers have no effect. */
  private _generation = 0;
  /** Fixed when a stage begins, since the seats may have changed by the time the match breaks off. */
  private _roundParticipant: boolean | null = null;

  constructor(private readonly _host: RoomNoticeHost) {
    this._seats = new SeatWatch({
      isInMatch: () => this.inMatch,
      serverDecides: () => this._serverDecides,
      abort: (reason) => this._abortForSeat(reason),
    });
  }

  get inMatch(): boolean {
    return this._host.isInMatch();
  }

  get busy(): boolean {
    return this._busy;
  }

  start(): void {
    if (this._stopListening) return;
    const { mic } = dataCenter();
    const onSeats = () => {
      // Who changes seats between matches may have another part in the next one, which may end before its first stage.
      if (!this.inMatch) this._roundParticipant = null;
      this._seats.seatsChanged();
    };
    const onExit = () => void this.requestExitRoom('nativeExit');
    const onBack = () => {
      if (!this._busy && !this._needsExitConfirmation()) return false;
      void this.requestExitRoom('back');
      return true;
    };
    mic.on(MIC_EVENT, onSeats);
    GFM.EventMgr.on(EWebGameEventBack.NATIVE_EXIT_GAME, onExit, this);
    AndroidBackManager.push(onBack);
    this._stopListening = () => {
      mic.off(MIC_EVENT, onSeats);
      GFM.EventMgr.off(EWebGameEventBack.NATIVE_EXIT_GAME, onExit, this);
      AndroidBackManager.remove(onBack);
    };
    this._seats.restart();
  }

  dispose(): void {
    this._stopListening?.();
    this._stopListening = null;
    this.resetRoomSession();
  }

  /** A stage of the match begins. */
  resetRound(): void {
    this._roundParticipant = isParticipant();
    this._seats.restart();
  }

  /** The match is over, and nobody need be asked any more whether to leave it. */
  matchEnded(): void {
    if (!this._isAsking) return;
    this._dropNotices();
    void closeScreen(MiningRoomNoticePopup);
  }

  resetRoomSession(): void {
    this._dropNotices();
    this._roundParticipant = null;
    this._seats.reset();
  }

  /** Whether the member may leave now. */
  async confirmExit(_reason = ''): Promise<boolean> {
    if (!this._busy && !this._needsExitConfirmation()) return true;
    return this._exclusively(async (isCurrent) => {
      this._isAsking = true;
      const answer = await openRoomNotice({ kind: 'confirmExit' });
      if (!isCurrent()) return false;
      this._isAsking = false;
      if (answer !== 'primary') return false;
      if (isRoomHost()) return true;
      await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
      if (isCurrent()) await openRoomNotice({ kind: 'exitWarning' });
      return true;
    });
  }

  async requestExitRoom(reason = ''): Promise<void> {
    if (await this.confirmExit(reason)) this._host.exitRoom();
  }

  async requestLeaveMic(micNum: number): Promise<void> {
    if (!(await this.confirmExit('leaveMic'))) return;
    if (this.inMatch && !this._serverDecides) this._host.abortRound('leaveMic');
    this._host.leaveMic(micNum);
  }

  /** The server has broken off the match. While another notice is open, nothing shows and `onClosed` isn't called. */
  async showSessionAbort(body: string, onClosed?: () => void): Promise<void> {
    this._seats.standDown();
    if (await this._tell(this._roundEnded(body))) onClosed?.();
  }

  private get _serverDecides(): boolean {
    return this._host.waitForSessionResult?.() ?? false;
  }

  private _needsExitConfirmation(): boolean {
    return this.inMatch && (isRoomHost() || dataCenter().mic.onMic);
  }

  private _abortForSeat(reason: SeatAbort): void {
    this._host.abortRound(reason);
    if (reason === 'hostAway') void this._tell({ kind: 'hostAway' });
    if (reason === 'roundEnded') void this._tell(this._roundEnded());
  }

  private _roundEnded(body?: string): RoomNoticeOptions {
    return { kind: 'roundEnded', body, showPrimaryButton: this._roundParticipant ?? isParticipant() };
  }

  /** True once the notice has been shown and closed in this room. */
  private _tell(notice: RoomNoticeOptions): Promise<boolean> {
    return this._exclusively(() => openRoomNotice(notice).then(() => true));
  }

  private _dropNotices(): void {
    this._generation++;
    this._busy = false;
    this._isAsking = false;
  }

  /** Runs a sequence of notices and gives its answer; false while another one runs, or if it was dropped meanwhile. */
  private async _exclusively(sequence: (isCurrent: () => boolean) => Promise<boolean>): Promise<boolean> {
    if (this._busy) return false;
    const generation = this._generation;
    const isCurrent = () => generation === this._generation;
    this._busy = true;
    try {
      return (await sequence(isCurrent)) && isCurrent();
    } finally {
      if (isCurrent()) this._busy = false;
    }
  }
}

function isRoomHost(): boolean {
  const { mining, mic } = dataCenter();
  return mining.canChangeRoomType || mic.selfMicNum === HOST_SEAT;
}

function isParticipant(): boolean {
  const { mining, mic } = dataCenter();
  const { identity } = MiningStackSync.instance;
  if (identity?.sessionId !== mining.sessionId || identity.participants.length < 2)
    return PLAYER_SEATS.includes(mic.selfMicNum);
  const ownId = (mining.selfMemberId || ApiConfig.memberId).trim();
  return ownId !== '' && identity.participants.includes(ownId);
}
