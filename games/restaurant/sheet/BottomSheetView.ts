import { Component } from '#engine/scene/Component';
import { Pin } from '#engine/view/Pin';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { LayoutMode, SheetContentTab } from '#framework/room/layout/LayoutMode';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { ChatPanelView } from '#games/restaurant/chat/panel/ChatPanelView';
import { FishPanelView } from '#games/restaurant/orders/fish/FishPanelView';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { SheetGestureHandler } from './SheetGestureHandler';
import { SheetHeaderView } from './SheetHeaderView';

const { SHEET_MINI_HEIGHT, SHEET_HEADER_HEIGHT } = LayoutMetrics;
const { background, backgroundMini } = RestaurantUiPaths.sheet;
const MIN_CONTENT_HEIGHT = 8;

/** The sheet above the input bar: its header, and below that the family's chat or the fish bag. */
export class BottomSheetView extends Component {
  get header(): SheetHeaderView {
    return componentIn(this.node, 'SheetHeader', SheetHeaderView);
  }

  get gesture(): SheetGestureHandler {
    return componentIn(this.node, 'SheetHeader', SheetGestureHandler);
  }

  get chatPanel(): ChatPanelView {
    return componentIn(this.node, 'ContentHost/ChatPanel', ChatPanelView);
  }

  get fishPanel(): FishPanelView {
    return componentIn(this.node, 'ContentHost/FishPanel', FishPanelView);
  }

  override onLoad(): void {
    this.chatPanel.onUnreadCountChanged = (count) => this.header.setMsgCount(count);
  }

  applyHeight(height: number, mode: LayoutMode, bottomPad = LayoutMetrics.inputBarTotalHeight): void {
    const width = LayoutMetrics.visibleWidth;
    // A sheet that is being dragged up is still in its mini mode.
    const isMiniLook = mode === LayoutMode.Mini && height <= SHEET_MINI_HEIGHT + 1;
    const headerHeight = isMiniLook ? SHEET_MINI_HEIGHT : SHEET_HEADER_HEIGHT;
    const contentHeight = Math.max(0, height - headerHeight);

    this.node.setSize(width, height);
    this.node.ensure(Pin).set({ bottom: bottomPad }).align();
    void setPicture(nodeIn(this.node, 'Background'), isMiniLook ? backgroundMini : background);
    this.header.node.setSize(width, headerHeight);
    this.header.pinEdges();
    this.header.applyLayoutMode(mode);
    nodeIn(this.node, 'ContentHost')?.setSize(width, contentHeight);
    setShown(this.node, 'ContentHost', contentHeight > MIN_CONTENT_HEIGHT);
    this.chatPanel.setGuestTipHidden(this.header.guestMode);
    this.chatPanel.refreshUnreadPresentation();
  }

  applyContentTab(tab: SheetContentTab): void {
    setShown(this.node, 'ContentHost/ChatPanel', tab === SheetContentTab.Family);
    setShown(this.node, 'ContentHost/FishPanel', tab === SheetContentTab.Fish);
    this.header.setActiveTab(tab);
  }
}
