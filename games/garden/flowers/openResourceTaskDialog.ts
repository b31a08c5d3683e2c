import { App } from '#framework/core/App';
import type { ResourceTaskDialogOpenData } from '#games/garden/tasks/ResourceTaskDialogOpenData';

/** Opens the dialog that says how to earn more of something. */
export function openResourceTaskDialog(data: ResourceTaskDialogOpenData): void {
  App.instance.uiManager
    .open('ResourceTaskDialog', data)
    .catch((error) => console.warn('[ResourceTaskDialog] open failed:', error));
}
