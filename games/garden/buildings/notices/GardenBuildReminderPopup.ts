/*
 * Tells the owner that a building has gone dull or that a place is still empty, with a picture and
 * one button. onOpen picks the texts by mode, fills the nodes and wires the button, and only then
 * hands over to the base popup. In the needBuild mode the button leads on to the building list; in
 * the dusty mode it just closes the popup.
 */
import { Sprite } from '#engine/view/Sprite';
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { write } from '#framework/ui/write';
import { builtPicture, DUSTY_TINT, toBeBuiltPicture } from '#games/garden/buildings/area/BuildingView';
import { showBuildingPicture } from '#games/garden/buildings/looks';
import type { GardenBuildingRecord } from '#games/garden/data/records/GardenTypes';
import { GardenService } from '#games/garden/data/services/GardenService';
import { t, writeTexts } from '#games/garden/ui/words';

export interface BuildReminderOpenData {
  building?: GardenBuildingRecord;
  /** "dusty": a relation building has gone dull. "needBuild", the default: a place is still empty. */
  mode?: 'dusty' | 'needBuild';
}

const TEXTS = {
  dusty: {
    message: 'daduzaru_building_dusty_reminder_message',
    button: 'daduzaru_building_dusty_reminder_ok',
  },
  needBuild: { message: 'daduzaru_build_reminder_message', button: 'daduzaru_build_reminder_view' },
};

/** Reminds the owner of a building that needs attention. */
export class GardenBuildReminderPopup extends BasePopup {
  override prefabPath = 'prefab/daduzaru/popup/plantArea/GardenBuildReminderPopup';
  override closeOnMaskClick = false;

  override async onOpen(data?: BuildReminderOpenData): Promise<void> {
    const { uiManager } = App.instance;
    const building = data?.building;
    const isDusty = data?.mode === 'dusty';
    // A missing mode, or no data at all, ends in the needBuild texts.
    const { message, button } = isDusty ? TEXTS.dusty : TEXTS.needBuild;
    writeTexts(this.node, { TitleLabel: 'daduzaru_build_reminder_title', ButtonLabel: button });
    // An empty category name is passed over as well as a missing one; without a building the
    // {name} in the text becomes blank.
    write(this.node, 'ContentLabel', t(message, { name: building?.categoryName || building?.name || '' }));
    if (building) this._showPicture(building, isDusty);
    this.onTap('ViewButton', async () => {
      // Awaited, so that the list opens only after the reminder has closed.
      await uiManager.close(this);
      if (building && !isDusty) await GardenService.openBuildingList(building.categoryId);
    });
    await super.onOpen(data);
  }

  private _showPicture({ id, level, iconUrl }: GardenBuildingRecord, isDusty: boolean): void {
    // A dusty building already stands, so its picture depends on its level; an empty place is
    // pictured by its id alone.
    const imageResource = isDusty ? builtPicture(id, level) : toBeBuiltPicture(id);
    showBuildingPicture(this.node, { iconUrl, imageResource });
    if (isDusty) this.node.find('BuildingIcon')?.ensure(Sprite).set({ color: DUSTY_TINT });
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenBuildReminderPopup: GardenBuildReminderPopup;
  }
}
