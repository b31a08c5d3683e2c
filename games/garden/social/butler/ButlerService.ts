import type { ButlerModel } from './ButlerModel';

/** Where the rest of the garden reports to the butler, who doesn't act on it yet. */
export class ButlerService {
  static init(): void {}

  static async loadInfo(): Promise<ButlerModel['info']> {
    return null;
  }

  /** What the butler harvested while the owner was away, or null. */
  static async loadPending(): Promise<object | null> {
    return null;
  }

  /** The owner did something that may count towards unlocking the butler. */
  static refreshUnlockProgressIfNeeded(_reason: string): void {}

  /** The owner planted: the first time is the moment to introduce the butler. */
  static enqueueUnlockGuideAutoIfFirstPlant(): void {}
}
