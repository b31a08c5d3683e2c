import { untilClosed } from '#games/mining/popups/untilClosed';
import { MiningRoomNoticePopup } from './MiningRoomNoticePopup';
import type { RoomNoticeOptions, RoomNoticeResult } from './noticeKinds';

/** Shows a notice and gives what it was closed with. Never fails. */
export async function openRoomNotice(options: RoomNoticeOptions): Promise<RoomNoticeResult> {
  try {
    return (await untilClosed(MiningRoomNoticePopup, options))?.result ?? 'close';
  } catch (error) {
    console.warn('[MiningNotice] 打开失败', error);
    return 'close';
  }
}
