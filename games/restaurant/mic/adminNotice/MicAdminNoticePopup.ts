import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import type { PanelFit } from '#framework/ui/panelFit';
import { UILayer } from '#framework/ui/UILayer';
import { type MicAdminNoticeEntry, micAdminNoticeCopy } from './MicAdminNotice';

/** Says who has muted the viewer or taken them off the mic. Only its buttons close it. */
export class MicAdminNoticePopup extends BasePopup {
  override ignoresStrayTaps = true;
  override prefabPath = 'prefab/restaurant/mic/MicAdminNoticePopup';
  override requirePrefab = true;
  override layer = UILayer.Dialog;
  override closeOnMaskClick = false;
  override maskOpacity = 128;
  override panelFit: PanelFit = { width: 328 / 360, height: 0.9 };

  override onOpen(notice: MicAdminNoticeEntry): Promise<void> {
    const { text, fontSize } = micAdminNoticeCopy(notice);
    componentIn(this.node, 'Message', RichText).set({ fontSize, runs: readMarkup(text) });
    this.onTap('BtnConfirm', () => this.closeSelf());
    return super.onOpen(notice);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    MicAdminNoticePopup: MicAdminNoticePopup;
  }
}
