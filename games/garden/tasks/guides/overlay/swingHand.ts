import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { GuideGestureStyle } from '#games/garden/tasks/guides/GuideStep';

/** Moves a pointing hand to and fro about its place, for as long as the owner lives. */
export function swingHand(
  owner: Component,
  hand: Node | null,
  animation: GuideGestureStyle['animation'],
): void {
  if (!hand || animation?.type !== 'moveDiagonalLoop') return;
  const { direction, duration = 0.55 } = animation;
  const distance = animation.distance ?? { x: 22, y: direction === 'leftBottomToRightTop' ? 22 : -22 };
  const [x, y] = [hand.x - distance.x / 2, hand.y - distance.y / 2];
  hand.setPosition(x, y);
  const swing = owner.tween(hand).to(duration, { x: x + distance.x, y: y + distance.y }, 'sineInOut');
  void swing.to(duration, { x, y }, 'sineInOut').forever().run();
}
