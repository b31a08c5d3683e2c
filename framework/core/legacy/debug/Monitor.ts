/*
 * Times calls and named spans and sends errors and long runs to the program's reporter. The two
 * monitor functions replace a method through wrap, which hands them the call to run and a way to
 * describe it; Monitor keeps start times by name instead. All reports go out as JSON through
 * report, which builds their names.
 */
import { LoggerManager } from '#framework/core/LoggerManager';
import { program } from '#framework/core/program';

const LINE = '='.repeat(61);
const LONG_CALL_MS = 1000;

interface Call {
  class: string;
  method: string;
  args: string;
}

const logger = () => program.getInstance(LoggerManager);

function report(kind: string, facts: object): void {
  const { reporter, TEST } = program;
  // With the report name "Game" and TEST on, the kind "vantor_execute_time" becomes
  // "Game:vantor_execute_time_test".
  reporter.reportError(JSON.stringify(facts), `${reporter.reportName}:${kind}${TEST ? '_test' : ''}`);
}

/** Lets `around` run a method of an object, or of a class by its prototype. */
function wrap(
  owner: object,
  name: string,
  around: (run: () => unknown, describe: () => Call) => unknown,
): void {
  const methods = owner as Record<string, (...args: unknown[]) => unknown>;
  // The lookup follows the prototype chain, but the wrapper is set on the owner itself, so
  // wrapping an instance leaves others of its class alone.
  const method = methods[name];
  if (!method) throw new Error(`${owner.constructor.name} has no method "${name}"`);
  // It has to be a function with its own "this": on a prototype, the instance is known only when
  // the method is called.
  methods[name] = function (this: unknown, ...args) {
    // Runs only when a report is due, so ordinary calls don't pay for turning arguments into text.
    // The arguments -1 and "a" become "-1,a".
    const describe = () => ({ class: owner.constructor.name, method: name, args: String(args) });
    return around(() => method.apply(this, args), describe);
  };
}

/** Makes a method report what it throws, in place of throwing it. Rejections aren't caught. */
export function monitorException(owner: object, name: string): void {
  wrap(owner, name, (run, describe) => {
    try {
      // The result isn't awaited, so a promise leaves the try block before it can reject.
      return run();
    } catch (error) {
      logger().warn(`Error in ${name}: ${error}`);
      report('vantor_execute_exception', { ...describe(), error: String(error) });
      // Callers get undefined after a failure and must be able to take it.
      return undefined;
    }
  });
}

/** Reports the runs of an asynchronous method that take a second or more. */
export function monitorExecutionTime(owner: object, name: string, message: string): void {
  wrap(owner, name, async (run, describe) => {
    const start = performance.now();
    // A rejection leaves here and reaches the caller, without a time report. As the wrapper is
    // async, a method that returned a plain value would now return a promise.
    const result = await run();
    const time = performance.now() - start;
    if (time >= LONG_CALL_MS) {
      const call = describe();
      const lines = {
        Message: message,
        ClassName: call.class,
        MethodName: name,
        Args: call.args,
        ExecutionTime: `${time} ms`,
      };
      logger().log(LINE);
      for (const [title, value] of Object.entries(lines))
        logger().log(`====== ${title.padEnd(13)} = ${value}`);
      logger().log(LINE);
      logger().warn('Execution time is too long, please optimize the code.');
      report('vantor_execute_time', { message, ...call, time });
    }
    return result;
  });
}

/** Named spans of time, which are reported when they last too long: `GFM.getInstance(Monitor).time('load')`. */
export class Monitor {
  private readonly _starts = new Map<string, number>();
  private _threshold = 500;

  constructor() {
    logger().log('Monitor is ready.');
  }

  /** The last threshold given counts for all spans. */
  time(message: string, threshold = 500): void {
    // Set even when the start below is refused. After time('a', 300) and time('b'), the span "a"
    // is measured against 500 as well.
    this._threshold = threshold;
    if (this._starts.has(message)) logger().error(`Monitor Time already exists for message: ${message}`);
    else this._starts.set(message, performance.now());
  }

  timeEnd(message: string): void {
    const start = this._starts.get(message);
    // Compared with undefined because 0 is a valid start time.
    if (start === undefined) {
      logger().warn(`Monitor Time does not exist for message: ${message}`);
      return;
    }
    // Removed before the threshold is checked, so that a short span also frees its name for the
    // next start.
    this._starts.delete(message);
    const time = performance.now() - start;
    if (time < this._threshold) return;
    if (program.DEBUG) {
      logger().warn(`${message} too long, please optimize the code.`);
      for (const line of [LINE, message, `time = ${time} ms`, LINE]) logger().log(line);
    }
    report(`vantor_check_time-${message}`, { message, time });
  }
}
