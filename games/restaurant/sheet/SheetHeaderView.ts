import { Component } from '#engine/scene/Component';
import { Label } from '#engine/view/Label';
import { toCount } from '#framework/core/helpers/record';
import { EdgePinner } from '#framework/room/layout/EdgePinner';
import { LayoutMode, SheetContentTab } from '#framework/room/layout/LayoutMode';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';

export type SheetAction =
  | { action: 'tab'; tab: SheetContentTab }
  | { action: 'layout'; mode: LayoutMode }
  | { action: 'returnFamily' };

const { Mini, Half, Full } = LayoutMode;
const { Family, Fish } = SheetContentTab;
const { tabOn, tabOff, layoutFull, layoutHalf } = RestaurantUiPaths.sheet;
const ACTIVE = { color: '#5a2d0f', fontSize: 24 };
const INACTIVE = { color: '#8c643c', fontSize: 22 };

/** The sheet's tabs and layout buttons. It only reports taps. A guest has one tab, which leads home. */
export class SheetHeaderView extends Component {
  private _onAction: ((action: SheetAction) => void) | null = null;
  private _mode: LayoutMode = Half;
  private _tab: SheetContentTab = Family;
  private _guestMode = false;
  private _msgCount = 0;
  private readonly _edges = new EdgePinner();

  get guestMode(): boolean {
    return this._guestMode;
  }

  override onLoad(): void {
    const actions: Record<string, () => SheetAction> = {
      TabFamily: () => (this._guestMode ? { action: 'returnFamily' } : { action: 'tab', tab: Family }),
      TabFish: () => ({ action: 'tab', tab: Fish }),
      BtnLayoutZoom: () => ({ action: 'layout', mode: this._mode === Full ? Half : Full }),
      BtnLayoutMini: () => ({ action: 'layout', mode: this._mode === Mini ? Half : Mini }),
    };
    for (const [name, action] of Object.entries(actions)) {
      const node = nodeIn(this.node, name);
      onTap(this, node, () => this._onAction?.(action()));
      this._edges.remember([node]);
    }
  }

  setActionHandler(handler: (action: SheetAction) => void): void {
    this._onAction = handler;
  }

  applyLayoutMode(mode: LayoutMode): void {
    this._mode = mode;
    void setPicture(nodeIn(this.node, 'BtnLayoutZoom'), mode === Full ? layoutHalf : layoutFull);
    nodeIn(this.node, 'BtnLayoutMini/Arrow')?.setScale(1, mode === Mini ? -1 : 1);
    this._showBadge();
  }

  setActiveTab(tab: SheetContentTab): void {
    this._tab = tab;
    const isFamily = this._guestMode || tab === Family;
    this._paintTab('TabFamily', isFamily);
    this._paintTab('TabFish', !isFamily);
  }

  /** The unseen chat lines. They show only on a member's collapsed sheet; an open chat has its own tip. */
  setMsgCount(count: number): void {
    this._msgCount = toCount(count);
    this._showBadge();
  }

  setGuestMode(guest: boolean): void {
    this._guestMode = guest;
    for (const name of ['TabFish', 'BtnLayoutZoom', 'BtnLayoutMini']) setShown(this.node, name, !guest);
    write(this.node, 'TabFamily/Label', guest ? '回我的家族' : '我的家族');
    this.setActiveTab(this._tab);
    this._showBadge();
  }

  pinEdges(): void {
    this._edges.apply();
  }

  private _paintTab(name: string, isActive: boolean): void {
    void setPicture(nodeIn(this.node, name), isActive ? tabOn : tabOff);
    componentIn(this.node, `${name}/Label`, Label).set(isActive ? ACTIVE : INACTIVE);
  }

  private _showBadge(): void {
    const text = this._msgCount > 99 ? '99+' : String(this._msgCount);
    write(this.node, 'CountLabel', text);
    nodeIn(this.node, 'MsgCountBadge')?.setSize(20 + 12 * text.length, 32);
    setShown(this.node, 'MsgCountBadge', this._msgCount > 0 && this._mode === Mini && !this._guestMode);
  }
}
