import { expect, test, vi } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { build } from './build';
import { Skeleton } from './Skeleton';

const files: Record<string, string> = {
  'wheel.atlas': 'sheet.png\nsize:64,64\nfilter:Linear,Linear\nspoke\nbounds:0,0,64,64\n',
  'wheel.json': JSON.stringify({
    skeleton: { spine: '4.2' },
    bones: [{ name: 'root' }, { name: 'rim', parent: 'root', x: 10 }],
    slots: [{ name: 'rim', bone: 'rim', attachment: 'spoke' }],
    skins: [{ name: 'default', attachments: { rim: { spoke: { width: 64, height: 64 } } } }],
    animations: { turn: { bones: { root: { rotate: [{ value: 0 }, { time: 1, value: 90 }] } } } },
  }),
};

test('a figure plays without a screen, tells the end of a round and where its bones are', async () => {
  const game = new TestGame({
    assets: {
      manifest: {
        sheets: [{ file: 'sheet.png', width: 64, height: 64 }],
        pictures: {},
        skeletons: { wheel: { json: 'wheel.json', atlas: 'wheel.atlas' } },
        sounds: {},
        data: {},
      },
      loader: {
        image: () => Promise.resolve({ width: 64, height: 64, image: null }),
        text: (name) => Promise.resolve(files[name] ?? ''),
      },
    },
  });
  const node = game.root.addChild(
    build({ name: 'Wheel', skeleton: { path: 'wheel', animation: 'turn', loop: false } }),
  );
  const ended = vi.fn();
  node.on('animation-complete', ended);
  await game.play(0.5);
  const wheel = node.getComponent(Skeleton)!;
  expect(wheel.boneAt('rim')!.y).toBeCloseTo(10 * Math.sin(Math.PI / 4), 0);
  await game.play(0.6);
  expect(wheel.boneAt('rim')!.y).toBeCloseTo(10, 3);
  expect(ended.mock.calls).toEqual([['turn']]);
  expect([wheel.play('fly'), wheel.durationOf('turn')]).toEqual([false, 1]);
  // At rest it asks for no more drawing.
  const changed = vi.spyOn(node, 'markChanged');
  await game.play(0.5);
  expect(changed).not.toHaveBeenCalled();
  game.dispose();
});
