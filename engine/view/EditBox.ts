import type { TouchEvent } from '#engine/input/TouchEvent';
import type { TextField } from '#engine/platform/Keyboard';
import { Game } from '#engine/scene/Game';
import { Node } from '#engine/scene/Node';
import { textValues } from '#engine/text/TextStyle';
import { Label } from './Label';
import { viewWith } from './View';

export const editBoxValues = {
  ...textValues,
  align: 'left' as (typeof textValues)['align'],
  text: '',
  /** What stands there while it is empty. */
  placeholder: '',
  placeholderColor: '#999999',
  maxLength: Number.POSITIVE_INFINITY,
  multiline: false,
  /** Whether a phone offers its number keys. */
  digits: false,
  /** What the keyboard's return key reads. */
  returnKey: 'done' as 'done' | 'go' | 'next' | 'search' | 'send',
};

/**
 * A field that a tap lets the player type into. Its node's listeners hear "text-changed" for each change by the
 * player, "text-return" for the return key of a single line, and "text-ended" when typing is over.
 */
export class EditBox extends viewWith(editBoxValues) implements TextField {
  #label: Label | null = null;
  #isFocused = false;
  #stopWatching: (() => void) | null = null;

  get isFocused(): boolean {
    return this.#isFocused;
  }

  override onLoad(): void {
    this.listen(this.node, 'resized', this.arrange);
    this.listen(this.node, 'touch-end', this.#tapped);
    this.arrange();
  }

  override lateUpdate(): void {
    if (!this.#isFocused) return;
    // What the keyboard shows lies above the whole game, also above a screen that has opened over the field.
    if (this.#isCovered) this.blur();
    else Game.running.keyboard.follow();
  }

  override onDisable(): void {
    this.blur();
  }

  focus(): void {
    if (this.#isFocused || !this.enabled || !this.node.activeInHierarchy) return;
    this.#isFocused = true;
    this.#stopWatching = this.listen(Game.running.input, 'touch-start', (touch) => {
      if (!this.node.hits(touch.x, touch.y)) this.blur();
    });
    Game.running.keyboard.open(this);
    this.arrange();
  }

  blur(): void {
    if (!this.#isFocused) return;
    this.#isFocused = false;
    this.#stopWatching?.();
    Game.running.keyboard.close();
    this.arrange();
    this.node.emit('text-ended', this.text);
  }

  /** Does what a player does who leaves this text in the field. */
  type(text: string): void {
    this.focus();
    const typed = this.multiline ? text : text.replace(/[\r\n]+/g, ' ');
    // Half an emoji isn't a letter.
    const kept = typed.slice(0, this.maxLength).replace(/[\ud800-\udbff]$/, '');
    if (!this.#isFocused || kept === this.text) return;
    this.text = kept;
    this.node.emit('text-changed', kept);
  }

  /** Does what the return key of a single line does. */
  pressReturn(): void {
    if (!this.#isFocused) return;
    this.node.emit('text-return', this.text);
    this.blur();
  }

  protected override arrange(): void {
    const { node, values } = this;
    const { text, placeholder, placeholderColor, maxLength, multiline, digits, returnKey, ...look } = values;
    this.#label ??= node.addChild(new Node('Text')).addComponent(Label, { overflow: 'clamp' });
    const { x, y, width, height } = node.box;
    this.#label.node.setSize(width, height);
    this.#label.node.setPosition(x + width / 2, y + height / 2);
    this.#label.set({ ...look, wrap: multiline, text: text || placeholder });
    if (text === '') this.#label.color = placeholderColor;
    this.#label.node.active = !this.#isFocused || !Game.running.keyboard.showsText;
    if (this.#isFocused) Game.running.keyboard.write(text);
  }

  get #isCovered(): boolean {
    const { x, y, width, height } = this.node.worldBounds();
    return Game.running.input.ownerAt(x + width / 2, y + height / 2) !== this.node;
  }

  #tapped(touch: TouchEvent): void {
    if (this.node.hits(touch.x, touch.y)) this.focus();
  }
}
