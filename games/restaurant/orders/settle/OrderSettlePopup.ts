import { Button } from '#engine/view/Button';
import { build, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { toCount } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { onTone } from '#framework/ui/kit/specs';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { createDemoSettle } from '#games/restaurant/orders/DemoSettle';
import type { SettleDetailRow, SettlePopupData } from '#games/restaurant/orders/OrderSettle';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { GlyphNumber } from './GlyphNumber';
import { OrderSettleEventRowView } from './OrderSettleEventRowView';

/** The button comes up where the pot was just tapped. */
const STRAY_TAP_SECONDS = 0.5;
const RARITIES = {
  normal: { picture: 'img_settle_rarity', look: onTone('普通', 'blue', 26) },
  premium: { picture: 'img_settle_rarity_premium', look: onTone('精品', 'gold', 26) },
  immortal: { picture: 'img_settle_rarity_hospital', look: onTone('仙品', 'pink', 26) },
};

/** The end of an order for its cook: what it earned, how good it was and what happened. Each ending has its prefab. */
export class OrderSettlePopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.orderSettleNormal;
  override requirePrefab = true;
  override maskOpacity = 128;
  override ignoresStrayTaps = true;
  override panelFit = { width: 0.94, height: 0.82, max: 1.05, lift: 0.01 };
  eventRow: NodeSpec = { name: 'OrderSettleEventRow' };

  override onOpen(data: SettlePopupData = createDemoSettle('normal')): Promise<void> {
    this._onClosed = data.onClose;
    const { picture, look } = RARITIES[data.rarity];
    void setPicture(nodeIn(this.node, 'Rarity'), `restaurant/ui/order/${picture}`);
    componentIn(this.node, 'RarityLabel', Label).set(look);
    componentIn(this.node, 'AmountDigits', GlyphNumber).countTo(toCount(data.finalAmount));
    this._lightHearts(data.heartCount ?? 1);
    this._listEvents(data.details);
    write(this.node, 'Content/BtnCta/Label', data.ctaText || '开心收下');
    this.onTap('BtnCta', async () => {
      if ((await data.onCta?.()) !== false && !this.isClosing) this.closeSelf();
    });
    const button = componentIn(this.node, 'BtnCta', Button);
    button.interactable = false;
    this.after(STRAY_TAP_SECONDS, () => {
      button.interactable = true;
    });
    return super.onOpen(data);
  }

  /** They pop in one after the other. */
  private _lightHearts(count: number): void {
    for (const [i, heart] of (nodeIn(this.node, 'Hearts')?.children ?? []).entries()) {
      const lit = heart.child('Lit')!;
      lit.active = i < count;
      lit.scale = 0;
      void this.tween(lit)
        .delay(0.3 + 0.15 * i)
        .to(0.3, { scaleX: 1, scaleY: 1 }, 'backOut')
        .run();
    }
  }

  private _listEvents(rows: readonly SettleDetailRow[]): void {
    setShown(this.node, 'EmptyTip', rows.length === 0);
    const list = componentIn(this.node, 'Details', ListView);
    list.make = () => build(this.eventRow);
    list.show = (node, index) =>
      node.ensure(OrderSettleEventRowView).bind(rows[index]!, index < rows.length - 1);
    list.fill(rows.length);
    const scroll = componentIn(this.node, 'Details', ScrollView);
    const showMore = () => setShown(this.node, 'MoreBelow', scroll.maxOffset > Math.max(0, scroll.offset));
    this.listen(scroll.node, 'scrolled', showMore);
    showMore();
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    OrderSettlePopup: OrderSettlePopup;
  }
}
