import { hostPage } from '#framework/bridge/hostPage';
import { hostPresent } from '#framework/bridge/hostPresent';
import { EWebGameEvent } from '#framework/bridge/messages';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { program } from '#framework/core/program';

type Level = 'log' | 'warn' | 'error';

/** The framework's logger. Nothing it writes, reports or forwards shows a credential, and it never throws. */
export class LoggerManager {
  /** Puts the calling class and method in front of each line. */
  showTrace = true;
  private _isSending = false;

  async setup(): Promise<void> {
    this.log('LogManager setup');
  }

  log(...values: unknown[]): void {
    if (program.DEBUG) this._write('log', values);
  }

  warn(...values: unknown[]): void {
    this._write('warn', values);
  }

  error(...values: unknown[]): void {
    const items = this._write('error', values);
    try {
      program.reporter.reportError(`【GFM error】==>${items.map(String).join(',')}`);
    } catch {
      // The line is on the console; a report that fails must not cause another one.
    }
  }

  dump(rows: unknown[]): void {
    console.log(`【GFM dump Start】${'-'.repeat(38)}`);
    console.table(maskCredentials(rows));
    console.log(`【GFM dump End】${'-'.repeat(40)}`);
  }

  getDateString(): string {
    const now = new Date();
    const parts = [now.getHours(), now.getMinutes(), now.getSeconds()].map((n) => String(n).padStart(2, '0'));
    return `[${parts.join(':')}:${String(now.getMilliseconds()).padStart(3, '0')}]`;
  }

  /** The class and method `depth` method calls above this one, or "". */
  stack(depth = 2): string {
    const frames = (new Error().stack ?? '').split('\n').slice(2);
    const callers = frames.flatMap((frame) => {
      const [, owner, method] = /^\s*at (?:async )?([\w$]+)\.([\w$#]+)/.exec(frame) ?? [];
      return owner && `${owner}.${method}` !== 'Generator.next' ? [` stack: ${owner}.ts -> ${method}:`] : [];
    });
    return callers[depth] ?? '';
  }

  /** Forwards a line to the host's own log. */
  _sendToNative(level: string, values: unknown[]): void {
    // The bridge logs while it sends, and that must not be forwarded again.
    if (this._isSending || !hostPresent()) return;
    this._isSending = true;
    try {
      const msg = values.map((value) => toLine(maskCredentials(value))).join(' ');
      hostPage.nativeWebBridge?.sendGameEvent(EWebGameEvent.PL_VantorLog, { level, msg });
    } catch {
      // Logging never fails its caller.
    } finally {
      this._isSending = false;
    }
  }

  private _write(level: Level, values: unknown[]): unknown[] {
    const tag = this.showTrace ? this.stack() : '';
    const items = values.map((value) => maskCredentials(value));
    if (tag) items.unshift(`${tag}  ==> `);
    console[level](`【GFM ${level}】==> `, ...items);
    return items;
  }
}

function toLine(value: unknown): string {
  return typeof value === 'string' ? value : (JSON.stringify(value) ?? String(value));
}
