import type { Renderer } from '#engine/scene/Game';
import type { PixiRenderer } from './PixiRenderer';

const DRAW_CALLS = ['drawElements', 'drawArrays'] as const;

/** Measures a renderer's work until it is ended. It wraps WebGL's calls, so it costs nothing while there is none. */
export class RenderMeter {
  readonly #pixi: PixiRenderer['internals']['pixi'];
  #calls = 0;

  /** Null where nothing is drawn. Asks without `instanceof`, since the drawing library can't be imported in Node. */
  static of(renderer: Renderer | null): RenderMeter | null {
    return renderer && 'internals' in renderer ? new RenderMeter(renderer as PixiRenderer) : null;
  }

  constructor(renderer: PixiRenderer) {
    this.#pixi = renderer.internals.pixi;
    const { gl } = this.#pixi;
    for (const name of DRAW_CALLS) {
      const draw = gl[name];
      gl[name] = (...values: number[]) => {
        this.#calls++;
        Reflect.apply(draw, gl, values);
      };
    }
  }

  /** The megabytes of the textures on the graphics card, at four bytes a pixel. */
  get textureMemory(): number {
    const { managedTextures } = this.#pixi.texture;
    return (
      managedTextures.reduce(
        (sum, source) => sum + (source ? source.pixelWidth * source.pixelHeight * 4 : 0),
        0,
      ) /
      2 ** 20
    );
  }

  /** The draw calls since it was last asked. */
  takeDrawCalls(): number {
    const calls = this.#calls;
    this.#calls = 0;
    return calls;
  }

  end(): void {
    for (const name of DRAW_CALLS) Reflect.deleteProperty(this.#pixi.gl, name);
  }
}
