import { eachProgram } from '#framework/core/program';
import { sendBusinessEvent } from '#games/garden/data/calls/sendBusinessEvent';
import { BusinessEvent } from '#games/garden/messages';

/**
 * Tells the host whether something in the garden covers the whole screen, so that it hides its own bars. Several
 * screens may claim that at once; the host hears only when the sum of them changes.
 */
class FullScreenNotice {
  private readonly _sources = new Set<string>();
  /** Undefined before the first notice. */
  private _told: boolean | undefined;

  open(source: string): void {
    this._sources.add(source);
    this._sync();
  }

  close(source: string): void {
    this._sources.delete(source);
    this._sync();
  }

  reset(): void {
    this._sources.clear();
    this._sync();
  }

  private _sync(): void {
    const isOpen = this._sources.size > 0;
    if (isOpen === this._told) return;
    this._told = isOpen;
    try {
      sendBusinessEvent(BusinessEvent.qz_garden_change_full_screen, { is_open: isOpen });
    } catch (error) {
      console.warn('[GardenNativeFullScreenUtil] change full screen failed:', isOpen, error);
    }
  }
}

export let GardenNativeFullScreenUtil: FullScreenNotice;
eachProgram(() => {
  GardenNativeFullScreenUtil = new FullScreenNotice();
});
