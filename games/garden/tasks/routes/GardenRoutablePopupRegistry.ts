import { program } from '#framework/core/program';
import { BasePopup } from '#framework/ui/BasePopup';
import type { ScreenName } from '#framework/ui/screens';
import type { ScreenClass } from '#framework/ui/UIManager';

/** The popups that routes may name. Routes come from servers, so they reach nothing else that has a name. */
export class GardenRoutablePopupRegistry {
  static has(name: string): name is ScreenName {
    const { screens } = program.profile;
    const type = Object.hasOwn(screens, name) ? screens[name] : undefined;
    // A base class names no prefab. It would open as an empty page that the player can't close.
    return type?.prototype instanceof BasePopup && new (type as ScreenClass)().prefabPath !== '';
  }
}
