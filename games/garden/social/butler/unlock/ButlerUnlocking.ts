import { ApiConfig } from '#framework/bridge/ApiConfig';
import { App } from '#framework/core/App';
import { type Fields, recordOf, textOf, toText } from '#framework/core/helpers/record';
import { LocalStorage } from '#framework/core/LocalStorage';
import { PopupQueue } from '#framework/ui/PopupQueue';
import { dataCenter } from '#games/garden/models';
import { ownerScene } from '#games/garden/social/butler/ButlerRounds';
import type { ButlerInfo } from '#games/garden/social/butler/ButlerTypes';
import { NewbieGuide } from '#games/garden/tasks/guides/NewbieGuide';
import { whenSceneIsFree } from '#games/garden/ui/whenSceneIsFree';
import { GardenButlerUnlockedTip } from './GardenButlerUnlockedTip';

const GUIDE_SHOWN_KEY = 'butler_unlock_guide_auto_shown';
/** Time to watch the first seed go in. */
const GUIDE_DELAY_MS = 2000;

const NICKNAME_FIELDS = ['nickname', 'nick_name', 'nickName', 'name', 'from_nickname', 'fromNickname'];
const AVATAR_FIELDS = [
  'avatar',
  'avatar_url',
  'avatarUrl',
  'head_url',
  'headUrl',
  'from_avatar',
  'fromAvatar',
];

const isUnlocked = () => dataCenter().butler.info?.unlocked === true;

/** The way to a butler: introduces him once, follows the owner's progress, and says when he is unlocked. */
export class ButlerUnlocking {
  private readonly _loadInfo: () => Promise<ButlerInfo | null>;
  private _unlockRefreshing = false;
  /** In place of the stored flag, while nobody knows who plays. */
  private _unlockGuideAutoShownNoUser = false;

  constructor(loadInfo: () => Promise<ButlerInfo | null>) {
    this._loadInfo = loadInfo;
  }

  async refreshProgress(reason: string): Promise<void> {
    if (isUnlocked() || this._unlockRefreshing) return;
    console.log('[ButlerService] refresh unlock progress', reason);
    this._unlockRefreshing = true;
    await this._loadInfo();
    this._unlockRefreshing = false;
  }

  async onPlaymateAgreed(push: Fields): Promise<void> {
    const playmate = { ...push, ...recordOf(push, 'data') };
    const nickname = textOf(playmate, ...NICKNAME_FIELDS);
    const avatarUrl = textOf(playmate, ...AVATAR_FIELDS);
    console.log('[ButlerService] playmate agreed, refresh unlock', { nickname, hasAvatar: avatarUrl !== '' });
    // The first info shows as soon as it comes, even if it was on its way before they agreed.
    if (!dataCenter().butler.info) await this._loadInfo();
    const info = await this._loadInfo();
    if (info?.unlocked && ownerScene()) await GardenButlerUnlockedTip.show({ nickname, avatarUrl });
  }

  /** Once for each member on this device. */
  introduce(): void {
    if (isUnlocked()) return;
    if (NewbieGuide.instance?.isGuideActive()) {
      console.log('[ButlerService] skip unlock guide auto: newbie guide period');
      return;
    }
    if (!this._takeFirstTurn()) return;
    setTimeout(() => App.isRunning && this._invite(), GUIDE_DELAY_MS);
  }

  private async _invite(): Promise<void> {
    // Opening at once, it can't be overtaken by a popup that the player asks for meanwhile.
    await App.instance.uiManager.prepare('GardenButlerUnlockGuidePopup');
    await whenSceneIsFree();
    if (!isUnlocked()) PopupQueue.enqueue('GardenButlerUnlockGuidePopup', { exposeSource: 'auto' });
  }

  /** Notes that the guide was shown; false if that was noted before. */
  private _takeFirstTurn(): boolean {
    const memberId = toText(ApiConfig.uid) || toText(ApiConfig.memberId);
    const wasShown = memberId
      ? LocalStorage.getUser<unknown>(memberId, GUIDE_SHOWN_KEY, false) === true
      : this._unlockGuideAutoShownNoUser;
    if (memberId) LocalStorage.setUser(memberId, GUIDE_SHOWN_KEY, true);
    else this._unlockGuideAutoShownNoUser = true;
    return !wasShown;
  }
}
