import { Game } from '#engine/scene/Game';
import { Pin } from '#engine/view/Pin';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { LayoutMode, SheetContentTab } from '#framework/room/layout/LayoutMode';
import { LAYOUT_EVENT, SHEET_TAB_EVENT } from '#framework/room/layout/LayoutModel';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { dataCenter } from '#games/restaurant/models';
import { openSheetAt } from '#games/restaurant/sheet/openSheetAt';
import { RestaurantLayoutController } from '#games/restaurant/sheet/RestaurantLayoutController';
import type { SheetAction } from '#games/restaurant/sheet/SheetHeaderView';
import type { ShellContext } from './ShellContext';
import { sinkBelowSheet } from './shellRoot';

const { Mini, Full } = LayoutMode;
const TOP_MASK_SHARE = 0.6;
const STRIP_GAP = 4;

/** Places the shell's parts as the layout model says, and writes the header's taps and drags into that model. */
export class ShellLayout {
  private readonly _shell: ShellContext;
  private readonly _controller = new RestaurantLayoutController();

  constructor(shell: ShellContext) {
    this._shell = shell;
    const { owner, views } = shell;
    const { layout } = dataCenter();
    owner.listen(layout, LAYOUT_EVENT, () => this._refresh());
    owner.listen(layout, SHEET_TAB_EVENT, () => views.sheet.applyContentTab(layout.contentTab));
    owner.listen(Game.running.screen, 'resize', () => this._refresh());
    views.floats.onDocked = (side) => views.sheet.fishPanel.keepClearOf(side);
    views.sheet.header.setActionHandler((action) => this._onHeaderAction(action));
  }

  /** A guest's sheet stays collapsed, and there is no field to write in. */
  applyOwnFamilyChrome(): void {
    const { views, isOwnFamily } = this._shell;
    const { layout } = dataCenter();
    const controller = this._controller;
    views.sheet.header.setGuestMode(!isOwnFamily);
    views.inputBar.setGuestMode(!isOwnFamily);
    if (isOwnFamily) {
      views.sheet.gesture.bind({
        onDragStart: () => controller.beginDrag(),
        onDrag: (dy) => layout.setDraftSheetHeight(controller.dragBy(dy)),
        onDragEnd: (dy, velocity) =>
          layout.setLayoutMode(controller.endDrag(controller.dragBy(dy), velocity)),
      });
    } else {
      views.sheet.gesture.unbind();
      layout.setContentTab(SheetContentTab.Family);
      layout.setLayoutMode(Mini);
    }
    this._refresh();
  }

  private _onHeaderAction(tapped: SheetAction): void {
    if (tapped.action === 'returnFamily') RestaurantBridge.goMyFamily();
    else if (tapped.action === 'layout') dataCenter().layout.setLayoutMode(tapped.mode);
    else openSheetAt(tapped.tab);
  }

  private _refresh(): void {
    const { layout } = dataCenter();
    // The model's next event comes back here.
    if (!this._shell.isOwnFamily && layout.layoutMode !== Mini) layout.setLayoutMode(Mini);
    else this._place();
  }

  private _place(): void {
    const { topMask, sheet, onlineAudience, micStrip, floats, inputBar } = this._shell.views;
    const { layoutMode: mode, draftSheetHeight, keyboardInset, contentTab } = dataCenter().layout;
    const wanted = draftSheetHeight ?? LayoutMetrics.sheetHeight(mode);
    const height = LayoutMetrics.effectiveSheetHeight(mode, wanted, keyboardInset);
    const pad = LayoutMetrics.bottomPad(keyboardInset);
    this._controller.setMode(mode);

    topMask.height = Math.round(TOP_MASK_SHARE * LayoutMetrics.visibleHeight);
    sheet.applyHeight(height, mode, pad);
    sheet.applyContentTab(contentTab);
    onlineAudience.applyLayoutMode(mode, height, pad);
    micStrip.applyLayoutMode(mode);
    micStrip.node
      .ensure(Pin)
      .set({ bottom: pad + height + STRIP_GAP })
      .align();
    floats.pinBottomRight();
    inputBar.applySafeArea();
    inputBar.node.active = keyboardInset <= 0;

    if (mode === Full) micStrip.node.toFront();
    else sinkBelowSheet(micStrip.node);
    const station = sheet.node.parent?.child('CookStationPopup');
    if (station) sinkBelowSheet(station);
  }
}
