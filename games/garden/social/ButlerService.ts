/** Where the rest of the garden reports to the butler, who doesn't act on it yet. */
export class ButlerService {
  /** The owner did something that may count towards unlocking the butler. */
  static refreshUnlockProgressIfNeeded(_reason: string): void {}

  /** The owner planted: the first time is the moment to introduce the butler. */
  static enqueueUnlockGuideAutoIfFirstPlant(): void {}
}
