import { unlessCancelled } from '#engine/scene/CancelledWork';
import { missingNodeListeners } from '#framework/ui/nodeIn';

/** Past the console, which a run listens to. */
export const print = (text: string) => void process.stdout.write(`${text}\n`);

/** With TRACE=1, tells what each step sent and showed. */
export function trace(text: () => string): void {
  if (process.env.TRACE) print(text().slice(0, 300));
}

/** What a run has found, and what it has come across. */
export class Findings {
  /** By what tells them apart, each with the number of steps played when it was first seen. */
  readonly faults = new Map<string, { detail: string; steps: number }>();
  /** Routes that the server has granted. */
  readonly granted = new Set<string>();
  /** The screens that stood in front after a step. */
  readonly screens = new Set<string>();
  steps = 0;
  /** The game's time that was played, without the time for which it was hidden. */
  seconds = 0;
  toasts = 0;
  comparisons = 0;
  private readonly _excused: RegExp[] = [];

  /** The faults as one can read them. */
  get texts(): string[] {
    return [...this.faults].map(([key, { detail }]) => `${key}: ${detail}`);
  }

  add(key: string, detail = ''): void {
    if (!this.faults.has(key)) this.faults.set(key, { detail: detail.slice(0, 600), steps: this.steps });
    trace(() => `    FAULT ${key} ${detail}`);
  }

  /** Warnings with such words are no fault from now on. */
  excuse(words: RegExp): void {
    this._excused.push(words);
  }

  addException(error: unknown, by: string): void {
    const { stack = '', message = String(error) }: Partial<Error> = Object(error);
    const places: string[] = stack.match(/(?:engine|framework|games|apps)\/[\w/.]+:\d+/g) ?? [];
    // What a broken storage throws is told by who let it through.
    while (places.length > 1 && /soak\/storage|pageStorage/.test(places[0]!)) places.shift();
    const [at = by, ...callers] = places;
    this.add(`exception at ${at}`, `${by} ${message} < ${callers.slice(0, 3).join(' < ')}`);
  }

  /** Notes every exception, whoever catches and logs it, and every missed node. Gives what ends this. */
  overhear(): () => void {
    const saved = { ...console };
    const warn = (...values: unknown[]) => {
      const error = values.find((value) => /\n\s+at /.test(`${Object(value).stack}`));
      const line = `${values[0]}`;
      if (this._excused.some((words) => words.test(values.join()))) return;
      if (error || line.startsWith('[Engine]')) this.addException(error ?? values[1], line);
    };
    const log = (line: unknown) => {
      if (!`${line}`.startsWith('[Toast] ')) return;
      this.toasts += 1;
      trace(() => `    ${line}`);
    };
    Object.assign(console, { log, info: log, debug: log, warn, error: warn });

    const onMissing = (warning: string) => this.add(`missing node: ${warning}`);
    missingNodeListeners.add(onMissing);
    const others = process.listeners('unhandledRejection');
    process.removeAllListeners('unhandledRejection');
    const add = unlessCancelled((error) => this.addException(error, 'Unhandled rejection:'));
    process.on('unhandledRejection', add);
    return () => {
      Object.assign(console, saved);
      missingNodeListeners.delete(onMissing);
      process.removeAllListeners('unhandledRejection');
      for (const other of others) process.on('unhandledRejection', other);
    };
  }
}
