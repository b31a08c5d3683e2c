import { Component } from '#engine/scene/Component';

/** Blows the clouds in its node across the sky. One that leaves at the right comes back at the left. */
export class CloudDrift extends Component {
  /** Units in a second for a cloud of full size; small ones are further away and slower. */
  speed = 9;

  override update(seconds: number): void {
    const { width } = this.node;
    for (const cloud of this.node.children) {
      cloud.x += this.speed * cloud.scale * seconds;
      const beyond = (width + cloud.width * cloud.scale) / 2;
      if (cloud.x > beyond) cloud.x = -beyond;
    }
  }
}
