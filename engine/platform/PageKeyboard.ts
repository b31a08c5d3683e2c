import { Game } from '#engine/scene/Game';
import { cssFont } from '#engine/text/TextStyle';
import type { Keyboard, TextField } from './Keyboard';

/** Lays a real input over the field that is typed into, so that keyboards, input methods and pasting work. */
export class PageKeyboard implements Keyboard {
  readonly showsText = true;
  readonly #canvas: HTMLCanvasElement;
  #field: TextField | null = null;
  #input: HTMLInputElement | HTMLTextAreaElement | null = null;

  constructor(canvas: HTMLCanvasElement) {
    this.#canvas = canvas;
    // At once, since only a field that loses the focus keeps what an input method is still putting together.
    canvas.onpointerdown = () => this.#input?.blur();
    // Comes after a tap, and would take the focus from a field that the tap has opened beside the finger.
    canvas.onmousedown = (event) => this.#input && event.preventDefault();
  }

  open(field: TextField): void {
    this.close();
    const { values } = field;
    const input = document.createElement(values.multiline ? 'textarea' : 'input');
    input.value = values.text;
    input.placeholder = values.placeholder;
    input.enterKeyHint = values.multiline ? 'enter' : values.returnKey;
    input.inputMode = values.digits ? 'numeric' : 'text';
    input.autocomplete = 'off';
    if (Number.isFinite(values.maxLength)) input.maxLength = values.maxLength;
    // Sized in design units and scaled as a whole: pages zoom in on inputs with small letters.
    input.style.cssText = `position: fixed; left: 0; top: 0; transform-origin: 0 0; box-sizing: border-box;
      margin: 0; padding: 0; border: 0; outline: 0; resize: none; background: none`;
    input.style.font = cssFont(values);
    if (values.lineHeight) input.style.lineHeight = `${values.lineHeight}px`;
    input.style.color = values.color;
    input.style.textAlign = values.align;
    input.addEventListener('input', (event) => {
      this.#colorHint();
      // What an input method is still putting together isn't text yet.
      if (!(event as InputEvent).isComposing) field.type(input.value);
    });
    input.addEventListener('compositionend', () => field.type(input.value));
    input.addEventListener('keydown', (event) => {
      const { key, isComposing } = event as KeyboardEvent;
      if (key === 'Enter' && !isComposing && !values.multiline) field.pressReturn();
    });
    input.addEventListener('blur', () => field.blur());
    this.#field = field;
    this.#input = input;
    this.#colorHint();
    this.follow();
    document.body.append(input);
    input.focus();
  }

  write(text: string): void {
    if (this.#input && this.#input.value !== text) this.#input.value = text;
    this.#colorHint();
  }

  follow(): void {
    if (!this.#field || !this.#input) return;
    const { node } = this.#field;
    const { left, bottom, width } = this.#canvas.getBoundingClientRect();
    const scale = width / Game.running.screen.width;
    const box = node.worldBounds();
    const { style } = this.#input;
    style.width = `${node.width}px`;
    style.height = `${node.height}px`;
    style.transform = `translate(${left + box.x * scale}px, ${bottom - (box.y + box.height) * scale}px) scale(${(box.width / node.width) * scale})`;
  }

  close(): void {
    const input = this.#input;
    this.#input = null;
    this.#field = null;
    // Taking it away makes it lose the focus, which it tells its field.
    input?.remove();
  }
  /** Only a style sheet could name the placeholder, and strict pages allow none. But it inherits this from its input. */
  #colorHint(): void {
    if (!this.#field || !this.#input) return;
    const { placeholderColor } = this.#field.values;
    this.#input.style.webkitTextFillColor = this.#input.value ? '' : placeholderColor;
  }
}
