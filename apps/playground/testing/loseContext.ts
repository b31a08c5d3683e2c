import { Game } from '#engine/scene/Game';
import { Change } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { snapshot } from './snapshot';

function drawn(): Uint8ClampedArray {
  Game.running.root.markChanged(Change.View);
  Game.running.frame(0);
  return snapshot().data;
}

/** Takes the graphics context away and gives it back, as a phone does. Tells how many colour values differ then. */
export async function changesAfterLostContext(): Promise<number> {
  const canvas = document.querySelector('canvas')!;
  const context = canvas.getContext('webgl2')!.getExtension('WEBGL_lose_context')!;
  const told = (event: string) => new Promise((go) => canvas.addEventListener(event, go, { once: true }));
  // Each label takes a texture unit, and the drawing library resets only the first sixteen by itself.
  const labels = Array.from({ length: 30 }, (_, i) => ({
    name: 'Line',
    y: 600 - 40 * i,
    label: `Line ${i}`,
  }));
  Game.running.showScene(build({ name: 'Lines', with: [FillScreen], children: labels }));
  const before = drawn();
  context.loseContext();
  await told('webglcontextlost');
  // It can be restored only once the event is over.
  await new Promise((go) => setTimeout(go));
  context.restoreContext();
  await told('webglcontextrestored');
  return drawn().filter((value, i) => Math.abs(value - before[i]!) > 8).length;
}
