const MAX_EVENTS = 64;

/** What a sync needs of its game's mirror. */
export interface Mirror<Event, Snapshot> {
  apply(event: Event): void;
  applySnapshot(snapshot: Snapshot): boolean;
  dispose(): void;
}

/** The buffer for what arrives before a stage has its mirror: the latest snapshot and the first events. */
export class Backlog<Event extends { messageType: string }, Snapshot> {
  snapshot: Snapshot | undefined;
  /** The last event that any snapshot has contained. */
  snapshotEventSeq = 0;
  private _events: { event: Event; seq: number }[] = [];

  /** @param _covered The types of event that a later snapshot makes needless. */
  constructor(private readonly _covered: readonly Event['messageType'][]) {}

  get size(): number {
    return this._events.length;
  }

  /** When it is full the event is lost, and a snapshot makes up for it. */
  add(event: Event, seq: number): void {
    if (this._events.length < MAX_EVENTS) this._events.push({ event, seq });
  }

  flushInto(mirror: Mirror<Event, Snapshot>): void {
    const { snapshot, _events: events } = this;
    this.empty();
    if (snapshot) mirror.applySnapshot(snapshot);
    for (const { event, seq } of events) {
      const isCovered = seq > 0 && seq <= this.snapshotEventSeq && this._covered.includes(event.messageType);
      if (!isCovered) mirror.apply(event);
    }
  }

  empty(): void {
    this.snapshot = undefined;
    this._events = [];
  }

  reset(): void {
    this.empty();
    this.snapshotEventSeq = 0;
  }
}
