import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Rect } from '#engine/scene/geometry';

/**
 * Holds its node at edges of the parent's box, by the distance given for each. Opposite edges stretch it;
 * a direction without an edge stays as it is.
 */
export class Pin extends Component {
  left: number | null = null;
  right: number | null = null;
  top: number | null = null;
  bottom: number | null = null;
  /** Counts from what no notch or round corner covers; for children of something that fills the screen. */
  safe = false;

  #stopFollowing: (() => void) | null = null;

  override onLoad(): void {
    this.listen(this.node, 'reparented', this.#followParent);
    this.listen(this.node, 'resized', this.align);
  }

  override onEnable(): void {
    this.#followParent();
  }

  align(): void {
    const { node } = this;
    if (!node.parent || !this.enabled) return;
    const box = this.safe ? safePart(node.parent.box) : node.parent.box;
    const x = place(box.x, box.width, node.width, node.anchorX, this.left, this.right);
    const y = place(box.y, box.height, node.height, node.anchorY, this.bottom, this.top);
    node.setPosition(x?.at ?? node.x, y?.at ?? node.y);
    // Last, since whoever hears of it may change the anchor, which has the node aligned anew.
    node.setSize(x?.size ?? node.width, y?.size ?? node.height);
  }

  #followParent(): void {
    const { parent } = this.node;
    this.#stopFollowing?.();
    this.#stopFollowing = parent && this.listen(parent, 'resized', this.align);
    this.align();
  }
}

function safePart({ x, y }: Rect): Rect {
  const { safeArea } = Game.running.screen;
  return { ...safeArea, x: x + safeArea.x, y: y + safeArea.y };
}

function place(
  start: number,
  room: number,
  size: number,
  anchor: number,
  before: number | null,
  after: number | null,
): { at: number; size: number } | null {
  if (before !== null && after !== null) {
    const stretched = Math.max(0, room - before - after);
    return { at: start + before + anchor * stretched, size: stretched };
  }
  if (before !== null) return { at: start + before + anchor * size, size };
  if (after !== null) return { at: start + room - after - (1 - anchor) * size, size };
  return null;
}

/** Keeps its node as large as the visible area and in its middle: for scenes and full-screen roots. */
export class FillScreen extends Component {
  override onLoad(): void {
    this.listen(Game.running.screen, 'resize', this.align);
    this.align();
  }

  align(): void {
    const { screen } = Game.running;
    this.node.setSize(screen.width, screen.height);
    this.node.setWorldPosition(screen.width / 2, screen.height / 2);
  }
}
