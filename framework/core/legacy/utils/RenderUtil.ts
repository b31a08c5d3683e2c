import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { capture, type Material } from '#engine/render/capture';
import { PixiRenderer } from '#engine/render/PixiRenderer';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { RenderTexture } from './RenderTexture';

const OFF_SCREEN = -100_000;

/** Pictures of nodes, taken after the next frame. Null where there is nothing to take or no renderer. */
export const RenderUtil = {
  async getRenderTexture(node: Node | null, target = new RenderTexture()): Promise<RenderTexture | null> {
    return hasBox(node, 'RenderUtil: Node must have UITransform component') ? drawInto(target, node) : null;
  },

  async renderWithMaterial(
    texture: SpriteFrame,
    targetOrMaterial: RenderTexture | Material,
    material?: Material,
  ): Promise<RenderTexture | null> {
    const { scene } = Game.running;
    if (!scene) return null;
    const node = scene.addChild(build({ name: 'RenderUtil', x: OFF_SCREEN, sprite: { frame: texture } }));
    try {
      return await (targetOrMaterial instanceof RenderTexture
        ? drawInto(targetOrMaterial, node, material)
        : drawInto(new RenderTexture(), node, targetOrMaterial));
    } finally {
      node.destroy();
    }
  },

  /** Four bytes a pixel; the top row comes first, or with `flip` off the bottom one, as WebGL counts. */
  async getPixelsData(node: Node | null, flip = true): Promise<Uint8Array | null> {
    if (!hasBox(node, 'RenderUtil:getPixelsData  Node must have UITransform component')) return null;
    const shot = await shoot(node);
    if (!shot) return null;
    const bytes = new Uint8Array(shot.bytes.buffer);
    return flip ? bytes : RenderUtil.flipY(bytes, shot.width * 4);
  },

  /** A copy with the rows in reverse order. */
  flipY(bytes: Uint8Array, rowLength: number): Uint8Array {
    const flipped = new Uint8Array(bytes.length);
    for (let at = 0; rowLength > 0 && at + rowLength <= bytes.length; at += rowLength)
      flipped.set(bytes.subarray(at, at + rowLength), bytes.length - at - rowLength);
    return flipped;
  },
};

function hasBox(node: Node | null, complaint: string): node is Node {
  if (!node?.isValid) return false;
  const hasSize = node.width >= 1 && node.height >= 1;
  if (!hasSize) console.error(complaint);
  return hasSize;
}

async function drawInto(
  target: RenderTexture,
  node: Node,
  material?: Material,
): Promise<RenderTexture | null> {
  const shot = await shoot(node, material);
  if (!shot) return null;
  target.write(shot.bytes, shot.width, shot.height);
  return target;
}

async function shoot(node: Node, material?: Material) {
  const game = Game.running;
  // A frame runs in one go, so this continues after it has been drawn.
  await new Promise((resolve) => game.once('after-update', resolve));
  if (!node.isValid || !(game.renderer instanceof PixiRenderer)) return null;
  try {
    const bytes = capture(game.renderer, node, material);
    return { bytes, width: Math.floor(node.width), height: Math.floor(node.height) };
  } catch (error) {
    console.error('RenderUtil: Failed to read pixels:', error);
    return null;
  }
}
