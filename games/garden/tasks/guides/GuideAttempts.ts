import { GardenScene } from '#games/garden/scene/GardenScene';
import { isSceneFree, whenSceneIsFree } from '#games/garden/ui/whenSceneIsFree';
import { GuideManager } from './GuideManager';

/** A check or a preparation; false ends the attempt. */
type Stage = () => boolean | Promise<boolean>;

export interface GuideAttempt {
  reason: string;
  stages: readonly Stage[];
  start(): Promise<void>;
  /** Makes the attempt again, once the guide or the popup that was in its way is gone. */
  retry(): unknown;
  /** Whether it takes the place of a running guide, and stands over popups. */
  interrupts?: boolean;
  /** Whether its retry is kept also when another one waits already. */
  insists?: boolean;
}

/** The attempts to show one small guide: one at a time, and giving way to whatever guide or popup is there first. */
export class GuideAttempts {
  private readonly _tag: string;
  private _isShowing = false;
  private _isRetryPending = false;

  /** `tag` begins its log lines. */
  constructor(tag: string) {
    this._tag = tag;
  }

  async make(attempt: GuideAttempt): Promise<void> {
    if (this._isShowing) return console.log(`${this._tag} skip`, { reason: attempt.reason, showing: true });
    const scene = GardenScene.instance;
    const mayGoOn = () => {
      if (!scene?.isValid) return false;
      if (attempt.interrupts || isSceneFree()) return true;
      this._defer(attempt, scene);
      return false;
    };
    this._isShowing = true;
    try {
      for (const stage of attempt.stages) if (!mayGoOn() || !(await stage())) return;
      if (mayGoOn()) await attempt.start();
    } finally {
      this._isShowing = false;
    }
  }

  /** Whether the attempt goes on: it does unless there is a `cause` against it, which is logged. */
  allows(reason: string, cause: string | undefined): boolean {
    if (cause) console.log(`${this._tag} skip`, { reason, cause });
    return !cause;
  }

  private _defer({ reason, retry, insists }: GuideAttempt, scene: GardenScene): void {
    if (this._isRetryPending && !insists) return;
    if (!insists) this._isRetryPending = true;
    const event = GuideManager.isRunning() ? 'guide idle' : 'popups closed';
    console.log(`${this._tag} defer until ${event}${insists ? ' (after newbie)' : ''}`, { reason });
    GuideManager.onceIdle(async () => {
      await whenSceneIsFree();
      if (!insists) this._isRetryPending = false;
      return scene.isValid && retry();
    });
  }
}
