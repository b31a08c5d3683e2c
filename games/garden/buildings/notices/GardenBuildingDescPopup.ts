/*
 * Shows the name, picture and description of a standing building, and the garden level at which
 * its next stage opens. The content is hidden while the catalogue is refreshed, then filled from
 * the building's record, with the catalogue's entry for the same category and level filling most
 * gaps.
 */
import { BasePopup } from '#framework/ui/BasePopup';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { builtPicture } from '#games/garden/buildings/area/BuildingView';
import { showBuildingPicture } from '#games/garden/buildings/looks';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import type { GardenBuildingRecord } from '#games/garden/data/records/GardenTypes';

/**
 * The index is the level. There is nothing behind level 3, so its next name is undefined and the
 * upgrade line stays hidden.
 */
const LEVEL_NAMES = ['', '初级', '中级', '高级'];

/** Describes a building on the map that can't be raised now. It shows once the catalogue has answered. */
export class GardenBuildingDescPopup extends BasePopup {
  override prefabPath = 'prefab/daduzaru/popup/buildingShop/innerDialog/GardenBuildingDescPopup';

  override async onOpen(data?: { building?: GardenBuildingRecord }): Promise<void> {
    setShown(this.node, 'Content', false);
    this._setupMaskInputBlocker();
    await GardenContext.refreshBuildingConfig();
    // The player may have closed the popup during the refresh; then there is nothing left to fill
    // or open.
    if (this.isClosing) return;
    if (data?.building) this._fill(data.building);
    await super.onOpen(data);
  }

  private _fill({
    id,
    sort,
    level,
    categoryName,
    desc,
    nextUnlockLevel,
    iconUrl,
  }: GardenBuildingRecord): void {
    const entry = GardenContext.findByCategoryLevel(sort, level);
    const unlockLevel = nextUnlockLevel ?? entry?.next_unlock_level ?? 0;
    const nextName = LEVEL_NAMES[level + 1];
    write(this.node, 'TitleLabel', entry?.name || `${LEVEL_NAMES[level] ?? ''}${categoryName}`);
    showBuildingPicture(this.node, { iconUrl, imageResource: builtPicture(id, level) });
    // Only null and undefined fall through here, so an empty desc is shown as empty. The title
    // uses || instead and does replace an empty name: at level 1 it becomes 初级 and the category's
    // name.
    write(this.node, 'ContentLabel', desc ?? entry?.desc ?? '暂无描述');
    write(this.node, 'UpgradeCondLabel', `（${unlockLevel}级可解锁${nextName}${categoryName}）`);
    setShown(this.node, 'UpgradeCondLabel', unlockLevel > 0 && nextName !== undefined);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenBuildingDescPopup: GardenBuildingDescPopup;
  }
}
