import { Game } from '#engine/scene/Game';

// Loaded into the page.

const DRAW_CALLS = ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced'] as const;

export interface FrameCost {
  ms: number;
  calls: number;
}

/** Gives the script time and the draw calls, on all canvases, of the running game's next frames. */
export function watchFrames(count: number): Promise<FrameCost[]> {
  const gl = WebGL2RenderingContext.prototype;
  let calls = 0;
  for (const name of DRAW_CALLS) {
    const draw = gl[name];
    gl[name] = function (this: WebGL2RenderingContext, ...values: number[]) {
      calls++;
      Reflect.apply(draw, this, values);
    };
  }

  const game = Game.running;
  const frame = game.frame.bind(game);
  const costs: FrameCost[] = [];
  return new Promise((resolve) => {
    game.frame = (seconds) => {
      calls = 0;
      const began = performance.now();
      frame(seconds);
      if (costs.push({ ms: performance.now() - began, calls }) === count) resolve([...costs]);
    };
  });
}
