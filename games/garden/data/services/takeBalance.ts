import { dataCenter } from '#games/garden/models';
import { GardenInfoRefreshService } from './GardenInfoRefreshService';

/** Takes the flower coins that an action's answer names; where it names none, the garden is loaded anew. */
export function takeBalance(coins: number | undefined): void {
  if (coins === undefined) void GardenInfoRefreshService.requestRefresh('action:noBalance');
  else dataCenter().garden.updateFlowerCoin(coins);
}
