import { BasePopup } from '#framework/ui/BasePopup';
import { writeTexts } from '#games/garden/ui/words';

/** The rules of garden levels. No button leads here; a task's route can. */
export class GardenLevelDescPopup extends BasePopup {
  override prefabPath = 'prefab/daduzaru/popup/task/GardenLevelDescPopup';

  override onLoad(): void {
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_level_desc_title',
      ContentLabel: 'daduzaru_level_desc_content',
    });
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenLevelDescPopup: GardenLevelDescPopup;
  }
}
