import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { App } from '#framework/core/App';
import { nodeIn } from '#framework/ui/nodeIn';
import { showFace } from '#framework/ui/pictures/showFace';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { setShown } from '#framework/ui/setShown';
import { UILayer } from '#framework/ui/UILayer';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { type InviteRelation, inviteRelationLabel } from '#games/restaurant/mic/InviteFriend';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { UiPrefab } from '#games/restaurant/resources/UiPrefab';
import { type BoostEntryData, boostText } from './boostText';

const SLIDE_SEC = 0.3;
const MARGIN = 6;
const RELATIONS: InviteRelation[] = ['cp', 'friend', 'partner', 'other'];

/** A banner that slides in from the left when a friend's going on or off the mic changes the cooking time. */
export class BoostEntryBarView extends Component {
  /** It takes the place of the banner that is on the screen. */
  static show(data: BoostEntryData, { staySec = 5 } = {}): void {
    const layer = App.instance.uiManager.getLayerRoot(UILayer.Toast);
    void UiPrefab.instantiate(layer, RestaurantPrefabPaths.boostEntryBar).then((node) => {
      if (!node) return;
      const earlier = layer.children.slice(0, layer.children.indexOf(node));
      for (const older of earlier) if (older.name === node.name) older.destroy();
      const banner = node.ensure(BoostEntryBarView);
      banner._fill(data);
      banner._slide(Math.max(0, staySec));
    });
  }

  private _fill(data: BoostEntryData): void {
    const relation = RELATIONS.find((known) => known === data.relation);
    setShown(this.node, 'Badge', relation !== undefined);
    write(this.node, 'BadgeLabel', relation ? inviteRelationLabel(relation) : '');
    writeMarkup(this.node, 'Body', boostText(data));
    showFace(nodeIn(this.node, 'Avatar'), data.avatarUrl, data.nick);
    void showPicture(
      nodeIn(this.node, 'AvatarFrame'),
      data.frameUrl?.trim(),
      RestaurantUiPaths.cook.boostEntryFrame,
    );
  }

  private _slide(staySec: number): void {
    const { node } = this;
    const { width, height } = Game.running.screen;
    node.scale = Math.min(1, (width - 2 * MARGIN) / node.width);
    const shownX = MARGIN - width / 2;
    node.setPosition(shownX - width, Math.round(0.12 * height));
    void this.tween(node)
      .to(SLIDE_SEC, { x: shownX }, 'sineOut')
      .delay(staySec)
      .to(SLIDE_SEC, { x: shownX - width, opacity: 0 }, 'sineIn')
      .call(() => node.destroy())
      .run();
  }
}
