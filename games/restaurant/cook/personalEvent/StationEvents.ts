import { firstOf, toId } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { inviteFromStation } from '#games/restaurant/cook/station/invitations';
import { expiryMs } from '#games/restaurant/core/expiryMs';
import {
  type PersonalEventState,
  type PersonalEventType,
  personalEventTypeFromServer,
} from '#games/restaurant/events/PersonalEvent';
import { dataCenter } from '#games/restaurant/models';
import { CookPersonalEventCardView } from './CookPersonalEventCardView';
import { completeEvent, type PersonalEventResult } from './completeEvent';
import { findSelfPersonalTipState } from './personalTips';
import { assistingIn, findAssistRescueTip, findHostRescueTip, rescueOfPanel, waitingFor } from './rescueTips';

const SMALL_FIRE_SEC = 1.5;

/** Which of the room's tips the station's card shows, and what its answer sets going. */
export class StationEvents {
  /** Another card, for a bug or the rescue demo, has the place. */
  isPaused = false;

  private readonly _station: CookStationPopup;
  /** The rescue that the viewer has answered. Its tip stays in the model until the push of its end comes. */
  private _helpedEventId: PersonalEventState['eventId'] = '';
  private _cancelSync: (() => void) | null = null;
  private _cancelSmallFire: (() => void) | null = null;

  constructor(station: CookStationPopup) {
    this._station = station;
  }

  get card(): CookPersonalEventCardView {
    return componentIn(this._station.frame.eventCards, 'CookPersonalEventCard', CookPersonalEventCardView);
  }

  /** The event that waits on the card. */
  get pending(): PersonalEventState | null {
    return this.card.isPlayingResult ? null : this.card.activeEvent;
  }

  bind(): void {
    const { bench, earnings, demo } = this._station;
    this.card.bind({
      onComplete: (event) => this._complete(event),
      onBenchFx: (type) => this._playOnBench(type),
      onAmountTip: (_amount, node) => earnings.flyThenApply(node),
      onExpire: () => {
        this._forgetPanelRescue();
        bench.showEvent(null);
        demo.afterEvent('expired');
      },
      onDismissed: () => {
        // A card that was cut short sends no money.
        earnings.applyUnlessFlying();
        this.queueSync();
      },
      onRescueInvite: ({ eventId }) => inviteFromStation(this._station.order, { mode: 'rescue', eventId }),
    });
  }

  /** For each order that the station has found. */
  start(): void {
    this._keepPanelEvent();
    this._sync();
  }

  /** Many changes in one frame make one sync. */
  queueSync(): void {
    this._cancelSync?.();
    this._cancelSync = this._station.nextFrame(() => this._sync());
  }

  /** The same event again goes on with its countdown. */
  show(event: PersonalEventState): void {
    this._hideOtherCards();
    const shown = this.card.activeEvent;
    if (shown && keyOf(shown) === keyOf(event)) return;
    this.card.show(event);
    this._station.bench.showEvent(event);
  }

  hideCard(): void {
    if (!this.card.activeEvent) return;
    this.card.hide();
    this._station.bench.showEvent(null);
  }

  /** The order has gone. */
  clear(): void {
    this.hideCard();
    this._hideOtherCards();
  }

  /** Clears the place for the card of a bug or of the rescue demo. */
  giveWay(): void {
    this.clear();
    this.isPaused = true;
  }

  private _hideOtherCards(): void {
    this._station.bugs.card.hide();
    this._station.troubleDemo.rescueCard.hide();
    this.isPaused = false;
  }

  private _sync(): void {
    const { hasOrder, order, demo, troubleDemo, bugs } = this._station;
    // A result is played to its end, and its card then asks for a sync.
    if (!hasOrder || demo.isCycling || troubleDemo.hasBugs || this.card.isPlayingResult) return;
    if (bugs.sync()) return;
    const event = order.isOwn ? this._ownEvent() : this._rescueToAssistIn();
    if (event) this.show(event);
    else if (!this.card.activeEvent?.waitOnly) this.hideCard();
  }

  private _ownEvent(): PersonalEventState | null {
    const { order, earnings } = this._station;
    const rescue = findHostRescueTip(order);
    return rescue ? waitingFor(rescue, earnings.amount) : findSelfPersonalTipState(order, earnings.amount);
  }

  private _rescueToAssistIn(): PersonalEventState | null {
    const { order, earnings } = this._station;
    const pushed = findAssistRescueTip(order);
    if (pushed) this._forgetPanelRescue();
    const rescue = pushed ?? rescueOfPanel(order);
    return rescue && rescue.eventId !== this._helpedEventId ? assistingIn(rescue, earnings.amount) : null;
  }

  /** The panel never learns that a rescue is over, and would bring its card back. */
  private _forgetPanelRescue(): void {
    const { order } = this._station;
    if (order.panel?.rescue) order.panel = { ...order.panel, rescue: null };
  }

  /**
   * Puts the panel's event into the model, which lacks it if its push came before the viewer entered. Syncs show only
   * what is in the model.
   */
  private _keepPanelEvent(): void {
    const { panel, isOwn, id, ownerId, micNum } = this._station.order;
    const { cookEvent } = dataCenter();
    const event = panel?.event;
    const type = personalEventTypeFromServer(firstOf(event, 'event_type', 'eventType'));
    const eventId = toId(firstOf(event, 'event_id', 'eventId'));
    if (!isOwn || !type || !eventId) return;
    // The model may already have it from a push, which is newer than the panel.
    const endMs = expiryMs(firstOf(event, 'expire_at', 'expireAt')) ?? 0;
    if (cookEvent.tips.some((tip) => tip.orderId === id && tip.expireAtMs >= endMs)) return;
    cookEvent.applyPanelEvent({ ...event, event_type: type }, { orderId: id, memberId: ownerId, micNum });
  }

  private async _complete(event: PersonalEventState): Promise<PersonalEventResult | null> {
    const station = this._station;
    const result = await completeEvent(station, event);
    if (station.isClosing) return null;
    if (result && event.assist) this._helpedEventId = event.eventId;
    // The event may have ended while its request failed.
    if (!result) this.queueSync();
    else if (this.card.activeEvent !== event) station.earnings.applyUnlessFlying();
    return result;
  }

  private async _playOnBench(type: PersonalEventType): Promise<void> {
    const station = this._station;
    if (type !== 'fire_down') {
      await station.bench.playTool(type);
      if (!station.isClosing) station.bench.showEvent(this.pending);
      return;
    }
    station.bench.view?.setEventFireFx('small');
    this._cancelSmallFire?.();
    this._cancelSmallFire = station.after(SMALL_FIRE_SEC, () => station.bench.showEvent(this.pending));
  }
}

const keyOf = ({ eventId, type, assist = false, waitOnly = false }: PersonalEventState) =>
  `${eventId} ${type} ${assist} ${waitOnly}`;
