import { Component } from '#engine/scene/Component';
import { build } from '#engine/view/build';
import { CASH, COIN } from '#games/restaurant/ui/specs';

const CONFETTI = ['#ff6fa3', '#ffe27a', '#5fb9f0', '#8fdc5a', '#ff9a3c'];
const FLIGHT_SECONDS = 1.7;
const GRAVITY = 1900;

/** Throws confetti, notes and coins up from its node once. */
export class Confetti extends Component {
  count = 36;

  override start(): void {
    for (let i = 0; i < this.count; i++) this._throw(i);
  }

  private _throw(i: number): void {
    const isMoney = i % 3 === 0;
    const bit = this.node.addChild(
      build({
        name: 'Bit',
        size: isMoney ? [54, 54] : [14, 24],
        sprite: isMoney
          ? i % 2
            ? COIN
            : CASH
          : { frame: 'common/white', color: CONFETTI[i % CONFETTI.length] },
      }),
    );
    const sideways = (Math.random() - 0.5) * 900;
    const upwards = 500 + Math.random() * 700;
    const spin = (Math.random() - 0.5) * 900;
    const flight = { time: 0 };
    void this.tween(flight)
      .to(FLIGHT_SECONDS, { time: FLIGHT_SECONDS }, 'linear', () => {
        const { time } = flight;
        bit.setPosition(sideways * time, upwards * time - (GRAVITY * time * time) / 2);
        bit.angle = spin * time;
        bit.opacity = 255 * Math.min(1, 2 * (FLIGHT_SECONDS - time));
      })
      .call(() => bit.destroy())
      .run();
  }
}
