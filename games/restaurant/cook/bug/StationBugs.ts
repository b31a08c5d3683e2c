import { unlessCancelled } from '#engine/scene/CancelledWork';
import { toText } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { RestaurantPvpApi } from '#games/restaurant/api/RestaurantPvpApi';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { viewerMemberId } from '#games/restaurant/cook/order/ownerProfile';
import { BUG_CATCH_MAX, type BugCatchEnd, type BugCatchState } from '#games/restaurant/events/BugCatchEvent';
import {
  BugCatchCardView,
  type BugCatchOutcome,
  type BugCatchTap,
} from '#games/restaurant/events/cards/BugCatchCardView';
import { dataCenter } from '#games/restaurant/models';
import { openRevengePopup } from '#games/restaurant/rivals/revenge/openRevengePopup';
import { hasEnded } from '#games/restaurant/session/cooking/CookEventTip';
import type { TipChange } from '#games/restaurant/session/cooking/TipTable';
import { findBug } from './bugTips';

const isOwnBug = ({ attackerMemberId }: BugCatchState) =>
  Boolean(attackerMemberId) && attackerMemberId === viewerMemberId();

/** A rival's bug in the station's pot: the worms on the bench, and the card for the victim or a helper. */
export class StationBugs {
  private readonly _station: CookStationPopup;
  /** The events whose card stays away: a helper has done their part, or the victim has put it aside. */
  private readonly _doneWith = { helper: new Set<string>(), victim: new Set<string>() };

  constructor(station: CookStationPopup) {
    this._station = station;
  }

  get card(): BugCatchCardView {
    return componentIn(this._station.frame.eventCards, 'BugCatchCard', BugCatchCardView);
  }

  bind(): void {
    const station = this._station;
    this.card.bind({
      onTapCatch: (tap, bug) => this._catch(tap, bug),
      onEnd: (end) => this._end(end),
      onVictimBlocked: () => station.showToast('被放虫者不能抓，等家族成员帮忙'),
      onRevenge: (bug) => this._takeRevenge(bug),
      onVictimDismiss: (bug) => {
        this._putAside('victim', bug.eventId);
        station.events.isPaused = false;
      },
      onResume: () => station.events.queueSync(),
    });
  }

  /** Follows the model. True while there is a bug, which leaves no place for another event. */
  sync(): boolean {
    const { order, earnings, bench } = this._station;
    const { card } = this;
    const bug = findBug(order, earnings.amount);
    const shown = card.activeBugCatch;
    if (!bug) {
      // A catch or its result is played to its end, and the card then asks for a sync. Its own countdown, which may
      // end a moment later, tells a victim that nobody has come.
      const isTimeUp = shown?.role === 'victim' && shown.remainSec <= 1;
      if (shown && !card.isBusy && !isTimeUp) this._hide();
      if (shown?.phase !== 'victim_result') bench.view?.setBugInvasionFx(false);
      return false;
    }
    const isUnwanted = isOwnBug(bug) || this._doneWith[bug.role].has(toText(bug.eventId));
    if (isUnwanted) {
      this._station.events.hideCard();
      if (shown && !card.isBusy) this._hide();
    } else if (shown && shown.eventId === bug.eventId) card.setCatchCount(bug.catchCount);
    else this.show(bug);
    bench.view?.setBugInvasionFx(true, bug.eventId, bug.catchCount);
    return true;
  }

  /** At once, since the model lets go of the bug with its last catch. */
  countCatches(change: TipChange): void {
    const { card } = this;
    if (!change || !('type' in change) || change.type !== 'bug') return;
    const { eventId, catchCount = 0 } = change;
    if (!eventId || eventId !== card.activeBugCatch?.eventId) return;
    card.setCatchCount(catchCount);
    this._station.bench.view?.setBugInvasionFx(true, eventId, catchCount);
  }

  show(bug: BugCatchState): void {
    const { events, bench, troubleDemo } = this._station;
    events.giveWay();
    this.card.setDemoMultiCatch(troubleDemo.hasBugs);
    this.card.show(bug);
    bench.view?.setBugInvasionFx(true, bug.eventId, bug.catchCount);
  }

  private _hide(): void {
    this.card.hide();
    this._station.events.isPaused = false;
  }

  private _putAside(role: BugCatchState['role'], eventId: BugCatchState['eventId']): void {
    if (eventId) this._doneWith[role].add(toText(eventId));
  }

  private async _catch(tap: BugCatchTap, bug: BugCatchState): Promise<BugCatchOutcome> {
    const station = this._station;
    const { eventId } = bug;
    if (isOwnBug(bug)) {
      station.showToast('放虫方不能捉虫');
      station.events.isPaused = false;
      return 'attacker_blocked';
    }
    if (station.troubleDemo.hasBugs) return station.troubleDemo.catchBug(tap);
    if (!eventId) return 'failed';

    const { id: orderId, options } = station.order;
    const answer = await RestaurantPvpApi.catchBug({ eventId, orderId });
    if (!answer.ok) {
      const reason = answer.tips || answer.error || '抓虫失败';
      station.showToast(reason);
      return /已帮|已抓|帮过|重复/.test(reason) ? 'already_helped' : 'failed';
    }
    const caught = answer.progress || tap.catchCount;
    this._putAside('helper', eventId);
    if ((answer.rewardAmount ?? 0) > 0) station.showToast(`好人有好报 +${answer.rewardAmount}`);
    if (station.isClosing) return 'caught';
    if (station.order.id === orderId) station.bench.view?.playBugCatchFx(caught);
    if (hasEnded(answer) || caught >= BUG_CATCH_MAX)
      dataCenter().cookEvent.clearBugTip({ eventId, micNum: options.micNum });
    return 'caught';
  }

  private _end(end: BugCatchEnd): void {
    const { events, order, troubleDemo } = this._station;
    const { eventId, catchCount } = end;
    events.isPaused = false;
    this._putAside('helper', eventId);
    if (eventId && catchCount >= BUG_CATCH_MAX)
      dataCenter().cookEvent.clearBugTip({ eventId, micNum: order.options.micNum });
    if (troubleDemo.hasBugs) troubleDemo.endBug(end);
    else events.queueSync();
  }

  private _takeRevenge(bug: BugCatchState): void {
    if (!bug.attackerFamilyId) {
      this._station.showToast('暂无法报复');
      return;
    }
    openRevengePopup({
      targetNick: bug.attackerNickname,
      avatarUrl: bug.attackerAvatarUrl,
      clanName: bug.attackerFamilyName,
      fromFamilyId: bug.attackerFamilyId,
      fromMemberId: bug.attackerMemberId,
    }).catch(unlessCancelled((error) => console.warn('[CookStation] revenge open fail', error)));
  }
}
