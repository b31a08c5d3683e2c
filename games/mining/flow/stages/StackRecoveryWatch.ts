import type { Match } from '#games/mining/flow/Match';
import { miningLog } from '#games/mining/projectDef';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';

const MAX_ATTEMPTS = 3;
const ATTEMPT_EVERY_MS = 3000;

/** One run of the watch. An answer that comes after its end touches only this record. */
interface Watching {
  stop: () => void;
  isPending: boolean;
  trouble?: { key: string; attempts: number; nextAt: number };
}

/** Asks for the room state while the server's stacking game looks stuck, a few times for each cause. */
export class StackRecoveryWatch {
  private _watching: Watching | undefined;

  constructor(private readonly _match: Match) {}

  get isRecovering(): boolean {
    return Boolean(this._watching?.trouble || this._watching?.isPending);
  }

  /** Does nothing outside a stacking game of the server. */
  start(): void {
    this.stop();
    if (!this._applies) return;
    const watching: Watching = {
      isPending: false,
      stop: this._match.room.owner.every(1, () => this._check(watching)),
    };
    this._watching = watching;
  }

  stop(): void {
    this._watching?.stop();
    this._watching = undefined;
  }

  private get _applies(): boolean {
    const { round, feed } = this._match;
    return round.step === 'stack' && feed.isVisible && MiningStackSync.instance.session !== undefined;
  }

  private async _check(watching: Watching): Promise<void> {
    if (!this._applies) return this.stop();
    const hint = MiningStackSync.instance.recoveryHint();
    if (hint?.key !== watching.trouble?.key)
      watching.trouble = hint && { key: hint.key, attempts: 0, nextAt: 0 };
    const { trouble } = watching;
    const now = performance.now();
    if (!trouble || watching.isPending || trouble.attempts >= MAX_ATTEMPTS || now < trouble.nextAt) return;
    trouble.attempts++;
    trouble.nextAt = now + ATTEMPT_EVERY_MS;
    miningLog('[MiningFlow] stack recovery', hint, trouble.attempts, MiningStackSync.instance.stats);
    watching.isPending = true;
    await this._match.feed.refresh();
    watching.isPending = false;
  }
}
