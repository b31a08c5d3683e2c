import { firstOf, isRecord, listOf, numberOf, textOf } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { write } from '#framework/ui/write';
import { dataCenter } from '#games/garden/models';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import { DaDuzaruNewbieGuideController } from './DaDuzaruNewbieGuideController';

const USUAL_GIFTS = ['郁金香种子x1', '5分钟加速卡', '花朵币x100'];

const PROPS = new Map([
  [4, '5分钟加速卡'],
  [5, '15分钟加速卡'],
  [6, '立即成熟卡'],
]);

const FRAGMENTS = new Map([
  ['low', '低阶种子碎片'],
  ['mid', '中阶种子碎片'],
  ['high', '高阶种子碎片'],
]);

/** Welcomes a newcomer with the first three things in the gift box. Only the first-generation guide opens it. */
export class GardenNewbieGiftPopup extends BasePopup {
  override prefabPath = 'prefab/daduzaru/popup/newbieGift/GardenNewbieGiftPopup';
  override closeOnMaskClick = false;

  override onLoad(): void {
    this.onTap('ClaimButton', () => this.closeSelf());
    this.node.find('ClaimButton')?.ensure(GuideTarget).setTargetKey('popup.newbieGift.acceptButton');
  }

  override async onOpen(data?: { newbieGiftbox?: unknown; giftbox?: unknown }): Promise<void> {
    const giftbox = firstOf(data, 'newbieGiftbox', 'giftbox') ?? dataCenter().garden.newbieGiftbox;
    const items = listOf(giftbox, 'items').filter(isRecord);
    const names = items.length > 0 ? items.map(giftName) : USUAL_GIFTS;
    for (const [i, place] of (this.node.find('Gifts')?.children ?? []).entries()) {
      place.active = i < names.length;
      write(place, 'NameLabel', names[i] ?? '');
      void showPicture(place.find('Icon'), textOf(items[i], 'icon', 'icon_url'), 'common/gift');
    }
    await super.onOpen(data);
  }

  override async onClose(): Promise<void> {
    await super.onClose();
    void DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('land_click');
  }
}

function giftName(item: unknown): string {
  const [amount, count] = [numberOf(item, 'amount'), numberOf(item, 'count', 1)];
  switch (textOf(item, 'type')) {
    case 'flower_coin':
      return `花朵币x${amount}`;
    case 'red_packet':
      return `红包x${amount}`;
    case 'flower':
      return `鲜花x${count}`;
    case 'seed_unlocked':
      return '种子x1';
    case 'prop':
      return `${PROPS.get(numberOf(item, 'prop_id')) ?? '道具'}x${count}`;
    case 'fragment':
      return `${FRAGMENTS.get(textOf(item, 'fragment_type')) ?? '种子碎片'}x${count}`;
    default:
      return '奖励x1';
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenNewbieGiftPopup: GardenNewbieGiftPopup;
  }
}
