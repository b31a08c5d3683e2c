/*
 * Lists the four steps of the mentor task and offers a button to a room. The order of MENTOR_STEPS
 * decides both which numbered nodes are written and which text keys go into them, and the opener
 * supplies what happens on the way to the room.
 */
import { BasePopup } from '#framework/ui/BasePopup';
import { UILayer } from '#framework/ui/UILayer';
import { writeTexts } from '#games/garden/ui/words';

/** The steps in their order, as their text keys name them. */
export const MENTOR_STEPS = ['mic', 'family', 'choose', 'graduate'] as const;

/** Explains the task that unlocks the mentor hall, above that building's dialog. */
export class GardenMentorTaskHelpPopup extends BasePopup {
  override layer: UILayer = UILayer.Dialog;
  override prefabPath = 'prefab/daduzaru/popup/buildingShop/innerDialog/MentorTaskHelpPopup';
  override closeOnMaskClick = false;
  override panelFit = { height: 0.86 };

  override async onOpen(data?: { onGoRoom?: () => unknown }): Promise<void> {
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_mentor_task_help_title',
      GoRoomLabel: 'daduzaru_mentor_task_go_room',
    });
    // Nodes count from 1 and keys go by name: family, at index 1, fills Step2Title with
    // daduzaru_mentor_task_step_family_title.
    for (const [i, step] of MENTOR_STEPS.entries())
      writeTexts(this.node, {
        [`Step${i + 1}Title`]: `daduzaru_mentor_task_step_${step}_title`,
        [`Step${i + 1}Desc`]: `daduzaru_mentor_task_step_${step}_desc`,
      });
    // The help starts to close before the opener's callback runs; without a callback the button
    // only closes.
    this.onTap('GoRoomButton', () => {
      this.closeSelf();
      return data?.onGoRoom?.();
    });
    await super.onOpen(data);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenMentorTaskHelpPopup: GardenMentorTaskHelpPopup;
  }
}
