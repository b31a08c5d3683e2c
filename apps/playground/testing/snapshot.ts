import { Game } from '#engine/scene/Game';
import { Change } from '#engine/scene/Node';

/** What the canvas holds. It only holds it in the task in which it was drawn. */
export function snapshot(): ImageData {
  const canvas = document.querySelector('canvas')!;
  const pen = new OffscreenCanvas(canvas.width, canvas.height).getContext('2d')!;
  pen.drawImage(canvas, 0, 0);
  return pen.getImageData(0, 0, canvas.width, canvas.height);
}

/** Red, green, blue and opacity of the pixel at a place in a node, given from its anchor. */
export function colorAt(name: string, x: number, y: number): number[] {
  const game = Game.running;
  game.root.markChanged(Change.View);
  game.frame(0);
  const { data, width, height } = snapshot();
  const place = game.root.find(name)!.toWorld(x, y);
  const scale = width / game.screen.width;
  const at = 4 * (Math.floor(height - place.y * scale) * width + Math.floor(place.x * scale));
  return [...data.slice(at, at + 4)];
}
