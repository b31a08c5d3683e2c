import { guarded } from '#engine/scene/loop';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { ListView } from '#engine/view/ListView';
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { write } from '#framework/ui/write';
import { GardenStealService } from '#games/garden/social/visiting/GardenStealService';
import { applyGardenPopupTitleStyle } from '#games/garden/ui/applyGardenPopupTitleStyle';
import { GardenGuestEntryActionUtil } from './GardenGuestEntryActionUtil';
import { showAvatar } from './memberRow';

interface Member {
  hostUserId: number;
  nickname: string;
  avatar: string;
  showStealIcon: boolean;
}

/** The base of the sheets that slide up from the lower edge and list members whose gardens can be visited. */
export class GardenMemberListPopup extends BasePopup {
  override popupAnimationType = 'slideUp' as const;

  override onOpen(data?: unknown): Promise<void> {
    applyGardenPopupTitleStyle(componentIn(this.node, 'TitleLabel', Label));
    this.syncFullscreenContentToWidthBottom();
    this.watchViewportResize(() => this.syncFullscreenContentToWidthBottom());
    return super.onOpen(data);
  }

  protected get _list(): ListView {
    return componentIn(this.node, 'ListScrollView', ListView);
  }

  /** `canSteal` is passed on to the garden that the row opens. */
  protected _drawMember(row: Node, member: Member, canSteal: boolean): void {
    write(row, 'NameLabel', member.nickname);
    showAvatar(row, member.avatar);
    GardenGuestEntryActionUtil.applyActionStyle(row, member.showStealIcon);
    GardenGuestEntryActionUtil.bindActionClick(this, row, () => {
      // A task may have led here from a page, so more than this list may hide the garden.
      const showGarden = () =>
        guarded(
          () => App.instance.uiManager.uncoverScene(),
          () => 'Closing what hides the garden',
        );
      if (!this.isClosing) GardenStealService.enterGuestFromPopup(member.hostUserId, showGarden, canSteal);
    });
  }
}
