/** A running game that tells its listeners of every change, until it is disposed of. */
export abstract class ObservedSession<View> {
  protected readonly _listeners = new Set<(view: View) => void>();
  protected _disposed = false;

  /** Returns the function that removes the listener. */
  subscribe(listener: (view: View) => void): () => void {
    if (this._disposed) return () => {};
    this._listeners.add(listener);
    return () => this._listeners.delete(listener);
  }

  dispose(): void {
    this._disposed = true;
    this._listeners.clear();
  }
}
