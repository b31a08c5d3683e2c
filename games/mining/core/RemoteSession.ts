import type { ServerClock } from './ServerClock';

/** What the mirrors of the server's games share: a clock, listeners and a short log of what they refuse. */
export abstract class RemoteSession<View> {
  protected readonly _listeners = new Set<(view: View) => void>();
  protected _disposed = false;
  private readonly _notes = new Map<string, number>();

  protected constructor(
    private readonly _logName: string,
    protected readonly _clock: ServerClock,
  ) {}

  subscribe(listener: (view: View) => void): () => void {
    if (this._disposed) return () => {};
    this._listeners.add(listener);
    return () => this._listeners.delete(listener);
  }

  dispose(): void {
    this._disposed = true;
    this._listeners.clear();
  }

  /** Notes that a message, a part of it or a command is not followed. */
  protected _skip(kind: string, reason: string, detail?: object): false {
    this._note(`[${this._logName}] skip `, 12, () => {
      return `${kind}: ${reason}${detail ? ` ${JSON.stringify(detail)}` : ''}`;
    });
    return false;
  }

  /** Logs the first few notes with that heading, so that a bad stream can't flood the console. */
  protected _note(heading: string, limit: number, text: (count: number) => string): void {
    const count = (this._notes.get(heading) ?? 0) + 1;
    this._notes.set(heading, count);
    if (count <= limit) console.warn(heading + text(count));
  }
}
