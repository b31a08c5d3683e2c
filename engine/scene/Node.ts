import type { TouchEvent } from '#engine/input/TouchEvent';
import type { WheelTurn } from '#engine/input/WheelTurn';
import type { Component, ComponentClass } from './Component';
import { EventTarget } from './EventTarget';
import {
  apply,
  applyInverse,
  contains,
  invert,
  type Matrix,
  multiply,
  type Point,
  type Rect,
} from './geometry';
import { guarded, loop } from './loop';

/** Events that code outside the engine adds to nodes, by `declare module '#engine/scene/Node'`. */
// biome-ignore lint/suspicious/noEmptyInterface: others fill it
export interface OwnNodeEvents {}

export type NodeEvents = Pick<OwnNodeEvents, keyof OwnNodeEvents> & {
  'touch-start': [TouchEvent];
  'touch-move': [TouchEvent];
  'touch-end': [TouchEvent];
  'touch-cancel': [TouchEvent];
  /** The same on the way down from the root, before the touched node hears of it. */
  'capture-start': [TouchEvent];
  'capture-move': [TouchEvent];
  'capture-end': [TouchEvent];
  'capture-cancel': [TouchEvent];
  /** From the node that a touch at the pointer would belong to, up to the root. */
  wheel: [WheelTurn];
  /** A button on this node was pressed and released. */
  click: [];
  /** A run of a rich text on this node was tapped. */
  'text-tap': [name: string];
  /** The player changed the text of an edit box, pressed return in it, or has left it. */
  'text-changed': [text: string];
  'text-return': [text: string];
  'text-ended': [text: string];
  /** The content of a scroll view moved to this offset, or came to rest. */
  scrolled: [offset: number];
  'scroll-ended': [];
  /** A round of a skeleton's animation has ended. */
  'animation-complete': [name: string];
  /** Its box has another size or anchor. */
  resized: [];
  /** A child came, went, moved in the order, or was shown or hidden. */
  'children-changed': [];
  /** It has another parent. */
  reparented: [];
  destroyed: [];
  /** What a game's own components tell of their node, such as "shop-entry-clicked". */
  // biome-ignore lint/suspicious/noExplicitAny: each component chooses its own payload
  [own: `${string}-clicked`]: any[];
};

/** What a renderer must look at again. */
export const Change = { Transform: 1, Size: 2, Opacity: 4, Children: 8, View: 16, All: 31 } as const;

/**
 * One thing in the scene tree. Units are design units, y goes up, angles are degrees counter-clockwise,
 * opacity is 0 to 255. A child's position is relative to its parent's anchor point.
 */
export class Node extends EventTarget<NodeEvents> {
  name: string;
  readonly children: readonly Node[] = [];
  readonly components: readonly Component[] = [];
  /** Belongs to the renderer: what it drew for this node. */
  drawn: unknown;
  changes = 0;
  /** Where its box can be touched, in its own space, when that isn't everywhere. */
  touchShape: ((x: number, y: number) => boolean) | null = null;
  /** How far beyond the sides of its box, and beyond its top and foot, it still takes a finger. */
  reach: readonly [x: number, y: number] = [0, 0];

  #parent: Node | null = null;
  #valid = true;
  #destroying = false;
  #active = true;
  #live = false;
  #attached = false;
  #x = 0;
  #y = 0;
  #scaleX = 1;
  #scaleY = 1;
  #angle = 0;
  #skewY = 0;
  #width = 0;
  #height = 0;
  #anchorX = 0.5;
  #anchorY = 0.5;
  #opacity = 255;
  #veiled = false;

  constructor(name = 'Node') {
    super();
    this.name = name;
  }

  // --- the tree

  get parent(): Node | null {
    return this.#parent;
  }

  get isValid(): boolean {
    return this.#valid;
  }

  /** Whether it hangs in the running game's tree. */
  get isAttached(): boolean {
    return this.#attached;
  }

