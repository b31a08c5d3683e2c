import { type Easing, easings } from './easing';
import { tweens } from './tweens';

type Numbers<T> = { [K in keyof T as T[K] extends number ? K : never]?: number };

/** One step of a tween: takes time, says how much of it was left over, or undefined while it still runs. */
interface Step {
  begin(): void;
  advance(seconds: number): number | undefined;
}

/**
 * A chain of changes to an object's numbers: `this.tween(node).to(0.2, { scale: 1.05 }, 'quadOut').call(done).run()`.
 * Components start theirs with `this.tween(…)`, so that they end with them.
 */
export class Tween<T extends object> {
  readonly target: T;
  readonly #steps: Step[] = [];
  readonly #ends: (() => void)[] = [];
  #at = -1;
  readonly #owner: { readonly isValid: boolean };
  #rounds = 1;
  #roundsPlayed = 0;
  #ended = false;

  /** It changes nothing more once its owner has ended. */
  constructor(target: T, owner = { isValid: true }) {
    this.#owner = owner;
    this.target = target;
  }

  to(
    seconds: number,
    values: Numbers<T>,
    easing: Easing = 'linear',
    onStep?: (progress: number) => void,
  ): this {
    const target = this.target as Record<string, number>;
    const curve = easings[easing];
    let from: [string, number, number][] = [];
    let time = 0;
    this.#steps.push({
      begin: () => {
        time = 0;
        from = Object.entries(values as Record<string, number>).map(([key, value]) => [
          key,
          target[key] ?? 0,
          value,
        ]);
      },
      advance: (delta) => {
        time += delta;
        const isOver = time >= seconds;
        const progress = isOver ? 1 : curve(time / seconds);
        // Rounding must not leave a trace of what fades out, or a scale just beside 1.
        for (const [key, start, end] of from) target[key] = isOver ? end : start + (end - start) * progress;
        onStep?.(progress);
        return isOver ? time - seconds : undefined;
      },
    });
    return this;
  }

  delay(seconds: number): this {
    let time = 0;
    this.#steps.push({
      begin: () => {
        time = 0;
      },
      advance: (delta) => {
        time += delta;
        return time >= seconds ? time - seconds : undefined;
      },
    });
    return this;
  }

  call(work: () => void): this {
    this.#steps.push({
      begin: () => {},
      advance: (delta) => {
        work();
        return delta;
      },
    });
    return this;
  }

  /** Plays other tweens side by side and goes on when the last has ended. They must not be run themselves. */
  parallel(...others: Tween<object>[]): this {
    let left: Tween<object>[] = [];
    this.#steps.push({
      begin: () => {
        left = others.map((other) => other.#rewind());
      },
      advance: (delta) => {
        left = left.filter((other) => !other.advance(delta));
        return left.length === 0 ? 0 : undefined;
      },
    });
    return this;
  }

  repeat(rounds: number): this {
    this.#rounds = rounds;
    return this;
  }

  forever(): this {
    return this.repeat(Number.POSITIVE_INFINITY);
  }

  /** Starts it. Settles when it has ended or was stopped, so nothing waits for ever. */
  run(): Promise<void> {
    return new Promise((resolve) => {
      this.onEnd(resolve);
      tweens.add(this.#rewind());
    });
  }

  stop(): void {
    if (this.#ended) return;
    this.#ended = true;
    tweens.delete(this);
    for (const work of this.#ends.splice(0)) work();
  }

  onEnd(work: () => void): void {
    this.#ends.push(work);
  }

  /** Goes on by so much time; says whether it has ended. */
  advance(seconds: number): boolean {
    if (!this.#owner.isValid || this.#isOrphaned) this.stop();
    let left: number | undefined = seconds;
    let leftBeforeRound = seconds;
    while (!this.#ended) {
      const step = this.#steps[this.#at];
      left = step ? step.advance(left) : left;
      if (left === undefined) return false;
      if (this.#ended) break;
      this.#at++;
      if (this.#at >= this.#steps.length) {
        this.#roundsPlayed++;
        if (this.#roundsPlayed >= this.#rounds || this.#steps.length === 0) this.stop();
        else {
          this.#at = 0;
          // An endless chain of steps without length would never leave this frame.
          if (left === leftBeforeRound) {
            this.#steps[0]?.begin();
            return false;
          }
          leftBeforeRound = left;
        }
      }
      this.#steps[this.#at]?.begin();
    }
    return true;
  }

  /** Endless, on a destroyed target. One that has an end plays to it, since its last steps may still matter. */
  get #isOrphaned(): boolean {
    return this.#rounds === Number.POSITIVE_INFINITY && 'isValid' in this.target && !this.target.isValid;
  }

  #rewind(): this {
    this.#ended = false;
    this.#at = 0;
    this.#roundsPlayed = 0;
    this.#steps[0]?.begin();
    return this;
  }
}
