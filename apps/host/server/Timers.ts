/** The server's timers. They are the platform's own, so a test's replaced clock drives them too. */
export class Timers {
  private readonly _running = new Set<() => void>();
  private _isClosed = false;

  after(ms: number, act: () => void): () => void {
    const stop = this._keep(
      setTimeout(() => {
        stop();
        attempt(act);
      }, ms),
      clearTimeout,
    );
    return stop;
  }

  every(ms: number, act: () => void): () => void {
    return this._keep(
      setInterval(() => attempt(act), ms),
      clearInterval,
    );
  }

  /** Stops all timers, also those that are started later. */
  close(): void {
    this._isClosed = true;
    for (const stop of this._running) stop();
  }

  private _keep<Timer>(timer: Timer, clear: (timer: Timer) => void): () => void {
    const stop = () => {
      clear(timer);
      this._running.delete(stop);
    };
    this._running.add(stop);
    if (this._isClosed) stop();
    return stop;
  }
}

/** An error in a timer would end the whole development server. */
function attempt(act: () => void): void {
  try {
    act();
  } catch (error) {
    console.error('A timer of the stand-in failed:', error);
  }
}
