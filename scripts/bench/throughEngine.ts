/*
 * Draws the benchmark's scene through the engine, as one side of a comparison. Building it yields
 * a node with all the balls and a label node for each text; a component then moves the balls from
 * a time that is set from outside. The caller drives each frame itself, either with movement or
 * with the component switched off.
 */
import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';
import { PixiRenderer } from '#engine/render/PixiRenderer';
import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { build } from '#engine/view/build';
import { ball, FONT_SIZE, HEIGHT, labels, moveSprites, SCALE, type Side, SPRITES, WIDTH } from './scene';

class Swarm extends Component {
  time = 0;

  override update(): void {
    const sprites = this.node.children;
    moveSprites(this.time, (i, x, y, angle) => {
      // Relies on the node having a child for every index that moveSprites counts through.
      const sprite = sprites[i]!;
      // The scene measures y from the top, the engine from the bottom: 20 becomes 1580. This flip
      // also reverses the turn, hence the negated angle.
      sprite.setPosition(x, HEIGHT - y);
      sprite.angle = -angle;
    });
  }
}

/** The scene as a game would have it: whole frames, with the movement in a component. */
export async function throughEngine(): Promise<Side & { stillFrame(): void }> {
  const canvas = document.createElement('canvas');
  const renderer = await PixiRenderer.on(canvas);
  const game = new Game({ width: WIDTH, height: HEIGHT, renderer });
  // 720 by 1600 units at 0.25 give 180 by 400 pixels.
  game.screen.resize(WIDTH * SCALE, HEIGHT * SCALE);
  renderer.resize(game.screen);
  const image = ball();
  const frame = new SpriteFrame('ball', new Pixels(image.width, image.height, image));
  const scene = build({
    name: 'Scene',
    children: [
      {
        name: 'Swarm',
        children: Array.from({ length: SPRITES }, () => ({ name: 'Ball', sprite: { frame } })),
      },
      ...labels.map(({ text, x, y }) => ({
        name: 'Label',
        x,
        y: HEIGHT - y,
        label: { text, fontSize: FONT_SIZE, color: '#0000ff' },
      })),
    ],
  });
  game.showScene(scene);
  const swarm = scene.child('Swarm')!.addComponent(Swarm);
  return {
    canvas,
    frame(time) {
      // Enables the component again, since a still frame leaves it off.
      swarm.set({ time, enabled: true });
      game.frame(1 / 60);
    },
    stillFrame() {
      swarm.enabled = false;
      game.frame(1 / 60);
    },
  };
}
