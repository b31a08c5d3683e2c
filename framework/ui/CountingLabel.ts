import { Component } from '#engine/scene/Component';
import type { Tween } from '#engine/tween/Tween';
import { Label } from '#engine/view/Label';

const SECONDS = 0.5;

/** Counts its node's label to each new number: `node.ensure(CountingLabel).countTo(120)`. */
export class CountingLabel extends Component {
  write: (value: number) => string = String;

  /** The number that the label reads; none before the first, which is there at once. */
  #shown: { value: number } | null = null;
  #counting: Tween<{ value: number }> | null = null;

  countTo(value: number): void {
    if (!this.#shown) {
      this.jumpTo(value);
      return;
    }
    this.#counting?.stop();
    this.#counting = this.tween(this.#shown).to(SECONDS, { value }, 'quadOut', () => this.#write());
    this.#counting.run();
  }

  jumpTo(value: number): void {
    this.#counting?.stop();
    this.#shown = { value };
    this.#write();
  }

  #write(): void {
    const label = this.node.getComponent(Label);
    if (label && this.#shown) label.text = this.write(Math.round(this.#shown.value));
  }
}
