import { Component } from '#engine/scene/Component';
import { onTap } from '#framework/ui/onTap';
import { showStars, toStars } from '#games/restaurant/rivals/stars';

/** The badge under the top bar, with the stars of the family whose room this is. */
export class RatingEntryView extends Component {
  private _score = 2;

  override onLoad(): void {
    this.setScore(this._score);
  }

  setScore(score: number): void {
    this._score = toStars(score);
    showStars(this.node, this._score);
  }

  getScore(): number {
    return this._score;
  }

  setActionHandler(handler: () => unknown): void {
    onTap(this, this.node, handler);
  }
}
