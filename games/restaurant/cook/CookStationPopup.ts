import { latest } from '#framework/core/helpers/latest';
import { toId, toText } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { showWaitingSign } from '#framework/ui/showWaitingSign';
import { cookFxLog } from '#games/restaurant/bench/CookFxGuard';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { dataCenter } from '#games/restaurant/models';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { StationBugs } from './bug/StationBugs';
import { requestCookFloatSync } from './CookFloatSync';
import type { CookStationOpenOptions } from './CookStationOpenOptions';
import { withoutOrder } from './CookStationState';
import { CookStationConsoleView } from './console/CookStationConsoleView';
import type { ResolvedOrder } from './order/orderMappings';
import { ownerFields } from './order/ownerProfile';
import { resolveOrder } from './order/resolveOrder';
import { StationOrder } from './order/StationOrder';
import { StationEvents } from './personalEvent/StationEvents';
import { consoleActions } from './station/consoleActions';
import { closeInvitations } from './station/invitations';
import { refreshRevenue } from './station/refreshRevenue';
import { StationBench } from './station/StationBench';
import { StationDemo } from './station/StationDemo';
import { StationEarnings } from './station/StationEarnings';
import { StationFrame } from './station/StationFrame';
import { StationMicStrip } from './station/StationMicStrip';
import { StationStockEmpty } from './station/StationStockEmpty';
import { StationTroubleDemo } from './station/StationTroubleDemo';
import { StationUpdates } from './station/StationUpdates';

declare module '#framework/ui/screens' {
  interface Screens {
    CookStationPopup: CookStationPopup;
  }
}

/**
 * One member's cook station, with or without an order: the mic strip, the console and the bench. This class decides
 * which order is shown; each of its collaborators has one subject. Open it with `openCookStationPopup`.
 */
