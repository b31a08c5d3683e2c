import type { GuideStep } from './GuideStep';

/** Leads the player through the steps of a guide. No guide runs yet. */
export class GuideManager {
  static isRunning(): boolean {
    return false;
  }

  /** Settles when the first step is on the screen. */
  static async start(_guideId: string, _steps: readonly GuideStep[]): Promise<void> {}
}
