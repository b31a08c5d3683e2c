import { enableButton } from '#framework/ui/kit/enableButton';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import {
  type RescueEventState,
  rescueBonusAmount,
  rescueCtaText,
  rescueHint,
  rescueTitle,
} from '#games/restaurant/events/RescueEvent';
import { CountdownCardBase } from './CountdownCardBase';

export interface RescueResult extends Pick<RescueEventState, 'action' | 'role' | 'bonusPercent'> {
  bonusAmount: number;
}

export interface RescueHandlers {
  onComplete(result: RescueResult): void;
  onExpire(): void;
  onHostBlocked(): void;
}

/** A call for help, as the developer's demo shows it. A real one is on the station's personal event card. */
export class RescueCardView extends CountdownCardBase<RescueEventState> {
  private _handlers: Partial<RescueHandlers> = {};

  get activeRescue(): RescueEventState | null {
    return this.state && { ...this.state };
  }

  override onLoad(): void {
    for (const name of ['Card', 'Cta']) onTap(this, nodeIn(this.node, name), () => this._help());
  }

  bind(handlers: Partial<RescueHandlers>): void {
    this._handlers = handlers;
  }

  markClaimed(): void {
    if (this.state) this.state.claimed = true;
    this.repaint();
  }

  protected paint(rescue: RescueEventState): void {
    write(this.node, 'Title', rescueTitle(rescue.role));
    write(this.node, 'Hint', rescueHint(rescue));
    write(this.node, 'Card/Cta/Label', rescueCtaText(rescue));
    enableButton(this.node, 'Cta', rescue.role === 'guest' && !rescue.claimed, 'gold');
    setShown(this.node, 'AmountFloat', false);
    this.paintTime(rescue);
  }

  protected override paintTime({ remainSec }: RescueEventState): void {
    write(this.node, 'Timer', `${remainSec}s`);
  }

  protected onTimeUp(): void {
    this.hide();
    this._handlers.onExpire?.();
  }

  private async _help(): Promise<void> {
    if (!this.state || this.isHeld) return;
    const { action, role, bonusPercent, orderAmount, claimed } = this.state;
    if (role === 'host') return this._handlers.onHostBlocked?.();
    if (claimed) return;
    const bonusAmount = rescueBonusAmount(orderAmount, bonusPercent);
    const isStillShown = this.watchShowing();
    this.isHeld = true;
    await this._float(bonusAmount);
    if (!isStillShown()) return;
    this.hide();
    this._handlers.onComplete?.({ action, role, bonusPercent, bonusAmount });
  }

  private async _float(bonus: number): Promise<void> {
    const float = nodeIn(this.node, 'AmountFloat');
    if (!float) return;
    write(float, 'Amount', `双方各+${bonus} 元`);
    Object.assign(float, { active: true, y: 24, opacity: 255 });
    void this.tween(float).delay(0.35).to(0.35, { opacity: 0 }).run();
    await this.tween(float).to(0.7, { y: 78 }, 'quadOut').run();
  }
}
