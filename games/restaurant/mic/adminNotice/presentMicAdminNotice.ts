import { App } from '#framework/core/App';
import { RoomStay } from '#framework/room/RoomStay';
import type { MicAdminNoticeEntry } from './MicAdminNotice';

/** Settles when the dialog is gone. */
export async function presentMicAdminNotice(notice: MicAdminNoticeEntry): Promise<void> {
  // An open dialog would keep its own notice.
  await RoomStay.during(dismissMicAdminNotice());
  const dialog = await App.instance.uiManager.open('MicAdminNoticePopup', notice);
  await new Promise<void>((resolve) => dialog.atEnd(resolve));
}

export async function dismissMicAdminNotice(): Promise<void> {
  const { uiManager } = App.instance;
  if (!uiManager.isOpen('MicAdminNoticePopup')) return;
  await uiManager
    .close('MicAdminNoticePopup')
    .catch((error) => console.error('[MicAdminNotice] close failed', error));
}

export function openMicAdminNoticeMock(
  kind: MicAdminNoticeEntry['kind'],
  operatorRole: number,
  operatorNickname = '阿柚',
) {
  const ids = { roomId: 'mock', targetId: 'mock-self', operatorId: 'mock-admin' };
  return App.instance.uiManager.open('MicAdminNoticePopup', { ...ids, kind, operatorRole, operatorNickname });
}
