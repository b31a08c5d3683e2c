import { Game } from '#engine/scene/Game';
import { escapeMarkup } from '#engine/text/markup';
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { UILayer } from '#framework/ui/UILayer';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { t } from '#games/garden/ui/words';

/** The playmate whose agreement is told of. */
export interface ButlerUnlockedTipData {
  nickname?: string;
  avatarUrl?: string;
}

const SHOWN_SECONDS = 10;
const GAP_BELOW_HUD = 50;
/** From the screen's upper edge, where there is no HUD. */
const GAP_BELOW_TOP = 180;
const GAP_ABOVE_POPUP = 12;

/** A bar below the HUD which says that a playmate agreed and the butler is unlocked. The garden stays usable. */
export class GardenButlerUnlockedTip extends BasePopup {
  override layer = UILayer.Toast;
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/butler/GardenButlerUnlockedTip';
  override showMask = false;

  private _secondsLeft = SHOWN_SECONDS;

  /** Takes the place of a tip that is open. */
  static async show(data: ButlerUnlockedTipData): Promise<void> {
    const { uiManager } = App.instance;
    if (uiManager.isOpen(GardenButlerUnlockedTip)) await uiManager.close(GardenButlerUnlockedTip);
    await uiManager.open(GardenButlerUnlockedTip, data);
  }

  override onOpen(data: ButlerUnlockedTipData = {}): Promise<void> {
    const nickname = data.nickname?.trim() || '玩伴';
    writeMarkup(
      this.node,
      'MsgRich',
      t('daduzaru_butler_unlocked_tip_rich', { nickname: escapeMarkup(nickname) }),
    );
    void componentIn(this.node, 'Avatar', RoundAvatar).show(data.avatarUrl ?? '', nickname);
    this._place();
    return super.onOpen(data);
  }

  override async playOpenAnim(): Promise<void> {}

  override async playCloseAnim(): Promise<void> {}

  /** Pages and popups come and go while it stands. The time under a page, where it can't be seen, doesn't count. */
  override update(seconds: number): void {
    this._place();
    if (this._getAnimationContentNode()?.active) this._secondsLeft -= seconds;
    if (this._secondsLeft <= 0) this.closeSelf();
  }

  private _place(): void {
    const bar = this._getAnimationContentNode();
    if (!bar) return;
    // The tip would cover a full-screen page.
    bar.active = App.instance.uiManager.getLayerRoot(UILayer.FullScreen).children.length === 0;
    bar.setWorldPosition(Game.running.screen.width / 2, this._findTop() - (bar.height * bar.scale) / 2);
  }

  private _findTop(): number {
    const { height, safeArea } = Game.running.screen;
    // Above a popup, whose title would lie under it.
    if (App.instance.uiManager.getStackDepth() > 1) return safeArea.y + safeArea.height - GAP_ABOVE_POPUP;
    const hud = GardenScene.instance?.getTopHudCtrl()?.node.worldBounds();
    return hud?.height ? hud.y - GAP_BELOW_HUD : height - GAP_BELOW_TOP;
  }
}
