import { Component } from '#engine/scene/Component';
import { write } from '#framework/ui/write';
import { composeFloatText, type FishingAction } from '#games/fishing/core/FishingHitLogic';
import type { FishingGrade } from '#games/fishing/core/FishingTypes';

const LEGEND_GRADES: readonly FishingGrade[] = ['perfect', 'good', 'normal', 'miss'];

export const ratingText = (grade: FishingGrade, action: FishingAction) => composeFloatText({ action, grade });

/** Says what the colours of the timing bar mean. */
export class FishingRatingLegend extends Component {
  setMode(mode: FishingAction): void {
    for (const [i, grade] of LEGEND_GRADES.entries())
      write(this.node, `Item${i}/Label`, ratingText(grade, mode));
  }
}
