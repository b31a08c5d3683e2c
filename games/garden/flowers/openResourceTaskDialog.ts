import { App } from '#framework/core/App';

/** What the dialog of resource tasks shows, and which tasks it lists. */
export interface ResourceTaskDialogOpenData {
  resourceType: 'flower_coin' | 'fragment' | 'prop';
  /** The kind of fragment or prop. */
  id?: number | string;
  resourceName: string;
  ownedCount: number;
  /** The name of a local picture, for when the address gives none. */
  iconResource: string;
  iconUrl?: string;
  description: string;
}

/** Opens the dialog that says how to earn more of something. There is none yet. */
export function openResourceTaskDialog(data: ResourceTaskDialogOpenData): void {
  App.instance.uiManager
    .open('ResourceTaskDialog', data)
    .catch((error) => console.warn('[ResourceTaskDialog] open failed:', error));
}
