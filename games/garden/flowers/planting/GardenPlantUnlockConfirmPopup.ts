import { Button } from '#engine/view/Button';
import { RichText } from '#engine/view/RichText';
import { toneInk } from '#framework/ui/kit/specs';
import { PlantService } from '#games/garden/data/services/PlantService';
import { GardenPlantImagePopupBase, type PlotOpenData } from './GardenPlantImagePopupBase';

const BUTTONS = ['BtnClose', 'ConfirmButton'];

/** Asks before a plot is bought. */
export class GardenPlantUnlockConfirmPopup extends GardenPlantImagePopupBase {
  override prefabPath = 'prefab/daduzaru/popup/plantArea/GardenPlantUnlockConfirmPopup';

  override onLoad(): void {
    this.onTap('ConfirmButton', () => this._unlock());
  }

  override onOpen(data?: PlotOpenData & { cost: number }): Promise<void> {
    this._takePlot(data);
    this.node.find('Message')!.ensure(RichText).runs = [
      { text: '是否花 ' },
      { text: String(data?.cost ?? 0), bold: true, size: 46, color: toneInk.gold },
      { picture: 'common/coin', width: 56, height: 56 },
      { text: ' 解锁地' },
    ];
    return super.onOpen(data);
  }

  private async _unlock(): Promise<void> {
    this._enableButtons(false);
    const isDone = !this._plot || (await PlantService.unlockLand(this._plot.index)) !== null;
    if (this.isClosing) return;
    if (isDone) this.closeSelf();
    else this._enableButtons(true);
  }

  private _enableButtons(interactable: boolean): void {
    for (const name of BUTTONS) this.node.find(name)?.ensure(Button).set({ interactable });
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenPlantUnlockConfirmPopup: GardenPlantUnlockConfirmPopup;
  }
}
