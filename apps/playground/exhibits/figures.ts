import { painted } from '#apps/playground/painted';
import { Component } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { Sprite } from '#engine/view/Sprite';

const path = 'playground/flower';

/** Paints its sprite's canvas anew each second, as a player of films does for each of its frames. */
class Film extends Component {
  override onLoad(): void {
    const { pixels } = this.node.ensure(Sprite).frame!;
    const pen = (pixels.image as HTMLCanvasElement).getContext('2d')!;
    const paint = () => {
      pen.fillStyle = pixels.version % 2 ? '#ff5c93' : '#4f8ef7';
      pen.fillRect(0, 0, 100, 100);
      pixels.version++;
    };
    paint();
    this.every(1, paint);
  }
}

/** Skeletons at rest, playing, in another skin and tinted, and a picture that is fed by a canvas. */
export default (): NodeSpec => ({
  name: 'Figures',
  size: [720, 240],
  graphics: (pen) => pen.box().fill('#35506b'),
  children: [
    { name: 'Resting', x: -288, y: -90, skeleton: path },
    { name: 'Swaying', x: -144, y: -90, skeleton: { path, animation: 'sway' } },
    { name: 'Skinned', x: 0, y: -90, skeleton: { path, skin: 'rose' } },
    { name: 'Tinted', x: 144, y: -90, opacity: 160, skeleton: { path, color: '#80ffff' } },
    { name: 'Film', x: 288, sprite: { frame: painted(100, 100, () => {}) }, with: [Film] },
  ],
});
