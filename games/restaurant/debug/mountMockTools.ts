import { offerConsoleHook } from '#framework/core/helpers/consoleHook';
import { LayoutMode } from '#framework/room/layout/LayoutMode';
import { dataCenter } from '#games/restaurant/models';
import { showRestaurantUiMock } from '#games/restaurant/projectDef';
import type { LiveRoom } from '#games/restaurant/shell/LiveRoom';

/** The only file of this folder that players load: the "Mock" button and all behind it are fetched when the flag is on. */
export function mountMockTools(room: LiveRoom): void {
  offerConsoleHook(room.owner, 'mockMiniMsgCountBadge', (count = 1) => mockMiniMsgCountBadge(room, count));
  if (!showRestaurantUiMock()) return;
  import('./addUiMockEntry')
    .then(({ addUiMockEntry }) => room.owner.isValid && addUiMockEntry(room))
    .catch((error) => console.error('[Shell] uiMockEntry fail', error));
}

/** Collapses the sheet and shows so many unseen lines on it. */
function mockMiniMsgCountBadge({ owner, views: { sheet } }: LiveRoom, count: number): void {
  dataCenter().layout.setLayoutMode(LayoutMode.Mini);
  // The new layout has the chat report its real count first.
  owner.nextFrame(() => {
    sheet.chatPanel.mockSetPendingNewCount(count);
    sheet.header.setMsgCount(count);
    console.log('[mockMiniMsgCountBadge] count=', count);
  });
}
