import { toCount } from '#framework/core/helpers/record';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { ORDER_MAX_PUT_BACK } from '#games/restaurant/orders/OrderBagMapper';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { ChoicePopupBase } from '#games/restaurant/ui/ChoicePopupBase';
import type { PutBackOrderChoice, PutBackOrderOptions } from './openConfirmations';

const ABANDON = {
  choice: 'abandon',
  title: '确认遗弃订单？',
  body: '本订单已无放回机会。遗弃后进度清零，已投入鱼不退还，订单直接结束！',
  confirm: '遗弃',
} as const;

const putBack = (left: number) =>
  ({
    choice: 'putBack',
    title: '确认放回订单？',
    body: [
      '放回后进度保留，已投入鱼不退还。他人接力完成后，收益归最终完成人，你与接力成员亲密度<color=#FF488A>+1</color>。',
      `本订单还可放回 <color=#FF488A><b>${left}</b></color> 次。`,
    ].join('\n'),
    confirm: '放回',
  }) as const;

/** Asks a cook whether to leave their order to another, or to abandon it when it has no put-back left. */
export class PutBackOrderPopup extends ChoicePopupBase<PutBackOrderChoice> {
  override prefabPath = RestaurantPrefabPaths.putBackOrderPopup;

  override onOpen(options: PutBackOrderOptions = {}): Promise<void> {
    const { order, onResult } = options;
    const left = toCount(options.putBackRemain ?? order?.putBackRemain ?? ORDER_MAX_PUT_BACK);
    const mode = left > 0 ? putBack(left) : ABANDON;
    write(this.node, 'Content/Header/Title', mode.title);
    writeMarkup(this.node, 'Body', mode.body);
    write(this.node, 'Content/BtnConfirm/Label', mode.confirm);
    this.offer(
      { BtnClose: 'cancel', BtnCancel: 'cancel', BtnConfirm: mode.choice },
      (choice) => order && onResult?.(choice, order),
    );
    return super.onOpen(options);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    PutBackOrderPopup: PutBackOrderPopup;
  }
}
