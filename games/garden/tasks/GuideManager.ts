/** Leads the player through the steps of a guide. No guide runs yet. */
export class GuideManager {
  static isRunning(): boolean {
    return false;
  }
}