  addChild(child: Node, index = this.children.length): Node {
    if (!this.#valid || !child.#valid)
      throw new Error(`"${child.name}" or its new parent "${this.name}" is destroyed`);
    if (child.contains(this)) throw new Error(`"${child.name}" can't be put into itself`);
    const list = this.children as Node[];
    if (child.#parent === this) {
      const from = list.indexOf(child);
      list.splice(from, 1);
      list.splice(Math.min(index, list.length), 0, child);
      if (list[from] === child) return child;
      this.markChanged(Change.Children);
      this.emit('children-changed');
      return child;
    }
    const wasLive = child.#live;
    const oldParent = child.#parent;
    if (oldParent) oldParent.#forget(child);
    list.splice(index, 0, child);
    child.#parent = this;
    this.markChanged(Change.Children);
    child.#attach(this.#attached);
    // Moving between two visible places must not restart what runs on it.
    if (wasLive !== (this.#live && child.#active)) child.#updateLive();
    child.emit('reparented');
    oldParent?.emit('children-changed');
    this.emit('children-changed');
    return child;
  }

  /** Moves it to another parent; with `keepPlace`, it stays where it is on the screen. */
  setParent(parent: Node, keepPlace = false): void {
    const place = keepPlace ? this.worldMatrix() : null;
    parent.addChild(this);
    const inward = place && invert(parent.worldMatrix());
    if (!inward) return;
    const { a, b, c, d, x0, y0 } = multiply(inward, place);
    // A mirrored figure could also be told as upside down and turned, but its owner counts on the sign it gave.
    const facing = this.#scaleX < 0 ? -1 : 1;
    const mirrored = a * d < b * c ? -1 : 1;
    this.setPosition(x0, y0);
    this.angle = (Math.atan2(b * facing, a * facing) * 180) / Math.PI;
    this.setScale(facing * Math.hypot(a, b), facing * mirrored * Math.hypot(c, d));
  }

  /** Takes it out of the tree without destroying it. */
  detach(): void {
    const parent = this.#parent;
    if (!parent) return;
    parent.#forget(this);
    this.#parent = null;
    this.#updateLive();
    this.#attach(false);
    parent.emit('children-changed');
  }

  destroy(): void {
    if (!this.#valid) return;
    this.detach();
    this.#destroyTree();
  }

  destroyChildren(): void {
    for (const child of [...this.children]) child.destroy();
  }

  /** The first child of that name; a path such as "Content/BtnClose" goes deeper. */
  child(path: string): Node | null {
    let node: Node | undefined = this;
    for (const name of path.split('/')) node = node?.children.find((child) => child.name === name);
    return node ?? null;
  }

  /** The first node of that name anywhere below, depth first. */
  find(name: string): Node | null {
    for (const child of this.children) {
      const found = child.name === name ? child : child.find(name);
      if (found) return found;
    }
    return null;
  }

  /** This node and everything below it, each before its children. */
  *walk(): Generator<Node> {
    yield this;
    for (const child of [...this.children]) yield* child.walk();
  }

  /** Whether `node` is this node or lies below it. */
  contains(node: Node | null): boolean {
    for (let at = node; at; at = at.#parent) if (at === this) return true;
    return false;
  }

  get siblingIndex(): number {
    return this.#parent?.children.indexOf(this) ?? 0;
  }

  set siblingIndex(index: number) {
    this.#parent?.addChild(this, index);
  }

  toFront(): void {
    this.#parent?.addChild(this);
  }

  toBack(): void {
    this.siblingIndex = 0;
  }

  // --- being active

  get active(): boolean {
    return this.#active;
  }

  set active(active: boolean) {
    if (active === this.#active || !this.#valid) return;
    this.#active = active;
    this.markChanged(Change.Opacity);
    this.#updateLive();
    this.#parent?.emit('children-changed');
  }

  get activeInHierarchy(): boolean {
    return this.#live;
  }

  // --- components

  addComponent<T extends Component>(type: ComponentClass<T>, values?: Partial<NoInfer<T>>): T {
    const component = new type();
    component.node = this;
    if (values) component.set(values);
    (this.components as Component[]).push(component);
    this.markChanged(Change.View);
    if (this.#live) component._wake();
    return component;
  }

  /** The first component of that class or of one derived from it. */
  getComponent<T extends Component>(type: abstract new () => T): T | null {
    return (this.components.find((component) => component instanceof type) as T | undefined) ?? null;
  }

  /** The component of that class, added if there is none. */
  ensure<T extends Component>(type: ComponentClass<T>): T {
    return this.getComponent(type) ?? this.addComponent(type);
  }

  removeComponent(component: Component): void {
    const index = this.components.indexOf(component);
    if (index < 0) return;
    (this.components as Component[]).splice(index, 1);
    component._end();
    this.markChanged(Change.View);
  }

  // --- place and looks

  get x(): number {
    return this.#x;
  }

  set x(x: number) {
    if (x === this.#x) return;
    this.#x = x;
    this.markChanged(Change.Transform);
  }

  get y(): number {
    return this.#y;
  }

  set y(y: number) {
    if (y === this.#y) return;
    this.#y = y;
    this.markChanged(Change.Transform);
  }

  setPosition(x: number, y: number): void {
    this.x = x;
    this.y = y;
  }

  get scaleX(): number {
    return this.#scaleX;
  }

  set scaleX(scale: number) {
    if (scale === this.#scaleX) return;
    this.#scaleX = scale;
    this.markChanged(Change.Transform);
  }

  get scaleY(): number {
    return this.#scaleY;
  }

  set scaleY(scale: number) {
    if (scale === this.#scaleY) return;
    this.#scaleY = scale;
    this.markChanged(Change.Transform);
  }

  /** The scale in both directions; reading it gives the horizontal one. */
  get scale(): number {
    return this.#scaleX;
  }

  set scale(scale: number) {
    this.setScale(scale, scale);
  }

  setScale(x: number, y: number): void {
    this.scaleX = x;
    this.scaleY = y;
  }

  get angle(): number {
    return this.#angle;
  }

  set angle(angle: number) {
    if (angle === this.#angle) return;
    this.#angle = angle;
    this.markChanged(Change.Transform);
  }

  /** The degrees by which its horizontal edges lean upwards, before it is scaled and turned. */
  get skewY(): number {
    return this.#skewY;
  }

  set skewY(skew: number) {
    if (skew === this.#skewY) return;
    this.#skewY = skew;
    this.markChanged(Change.Transform);
  }

  get width(): number {
    return this.#width;
  }

  set width(width: number) {
    this.setSize(width, this.#height);
  }

  get height(): number {
    return this.#height;
  }

  set height(height: number) {
    this.setSize(this.#width, height);
  }

  setSize(width: number, height: number): void {
    if (width === this.#width && height === this.#height) return;
    this.#width = width;
    this.#height = height;
    this.markChanged(Change.Size);
    this.emit('resized');
  }

  get anchorX(): number {
    return this.#anchorX;
  }

  get anchorY(): number {
    return this.#anchorY;
  }

  /** The point of the box that stands at (x, y) and that children are placed from: (0, 0) is its lower left. */
  setAnchor(x: number, y: number): void {
    if (x === this.#anchorX && y === this.#anchorY) return;
    this.#anchorX = x;
    this.#anchorY = y;
    this.markChanged(Change.Size);
    this.emit('resized');
  }

  get opacity(): number {
    return this.#opacity;
  }

  set opacity(opacity: number) {
    const value = Math.min(255, Math.max(0, opacity));
    if (value === this.#opacity) return;
    this.#opacity = value;
    this.markChanged(Change.Opacity);
  }

  /** While veiled, it and all below it live as ever but aren't drawn. For the engine; games use `active`. */
  get veiled(): boolean {
    return this.#veiled;
  }

  set veiled(veiled: boolean) {
    this.#veiled = veiled;
    this.markChanged(Change.Opacity);
  }

  // --- points between places

  localMatrix(): Matrix {
    const turn = (this.#angle * Math.PI) / 180;
    const cos = Math.cos(turn);
    const sin = Math.sin(turn);
    const lean = this.#skewY && Math.tan((this.#skewY * Math.PI) / 180) * this.#scaleY;
    return {
      a: cos * this.#scaleX - sin * lean,
      b: sin * this.#scaleX + cos * lean,
      c: -sin * this.#scaleY,
      d: cos * this.#scaleY,
      x0: this.#x,
      y0: this.#y,
    };
  }

  worldMatrix(): Matrix {
    let matrix = this.localMatrix();
    for (let at = this.#parent; at; at = at.#parent) matrix = multiply(at.localMatrix(), matrix);
    return matrix;
  }

  toWorld(x = 0, y = 0): Point {
    return apply(this.worldMatrix(), x, y);
  }

  toLocal(worldX: number, worldY: number): Point {
    return applyInverse(this.worldMatrix(), worldX, worldY);
  }

  setWorldPosition(worldX: number, worldY: number): void {
    const { x, y } = this.#parent ? this.#parent.toLocal(worldX, worldY) : { x: worldX, y: worldY };
    this.setPosition(x, y);
  }

  /** Its own box, from its anchor. */
  get box(): Rect {
    return {
      x: -this.#anchorX * this.#width,
      y: -this.#anchorY * this.#height,
      width: this.#width,
      height: this.#height,
    };
  }

  /** The upright rectangle around its box in world space. */
  worldBounds(): Rect {
    return boundsOf(this.box, this.worldMatrix());
  }

  hits(worldX: number, worldY: number): boolean {
    const { x, y } = this.toLocal(worldX, worldY);
    const { box } = this;
    const [dx, dy] = this.reach;
    const touched = { x: box.x - dx, y: box.y - dy, width: box.width + 2 * dx, height: box.height + 2 * dy };
    return contains(touched, x, y) && (this.touchShape?.(x, y) ?? true);
  }

  // --- for the engine itself

  /** Makes this node the root of the running game's tree. */
  becomeRoot(): void {
    this.#attach(true);
    this.#updateLive(true);
  }

  markChanged(change: number): void {
    if (this.changes === 0 && this.#attached) loop.changed.push(this);
    this.changes |= change;
  }

  #forget(child: Node): void {
    const list = this.children as Node[];
    list.splice(list.indexOf(child), 1);
    this.markChanged(Change.Children);
  }

  #attach(attached: boolean): void {
    if (attached === this.#attached) return;
    this.#attached = attached;
    if (attached) {
      this.changes = 0;
      this.markChanged(Change.All);
    }
    for (const child of this.children) child.#attach(attached);
  }

  #updateLive(live = this.#active && (this.#parent?.activeInHierarchy ?? false)): void {
    if (live === this.#live) return;
    const components: Component[] = [];
    this.#collectLive(live, components);
    if (live) {
      components.sort((a, b) => a.executionOrder - b.executionOrder);
      // All of a tree are loaded before any of them is enabled.
      for (const component of components) component._load();
      for (const component of components) component._wake();
    } else for (const component of components) component._sleep();
  }

  #collectLive(live: boolean, components: Component[]): void {
    this.#live = live;
    components.push(...this.components);
    for (const child of this.children)
      if (child.#active && child.#live !== live) child.#collectLive(live, components);
  }

  #destroyTree(): void {
    // What ends with it may in turn destroy this node, its parent or a sibling.
    if (this.#destroying) return;
    this.#destroying = true;
    for (let child = this.children[0]; child; child = this.children[0]) {
      child.#destroyTree();
      if (child.#parent !== this) continue;
      this.#forget(child);
      child.#parent = null;
    }
    this.#valid = false;
    for (const component of [...this.components]) component._end();
    guarded(
      () => this.emit('destroyed'),
      () => `A listener of "destroyed" on "${this.name}"`,
    );
  }
}

function boundsOf(box: Rect, matrix: Matrix): Rect {
  const corners = [
    apply(matrix, box.x, box.y),
    apply(matrix, box.x + box.width, box.y),
    apply(matrix, box.x, box.y + box.height),
    apply(matrix, box.x + box.width, box.y + box.height),
  ];
  const xs = corners.map((corner) => corner.x);
  const ys = corners.map((corner) => corner.y);
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}
