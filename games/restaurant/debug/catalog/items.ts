import type { UiMockItem } from '#framework/ui/developer/MockPanelBase';
import { Toast } from '#framework/ui/Toast';

/** An entry after which the panel closes. */
export const item = (label: string, run: () => unknown): UiMockItem => ({ label, run });

/** An entry after which the panel stays open. */
export const staying = (label: string, run: () => unknown): UiMockItem => ({ label, run, keepOpen: true });

/** An entry that opens nothing, and so says what it has done. */
export const telling = (label: string, toast: string, run: () => void): UiMockItem =>
  item(label, () => {
    run();
    Toast.show(toast);
  });
