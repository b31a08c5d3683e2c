import { App } from '#framework/core/App';
import type { ChatImagePreviewData, ChatImagePreviewPopup } from './ChatImagePreviewPopup';

export function openChatImagePreview(
  picture: string | ChatImagePreviewData = {},
): Promise<ChatImagePreviewPopup> {
  return App.instance.uiManager.open(
    'ChatImagePreviewPopup',
    typeof picture === 'string' ? { url: picture } : picture,
  );
}
