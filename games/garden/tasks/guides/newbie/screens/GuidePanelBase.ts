import { BaseUI } from '#framework/ui/BaseUI';
import { UILayer } from '#framework/ui/UILayer';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';

/** After so many failures in a row the panel makes way, since it has no close button. */
const MOST_TRIES = 3;

/** The base of the newbie guide's panels. Each has one request to send, and a tap anywhere on the screen sends it. */
export abstract class GuidePanelBase<Offer> extends BaseUI {
  override layer: UILayer = UILayer.Guide;

  /** Null until it is loaded; taps do nothing before. */
  protected _offer: Offer | null = null;
  private _isSubmitting = false;
  private _failures = 0;

  /** Null where there is nothing to offer. */
  protected abstract _loadOffer(): Promise<Offer | null>;
  protected abstract _show(offer: Offer): void;
  /** Comes before the guide's step is ended. */
  protected abstract _beforeSubmit(): void;
  /** Sends the request and closes the panel if it has succeeded. */
  protected abstract _submit(offer: Offer): Promise<void>;

  override async onOpen(data?: unknown): Promise<void> {
    super.onOpen(data);
    this.onTap('GuideOutsideClickBlocker', () => this._act());
    this._offer = await this._loadOffer();
    if (this.isClosing) return;
    if (this._offer) return this._show(this._offer);
    this.closeSelf();
    await GuideManager.next();
  }

  protected async _act(): Promise<void> {
    if (!this._offer || this._isSubmitting || this.isClosing) return;
    this._isSubmitting = true;
    this._beforeSubmit();
    await GuideManager.next();
    if (!this.isClosing) await this._submit(this._offer);
    this._isSubmitting = false;
    this._failures++;
    if (!this.isClosing && this._failures >= MOST_TRIES) this.closeSelf();
  }
}
