const MAX_SKIPS = 12;
const MAX_REPAIRS = 5;

/** What a mirror finds wrong with the server's messages. Only the first few lines of each sort are written. */
export class MirrorLog {
  private readonly _counts = new Map<string, number>();

  constructor(private readonly _name: string) {}

  /** A message, a part of it or a command is not followed. Returns false, for callers that say so. */
  skip(kind: string, reason: string, detail?: object): false {
    const what = `${kind}: ${reason}`;
    this.note(`[${this._name}] skip`, MAX_SKIPS, () => (detail ? `${what} ${JSON.stringify(detail)}` : what));
    return false;
  }

  /** The mirror makes up for something that the server left out or got wrong. */
  repair(what: string, detail: object): void {
    this.note(`[${this._name}] ${what}`, MAX_REPAIRS, (n) => JSON.stringify({ ...detail, n }));
  }

  /** Lines are counted by their heading. */
  note(heading: string, limit: number, text: (count: number) => string): void {
    const count = (this._counts.get(heading) ?? 0) + 1;
    this._counts.set(heading, count);
    if (count <= limit) console.warn(`${heading} ${text(count)}`);
  }
}
