import type { Node } from '#engine/scene/Node';
import { showPicture } from '#framework/ui/pictures/showPicture';
import type { GardenShopItem } from '#games/garden/data/records/GardenFlowerCoinShopData';
import type { GardenWarehouseItem } from '#games/garden/data/records/GardenWarehouseData';

/** These stand in for what the game has no picture of, so that no card is empty while the server's is on its way. */
export const ANY_FLOWER = 'daduzaru/platarea/garden_plant_flower_yellow';
const ANY_GOODS = 'common/gift';

export function showFlower(within: Node, address = ''): void {
  void showPicture(within.find('Icon'), address, ANY_FLOWER);
}

export function showStock(within: Node, { type, image_url, imageResource }: GardenWarehouseItem): void {
  const anything = type === 'flower' ? ANY_FLOWER : ANY_GOODS;
  void showPicture(within.find('Icon'), image_url, `daduzaru/warehouse/${imageResource}`, anything);
}

export function showWare(within: Node, { imageUrl, imageResource }: GardenShopItem): void {
  void showPicture(within.find('Icon'), imageUrl, `daduzaru/flowercoinshop/${imageResource}`, ANY_GOODS);
}
