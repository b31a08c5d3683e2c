import { WebGLRenderer } from 'three';
import type { Underlay } from '#engine/scene/Game';
import type { Screen } from '#engine/scene/Screen';
import type { PondStage } from './PondStage';

/** Draws the pond on the canvas below the screens. */
export class PondRenderer implements Underlay {
  private readonly _three: WebGLRenderer;
  private readonly _screen: Screen;

  /** Fails where there is no WebGL 2. A pond that is made anew takes the stage, and finds its shaders ready. */
  constructor(
    canvas: HTMLCanvasElement,
    public stage: PondStage,
    screen: Screen,
  ) {
    this._three = new WebGLRenderer({ canvas, antialias: true });
    this._three.setClearColor('#5fc8f0');
    this._screen = screen;
  }

  draw(): void {
    const { scene, camera } = this.stage;
    const { canvasWidth, canvasHeight, pixelRatio } = this._screen;
    const canvas = this._three.domElement;
    const width = Math.round(canvasWidth * pixelRatio);
    const height = Math.round(canvasHeight * pixelRatio);
    if (canvas.width !== width || canvas.height !== height) this._three.setSize(width, height, false);
    if (camera.aspect !== width / height) {
      camera.aspect = width / height;
      camera.updateProjectionMatrix();
    }
    this._three.render(scene, camera);
  }

  dispose(): void {
    this._three.dispose();
  }
}
