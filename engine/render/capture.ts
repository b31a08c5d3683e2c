import { Container, type Filter, Matrix, RenderTexture } from 'pixi.js';
import type { Node } from '#engine/scene/Node';
import { NodeView } from './NodeView';
import type { PixiRenderer } from './PixiRenderer';

/** A shader that a picture is drawn through. */
export type Material = Filter;

/**
 * Draws a node's box off the screen, with its children and nothing else, at one pixel for each unit. Gives RGBA bytes
 * with straight alpha, top row first. A node that isn't shown gives a clear picture.
 */
export function capture(
  renderer: PixiRenderer,
  node: Node,
  material?: Material,
): Uint8ClampedArray<ArrayBuffer> {
  const { pixi, stage, shapes } = renderer.internals;
  const [width, height] = [Math.floor(node.width), Math.floor(node.height)];
  const view = node.drawn;
  if (!(view instanceof NodeView) || !view.parent) return new Uint8ClampedArray(width * height * 4);

  // For one drawing, the stage holds only this view, with the lower left of its box at the origin.
  const { parent, updateLocalTransform } = view;
  const index = parent.getChildIndex(view);
  const { screen } = shapes;
  const holder = new Container({ filters: material ? [material] : [] });
  const target = RenderTexture.create({ width, height });
  holder.addChild(view);
  const others = stage.removeChildren();
  stage.addChild(holder);
  view.updateLocalTransform = () => void view.localTransform.set(1, 0, 0, 1, -node.box.x, -node.box.y);
  view.move();
  shapes.screen = { width, height, scale: 1 };
  try {
    const transform = new Matrix(1, 0, 0, -1, 0, height);
    pixi.render({ container: stage, target, transform, clearColor: [0, 0, 0, 0] });
    return unpremultiplied(pixi.texture.getPixels(target).pixels);
  } finally {
    shapes.screen = screen;
    view.updateLocalTransform = updateLocalTransform;
    for (const other of others) stage.addChild(other);
    parent.addChildAt(view, index);
    view.move();
    holder.destroy();
    target.destroy(true);
    renderer.draw();
  }
}

function unpremultiplied(bytes: Uint8ClampedArray): Uint8ClampedArray<ArrayBuffer> {
  return bytes.map((byte, at) => (at % 4 === 3 ? byte : (byte * 255) / (bytes[at | 3] || 255)));
}
