import { RenderMeter } from '#engine/render/RenderMeter';
import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';

/** Counts frames, draw calls and texture memory, and writes them into its label once a second. */
export class StatsOverlay extends Component {
  fps = 0;
  /** Of the last frame that was drawn: a still picture isn't drawn again. */
  drawCalls = 0;
  /** In megabytes. */
  textureMemory = 0;
  private _meter: RenderMeter | null = null;
  private _frames = 0;
  private _seconds = 0;

  override onLoad(): void {
    this._meter = RenderMeter.of(Game.running.renderer);
  }

  override onDestroy(): void {
    this._meter?.end();
  }

  override update(seconds: number): void {
    this.drawCalls = this._meter?.takeDrawCalls() || this.drawCalls;
    this._frames += 1;
    this._seconds += seconds;
    if (this._seconds < 1) return;
    this.fps = this._frames / this._seconds;
    this.textureMemory = this._meter?.textureMemory ?? 0;
    this._frames = 0;
    this._seconds = 0;
    const text = `FPS: ${this.fps.toFixed(0)}\nDraw Calls: ${this.drawCalls}\nTexture Memory: ${this.textureMemory.toFixed(2)} MB`;
    this.node.child('Counters')?.getComponent(Label)?.set({ text });
  }
}

export const statsOverlay: NodeSpec = {
  name: 'PROFILER-NODE',
  x: 20,
  y: 20,
  size: [340, 120],
  anchor: [0, 0],
  with: [StatsOverlay],
  children: [{ name: 'Counters', x: 5, y: 22, anchor: [0, 0], label: { align: 'left' } }],
};
