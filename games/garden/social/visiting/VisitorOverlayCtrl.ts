import { Component } from '#engine/scene/Component';
import { Label } from '#engine/view/Label';
import { App } from '#framework/core/App';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import type { GardenHomeData } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import type { GardenSceneCapabilities } from '#games/garden/scene/GardenSceneModeTypes';
import { GardenTopHudCtrl } from '#games/garden/scene/hud/GardenTopHudCtrl';
import type { GardenVisitorProfile } from './GardenStealTypes';

/** Says whose garden a visitor is in, and leads home. */
export class VisitorOverlayCtrl extends Component {
  static readonly EVENT_RETURN_HOME_CLICKED = 'garden-visitor-return-home-clicked';
  static readonly EVENT_USER_INFO_CLICKED = 'garden-visitor-user-info-clicked';

  override onLoad(): void {
    const header = this.node.child('VisitorTopHud');
    const home = this.node.find('ReturnHomeButton');
    onTap(this, home, () => this.node.emit(VisitorOverlayCtrl.EVENT_RETURN_HOME_CLICKED));
    if (home) write(home, 'Caption', App.instance.i18nManager.t('garden_return_home'));
    if (!header) return;
    header.ensure(GardenTopHudCtrl).nicknameLabel =
      header.find('GardenNameLabel')?.getComponent(Label) ?? null;
    this.listen(header, GardenTopHudCtrl.EVENT_USER_INFO_CLICKED, () =>
      this.node.emit(VisitorOverlayCtrl.EVENT_USER_INFO_CLICKED),
    );
  }

  refresh(
    profile: GardenVisitorProfile | null,
    { canShowVisitorHeader, canShowReturnHome }: GardenSceneCapabilities,
    showModeBadge: boolean,
    homeData: GardenHomeData | null,
  ): void {
    this.node.active = canShowVisitorHeader || canShowReturnHome || showModeBadge;
    setShown(this.node, 'VisitorTopHud', canShowVisitorHeader);
    setShown(this.node, 'ReturnHomeButton', canShowReturnHome);
    setShown(this.node, 'GardenModeBadge', showModeBadge);
    write(this.node, 'GardenModeBadge', dataCenter().gardenSceneMode.mode.toUpperCase());
    const header = this.node.child('VisitorTopHud');
    if (!header || !canShowVisitorHeader) return;
    if (homeData) header.getComponent(GardenTopHudCtrl)?.refresh(homeData);
    else {
      write(header, 'GardenNameLabel', profile?.gardenName || 'TA的花园');
      write(header, 'LevelLabel', `Lv.${profile?.level ?? 1}`);
    }
  }
}
