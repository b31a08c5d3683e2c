import { untilClosed } from '#games/mining/popups/untilClosed';
import type { StackResultData } from './StackResultData';
import { StackResultPopupView } from './StackResultPopupView';

/** Resolves when the popup has closed, or at once if it can't be shown: the match must go on. */
export async function openStackResult(data: StackResultData): Promise<void> {
  try {
    await untilClosed(StackResultPopupView, data);
  } catch (error) {
    console.warn('[StackResultPopup] 打开失败，直接放行', error);
  }
}
