/*
 * Shows the rewards of a new garden level and plays a badge animation with them. onOpen turns the
 * server's record into display items and fills the list before the base class opens the window;
 * only afterwards does it start the badge, which stays hidden until its skeleton has loaded.
 * Meanwhile lateUpdate keeps the badge's two labels on their bones. Destroying the popup hands the
 * next trigger to the newbie guide.
 */
import type { Node } from '#engine/scene/Node';
import { ListView } from '#engine/view/ListView';
import { Skeleton } from '#engine/view/Skeleton';
import { clamp } from '#framework/core/helpers/numbers';
import { recordOf } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { write } from '#framework/ui/write';
import type {
  GardenLevelUpDisplayItem,
  GardenLevelUpInfo,
} from '#games/garden/data/records/GardenLevelUpInfo';
import { DaDuzaruNewbieGuideController } from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideController';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import { levelUpItems } from './levelUpItems';

/**
 * The prefab imports this path for its badge node, so both load the same skeleton.
 */
export const BADGE = 'spine/daduzaru/effects/level_badge/level';
const ANIMATION = 'animation_atk';
/** The badge's bones on which its two texts hang. */
const BONES = ['tage_Level', 'tage_number'];

const COLUMNS = 3;

const warn = (text: string, ...values: unknown[]) =>
  console.warn(`[GardenBuildingLevelUpPopup] ${text}`, ...values);

/** For items that bring no picture of their own, by their type. */
const PICTURES = new Map([
  ['land', 'daduzaru/platarea/garden_plot_empty'],
  ['seed', 'daduzaru/flowers/tulip_bag'],
  ['building', 'common/hammer'],
  ['flower_coin', 'common/coin'],
  ['flower', 'daduzaru/flowers/tulip'],
  ['fragment', 'daduzaru/warehouse/garden_warehouse_fragment_basic'],
  ['item', 'daduzaru/warehouse/garden_warehouse_prop_speed_5min'],
]);

/** Celebrates a new garden level and shows what it brings. Opened with the server's `level_up` record. */
export class GardenBuildingLevelUpPopup extends BasePopup {
  override requirePrefab = true;
  override ignoresStrayTaps = true;
  override prefabPath = 'prefab/daduzaru/popup/buildingShop/innerDialog/LevelUpPopup';

  /**
   * Empty when the badge node or its Skeleton is absent; the popup then shows the rewards without
   * a badge.
   */
  private _badge: Skeleton | null | undefined;

  override onLoad(): void {
    this._badge = this.node.find('LevelBadgeSpine')?.getComponent(Skeleton);
    this.onTap('ConfirmButton', () => this.closeSelf());
    this.node.find('ConfirmButton')?.ensure(GuideTarget).setTargetKey('popup.levelUp.confirmButton');
  }

  override async onOpen(data?: { level_up?: GardenLevelUpInfo; source?: string }): Promise<void> {
    const levelUp: GardenLevelUpInfo = recordOf(data, 'level_up');
    const { new_level: level } = levelUp;
    this._showItems(levelUpItems(levelUp));
    await super.onOpen(data);
    void DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('level_up_confirm');
    // The popup may be gone by the time the base class has finished opening, hence the check. A
    // missing level, or level 0, leaves the badge hidden.
    if (this.isValid && level) void this._showLevel(level);
  }

  override onDestroy(): void {
    void DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('growth_direction_confirm');
  }

  /** The texts ride on the badge. */
  override lateUpdate(): void {
    // The bones move while the animation plays, so place and scale are copied anew each frame. A
    // missing bone or label skips that one text and leaves the other working.
    for (const name of BONES) {
      const place = this._badge?.boneAt(name);
      const text = this._badge?.node.child(name);
      if (!place || !text) continue;
      text.setPosition(place.x, place.y);
      text.scale = place.scale;
    }
  }

  private async _showLevel(level: number): Promise<void> {
    const badge = this._badge;
    await badge?.load(BADGE);
    // Loading takes time in which the popup can be closed, so its validity is checked again before
    // any node is touched.
    if (!badge || !this.isValid) return;
    // Falls back to the skeleton's first animation, with a warning. If there is none at all, the
    // badge stays hidden.
    const animation = badge.hasAnimation(ANIMATION) ? ANIMATION : badge.animations[0];
    if (!animation) warn('level badge spine has no animations');
    else if (animation !== ANIMATION)
      warn(`${ANIMATION} not found, fallback animation =`, animation, 'available =', badge.animations);
    if (!animation) return;
    write(badge.node, 'tage_Level', `Lv.${level}`);
    write(badge.node, 'tage_number', level);
    // Comes after the texts are written, so the badge doesn't appear with empty labels.
    badge.node.active = true;
    badge.play(animation, false);
  }

  private _showItems(items: GardenLevelUpDisplayItem[]): void {
    const list = this.node.find('ItemsContainer')?.getComponent(ListView);
    if (!list) return;
    // Two items give two columns, seven give three columns and so three rows. An empty list still
    // gets one column.
    list.columns = clamp(items.length, 1, COLUMNS);
    // A single row stands in the middle.
    list.padding = [items.length > COLUMNS ? 8 : 98, 8];
    list.show = (card, index) => showItem(card, items[index]!);
    list.fill(items.length);
    // They pop up one after the other, once the window stands.
    for (const i of items.keys()) {
      // Without a card at this index the loop ends, and the items after it get no pop.
      const card = list.cellAt(i);
      if (!card) return;
      // Set at once and not by the tween, so the card stays unseen during its delay.
      card.scale = 0;
      // The first card waits 0.25, the fourth 0.25 + 0.07 * 3 = 0.46.
      const pop = this.tween(card).delay(0.25 + 0.07 * i);
      void pop.to(0.25, { scaleX: 1, scaleY: 1 }, 'backOut').run();
    }
  }
}

function showItem(card: Node, { type, name, count = 1, icon_url: address }: GardenLevelUpDisplayItem): void {
  // A count of 1, which is also the default, is left out: Tulip with a count of 3 reads Tulipx3,
  // with 1 just Tulip.
  write(card, 'ItemNameLabel', count > 1 ? `${name}x${count}` : name);
  // A type that PICTURES doesn't list gets the gift.
  const meanwhile = PICTURES.get(type) ?? 'common/gift';
  void setPicture(card.child('ItemIconSprite'), address, { inside: [92, 92], meanwhile });
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenBuildingLevelUpPopup: GardenBuildingLevelUpPopup;
  }
}
