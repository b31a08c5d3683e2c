/*
 * Lays the catches out in rows of five, scales them to the view and scrolls them by dragging.
 * FishingSettlePopup calls fill, which builds the cards and works out how far they may scroll;
 * after that each drag goes through _scrollTo, which keeps the offset within that range.
 */
import { onDrag } from '#engine/input/onDrag';
import { Component } from '#engine/scene/Component';
import { build } from '#engine/view/build';
import { clamp } from '#framework/core/helpers/numbers';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { setShown } from '#framework/ui/setShown';
import type { FishingCatchEntry } from '#games/fishing/core/FishingTypes';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { CARD_HEIGHT, fishCardSpec } from './fishCardSpec';

const MOST_CARDS = 60;
const COLUMNS = 5;
const COLUMN_PITCH = 109;
const ROW_PITCH = 148;
/** A single row is enlarged up to this, so that it fills the view. */
const LARGEST = 1.5;

/** The match's catches as cards in its child "Cards", which follow the finger where they don't fit. */
export class CatchGrid extends Component {
  private _offset = 0;
  private _maxOffset = 0;

  override onLoad(): void {
    onDrag(this, {
      // Cards that fit leave the range at 0, and then no drag is claimed.
      claims: () => this._maxOffset > 0,
      move: (step) => this._scrollTo(this._offset + step.y),
    });
  }

  fill(catches: readonly FishingCatchEntry[]): void {
    const cards = this.node.child('Cards')!;
    const shown = catches.slice(0, MOST_CARDS);
    const columns = Math.min(COLUMNS, shown.length);
    // Three cards would allow 540 / 327 = 1.65 and get 1.5; a full row would need 0.99 and stays
    // at 1. Without catches the division gives infinity, which the clamp also turns into 1.5.
    cards.scale = clamp(this.node.width / (columns * COLUMN_PITCH), 1, LARGEST);
    // Nine catches make two rows: 148 + 140 = 288, which in a view of 248 leaves 40 to scroll.
    const height = ((Math.ceil(shown.length / COLUMNS) - 1) * ROW_PITCH + CARD_HEIGHT) * cards.scale;
    // Less than a full view stands in its middle.
    const top = Math.max(0, (this.node.height - height) / 2) / cards.scale;
    // A second fill would otherwise add its cards to the old ones.
    cards.destroyChildren();
    shown.forEach((fish, i) => {
      const card = cards.addChild(build(fishCardSpec(fish)));
      const [column, row] = [i % COLUMNS, Math.floor(i / COLUMNS)];
      // Positions are in the unscaled space of Cards, which is why top was divided by the scale.
      card.setPosition((column - (columns - 1) / 2) * COLUMN_PITCH, -top - CARD_HEIGHT / 2 - row * ROW_PITCH);
      void showPicture(card.child('Fish'), fish.fishIcon, FishingUiPaths.settleFishSample);
    });
    this._maxOffset = Math.max(0, height - this.node.height);
    this._scrollTo(0);
  }

  private _scrollTo(offset: number): void {
    this._offset = clamp(offset, 0, this._maxOffset);
    // Offset 0 puts the origin of Cards at the view's upper edge, and a larger offset lifts the
    // cards.
    this.node.child('Cards')!.y = this.node.height / 2 + this._offset;
    setShown(this.node, 'MoreBelow', this._offset < this._maxOffset);
  }
}
