import { afterEach, beforeEach, expect, test } from 'vitest';
import { Component } from '#engine/scene/Component';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { findShown, textsIn } from './shown';
import { TestGame } from './TestGame';

/** Counts the seconds since its button was tapped, by the game's time and by the wall clock. */
class Stopwatch extends Component {
  override onLoad(): void {
    this.listen(this.node.find('Start')!, 'click', () => {
      const began = Date.now();
      let seconds = 0;
      this.every(1, () => {
        const byClock = Math.round((Date.now() - began) / 1000);
        this.node.find('Time')!.ensure(Label).text = `${++seconds} s, ${byClock} s`;
      });
    });
  }
}

let game: TestGame;
beforeEach(() => {
  game = new TestGame();
});
afterEach(() => game.dispose());

test.each([60, 3600])(
  'a scene boots, is tapped, and tells the time after %i s, without a page',
  async (seconds) => {
    expect(typeof document).toBe('undefined');
    game.showScene(
      build({
        name: 'Scene',
        with: [Stopwatch],
        children: [
          { name: 'Start', size: [200, 80], button: true },
          { name: 'Time', label: '' },
        ],
      }),
    );
    let frames = 0;
    game.on('after-update', () => frames++);
    await game.tap(findShown(game.root, 'Start'));
    await game.play(seconds);
    expect(textsIn(game.root)).toEqual([`${seconds} s, ${seconds} s`]);
    // Frames are what a test's time goes into.
    expect(frames).toBeLessThan(seconds + 250);
  },
);
