import { BasePopup } from '#framework/ui/BasePopup';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import { writeTexts } from '#games/garden/ui/words';

/** Asks before the butler is stopped. */
export class GardenButlerStopConfirmPopup extends BasePopup {
  override prefabPath = 'prefab/daduzaru/popup/butler/GardenButlerStopConfirmPopup';
  override closeOnMaskClick = false;
  override maskOpacity = 120;

  override onLoad(): void {
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_butler_popup_title',
      TipLabel: 'daduzaru_butler_stop_confirm_tip',
      'Content/CancelButton/Label': 'daduzaru_butler_stop_confirm_cancel',
      'Content/ConfirmButton/Label': 'daduzaru_butler_stop_confirm_ok',
    });
    this.onTap('CancelButton', () => this.closeSelf());
    this.onTap('ConfirmButton', () => {
      void ButlerService.stop();
      this.closeSelf();
    });
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenButlerStopConfirmPopup: GardenButlerStopConfirmPopup;
  }
}
