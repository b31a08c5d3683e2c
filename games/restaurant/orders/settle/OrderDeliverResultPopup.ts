import { toCount } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { GlyphNumber } from './GlyphNumber';
import { BURST_FAIL_TEXT, type DeliverResultData } from './openSettlement';

const SUCCESSES: Partial<Record<string, string>> = { premium_ok: '极品配方', burst_ok: '交付成功' };

/** Shows what the sale of a recipe or the delivery to a queue has brought. */
export class OrderDeliverResultPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.orderDeliverResultPopup;
  override requirePrefab = true;
  override maskOpacity = 128;
  override ignoresStrayTaps = true;
  override panelFit = { width: 0.88, height: 0.7, max: 1.05, lift: 0.02 };

  override onOpen(data: DeliverResultData = { kind: 'burst_ok', amount: 0 }): Promise<void> {
    const { kind, amount, multiplier = 3, message } = data;
    const success = SUCCESSES[kind];
    this._onClosed = data.onClose;
    setShown(this.node, 'Success', success !== undefined);
    setShown(this.node, 'Failure', success === undefined);
    write(this.node, 'Desc', success ?? (message || BURST_FAIL_TEXT));
    setShown(this.node, 'Badge', kind === 'premium_ok');
    write(this.node, 'BadgeLabel', `订单金额x${Math.max(1, toCount(multiplier))}`);
    componentIn(this.node, 'AmountDigits', GlyphNumber).countTo(toCount(amount));
    write(this.node, 'Content/BtnCta/Label', success ? '开心收下' : '我知道了');
    this.onTap('BtnCta', () => this.closeSelf());
    return super.onOpen(data);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    OrderDeliverResultPopup: OrderDeliverResultPopup;
  }
}
