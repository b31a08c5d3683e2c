/*
 * Gives browser tests functions to call in the page: one takes pictures of a node by several
 * routes, the others switch on and read the statistics. The pictures are reduced to two pixels
 * each, so that results are small enough to compare.
 */
import { halfClear } from '#engine/render/materialFixture';
import { Game } from '#engine/scene/Game';
import { build, type NodeSpec } from '#engine/view/build';
import { DebugUtil } from '#framework/core/legacy/debug/DebugUtil';
import { RenderUtil } from '#framework/core/legacy/utils/RenderUtil';

const square = (y: number, color: string, opacity: number): NodeSpec => ({
  name: color,
  y,
  size: [20, 20],
  graphics: (pen) => pen.box().fill(color, opacity),
});

/** The pixels in the middle of the first and the second square of a picture of 20 by 40. */
const middles = (bytes: Uint8Array | null) =>
  [10, 30].map((row) => [...(bytes ?? []).slice((row * 20 + 10) * 4, (row * 20 + 11) * 4)]);

/** Takes pictures of a turned card, red above half-clear blue, that lies on a green ground. */
export async function takePictures() {
  const card = build({
    name: 'Card',
    x: 100,
    angle: 30,
    size: [20, 40],
    children: [square(10, '#ff0000', 255), square(-10, '#0000ff', 128)],
  });
  const ground = build({
    name: 'Ground',
    x: 360,
    y: 800,
    size: [400, 400],
    graphics: (pen) => pen.box().fill('#00ff00'),
  });
  // The card becomes part of the scene with its turn and offset, while the pixels are read as an
  // upright picture of 20 by 40.
  ground.addChild(card);
  Game.running.showScene(ground);
  // The two samples start at bytes (10 * 20 + 10) * 4 = 840 and 2440. A null result gives two
  // empty lists.
  const upright = middles(await RenderUtil.getPixelsData(card));
  const unflipped = middles(await RenderUtil.getPixelsData(card, false));
  const texture = await RenderUtil.getRenderTexture(card);
  const faded = texture?.frame && (await RenderUtil.renderWithMaterial(texture.frame, halfClear()));
  // If an earlier step gave no picture, the copy gets a null frame.
  const copy = ground.addChild(build({ name: 'Copy', sprite: { frame: faded?.frame ?? null } }));
  return { upright, unflipped, faded: middles(await RenderUtil.getPixelsData(copy)) };
}

export function showStats(on: boolean): void {
  DebugUtil.showStats(on);
  DebugUtil.setStatsColor();
}

export const stats = () => [DebugUtil.getFPS(), DebugUtil.getDrawCalls(), DebugUtil.getTextureMemory()];
