import { Component } from '#engine/scene/Component';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { onTone } from '#framework/ui/kit/specs';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import type { SettleDetailRow } from '#games/restaurant/orders/OrderSettle';

export const OrderSettleEventRowMetrics = { width: 536, height: 100 } as const;

const TAG_TONES = { good: 'green', bad: 'red', hospital: 'violet' } as const;

/** One thing that happened to an order, in the settlement's list. */
export class OrderSettleEventRowView extends Component {
  bind({ label, value, tone, sub = '', icon }: SettleDetailRow, showDivider = true): void {
    const { node } = this;
    const tag = icon === 'hospital' ? icon : tone === 'good' ? tone : 'bad';
    void setPicture(node.child('Icon'), `restaurant/ui/order/ic_settle_evt_${icon}`);
    write(node, 'Title', label);
    write(node, 'Sub', sub);
    setShown(node, 'Tag', value !== '');
    void setPicture(node.child('Tag'), `restaurant/ui/order/img_settle_tag_${tag}`);
    componentIn(node, 'Tag/Label', Label).set(onTone(value, TAG_TONES[tag], 24));
    setShown(node, 'Divider', showDivider);
  }
}
