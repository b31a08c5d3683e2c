import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { Tween } from '#engine/tween/Tween';
import { Button } from '#engine/view/Button';
import { toCount, toId } from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import {
  type CookBoostSummary,
  type CookStationOrderState,
  type CookStationOwnerFields,
  formatCookRemain,
  formatMoney,
  MAX_FRIEND_AVATARS,
  withoutOrder,
} from '#games/restaurant/cook/CookStationState';
import { CookClock } from './CookClock';
import { paintBoosts, paintDish, paintOwner } from './paintConsole';

const TICK_SEC = 0.25;
const DIM_TITLE_OPACITY = 51;

/** What the console's taps and its countdown lead to. */
export interface ConsoleActions {
  onInvite(): unknown;
  onTake(): unknown;
  onAvatar(): unknown;
  onFriendAvatar(index: number): unknown;
  onCpAvatar(): unknown;
  onRank(): unknown;
  /** The countdown has run out. */
  onRemainZero(): void;
}

/** The station's console: its owner, who speeds the order up, and the order with its countdown. It asks no server. */
export class CookStationConsoleView extends Component {
  private _state: CookStationOrderState | null = null;
  private _hasOrder = false;
  private _isHost = true;
  private _actions: ConsoleActions | null = null;
  private readonly _clock = new CookClock();
  private _stopTicking: (() => void) | null = null;
  private _pulse: Tween<Node> | null = null;

  /** What is shown, with the time as it is now. */
  get state(): CookStationOrderState | null {
    if (!this._state || !this._clock.isSet) return this._state;
    return { ...this._state, remainSec: this._clock.seconds, remainAtMs: serverNow() };
  }

  get hasActiveOrder(): boolean {
    return this._hasOrder;
  }

  get remainSec(): number {
    return this.state?.remainSec ?? 0;
  }

  get earnAmount(): number {
    return this._state?.earnAmount ?? 0;
  }

  get earnValueNode(): Node | null {
    return this.node.find('EarnValue');
  }

  bindConsole(actions: ConsoleActions): void {
    this._actions = actions;
    const bind = (name: string, work: () => unknown) => onTap(this, nodeIn(this.node, name), work);
    bind('BtnInvite', actions.onInvite);
    bind('BtnTake', actions.onTake);
    bind('AvatarSelf', actions.onAvatar);
    bind('AvatarCp', () => this._state?.cpOnMic && actions.onCpAvatar());
    for (let i = 0; i < MAX_FRIEND_AVATARS; i++)
      bind(`FriendAv${i}`, () => this._state?.friendOnMic && actions.onFriendAvatar(i));
    for (const name of ['IconTrophy', 'RankTitle', 'RankValue']) bind(name, actions.onRank);
  }

  /** True on the viewer's own station. */
  setHostActionsEnabled(isHost: boolean): void {
    this._isHost = isHost;
    this._paintButtons();
    if (this._state) paintBoosts(this.node, this._state, isHost);
  }

  /** Without an order, only the owner is kept of the state, or of the last one. */
  applyHasOrder(hasOrder: boolean, given?: CookStationOrderState): void {
    const state = hasOrder && given ? given : withoutOrder(given ?? this._state);
    const id = toId(state.orderId);
    const isNewOrder = !this._hasOrder || (id !== '' && id !== toId(this._state?.orderId));
    this._hasOrder = hasOrder;
    this._state = state;
    this._setTime(state.remainSec, state.remainAtMs, isNewOrder);
    setShown(this.node, 'OrderFooter', hasOrder);
    setShown(this.node, 'EmptyFooter', !hasOrder);
    if (hasOrder) paintDish(this.node, state);
    paintOwner(this.node, state);
    paintBoosts(this.node, state, this._isHost);
    this._paintButtons();
    this._paintEarn();
  }

  /** `atMs` is the server's time of the reading. */
  setRemainSec(seconds: number, atMs?: number): void {
    if (toCount(seconds) > 0) this._patch({ stockEmpty: false });
    this._setTime(seconds, atMs, true);
    this._tellIfZero();
  }

  setPaused(paused: boolean): void {
    const { remainSec } = this;
    this._patch({ paused });
    this._setTime(remainSec);
    this._tellIfZero();
  }

  /** Once it was set, only a new time starts the countdown again. */
  setStockEmpty(stockEmpty: boolean): void {
    this._patch({ stockEmpty });
    this._setTime(stockEmpty ? 0 : this.remainSec);
  }

  setEarn(amount: number, { pulse = true } = {}): void {
    const before = this.earnAmount;
    this._patch({ earnAmount: Math.max(0, amount) });
    this._paintEarn();
    if (pulse && this.earnAmount !== before) this.pulseEarn();
  }

  addEarn(delta: number, options?: { pulse?: boolean }): void {
    this.setEarn(this.earnAmount + delta, options);
  }

  pulseEarn(): void {
    const label = this.earnValueNode;
    if (!label) return;
    this._pulse?.stop();
    label.scale = 1;
    this._pulse = this.tween(label)
      .to(0.1, { scale: 1.4 }, 'sineOut')
      .to(0.08, { scale: 0.88 }, 'sineIn')
      .to(0.14, { scale: 1 }, 'backOut');
    void this._pulse.run();
  }

  setBoost(boost: Partial<CookBoostSummary>): void {
    this._patch(boost);
    if (this._state) paintBoosts(this.node, this._state, this._isHost);
  }

  setOwner(owner: CookStationOwnerFields): void {
    this._patch(owner);
    if (this._state) paintOwner(this.node, this._state);
  }

  private get _isHalted(): boolean {
    return !this._state || Boolean(this._state.paused || this._state.stockEmpty);
  }

  private _patch(fields: Partial<CookStationOrderState>): void {
    if (this._state) this._state = { ...this._state, ...fields };
  }

  private _setTime(seconds: number, atMs?: number, isForced = false): void {
    const remainSec = toCount(seconds);
    this._patch({ remainSec, remainAtMs: atMs });
    this._clock.sync(this._isHalted ? 0 : remainSec, atMs, isForced);
    this._paintTime();
    if (this._clock.seconds > 0) this._stopTicking ??= this.every(TICK_SEC, () => this._tick());
    else this._endTicking();
  }

  private _tick(): void {
    this._paintTime();
    if (this._clock.seconds > 0) return;
    this._endTicking();
    this._tellIfZero();
  }

  private _endTicking(): void {
    this._stopTicking?.();
    this._stopTicking = null;
  }

  private _tellIfZero(): void {
    if (!this._isHalted && this.remainSec === 0) this._actions?.onRemainZero();
  }

  private _paintTime(): void {
    write(this.node, 'TimeValue', this._state?.stockEmpty ? '暂停中' : formatCookRemain(this.remainSec));
  }

  private _paintEarn(): void {
    write(this.node, 'EarnValue', formatMoney(this.earnAmount));
  }

  private _paintButtons(): void {
    const canInvite = this._isHost && this._hasOrder;
    componentIn(this.node, 'BtnInvite', Button).interactable = canInvite;
    const title = nodeIn(this.node, 'InviteTitle');
    if (title) title.opacity = canInvite ? 255 : DIM_TITLE_OPACITY;
    setShown(this.node, 'BtnTake', this._isHost && !this._hasOrder);
  }
}
