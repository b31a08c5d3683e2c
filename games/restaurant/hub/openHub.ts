import { App } from '#framework/core/App';

export type HubShortcut = 'cook' | 'fish' | 'order';

export interface HubOpenData {
  /** Carries a shortcut out, once the hub has begun to close. */
  onShortcut?: (action: HubShortcut) => void;
  /** By default the room's and the viewer's. */
  familyName?: string;
  myName?: string;
}

export interface HubHistoryOpenData {
  /** For developers: made-up rows, without a request. */
  useDemo?: boolean;
}

export const openHubPopup = (data?: HubOpenData) => App.instance.uiManager.open('HubPopup', data);

export const openHubOrderHistoryPopup = (data?: HubHistoryOpenData) =>
  App.instance.uiManager.open('HubOrderHistoryPopup', data);
