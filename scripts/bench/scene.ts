/** The scene that both sides draw, in design units from the upper left. */
export const WIDTH = 720;
export const HEIGHT = 1600;
/** Canvas pixels per unit. */
export const SCALE = 0.25;
export const SPRITES = 1000;
export const FONT_SIZE = 24;

export const labels = Array.from({ length: 200 }, (_, i) => ({
  text: `金币 ${i}`,
  x: 72 + (i % 5) * 144,
  y: 20 + Math.floor(i / 5) * 40,
}));

/** One way to draw the scene. */
export interface Side {
  canvas: HTMLCanvasElement;
  /** Moves the sprites to where they are at this time, and draws. */
  frame(time: number): void;
}

/** Every sprite wanders and turns, and all stay on the screen, so that none can be left out. */
export function moveSprites(
  time: number,
  put: (i: number, x: number, y: number, angle: number) => void,
): void {
  for (let i = 0; i < SPRITES; i++)
    put(i, 20 + ((i * 37 + time * 60) % 680), 20 + ((i * 91 + time * 90) % 1560), i + time * 45);
}

export function ball(): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement('canvas'), { width: 32, height: 32 });
  const pen = canvas.getContext('2d')!;
  pen.fillStyle = '#ff0000';
  pen.roundRect(2, 2, 28, 28, 8);
  pen.fill();
  return canvas;
}
