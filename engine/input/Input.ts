import { EventTarget } from '#engine/scene/EventTarget';
import { guarded } from '#engine/scene/loop';
import type { Node } from '#engine/scene/Node';
import { Mask } from '#engine/view/Mask';
import { InputBlocker } from './InputBlocker';
import type { TouchEvent } from './TouchEvent';
import type { WheelTurn } from './WheelTurn';

type Kind = 'start' | 'move' | 'end' | 'cancel';

interface Raw {
  kind: Kind;
  id: number;
  x: number;
  y: number;
}

/** A press this soon after another and this near to it is the second half of a double tap. */
export const DOUBLE_TAP = { seconds: 0.35, distance: 30 };

interface Finger {
  /** The node that the press met; null if it met none, or has become more than a tap. */
  owner: Node | null;
  readonly pressedAt: number;
  /** The node that it belongs to and those around it, as they were when it last moved. */
  path: Node[];
  startX: number;
  startY: number;
  x: number;
  y: number;
}

/**
 * Turns presses, moves and releases into touch events. A touch belongs to the topmost node under the finger
 * that listens or blocks, until it ends. Its events go first down from the root ("capture-move"), then from
 * the owner up ("touch-move"). The same events of every touch, also of one that hits nothing, can be heard here.
 */
export class Input extends EventTarget<{
  'touch-start': [TouchEvent];
  'touch-move': [TouchEvent];
  'touch-end': [TouchEvent];
  'touch-cancel': [TouchEvent];
}> {
  readonly #root: Node;
  readonly #now: () => number;
  readonly #fingers = new Map<number, Finger>();
  /** The last whose press counted, also after it was lifted. */
  #latest: Finger | null = null;
  #queue: Raw[] = [];

  /** `now` tells the game's time in seconds: while the game hangs, that stands still, and taps wait to be heard. */
  constructor(root: Node, now: () => number) {
    super();
    this.#root = root;
    this.#now = now;
  }

  /** How many fingers are down. */
  get touchCount(): number {
    return this.#fingers.size;
  }

  /** Whether this finger is still on the screen. It may be when a "touch-cancel" tells that a node has lost it. */
  isDown(id: number): boolean {
    return this.#fingers.has(id);
  }

  /** The node that a touch would belong to which began here now. */
  ownerAt(x: number, y: number): Node | null {
    return this.#topmost(this.#root, x, y);
  }

  press(id: number, x: number, y: number): void {
    this.#queue.push({ kind: 'start', id, x, y });
  }

  move(id: number, x: number, y: number): void {
    const last = this.#queue.at(-1);
    if (last?.kind === 'move' && last.id === id) this.#queue.pop();
    this.#queue.push({ kind: 'move', id, x, y });
  }

  release(id: number, x: number, y: number): void {
    this.#queue.push({ kind: 'end', id, x, y });
  }

  cancel(id: number): void {
    const finger = this.#fingers.get(id);
    this.#queue.push({ kind: 'cancel', id, x: finger?.x ?? 0, y: finger?.y ?? 0 });
  }

  /** Tells the nodes under the pointer at once. Says whether one of them has taken it. */
  turnWheel(x: number, y: number, dx: number, dy: number): boolean {
    let stopped = false;
    const stop = () => {
      stopped = true;
    };
    for (const node of pathOf(this.ownerAt(x, y)))
      if (!stopped) this.#tell(node, 'wheel', { x, y, dx, dy, stop });
    return stopped;
  }

  /** Hands over what has come in since the last frame. */
  deliver(): void {
    this.#dropLostOwners();
    for (const raw of this.#queue.splice(0)) {
      this.#handle(raw);
      this.#dropLostOwners();
    }
  }

  #dropLostOwners(): void {
    for (const [id, finger] of this.#fingers) {
      const [owner] = finger.path;
      if (owner && !owner.activeInHierarchy) this.#take(id, finger, null);
    }
  }

  #handle({ kind, id, x, y }: Raw): void {
    let finger = this.#fingers.get(id);
    if (kind === 'start') {
      // A release that never came must not leave the old touch hanging.
      if (finger) this.#handle({ kind: 'cancel', id, x, y });
      const owner = this.ownerAt(x, y);
      if (this.#isStray(owner, x, y)) return;
      finger = { owner, pressedAt: this.#now(), path: pathOf(owner), startX: x, startY: y, x, y };
      this.#latest = finger;
      this.#fingers.set(id, finger);
    }
    if (!finger) return;
    const [dx, dy] = [x - finger.x, y - finger.y];
    finger.x = x;
    finger.y = y;
    finger.path = pathOf(finger.path[0] ?? null);
    if (kind === 'end' || kind === 'cancel') this.#fingers.delete(id);
    this.#send(kind, id, finger, dx, dy);
  }

  /** The second half of a double tap isn't meant for what has come up, or been uncovered, where the first half hit. */
  #isStray(owner: Node | null, x: number, y: number): boolean {
    const last = this.#latest;
    if (!last?.owner || owner === last.owner) return false;
    if (this.#now() - last.pressedAt > DOUBLE_TAP.seconds) return false;
    if (Math.hypot(x - last.startX, y - last.startY) > DOUBLE_TAP.distance) return false;
    // Where nothing has changed, this is a tap on something beside it.
    return this.ownerAt(last.startX, last.startY) !== last.owner;
  }

  #send(kind: Kind, id: number, finger: Finger, dx: number, dy: number): void {
    const { path } = finger;
    let stopped = false;
    const event: TouchEvent = {
      id,
      x: finger.x,
      y: finger.y,
      startX: finger.startX,
      startY: finger.startY,
      dx,
      dy,
      target: path[0] ?? this.#root,
      stop: () => {
        stopped = true;
      },
      giveTo: (node) => {
        stopped = true;
        // Taken over before its end, it has tapped nothing.
        if (kind !== 'end') finger.owner = null;
        this.#take(id, finger, node);
      },
    };
    this.#tell(this, `touch-${kind}`, event);
    for (const node of [...path].reverse()) {
      if (stopped) return;
      if (node.isValid) this.#tell(node, `capture-${kind}`, event);
    }
    for (const node of path) {
      if (stopped) return;
      if (node.isValid) this.#tell(node, `touch-${kind}`, event);
      // A blocker ends a touch's way also for the nodes around it.
      if (node.getComponent(InputBlocker)?.enabled) return;
    }
  }

  #take(id: number, finger: Finger, node: Node | null): void {
    const { path } = finger;
    if ((path[0] ?? null) === node) return;
    finger.path = pathOf(node);
    // Also when the former owner is destroyed: the nodes around it have seen the touch begin.
    if (path.length > 0) this.#send('cancel', id, { ...finger, path }, 0, 0);
  }

  #tell(
    to: { emit(event: never, ...args: unknown[]): void },
    name: string,
    event: TouchEvent | WheelTurn,
  ): void {
    guarded(
      () => to.emit(name as never, event),
      () => `A listener of "${name}"`,
    );
  }

  #topmost(node: Node, x: number, y: number): Node | null {
    if (!node.activeInHierarchy) return null;
    const mask = node.getComponent(Mask);
    const local = mask?.enabled ? node.toLocal(x, y) : null;
    if (local && !mask?.contains(local.x, local.y)) return null;
    for (let i = node.children.length - 1; i >= 0; i--) {
      const hit = this.#topmost(node.children[i] as Node, x, y);
      if (hit) return hit;
    }
    return takesTouches(node) && node.hits(x, y) ? node : null;
  }
}

/** A node and those around it, from the inside out. */
function pathOf(node: Node | null): Node[] {
  return node ? [node, ...pathOf(node.parent)] : [];
}

function takesTouches(node: Node): boolean {
  return (
    node.hasListener('touch-start') ||
    node.hasListener('touch-end') ||
    node.hasListener('touch-move') ||
    node.hasListener('capture-start') ||
    (node.getComponent(InputBlocker)?.enabled ?? false)
  );
}