export class CookStationPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.cookStationPopup;
  override requirePrefab = true;
  override showMask = false;
  override closeOnMaskClick = false;

  readonly order = new StationOrder();
  readonly frame = new StationFrame(this);
  readonly earnings = new StationEarnings(this);
  readonly bench = new StationBench(this);
  readonly events = new StationEvents(this);
  readonly bugs = new StationBugs(this);
  readonly stockEmpty = new StationStockEmpty(this);
  readonly demo = new StationDemo(this);
  readonly troubleDemo = new StationTroubleDemo(this);
  readonly micStrip = new StationMicStrip(this);
  private readonly _updates = new StationUpdates(this);

  private readonly _resolves = latest();
  private _parts: Promise<unknown> = Promise.resolve();
  private _isShown = false;

  get consoleView(): CookStationConsoleView {
    return componentIn(this.node, 'Content/Console', CookStationConsoleView);
  }

  /** It can be seen, and isn't closing. */
  get isReady(): boolean {
    return this._isShown && !this.isClosing;
  }

  /** It shows an order, and isn't closing. */
  get hasOrder(): boolean {
    return !this.isClosing && this.consoleView.hasActiveOrder;
  }

  override async onOpen(options: CookStationOpenOptions = {}): Promise<void> {
    void super.onOpen(options);
    cookFxLog('popup open start', options);
    this.order.turnTo(options);
    this.frame.enter();
    this.consoleView.bindConsole(consoleActions(this));
    this.events.bind();
    this.bugs.bind();
    this._updates.listen();
    this._parts = Promise.all([
      this.micStrip.build().catch(logFailure('micStrip')),
      this.bench.build().catch(logFailure('bench')),
      this.stockEmpty.build().catch(logFailure('cards')),
    ]);
    showWaitingSign(this._parts, this.node);
    await this._resolveAndShow().catch((error) => console.error('[CookStation] onOpen fail', error));
  }

  override async onClose(): Promise<void> {
    RestaurantBridge.setCookingPanelVisible(false);
    this.earnings.apply({ pulse: false });
    this.frame.leave();
    this.bench.view?.stopAllEventFx();
    await super.onClose();
  }

  /** The station comes and goes at once. */
  override async playOpenAnim(): Promise<void> {}
  override async playCloseAnim(): Promise<void> {}

  /** Turns the open station to another member or order. */
  async switchTo(options: CookStationOpenOptions): Promise<void> {
    if (this.isClosing) return;
    this.frame.makeRoom();
    const namesNothing = !toId(options.orderId) && !options.micNum && !toText(options.targetMemberId);
    // The float button names nothing: it reads again whatever the station shows.
    if (options.hasOrder && namesNothing) {
      this.order.options = { ...this.order.options, ...options };
      await this._resolveAndShow();
    } else if (!this.order.isSameStation(options)) await this.turnTo(options);
  }

  /** The same without asking whether that is shown already. */
  turnTo(options: CookStationOpenOptions): Promise<void> {
    // Money that still flies, the card and the invitations belong to the order that goes.
    this.earnings.apply({ pulse: false });
    this.events.clear();
    closeInvitations();
    this.order.turnTo(options);
    this.bench.view?.setHostToolsEnabled(this.order.isOwn);
    return this._resolveAndShow();
  }

  async refreshOpenData(): Promise<void> {
    if (this.isReady) await this._resolveAndShow();
  }

  /** An order was put back or abandoned. Without an id it is the one that is shown. */
  notifyOrderReleased(orderId?: string | number): void {
    this._updates.whenResolved(() => {
      const [released, shown] = [toId(orderId), this.order.id];
      if (!released || !shown || released === shown) this.endOrder();
    });
  }

  /** The viewer's own order has run out of fish, or has fish again. */
  applyStockEmptyIdle(isEmpty: boolean): void {
    this._updates.whenResolved(() => this.stockEmpty.apply(isEmpty));
  }

  /** Goes on with the owner alone. `mayStillFinish`: the order has only left its seat so far. */
  endOrder({ mayStillFinish = false } = {}): void {
    const { order, consoleView } = this;
    if (!this.hasOrder) return;
    const { id, options } = order;
    const { cookEvent } = dataCenter();
    this.earnings.apply({ pulse: false });
    order.end(mayStillFinish);
    consoleView.applyHasOrder(false, withoutOrder({ ...consoleView.state, ...ownerFields(order.options) }));
    cookEvent.clearTipsForFinishedOrder(id, options.micNum);
    if (id) cookEvent.clearStockEmptyIdle(id);
    this.events.clear();
    closeInvitations();
    this.bench.reset();
    this.stockEmpty.sync();
    this._syncFloat();
    void refreshRevenue(this);
  }

  private async _resolveAndShow(): Promise<void> {
    const isLatest = this._resolves();
    const isWanted = () => isLatest() && !this.isClosing;
    this._updates.hold();
    try {
      const [found] = await Promise.all([resolveOrder(this.order.options, isWanted), this._parts]);
      if (!found || !isWanted()) return;
      // A guess is no news of the order that is shown already.
      if (!found.isGuess || !this._shows(this.order.id)) this._present(found);
      this._updates.release();
      // Only after the queued news: the float button would take an order that has ended meanwhile for a new claim.
      if (isWanted() && this.hasOrder === found.hasOrder) this._syncFloat(found);
      if (isWanted()) await this.bench.start().catch(logFailure('bench'));
    } finally {
      if (isWanted()) this._updates.release();
      if (isWanted()) this._reveal();
    }
  }

  private _present(found: ResolvedOrder): void {
    const { order, consoleView } = this;
    cookFxLog('popup resolveOrder ok', { hasOrder: found.hasOrder, cookType: found.state.cookType });
    this.earnings.apply({ pulse: false });
    if (!found.hasOrder || !this._shows(found.state.orderId)) this.events.clear();
    order.take(found);
    if (!found.hasOrder) this.bench.reset();
    this.frame.wake();
    consoleView.setHostActionsEnabled(order.isOwn);
    consoleView.applyHasOrder(found.hasOrder, found.state);
    this._updates.clearEndedTips();
    this.demo.restart();
    this.troubleDemo.restart();
    this.events.start();
    this.stockEmpty.sync();
    this.micStrip.refresh();
    void refreshRevenue(this);
  }

  private _shows(orderId: unknown): boolean {
    return this.hasOrder && toId(orderId) === toId(this.consoleView.state?.orderId);
  }

  private _reveal(): void {
    this.frame.reveal();
    if (this._isShown) return;
    this._isShown = true;
    RestaurantBridge.reportSensors('zabuzo_page_view', { $title: 'varno_restaurant_cooking' });
    RestaurantBridge.setCookingPanelVisible(true);
    cookFxLog('popup open done');
  }

  /** Tells the float button of the viewer's own order. Without one, the button asks the server. */
  private _syncFloat(found?: ResolvedOrder): void {
    if (this.order.options.useDemo || !this.order.isOwn) return;
    if (!found?.hasOrder || found.isGuess) {
      requestCookFloatSync();
      return;
    }
    const { cookType, remainSec, remainAtMs, earnAmount: revenue, paused, stockEmpty } = found.state;
    const cookingOnSeat = !paused && !stockEmpty && remainSec > 0;
    requestCookFloatSync({
      hasMine: true,
      orderId: this.order.id,
      cookType,
      remainSec,
      remainAtMs,
      revenue,
      cookingOnSeat,
    });
  }
}

/** The station is of use without any one of its parts. */
const logFailure = (part: string) => (error: unknown) =>
  console.error(`[CookStation] ${part} fail (continue)`, error);
