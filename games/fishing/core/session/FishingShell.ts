import type { FishingModel } from '#games/fishing/core/FishingModel';

/** The screens as the session drives them. They call the session in turn, so it is given them and imports none. */
export interface FishingShell {
  /** Brings up the first screen, for the model as it is. */
  openReadyShell(): Promise<void>;
  /** Makes the screens show the model; harmless when nothing has changed. */
  sync(model: FishingModel): void;
  closeAll(): Promise<void>;
  /** Tells the host again whether the rare fish's teaser shows. */
  resyncTeaser(): void;
}
