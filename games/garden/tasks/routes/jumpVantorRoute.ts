import { unlessCancelled } from '#engine/scene/CancelledWork';
import { App } from '#framework/core/App';
import { Toast } from '#framework/ui/Toast';
import { dataCenter } from '#games/garden/models';
import type { GardenSceneCapabilities } from '#games/garden/scene/GardenSceneModeTypes';
import { CANNOT_JUMP } from './GardenJumpRoute';
import { GardenRoutablePopupRegistry } from './GardenRoutablePopupRegistry';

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
  if (!route.startsWith(POPUP)) {
    console.warn('[GardenTaskVantorRoute] unsupported vantor route:', route);
    return refuse();
  }
  const name = route.slice(POPUP.length).trim();
  if (!GardenRoutablePopupRegistry.has(name)) {
    console.warn('[GardenTaskVantorRoute] popup class not found:', route);
    return refuse();
  }
  const gate = gates.get(name);
  if (gate && !dataCenter().gardenSceneMode.can(gate)) return refuse();
  App.instance.uiManager
    .bringUp(name)
    .catch(unlessCancelled((error) => console.error('[GardenTaskVantorRoute] popup failed:', error)));
  return true;
}

function refuse(): false {
  Toast.show(CANNOT_JUMP);
  return false;
}
