import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { componentIn } from '#framework/ui/componentIn';

export const STATUS_HEIGHT = 60;
/** Left and right of the text together. */
const PADDING = 64;

/** A capsule around a line of text, which wraps where the screen is too narrow. */
export class StatusBar extends Component {
  private _markup = '';

  /** An empty text hides it. */
  show(markup: string): void {
    this.node.active = markup !== '';
    if (!markup || markup === this._markup) return;
    this._markup = markup;
    const text = componentIn(this.node, 'StatusText', RichText).set({
      maxWidth: 0,
      runs: readMarkup(markup),
    });
    const widest = Math.max(200, Game.running.screen.width - 80);
    if (text.node.width + PADDING > widest) text.maxWidth = widest - PADDING;
    this.node.width = text.node.width + PADDING;
  }
}
