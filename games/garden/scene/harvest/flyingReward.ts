import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { swingScale } from '#engine/tween/swingScale';
import { build, type NodeSpec } from '#engine/view/build';
import { clamp } from '#framework/core/helpers/numbers';

export interface FlyingReward {
  name: string;
  /** How it looks; a text about how much it is stands beside that. */
  icon: Omit<NodeSpec, 'name'>;
  text: string;
  color: string;
  outline?: string;
  scale?: number;
  /** Where it starts, seen from the source. */
  offset: readonly [x: number, y: number];
  /** Where the text begins, if not right beside the icon. */
  textAt?: readonly [x: number, y: number];
}

const GLINTS = 6;
/** How much larger it is while it waits, so that the amount can be read. */
const SHOWN = 1.35;
/** From the reward's middle to its icon's left edge. */
const REACH = 50;
/** Between the reward and the edge of the screen, in its own units: it springs up a little larger. */
const EDGE = 6;

/**
 * Lets something that was gained fly from its source to where it is counted, or just rise when there is no such
 * place. Settles when it has landed, also when the scene ends on the way.
 */
export async function flyReward(
  { name, icon, text, color, outline = '#5b3a29', scale = 1, offset, textAt = [-2, 0] }: FlyingReward,
  source: Node,
  target: Node | null,
  layer: Node,
): Promise<void> {
  const label = {
    text,
    fontSize: 26,
    lineHeight: 30,
    bold: true,
    color,
    outline: { color: outline, width: 4 },
  };
  const reward = layer.addChild(
    build({
      name,
      scale,
      children: [
        { x: -28, ...icon, name: `${name}Icon` },
        { name: `${name}Label`, x: textAt[0], y: textAt[1], anchor: [0, 0.5], label },
      ],
    }),
  );
  const start = within(layer, source);
  reward.setPosition(start.x + offset[0], start.y + offset[1]);
  keepInSight(reward, reward.child(`${name}Label`)!, SHOWN * scale);
  const end = target?.isValid ? within(layer, target) : { x: reward.x, y: reward.y + 120 };

  const flight = reward.addComponent(Component);
  const sized = (share: number) => ({ scaleX: share * scale, scaleY: share * scale });
  // At the end it is small enough for its target.
  void flight.tween(reward).to(0.18, sized(SHOWN), 'backOut').to(0.72, sized(0.8), 'quadIn').run();
  void flight.tween(reward).delay(0.72).to(0.18, { opacity: 0 }).run();
  await flight.tween(reward).delay(0.18).to(0.72, end, 'quadInOut').run();
  reward.destroy();
  if (target?.isValid) welcome(target);
}

/** Some sources stand at the edge of the screen. */
function keepInSight(reward: Node, label: Node, scale: number): void {
  const layer = reward.parent!;
  const left = layer.toLocal(0, 0).x + (EDGE + REACH) * scale;
  const right = layer.toLocal(Game.running.screen.width, 0).x - (label.x + label.width + EDGE) * scale;
  reward.x = clamp(reward.x, left, right);
}

function within(layer: Node, node: Node): Point {
  const { x, y } = node.toWorld();
  return layer.toLocal(x, y);
}

/** What counts rewards springs and glints at each one. However many come at once, it ends at its own size. */
function welcome(target: Node): void {
  swingScale(target.ensure(Component), target, [1.16, 0.94, 1.06, 1], 'backOut');

  const around = Array.from({ length: GLINTS }, (_, i) => (i / GLINTS) * 2 * Math.PI);
  const glints = target.addChild(
    build({
      name: 'Glints',
      scale: 0.4,
      children: around.map((angle) => ({
        name: 'Glint',
        x: 58 * Math.cos(angle),
        y: 58 * Math.sin(angle),
        size: [30, 30],
        sprite: 'common/star',
      })),
    }),
  );
  void glints
    .addComponent(Component)
    .tween(glints)
    .to(0.45, { scaleX: 1.2, scaleY: 1.2, angle: 50, opacity: 0 }, 'quadOut')
    .call(() => glints.destroy())
    .run();
}
