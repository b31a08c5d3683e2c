/*
 * Opens a developer panel through the UI manager and fills it with the catalogue's sections. The
 * opener's options travel through `onOpen` into `mockSections`, which hands them to the entries
 * that need the shell.
 */
import { App } from '#framework/core/App';
import { MockPanelBase } from '#framework/ui/developer/MockPanelBase';
import { mockSections, type UiMockPanelOptions } from './catalog/mockSections';

export const openRestaurantUiMockPanel = (options: UiMockPanelOptions = {}) =>
  App.instance.uiManager.open(RestaurantUiMockPanel, options);

/** For developers: nearly every screen and state of the restaurant, on made-up data. */
export class RestaurantUiMockPanel extends MockPanelBase {
  override maskOpacity = 140;
  protected readonly _title = 'UI Mock · ui.md';
  protected readonly _logTag = '[UiMock]';
  protected readonly _closesAfterFailure = true;

  override onOpen(options: UiMockPanelOptions = {}): Promise<void> {
    // Built on each opening, because some entries close over that opening's callbacks.
    this._setSections(mockSections(options));
    return super.onOpen(options);
  }
}
