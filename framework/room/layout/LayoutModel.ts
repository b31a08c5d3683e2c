import { BaseModel } from '#framework/core/BaseModel';
import { LayoutMode, SheetContentTab } from './LayoutMode';

/** The mode, the sheet's height or the keyboard has changed. */
export const LAYOUT_EVENT = 'layout:updated';
export const SHEET_TAB_EVENT = 'sheetTab:updated';

/** How a live room is laid out at the moment. Screens read it whenever it says that it changed. */
export class LayoutModel extends BaseModel {
  layoutMode: LayoutMode = LayoutMode.Half;
  contentTab: SheetContentTab = SheetContentTab.Family;
  /** The sheet's height while a finger drags it. */
  draftSheetHeight: number | null = null;
  /** What the keyboard covers at the bottom, in design units. */
  keyboardInset = 0;

  setLayoutMode(mode: LayoutMode, clearDraft = true): void {
    if (mode === this.layoutMode && clearDraft && this.draftSheetHeight === null) return;
    this.layoutMode = mode;
    if (clearDraft) this.draftSheetHeight = null;
    this.notify(LAYOUT_EVENT);
  }

  setDraftSheetHeight(height: number | null): void {
    this.draftSheetHeight = height;
    this.notify(LAYOUT_EVENT);
  }

  setKeyboardInset(height: number): void {
    const inset = Math.max(0, Math.round(height));
    if (inset === this.keyboardInset) return;
    this.keyboardInset = inset;
    this.notify(LAYOUT_EVENT);
  }

  setContentTab(tab: SheetContentTab, announce = true): void {
    if (tab === this.contentTab) return;
    this.contentTab = tab;
    if (announce) this.notify(SHEET_TAB_EVENT);
  }

  updateFromServer(record?: { layoutMode?: LayoutMode; contentTab?: SheetContentTab } | null): void {
    if (!record) return;
    if (record.layoutMode) this.setLayoutMode(record.layoutMode, false);
    if (record.contentTab) this.setContentTab(record.contentTab, false);
    this.notify(LAYOUT_EVENT);
  }

  reset(): void {
    Object.assign(this, new LayoutModel());
    this.notify(LAYOUT_EVENT);
    this.notify(SHEET_TAB_EVENT);
  }
}
