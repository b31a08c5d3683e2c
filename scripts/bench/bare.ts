/*
 * Draws the benchmark's scene with pixi.js alone, as the baseline for the engine's script time.
 * Everything is built once up front; after that, each call of `frame` only moves the sprites and
 * renders.
 */
import { CanvasSource, Container, Sprite, Text, Texture, WebGLRenderer } from 'pixi.js';
import { ball, FONT_SIZE, HEIGHT, labels, moveSprites, SCALE, type Side, SPRITES, WIDTH } from './scene';

/** The scene in the drawing library's own sprites and texts, with nothing of the engine. */
export async function bare(): Promise<Side> {
  const canvas = document.createElement('canvas');
  const renderer = new WebGLRenderer();
  // The renderer must be initialised before `frame` can render with it.
  await renderer.init({
    canvas,
    width: WIDTH,
    height: HEIGHT,
    resolution: SCALE,
    backgroundAlpha: 0,
    manageImports: false,
  });
  const stage = new Container();
  const swarm = stage.addChild(new Container());
  // All sprites share this one texture, so the ball is drawn and uploaded just once.
  const texture = new Texture({ source: new CanvasSource({ resource: ball() }) });
  const sprites = Array.from({ length: SPRITES }, () => swarm.addChild(new Sprite({ texture, anchor: 0.5 })));
  const style = {
    fontSize: FONT_SIZE,
    fill: '#0000ff',
    fontFamily: ['Noto Sans CJK SC', 'PingFang SC', 'sans-serif'],
  };
  for (const label of labels) stage.addChild(new Text({ ...label, anchor: 0.5, style }));
  return {
    canvas,
    frame(time) {
      moveSprites(time, (i, x, y, angle) => {
        // Relies on `moveSprites` passing indices below `SPRITES`.
        const sprite = sprites[i]!;
        sprite.position.set(x, y);
        sprite.angle = angle;
      });
      renderer.render(stage);
    },
  };
}
