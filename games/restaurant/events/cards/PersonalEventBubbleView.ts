import { minutesClock } from '#framework/core/helpers/format';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { write } from '#framework/ui/write';
import {
  type PersonalEventState,
  type PersonalEventType,
  personalEventActionLabel,
  personalEventTitle,
} from '#games/restaurant/events/PersonalEvent';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { CountdownCardBase } from './CountdownCardBase';

const art = RestaurantUiPaths.cookPersonal;
const BANNERS = {
  flip: { own: art.tipFlip, assist: art.tipHelpFlip },
  oil: { own: art.tipOil, assist: art.tipHelpOil },
  fire_down: { own: art.tipFire, assist: art.tipHelpFire },
};

export interface BubbleHandlers {
  onComplete(event: PersonalEventState): void;
  onExpire(type: PersonalEventType): void;
}

/** A personal event as a banner with one button. No screen uses it at present: the station has its own card. */
export class PersonalEventBubbleView extends CountdownCardBase<PersonalEventState> {
  private _handlers: Partial<BubbleHandlers> = {};

  get activeEvent(): PersonalEventState | null {
    return this.state && { ...this.state };
  }

  override onLoad(): void {
    onTap(this, nodeIn(this.node, 'ActionBtn'), () => {
      const { state } = this;
      this.hide();
      if (state) this._handlers.onComplete?.(state);
    });
  }

  bind(handlers: Partial<BubbleHandlers>): void {
    this._handlers = handlers;
  }

  override show(event: PersonalEventState): void {
    if (event.assist || event.selfOnly) super.show(event);
    else this.hide();
  }

  protected paint(event: PersonalEventState): void {
    void showPicture(nodeIn(this.node, 'Banner'), '', BANNERS[event.type][event.assist ? 'assist' : 'own']);
    write(this.node, 'Words', personalEventTitle(event.type));
    write(this.node, 'ActionBtn/Label', personalEventActionLabel(event.type, event.assist));
    this.paintTime(event);
  }

  protected override paintTime({ remainSec }: PersonalEventState): void {
    write(this.node, 'Timer/Label', `倒计时: ${minutesClock(remainSec)}`);
  }

  protected onTimeUp({ type }: PersonalEventState): void {
    this.hide();
    this._handlers.onExpire?.(type);
  }
}
