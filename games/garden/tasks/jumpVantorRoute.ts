import { App } from '#framework/core/App';
import { program } from '#framework/core/program';
import { BasePopup } from '#framework/ui/BasePopup';
import { Toast } from '#framework/ui/Toast';
import { dataCenter } from '#games/garden/models';
import type { GardenSceneCapabilities } from '#games/garden/scene/GardenSceneModeTypes';
import { CANNOT_JUMP } from '#games/garden/tasks/GardenJumpRoute';

const SCHEME = 'vantor:///';
const POPUP = `${SCHEME}popup/`;

/** What the player must be allowed to do for some popups. */
const gates = new Map<string, keyof GardenSceneCapabilities>([
  ['GardenWarehousePopup', 'canOpenWarehouse'],
  ['GardenFlowerCoinShopPopup', 'canOpenShop'],
]);

/** Opens the popup that a route such as "vantor:///popup/GardenWarehousePopup" names. False when it can't. */
export function jumpVantorRoute(route: string): boolean {
  if (!route.startsWith(SCHEME)) return false;
  const name = route.startsWith(POPUP) ? route.slice(POPUP.length).trim() : '';
  const gate = gates.get(name);
  if (!isPopup(name)) {
    const problem = name ? 'popup class not found:' : 'unsupported vantor route:';
    console.warn(`[GardenTaskVantorRoute] ${problem}`, route);
  } else if (!gate || dataCenter().gardenSceneMode.can(gate)) {
    void App.instance.uiManager
      .open(name)
      .catch((error) => console.error('[GardenTaskVantorRoute] popup failed:', error));
    return true;
  }
  Toast.show(CANNOT_JUMP);
  return false;
}

/** Routes come from servers, so they reach the garden's own popups and nothing else that has a name. */
function isPopup(name: string): boolean {
  const { screens } = program.profile;
  return Object.hasOwn(screens, name) && screens[name]?.prototype instanceof BasePopup;
}
