import type { Node } from '#engine/scene/Node';
import { ListView } from '#engine/view/ListView';
import { colorRun } from '#framework/core/helpers/richText';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { GardenDataStatics } from '#games/garden/data/calls/GardenDataStatics';
import { dataCenter } from '#games/garden/models';
import { drawAddButton } from '#games/garden/social/addButton';
import { ButlerEvents } from '#games/garden/social/butler/ButlerModel';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import { PLAYMATE_CONDITION } from '#games/garden/social/butler/ButlerTypes';
import { PlaymateOffers } from '#games/garden/social/PlaymateOffers';
import { t, writeTexts } from '#games/garden/ui/words';

const TRACKED_AS = 'butler_recom_popup';

/** Tells an owner without a butler what he brings and how many playmates are missing, and recommends some. */
export class GardenButlerUnlockGuidePopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/butler/GardenButlerUnlockGuidePopup';
  override maskOpacity = 153;

  private readonly _offers = new PlaymateOffers(TRACKED_AS);

  override onLoad(): void {
    this._list.show = (card, index) => this._drawPlaymate(card, index);
    this._offers.followHost(this, (index) => this._list.refresh(index));
    this.onTap('RefreshButton', () => this._loadPlaymates());
    this.onTap('LaterButton', () => this.closeSelf());
    this.listenModel(dataCenter().butler, ButlerEvents.Updated, this._followButler);
  }

  override async onOpen(data?: { exposeSource?: 'auto' | 'click' }): Promise<void> {
    GardenDataStatics.trackCommonPopupExpose(TRACKED_AS, data?.exposeSource === 'click' ? 'click' : 'auto');
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_butler_unlock_guide_title',
      SubtitleLabel: 'daduzaru_butler_unlock_guide_subtitle',
      BenefitLabel: 'daduzaru_butler_unlock_guide_benefit',
      SectionTitleLabel: 'daduzaru_butler_unlock_guide_section',
      FooterHintLabel: 'daduzaru_butler_unlock_guide_footer',
      'Content/PlaymateGroup/RefreshButton/Label': 'daduzaru_butler_unlock_guide_refresh',
      'Content/LaterButton/Label': 'daduzaru_butler_unlock_guide_later',
    });
    this._drawLockHint();
    await super.onOpen(data);
    if (!dataCenter().butler.info) await ButlerService.loadInfo();
    if (this.isValid) await this._loadPlaymates();
  }

  private async _loadPlaymates(): Promise<void> {
    await this._offers.load();
    if (!this.isValid) return;
    this._list.fill(this._offers.items.length);
    void this._list.scrollToIndex(0);
  }

  /** A playmate who agrees while this is open may unlock him: there is nothing left to ask for. */
  private _followButler(): void {
    if (dataCenter().butler.info?.unlocked) this.closeSelf();
    else this._drawLockHint();
  }

  private _drawLockHint(): void {
    const conditions = dataCenter().butler.info?.unlockConditions ?? [];
    const { target = 0, current = 0 } = conditions.find(({ key }) => key === PLAYMATE_CONDITION) ?? {};
    const missing = colorRun(`${Math.max(0, target - current)}`, '#ff5e5e');
    writeMarkup(this.node, 'LockHintRich', t('daduzaru_butler_unlock_guide_lock_hint', { 0: missing }));
  }

  private _drawPlaymate(card: Node, index: number): void {
    const item = this._offers.items[index];
    if (!item) return;
    void componentIn(card, 'Avatar', RoundAvatar).show(item.avatarUrl, item.nickname);
    write(card, 'NameLabel', item.nickname || item.memberId);
    setShown(card, 'OnlineDot', item.isOnline);
    setShown(card, 'LiveBadge', item.isLive);
    drawAddButton(card, item.applied);
    this.onTap(card.child('AddButton'), () => this._offers.ask(index));
  }

  private get _list(): ListView {
    return componentIn(this.node, 'PlaymateScrollView', ListView);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenButlerUnlockGuidePopup: GardenButlerUnlockGuidePopup;
  }
}
