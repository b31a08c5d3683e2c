import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { Label } from '#engine/view/Label';
import { RichText } from '#engine/view/RichText';
import { toCount, withoutGaps } from '#framework/core/helpers/record';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { componentIn } from '#framework/ui/componentIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { type FloatCookContext, type FloatCookPhase, resolveCookBtnPhase } from './cookPhase';
import { FloatCookingStatus } from './FloatCookingStatus';
import { type DockSide, FloatMagnetDrag } from './FloatMagnetDrag';

export type FloatAction = 'cook' | 'order' | 'bug';

const art = RestaurantUiPaths.float;
export const FLOAT_BROWN = '#915418';
const WHITE = '#ffffff';
const COUNT_BLUE = '#0095ff';
/** The gap to the bars above and below. */
const GAP = 4;
/** The badge is wider than its button, so it stands this far inwards to stay on the screen. */
const BADGE_INSET = 36;

const PHASES: Record<FloatCookPhase, { picture: string; text: string; color: string; isOff?: true }> = {
  join: { picture: art.cook, text: '上麦烹饪', color: FLOAT_BROWN },
  visitJoin: { picture: art.visit, text: '上麦', color: FLOAT_BROWN },
  switchSeat: { picture: art.switchSeat, text: '切换麦位', color: WHITE },
  chatting: { picture: art.chatting, text: '闲聊中', color: WHITE, isOff: true },
  cooking: { picture: art.cooking, text: '烹饪中', color: WHITE },
  noOrder: { picture: art.noOrder, text: '无订单', color: WHITE, isOff: true },
};

/** The two floating buttons: cook, and the orders or a guest's bugs. It shows what it is told and reports taps. */
export class FloatActionsView extends Component {
  /** Told the side at which the pair stands now. */
  onDocked: (side: DockSide) => void = () => {};

  private _onAction: ((action: FloatAction) => void) | null = null;
  private _phase: FloatCookPhase = 'join';
  private _isOwnFamily = true;
  private _orderCount = 0;
  private _isBenchOverlayOpen = false;
  private _magnet: FloatMagnetDrag | null = null;

  get orderCount(): number {
    return this._orderCount;
  }

  get cookingAmountNode(): Node | null {
    return this._status.amountNode;
  }

  override onLoad(): void {
    const tapCook = () => {
      if (this.isCookClickable()) this._onAction?.('cook');
    };
    this._magnet = new FloatMagnetDrag(this, {
      grips: [
        { node: this._button('BtnCook').node, onTap: tapCook },
        {
          node: this._button('BtnOrder').node,
          onTap: () => this._onAction?.(this._isOwnFamily ? 'order' : 'bug'),
        },
      ],
      yBounds: () => this._yBounds(),
      defaultDockY: () => this._yBounds().min + LayoutMetrics.SHEET_MINI_HEIGHT,
      onDock: (side) => {
        this._status.node.x = side === 'left' ? BADGE_INSET : -BADGE_INSET;
        this.onDocked(side);
      },
    });
    this.applyCookContext({});
    this.pinBottomRight();
  }

  setActionHandler(handler: (action: FloatAction) => void): void {
    this._onAction = handler;
  }

  applyCookContext(context: FloatCookContext): void {
    const { revenue, remainSec, paused, stockEmpty } = context;
    const status = this._status;
    if ([revenue, remainSec, paused, stockEmpty].some((value) => value !== undefined))
      status.setMeta({ revenue: status.amount, remainSec: status.remainSec, ...withoutGaps(context) });
    this.setCookPhase(resolveCookBtnPhase(context));
    this.setSecondaryMode(context.isOwnFamily !== false);
  }

  setCookPhase(phase: FloatCookPhase): void {
    this._phase = phase;
    const { picture, text, color, isOff } = PHASES[phase];
    const { node } = this._button('BtnCook').set({ interactable: !isOff });
    node.opacity = phase === 'noOrder' ? 51 : 255;
    void setPicture(node, picture);
    componentIn(node, 'Label', Label).set({ text, color });
    this._showBadge();
  }

  /** The station's overlays stand beside the buttons, but the badge is wider and would cover their cards. */
  setBenchOverlayOpen(isOpen: boolean): void {
    this._isBenchOverlayOpen = isOpen;
    this._showBadge();
  }

  getCookPhase(): FloatCookPhase {
    return this._phase;
  }

  isCookClickable(): boolean {
    return !PHASES[this._phase].isOff;
  }

  isCookingBadgeVisible(): boolean {
    return this._status.node.active;
  }

  pulseCookingAmount(): void {
    this._status.pulseAmount();
  }

  setSecondaryMode(isOwnFamily: boolean): void {
    this._isOwnFamily = isOwnFamily;
    void setPicture(this._button('BtnOrder').node, isOwnFamily ? art.order : art.bug);
    this.setOrderCount(this._orderCount);
  }

  /** The orders that nobody has claimed. */
  setOrderCount(count: number): void {
    this._orderCount = toCount(count);
    const number = { text: this._orderCount > 999 ? '999+' : String(this._orderCount), color: COUNT_BLUE };
    const label = componentIn(this.node, 'BtnOrder/Label', RichText);
    label.runs = this._orderCount > 0 ? [{ text: '订单(' }, number, { text: ')' }] : [{ text: '订单' }];
    label.node.active = this._isOwnFamily;
    setShown(this.node, 'BtnOrder/Badge', this._isOwnFamily && this._orderCount > 0);
  }

  /** Docks the pair after a change of the screen. Once the member has dragged it, it keeps that side and height. */
  pinBottomRight(): void {
    this._magnet?.applyDock();
  }

  private _showBadge(): void {
    this._status.node.active = this._phase === 'cooking' && !this._isBenchOverlayOpen;
  }

  private get _status(): FloatCookingStatus {
    return componentIn(this.node, 'StatusBadge', FloatCookingStatus);
  }

  private _button(name: string): Button {
    return componentIn(this.node, name, Button);
  }

  private _yBounds(): { min: number; max: number } {
    const { visibleHeight, inputBarTotalHeight, TOP_BAR_INSET, TOP_BAR_HEIGHT } = LayoutMetrics;
    const reach = (visibleHeight - this.node.height) / 2 - GAP;
    return { min: inputBarTotalHeight - reach, max: reach - TOP_BAR_INSET - TOP_BAR_HEIGHT };
  }
}
