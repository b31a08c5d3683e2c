import { Component } from '#engine/scene/Component';
import { readMarkup } from '#engine/text/markup';
import { RichText } from '#engine/view/RichText';
import { Sprite } from '#engine/view/Sprite';
import { clamp } from '#framework/core/helpers/numbers';
import { componentIn } from '#framework/ui/componentIn';

export const HP_BAR_WIDTH = 464;
export const HP_BAR_HEIGHT = 24;
/** Shares of the bar per second. */
const EASING_SPEED = 1.8;

/** The hooked fish's hit points. The numbers change at once, the fill eases after them. */
export class FishingHpBar extends Component {
  private _fill!: Sprite;
  private _value!: RichText;
  private _markup = '';
  private _targetRatio = 1;
  private _shownRatio = 1;

  override onLoad(): void {
    this._fill = componentIn(this.node, 'Fill', Sprite);
    this._value = componentIn(this.node, 'Value', RichText);
  }

  setValue(hp: number, hpMax: number, animate = true): void {
    const max = Math.max(1, Math.floor(hpMax));
    const left = clamp(Math.floor(hp), 0, max);
    const markup = `<color=#0BE2FF>${left}</color><color=#FFFFFF> / ${max}</color>`;
    if (markup !== this._markup) this._value.runs = readMarkup(markup);
    this._markup = markup;
    this._targetRatio = left / max;
    if (!animate) this._draw(this._targetRatio);
  }

  override update(seconds: number): void {
    const way = this._targetRatio - this._shownRatio;
    const step = EASING_SPEED * seconds;
    if (way === 0) return;
    this._draw(Math.abs(way) <= step ? this._targetRatio : this._shownRatio + Math.sign(way) * step);
  }

  /** A nearly empty bar still shows a whole round cap. */
  private _draw(ratio: number): void {
    this._shownRatio = ratio;
    this._fill.node.active = ratio > 0;
    this._fill.node.width = Math.max(HP_BAR_HEIGHT, HP_BAR_WIDTH * ratio);
  }
}
