import { LayoutMode, type SheetContentTab } from '#framework/room/layout/LayoutMode';
import { dataCenter } from '#games/restaurant/models';

/** Turns the sheet to a tab, and opens a collapsed one. The tab comes first: a chat that opens counts as read. */
export function openSheetAt(tab: SheetContentTab, mode: LayoutMode = LayoutMode.Half): void {
  const { layout } = dataCenter();
  layout.setContentTab(tab);
  if (layout.layoutMode === LayoutMode.Mini) layout.setLayoutMode(mode);
}
