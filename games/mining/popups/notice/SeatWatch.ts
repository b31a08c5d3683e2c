import { dataCenter } from '#games/mining/models';
import { MicState } from '#games/mining/room/mic/MicModel';
import { HOST_SEAT, PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';

/** A seat that is taken again within this time was only changing hands. */
const DEBOUNCE_MS = 600;

export type SeatAbort = 'selfLeftMic' | 'hostAway' | 'roundEnded';

export interface SeatWatchOwner {
  isInMatch(): boolean;
  serverDecides(): boolean;
  abort(reason: SeatAbort): void;
}

/** Ends a match without a server, once, when a player or the room's host leaves their seat. */
export class SeatWatch {
  /** Null until seats have been seen. */
  private _seen: { occupied: number[]; selfMic: number } | null = null;
  private _abortNotified = false;
  private _timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly _owner: SeatWatchOwner) {}

  /** Watches anew, from the seats as they are. */
  restart(): void {
    this.reset();
    if (dataCenter().mic.seats.length > 0) this._seen = seatsNow();
  }

  reset(): void {
    this._cancel();
    this._abortNotified = false;
    this._seen = null;
  }

  /** The match has ended in another way. */
  standDown(): void {
    this._cancel();
    this._abortNotified = true;
  }

  seatsChanged(): void {
    const [before, now] = [this._seen, seatsNow()];
    this._seen = now;
    if (!before) return;
    if (!this._owner.isInMatch()) {
      this._abortNotified = false;
      this._cancel();
      return;
    }
    if (this._abortNotified || this._owner.serverDecides()) return;

    const isEmptied = (seat: number) => before.occupied.includes(seat) && !now.occupied.includes(seat);
    if (PLAYER_SEATS.includes(before.selfMic) && now.selfMic !== before.selfMic) this._raise('selfLeftMic');
    else if (now.selfMic !== HOST_SEAT && isEmptied(HOST_SEAT)) this._schedule('hostAway', [HOST_SEAT]);
    else
      this._schedule(
        'roundEnded',
        PLAYER_SEATS.filter((seat) => seat !== now.selfMic && isEmptied(seat)),
      );
  }

  private _schedule(reason: SeatAbort, seats: number[]): void {
    if (seats.length === 0 || this._timer !== undefined) return;
    this._timer = setTimeout(() => {
      this._timer = undefined;
      const isTakenAgain = seats.some((seat) => dataCenter().mic.occupantAt(seat));
      if (!isTakenAgain && this._owner.isInMatch()) this._raise(reason);
    }, DEBOUNCE_MS);
  }

  private _raise(reason: SeatAbort): void {
    this.standDown();
    this._owner.abort(reason);
  }

  private _cancel(): void {
    clearTimeout(this._timer);
    this._timer = undefined;
  }
}

function seatsNow() {
  const { seats, selfMicNum } = dataCenter().mic;
  const occupied = seats.filter(({ state }) => state === MicState.Occupied).map(({ micNum }) => micNum);
  return { occupied, selfMic: selfMicNum };
}
