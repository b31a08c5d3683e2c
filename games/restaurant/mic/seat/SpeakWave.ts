import { Component } from '#engine/scene/Component';

const PERIOD_SECONDS = 1.05;
/** How much larger than the avatar a ripple has become when it is gone. */
const GROWTH = 0.6;

/** The ripples around a speaker's avatar: its node's children, which grow and fade one after another. */
export class SpeakWave extends Component {
  private _phase = 0;

  override onEnable(): void {
    this._phase = 0;
    this.update(0);
  }

  override update(seconds: number): void {
    this._phase = (this._phase + seconds / PERIOD_SECONDS) % 1;
    const ripples = this.node.children;
    ripples.forEach((ripple, i) => {
      const age = (this._phase + i / ripples.length) % 1;
      ripple.scale = 1 + GROWTH * age;
      ripple.opacity = Math.floor(240 * (1 - age));
    });
  }
}
