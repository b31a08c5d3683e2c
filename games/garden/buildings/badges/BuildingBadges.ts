/*
 * Decides which badges hang over each building, fills in their texts and pictures, and keeps them
 * in place. `reload` fetches the catalogue and remembers what an empty plot could earn; `sync`
 * then turns one building's record into shown or hidden badges. A reload redraws nothing by
 * itself, so the caller has to sync the buildings afterwards. Offers reach the drawing functions
 * as an `Offer` or null, and null hides the badge. Building ids serve as node names in the
 * lookups, so the two must stay equal.
 */
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { RichText } from '#engine/view/RichText';
import { latest } from '#framework/core/helpers/latest';
import { clamp } from '#framework/core/helpers/numbers';
import { componentIn } from '#framework/ui/componentIn';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { write } from '#framework/ui/write';
import { buildingUserLevel } from '#games/garden/buildings/list/buildingCards';
import { fitWidth, PINK, redPacketText } from '#games/garden/buildings/looks';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { BUILDING_CATEGORY_META, getCategoryIdByNodeName } from '#games/garden/data/records/BuildingTypes';
import type {
  GardenBuildingListItem,
  GardenRelatedMember,
} from '#games/garden/data/records/GardenBuildingListItem';
import { type GardenBuildingRecord, GardenBuildingStatus } from '#games/garden/data/records/GardenTypes';
import { GardenService } from '#games/garden/data/services/GardenService';
import { dataCenter } from '#games/garden/models';
import { PLOTS, SIGHT } from '#games/garden/scene/map/places.art';
import { t } from '#games/garden/ui/words';
import { buildableCents, DUSTY, mentorHallOffer, type Offer, pavilionOffer } from './badgeRules';
import { BADGE_HEIGHT, CAN_BUILD_WIDTH, COUPLE_WIDTH, GUIDE_TEXT_WIDTH } from './badgeSpecs';

/** Between a badge and the edge of the screen. */
const EDGE = 8;

/** The badges over the buildings of the area on whose node it is. What they say comes from the building catalogue. */
export class BuildingBadges extends Component {
  /** By node name, the red packet of the lowest level that could be built at the last reload. */
  private _canBuildCents = new Map<string, number | null>();
  /** The members whom the couple badge shows, so that their pictures are asked for once. */
  private _couple = '';
  /**
   * Each call gives a check that tells whether a newer call has been made since.
   */
  private readonly _reloads = latest();

  /**
   * Badge positions depend on the building's size, so they are set once now and again whenever a
   * building is resized.
   */
  override onLoad(): void {
    for (const node of this.node.children) {
      this.listen(node, 'resized', () => place(node));
      place(node);
    }
  }

  /** Loads the catalogue. False when a newer reload has begun meanwhile, or the area is gone. */
  async reload(): Promise<boolean> {
    // Taken before the wait; taken after it, a slow older reload would count as the newest.
    const isLatest = this._reloads();
    await GardenContext.refreshBuildingConfig();
    if (!this.isValid || !isLatest()) return false;
    // Replaced as a whole, and not touched by a reload that was overtaken. A category with nothing
    // to build keeps a null.
    this._canBuildCents = new Map(
      BUILDING_CATEGORY_META.map(({ nodeName }) => [
        nodeName,
        buildableCents(itemsOf(nodeName), buildingUserLevel()),
      ]),
    );
    return true;
  }

  /**
   * A red packet of 0 still counts as buildable, hence the check of the type rather than of the
   * value. Before the first reload the answer is false.
   */
  canBuild(nodeName: string): boolean {
    return typeof this._canBuildCents.get(nodeName) === 'number';
  }

  /**
   * Reads the catalogue as it is now, not what the last reload stored.
   */
  isDusty(nodeName: string): boolean {
    return itemsOf(nodeName).some((item) => item.display_status === DUSTY);
  }

  /** A building that waits for its reveal gives nothing away. */
  sync(node: Node, building: GardenBuildingRecord, awaitsReveal: boolean): void {
    const { isVisitorMode } = dataCenter().gardenSceneMode;
    const isBuilt = building.status === GardenBuildingStatus.Built;
    // Any id but the pavilion's gets the mentor hall's rule; that has no effect on nodes without a
    // guide badge, since `showGuide` leaves at once there.
    const guideOffer = building.id === 'pavilion' ? pavilionOffer : mentorHallOffer;
    showCanBuild(node.child('CanBuildBadge'), isVisitorMode || awaitsReveal ? null : this._offerOf(building));
    showGuide(
      node.child('RedpacketGuideBadge'),
      isVisitorMode ? null : guideOffer(itemsOf(building.id), building),
    );
    const couple = node.child('CpAvatarBadge');
    if (couple) this._showCouple(couple, isBuilt && !awaitsReveal ? GardenService.getLoveTreeCouple() : null);
  }

