import { App } from '#framework/core/App';

export interface ClearCrisisConfirmOpenData {
  /** In family revenue; the server fixed it when the crisis began. */
  cost?: number;
  /** Called when the crisis is cleared and the player has closed the result. */
  onCleared?: (cleared: { star: number; cost: number }) => void;
  useDemo?: boolean;
}

export interface ClearCrisisSuccessOpenData {
  star?: number;
  crisisValue?: number;
  cost?: number;
  onClose?: () => void;
}

export function openClearCrisisConfirmPopup(data: ClearCrisisConfirmOpenData = {}) {
  return App.instance.uiManager.open('ClearCrisisConfirmPopup', data);
}

export function openClearCrisisSuccessPopup(data: ClearCrisisSuccessOpenData = {}) {
  return App.instance.uiManager.open('ClearCrisisSuccessPopup', data);
}
