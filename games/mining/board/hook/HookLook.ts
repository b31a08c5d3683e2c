import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import type { Tween } from '#engine/tween/Tween';
import { build, type NodeSpec } from '#engine/view/build';
import { Skeleton } from '#engine/view/Skeleton';
import { componentIn } from '#framework/ui/componentIn';

const CLAW = 'mining/spine/gravity/Gravity';
const CLAW_WAIT_SECONDS = 2;

/** The children of a hook's node. */
export const hookParts: readonly NodeSpec[] = [
  { name: 'Rope', anchor: [0.5, 1], size: [11, 56], sprite: 'mining/hook/rope' },
  { name: 'HookHead', children: [{ name: 'Gravity', y: -8, skeleton: { path: CLAW, animation: 'idle' } }] },
  { name: 'Impact', opacity: 0, sprite: 'mining/hook/impact' },
];

/** Stands in for a claw whose skeleton is late or lost: without one the player could not aim. */
const staticClaw: NodeSpec = {
  name: 'StaticClaw',
  y: -6,
  children: [
    { name: 'Left', x: -14, y: -22, sprite: 'mining/hook/leftarm' },
    { name: 'Right', x: 14, y: -22, sprite: 'mining/hook/rightarm' },
    { name: 'Ring', y: 10, scale: 0.7, sprite: 'mining/hook/ring' },
    { name: 'Body', y: -8, sprite: 'mining/hook/body' },
  ],
};

/** What is seen of a hook: rope, claw and the ring of a bite. */
export class HookLook extends Component {
  private _biteTweens: Tween<Node>[] = [];

  get head(): Node {
    return this.node.child('HookHead')!;
  }

  private get _claw(): Skeleton {
    return componentIn(this.head, 'Gravity', Skeleton);
  }

  override async start(): Promise<void> {
    const claw = this._claw;
    const arrival = claw.load(CLAW);
    await Promise.race([arrival, this.wait(CLAW_WAIT_SECONDS)]);
    if (!this.isValid || claw.skeleton) return;
    const standIn = this.head.addChild(build(staticClaw));
    await arrival;
    if (claw.skeleton) standIn.destroy();
  }

  /** Where the claw holds an ore, in world space; null without its skeleton. */
  get gripWorld(): Point | null {
    const claw = this._claw;
    const bone = claw.boneAt('center');
    return bone && claw.node.toWorld(bone.x, bone.y);
  }

  pose(angle: number, length: number): void {
    const { head } = this;
    const rope = this.node.child('Rope')!;
    head.setPosition(Math.sin(angle) * length, -Math.cos(angle) * length);
    head.angle = rope.angle = (angle * 180) / Math.PI;
    rope.height = Math.max(6, length);
  }

  idle(): void {
    this._claw.play('idle');
  }

  launch(): void {
    this._claw.play('launch', false);
  }

  /** The claw snaps shut and stays so on the way up. */
  close(hasOre: boolean): void {
    const [snap, hold] = hasOre ? ['get', 'return'] : ['getempty', 'returnempty'];
    const claw = this._claw;
    if (claw.play(snap, false)) claw.queue(hold);
    else claw.play(hold);
  }

  /** The claw jolts, and a ring spreads from the place in world space. */
  bite(at: Point, isHard: boolean): void {
    const { head } = this;
    const ring = this.node.child('Impact')!;
    for (const tween of this._biteTweens) tween.stop();
    head.scale = isHard ? 1.34 : 1.2;
    ring.setWorldPosition(at.x, at.y);
    ring.scale = 0.55;
    ring.opacity = 255;
    this._biteTweens = [
      this.tween(head).to(0.18, { scale: 1 }),
      this.tween(ring).to(0.24, { scale: isHard ? 2.1 : 1.5 }),
      this.tween(ring).to(0.28, { opacity: 0 }),
    ];
    for (const tween of this._biteTweens) void tween.run();
  }
}