  /**
   * An empty plot uses the amount stored by the last reload. A standing building is worked out
   * afresh from the levels above its own: at level 2 with level 3 buildable, it offers level 3's
   * red packet as an upgrade. The love tree never offers one.
   */
  private _offerOf({ id, status, level }: GardenBuildingRecord): Offer | null {
    if (status === GardenBuildingStatus.Empty) {
      const cents = this._canBuildCents.get(id) ?? null;
      return cents === null ? null : { mode: 'build', cents };
    }
    if (status !== GardenBuildingStatus.Built || id === 'love_tree') return null;
    const cents = buildableCents(itemsOf(id), buildingUserLevel(), level);
    return cents === null ? null : { mode: 'upgrade', cents };
  }

  private _showCouple(badge: Node, members: GardenRelatedMember[] | null): void {
    badge.active = members !== null;
    // Hiding the badge keeps the remembered couple, so the same two coming back don't load their
    // pictures again.
    if (!members || JSON.stringify(members) === this._couple) return;
    this._couple = JSON.stringify(members);
    for (const [i, name] of ['LeftAvatar', 'RightAvatar'].entries())
      void componentIn(badge, name, RoundAvatar).show(members[i]?.avatar_url ?? '');
  }
}

/**
 * Permanent and limited buildings of a category count together, so either list can supply the
 * lowest level.
 */
function itemsOf(nodeName: string): GardenBuildingListItem[] {
  const categoryId = getCategoryIdByNodeName(nodeName);
  const { buildingListItems: permanent, buildingLimitedListItems: limited } = GardenContext;
  return [...permanent, ...limited].filter((item) => item.category_id === categoryId);
}

function showCanBuild(badge: Node | null, offer: Offer | null): void {
  if (!badge) return;
  badge.active = offer !== null;
  if (!offer) return;
  const key =
    offer.mode === 'build' ? 'daduzaru_map_can_build_reward_prefix' : 'daduzaru_map_upgrade_reward_prefix';
  write(badge, 'PrefixLabel', t(key));
  write(badge, 'AmountLabel', redPacketText(offer.cents));
  // Measured after the labels are written, so that the row's width is that of the new text. The
  // background and `keepInSight` both go by this width and must come later.
  badge.width = Math.max(CAN_BUILD_WIDTH, (badge.child('Row')?.width ?? 0) + 40);
  badge.child('Bg')?.setSize(badge.width, BADGE_HEIGHT);
  keepInSight(badge);
}

function showGuide(badge: Node | null, offer: Offer | null): void {
  if (!badge) return;
  badge.active = offer !== null;
  if (!offer) return;
  const key =
    offer.mode === 'build'
      ? 'daduzaru_pavilion_guide_build_prefix'
      : 'daduzaru_pavilion_guide_upgrade_prefix';
  const text = componentIn(badge, 'TextRichText', RichText);
  text.runs = [
    { text: t(key), color: '#632a03' },
    { text: redPacketText(offer.cents), color: PINK },
  ];
  fitWidth(text.node, GUIDE_TEXT_WIDTH);
  keepInSight(badge);
}

/** Moves a badge sideways where the narrowest screen would show its building, but only a part of the badge. */
function keepInSight(badge: Node): void {
  const x = badge.parent!.x - PLOTS[0];
  // The farthest a badge's middle may be from the middle of the sight with its whole width, plus
  // the margin, still inside.
  const room = SIGHT / 2 - EDGE - badge.width / 2;
  // The badge's x counts from its building, hence the subtraction. Were the sight 600 and the
  // badge 200 wide, the room would be 192, and a building at 250 would get its badge at -58. A
  // building whose middle is out of sight keeps its badge centred.
  badge.x = Math.abs(x) < SIGHT / 2 ? clamp(x, -room, room) - x : 0;
}

/** Hangs the badges on the edges of the building's picture. */
function place(building: Node): void {
  // Positions count from the building's middle: the can-build badge lies just inside the top edge,
  // the fishing badge mirrors it at the bottom.
  const top = building.height / 2;
  const inset = BADGE_HEIGHT / 2;
  const canBuild = building.child('CanBuildBadge');
  if (canBuild) canBuild.y = top - inset;
  building.child('FishingBadge')?.setPosition(0, inset - top);
  const couple = building.child('CpAvatarBadge');
  if (!couple) return;
  // Shrinks on a narrow building but never grows. The scale comes first because the y below needs
  // the scaled height.
  couple.scale = Math.min(1, building.width / COUPLE_WIDTH);
  couple.y = top - inset * couple.scale;
}
