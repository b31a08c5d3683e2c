import { Component } from '#engine/scene/Component';
import { looksLikeHttpUrl, withOssImageLfit } from '#framework/core/helpers/webAddress';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import type { FishItem, FishRarity } from './FishItem';

const art = RestaurantUiPaths.fish;
const BACKGROUNDS: Record<FishRarity, string> = {
  normal: art.bagNormal,
  A: art.bagA,
  S: art.bagS,
  SS: art.bagSs,
  SSS: art.bagSss,
};
const ICON_BOX = [132, 86] as const;

/** The card of one kind of fish. */
export class FishCellView extends Component {
  bind(item: FishItem, { showZeroMask = false } = {}): void {
    const { node } = this;
    const { iconPath = '', rarity } = item;
    write(node, 'Name', item.name);
    write(node, 'Price', item.price);
    write(node, 'Stock', `库存${item.stock}`);
    write(node, 'Rarity', rarity === 'normal' ? '普通' : rarity);
    setShown(node, 'StockZeroMask', showZeroMask && item.stock <= 0);
    void setPicture(nodeIn(node, 'CardBg'), BACKGROUNDS[rarity]);
    const icon = looksLikeHttpUrl(iconPath) ? withOssImageLfit(iconPath, 'w_264', 'h_172') : iconPath;
    void setPicture(nodeIn(node, 'FishIcon'), icon, { meanwhile: null, inside: ICON_BOX });
  }
}
