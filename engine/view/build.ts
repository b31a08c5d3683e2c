import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { InputBlocker } from '#engine/input/InputBlocker';
import type { Component, ComponentClass } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { Node } from '#engine/scene/Node';
import { readMarkup } from '#engine/text/markup';
import { Button } from './Button';
import { EditBox, type editBoxValues } from './EditBox';
import { Graphics } from './Graphics';
import { Label, type labelValues } from './Label';
import { Mask, type maskValues } from './Mask';
import { Pin } from './Pin';
import { picturesIn } from './picturesIn';
import { RichText, type richTextValues } from './RichText';
import { Skeleton, type skeletonValues } from './Skeleton';
import { Sprite, type spriteValues } from './Sprite';

/** A component class, or `component(…)` for one that starts with values of its own. */
export type ComponentSpec = ComponentClass | { readonly type: ComponentClass; readonly values: never };

/** A component with the values it starts with, for a spec's `with`. The compiler checks them against the class. */
export const component = <T extends Component>(
  type: ComponentClass<T>,
  values: Partial<NoInfer<T>>,
): ComponentSpec => ({ type, values: values as never });

/** A node with everything on it and below it, as data: what prefabs are written in. */
export interface NodeSpec {
  name: string;
  x?: number;
  y?: number;
  /** Width and height. A sprite without a size takes its picture's. */
  size?: readonly [number, number];
  anchor?: readonly [number, number];
  scale?: number | readonly [number, number];
  angle?: number;
  opacity?: number;
  active?: boolean;
  /** A picture by its resource path. */
  sprite?: string | (Omit<Partial<typeof spriteValues>, 'frame'> & { frame: string | SpriteFrame | null });
  label?: string | Partial<typeof labelValues>;
  /** Markup, or the values with their runs. */
  richText?: string | Partial<typeof richTextValues>;
  editBox?: Partial<typeof editBoxValues>;
  /** Draws simple shapes, anew whenever the node's size changes: `(pen) => pen.box(12).fill('#fff')`. */
  graphics?: (pen: Graphics) => void;
  /** Cuts off what the node and those below it show outside this shape. */
  mask?: Partial<typeof maskValues>;
  /** An animated figure by its resource path. */
  skeleton?: string | Partial<typeof skeletonValues>;
  /** Makes it a button; a number is how large it gets while pressed. */
  button?: true | number;
  /** Lets what looks small be tapped easily: how far beyond its sides, and beyond its top and foot, it takes a finger. */
  reach?: readonly [x: number, y: number];
  /** Keeps touches from what lies below. */
  blocksTouch?: boolean;
  /** Distances to edges of the parent, at which it is held; `safe` keeps it clear of notches. */
  pin?: { left?: number; right?: number; top?: number; bottom?: number; safe?: true };
  /** Other components, in order. */
  with?: readonly ComponentSpec[];
  children?: readonly NodeSpec[];
}

/** Makes the nodes that a spec describes. They are drawn once their pictures are there, or have taken too long. */
export function build(spec: NodeSpec): Node {
  const node = buildTree(spec);
  const pictures = picturesIn(spec);
  if (pictures.length > 0 && !Game.running.assets.hasPixels(pictures)) {
    node.veiled = true;
    // Also while they can't be had: what takes touches must be seen.
    void Game.running.assets.loadPixelsInTime(pictures).then(() => {
      if (node.isValid) node.veiled = false;
    });
  }
  return node;
}

function buildTree(spec: NodeSpec): Node {
  const node = new Node(spec.name);
  node.setPosition(spec.x ?? 0, spec.y ?? 0);
  if (spec.anchor) node.setAnchor(...spec.anchor);
  if (spec.scale !== undefined) {
    const [x, y] = typeof spec.scale === 'number' ? [spec.scale, spec.scale] : spec.scale;
    node.setScale(x, y);
  }
  node.angle = spec.angle ?? 0;
  node.opacity = spec.opacity ?? 255;
  node.active = spec.active ?? true;
  if (spec.size) node.setSize(...spec.size);
  if (spec.reach) node.reach = spec.reach;
  if (spec.sprite !== undefined) addSprite(node, spec.sprite, spec.size === undefined);
  if (spec.label !== undefined)
    node.addComponent(Label, typeof spec.label === 'string' ? { text: spec.label } : spec.label);
  if (spec.richText !== undefined)
    node.addComponent(
      RichText,
      typeof spec.richText === 'string' ? { runs: readMarkup(spec.richText) } : spec.richText,
    );
  if (spec.editBox) node.addComponent(EditBox, spec.editBox);
  if (spec.graphics) node.addComponent(Graphics, { draw: spec.graphics });
  if (spec.mask) node.addComponent(Mask, spec.mask);
  if (spec.skeleton !== undefined)
    node.addComponent(Skeleton, typeof spec.skeleton === 'string' ? { path: spec.skeleton } : spec.skeleton);
  if (spec.button) node.addComponent(Button, spec.button === true ? {} : { zoom: spec.button });
  if (spec.blocksTouch) node.addComponent(InputBlocker);
  if (spec.pin) node.addComponent(Pin, spec.pin);
  for (const entry of spec.with ?? []) {
    if (typeof entry === 'function') node.addComponent(entry);
    else node.addComponent(entry.type, entry.values);
  }
  for (const child of spec.children ?? []) node.addChild(buildTree(child));
  return node;
}

function addSprite(node: Node, sprite: NonNullable<NodeSpec['sprite']>, takeSize: boolean): void {
  const { frame, ...values } = typeof sprite === 'string' ? { frame: sprite } : sprite;
  const picture = typeof frame === 'string' ? Game.running.assets.frame(frame) : frame;
  if (takeSize && picture) node.setSize(picture.width, picture.height);
  node.addComponent(Sprite, { ...values, frame: picture });
}
