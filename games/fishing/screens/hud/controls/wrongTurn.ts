import { Toast } from '#framework/ui/Toast';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingLayout } from '#games/fishing/core/resources/FishingLayout';
import { wrongTurnText } from '#games/fishing/screens/hud/hudRules';

/** Tells a player who presses the partner's button whose turn it is. */
export function toastWrongTurn(model: FishingModel): void {
  const text = wrongTurnText(model);
  if (text) Toast.show(text, 2, FishingLayout.wrongTurnToastYOffset);
}
