import { Sprite } from '#engine/view/Sprite';
import { App } from '#framework/core/App';
import { clamp } from '#framework/core/helpers/numbers';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { enableButton } from '#framework/ui/kit/enableButton';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { dataCenter } from '#games/garden/models';
import { ButlerEvents } from '#games/garden/social/butler/ButlerModel';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import { type ButlerInfo, ButlerPopupState } from '#games/garden/social/butler/ButlerTypes';
import { showButler } from '#games/garden/social/butler/butlerArt';
import { t, writeTexts } from '#games/garden/ui/words';

export const PAWS = { most: 10, inRow: 5 };

/** What the next level is said to take while nothing is known of the butler. */
const USUAL_MISSING_PLAYMATES = 2;

/** The butler's own screen: his level, today's quota and how to earn more, and the button that starts or stops him. */
export class GardenButlerPopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/butler/GardenButlerPopup';
  override maskOpacity = 120;

  override onLoad(): void {
    const { uiManager } = App.instance;
    this.onTap('ActionButton', () => this._act());
    this.onTap('MicProgressEntry', () => uiManager.open('GardenButlerMicProgressPopup'));
    this.onTap('PendingEntry', async () => {
      const pending = await ButlerService.loadPending();
      if (!this.isClosing) await uiManager.open('GardenButlerPendingPopup', { pending });
    });
    for (const name of ['LevelBadge', 'ButlerArt'])
      this.onTap(name, () => uiManager.open('GardenButlerDescPopup'));
  }

  override async onOpen(): Promise<void> {
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_butler_popup_title',
      QuotaTitle: 'daduzaru_butler_popup_quota_title',
      NoQuotaTip: 'daduzaru_butler_popup_no_quota',
      'Content/QuotaRow/PendingEntry/Label': 'daduzaru_butler_popup_pending_entry',
      'Content/AcquireSection/SectionTitle/Label': 'daduzaru_butler_popup_acquire_title',
      'Content/AcquireSection/MicRow/MicProgressEntry/Label': 'daduzaru_butler_popup_mic_entry',
    });
    this.listenModel(dataCenter().butler, ButlerEvents.Updated, this._draw);
    this._draw();
    await super.onOpen();
    void ButlerService.loadInfo();
  }

  private async _act(): Promise<void> {
    const { butler } = dataCenter();
    if (butler.popupState === ButlerPopupState.Hosting) {
      await App.instance.uiManager.open('GardenButlerStopConfirmPopup');
      return;
    }
    await ButlerService.start();
    if (!this.isClosing && dataCenter().butler.popupState === ButlerPopupState.Hosting) this.closeSelf();
  }

  private _draw(): void {
    const { info, popupState, pending } = dataCenter().butler;
    const isHosting = popupState === ButlerPopupState.Hosting;
    const levelName = info?.levelName || t('daduzaru_butler_popup_level_mid');
    showButler(this.node, info?.level);
    write(this.node, 'Content/LevelBadge/Label', levelName);
    write(this.node, 'RemainLabel', info?.quotaRemain ?? 0);
    write(this.node, 'TotalLabel', `/${info?.quotaTodayTotal ?? 0}`);
    writeTexts(this.node, {
      'Content/QuotaRow/StatusBadge/Label': isHosting
        ? 'daduzaru_butler_popup_status_hosting'
        : 'daduzaru_butler_popup_status_available',
      'Content/ActionButton/Label': isHosting
        ? 'daduzaru_butler_popup_action_stop'
        : 'daduzaru_butler_popup_action_start',
    });
    componentIn(this.node, 'Bg', Sprite).grey = !isHosting;
    setShown(this.node, 'PendingEntry', isHosting || pending !== null);
    setShown(this.node, 'NoQuotaTip', popupState === ButlerPopupState.NoQuota);
    enableButton(this.node, 'ActionButton', popupState !== ButlerPopupState.NoQuota);
    this._drawNextLevel(info);
    this._drawRules(info, levelName);
  }

  private _drawNextLevel(info: ButlerInfo | null): void {
    const { playmateThreshold = 0, name = '' } = info?.nextLevel ?? {};
    const count = info ? Math.max(0, playmateThreshold - info.playmateCount) : USUAL_MISSING_PLAYMATES;
    const next = { count, name: name || t('daduzaru_butler_popup_level_high') };
    setShown(this.node, 'NextLevelRow', !info || info.nextLevel !== null);
    write(this.node, 'DescLabel', t('daduzaru_butler_popup_next_level', next));
    this._drawPaws(info?.playmateCount ?? 0, clamp(playmateThreshold, 0, PAWS.most));
  }

  private _drawPaws(lit: number, paws: number): void {
    const background = componentIn(this.node, 'PawBg', Sprite).node;
    background.active = paws > 0;
    [background.y, background.height] = paws > PAWS.inRow ? [-2, 116] : [24, 64];
    // One row or two, they stand in the middle of their place.
    background.parent!.y = -background.y;
    for (let i = 0; i < PAWS.most; i++) {
      setShown(this.node, `Paw${i}`, i < paws);
      setShown(componentIn(this.node, `Paw${i}`, Sprite).node, 'Lit', i < lit);
    }
  }

  private _drawRules(info: ButlerInfo | null, name: string): void {
    const entry = info?.levelList.find(({ level }) => level === info.level);
    const { micMinutes: minutes = 0, peerDailyLimit: peer = 0, dailyTotalLimit: daily = 0 } = entry ?? {};
    const count = entry?.baseQuota ?? info?.nextLevel?.baseQuota ?? 0;
    const rules = {
      BaseQuotaRow: t('daduzaru_butler_popup_base_quota', { name, count }),
      MicRow: t('daduzaru_butler_popup_mic_rule', { minutes }),
      NoticeRow: t('daduzaru_butler_popup_notice', { peer, daily }),
    };
    for (const [row, text] of Object.entries(rules))
      write(this.node, `Content/AcquireSection/${row}/Label`, text);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenButlerPopup: GardenButlerPopup;
  }
}
