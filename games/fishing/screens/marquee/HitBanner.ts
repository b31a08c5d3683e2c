import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setPicture } from '#framework/ui/pictures/setPicture';
import type { FishingFloatColor, FishingFloatHit } from '#games/fishing/core/FishingTypes';
import { BACKGROUNDS, digitRow, MARQUEE_PICTURES } from './FishingHitMarquee.prefab';
import { glyphsOf } from './marqueeRules';

/** For the text and the number together. */
const ROOM = 220;
const GAP = 8;
const LONGEST_PREPARATION = 1.5;

/** One line of the marquee: the player's face, the text and the damage. */
export class HitBanner extends Component {
  /** Settles when the pictures are there, or have taken too long. */
  async prepare({ color, floatText, nick, damage, avatarUrl = '' }: FishingFloatHit): Promise<void> {
    const tint: FishingFloatColor = color || 'green';
    void setPicture(nodeIn(this.node, 'Bg'), BACKGROUNDS[tint]);
    void componentIn(this.node, 'Avatar', RoundAvatar).show(avatarUrl);

    const digits = this.node.addChild(build(digitRow(tint, glyphsOf(damage))));
    const text = componentIn(this.node, 'Text', Label).set({ text: floatText || nick });
    const room = Math.max(1, ROOM - (digits.width > 0 ? digits.width + GAP : 0));
    if (text.node.width > room) text.set({ overflow: 'clamp' }).node.width = room;
    digits.x = text.node.x + text.node.width + GAP;

    await Promise.race([Game.running.assets.loadPixels(MARQUEE_PICTURES), this.wait(LONGEST_PREPARATION)]);
  }

  /** In from the right, and on to the left while it fades. Settles also when the banner is destroyed. */
  fly(holdSeconds: number, y: number): Promise<void> {
    const { node } = this;
    node.setPosition((Game.running.screen.width + node.width) / 2, y);
    node.opacity = 255;
    return this.tween(node)
      .to(0.7, { x: 0 }, 'sineOut')
      .delay(holdSeconds)
      .to(0.3, { x: -40, opacity: 0 })
      .run();
  }
}
