import { afterEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/view/Sprite';
import { startScreens } from '#games/mining/ui/screenFixture';
import { MiningChatMediaView } from './MiningChatMediaView';

afterEach(() => vi.unstubAllGlobals());

/** Shows a gif of 1000 × 500 whose frames last so many microseconds; "broken" is one that can't be decoded. */
async function showGif(frames: (number | null | 'broken')[], download = Promise.resolve()) {
  const { game, room } = await startScreens();
  const seen = { drawn: [] as number[], openFrames: 0, openDecoders: 0 };
  const pen = { clearRect() {}, drawImage: ({ index }: { index: number }) => seen.drawn.push(index) };
  vi.stubGlobal('document', { createElement: () => ({ getContext: () => pen }) });
  vi.stubGlobal('fetch', () =>
    download.then(() => ({ ok: true, arrayBuffer: async () => new ArrayBuffer(1) })),
  );
  vi.stubGlobal(
    'ImageDecoder',
    class {
      tracks = { ready: Promise.resolve(), selectedTrack: { frameCount: frames.length } };
      constructor() {
        seen.openDecoders += 1;
      }
      async decode({ frameIndex: index }: { frameIndex: number }) {
        if (frames[index] === 'broken') throw new Error('broken');
        seen.openFrames += 1;
        const close = () => seen.openFrames--;
        return { image: { index, displayWidth: 1000, displayHeight: 500, duration: frames[index], close } };
      }
      close() {
        seen.openDecoders -= 1;
      }
    },
  );
  const node = room.addChild(new Node('Media'));
  void node.addComponent(MiningChatMediaView).load('https://pictures.test/wave.gif', 'gif', [200, 200]);
  await game.play(0.05);
  return { game, node, seen, sprite: node.ensure(Sprite) };
}

test('a gif goes round at its own pace on a small surface, and lets go of all with its row', async () => {
  const { game, node, seen, sprite } = await showGif([500_000, null]);
  expect([sprite.frame?.width, sprite.frame?.height, node.width, node.height]).toEqual([256, 128, 200, 100]);
  await game.play(0.4);
  expect(seen.drawn).toEqual([0]);
  await game.play(0.3);
  expect(seen.drawn).toEqual([0, 1, 0]);
  node.destroy();
  await game.play(1);
  expect(seen).toEqual({ drawn: [0, 1, 0], openFrames: 0, openDecoders: 0 });
});

test.each<[string, Parameters<typeof showGif>[0], number[], number]>([
  ['of one frame', [100_000], [], 100],
  ['that breaks off', [100_000, 'broken', 100_000], [0], 256],
])('a gif %s stays as a still picture', async (_, frames, drawn, shownWidth) => {
  const { game, seen, sprite } = await showGif(frames);
  await game.play(1);
  expect([seen.drawn, sprite.frame?.width]).toEqual([drawn, shownWidth]);
});

test('a download that outlasts its row is dropped', async () => {
  let arrive = () => {};
  const { game, node, seen } = await showGif([null, null], new Promise((resolve) => (arrive = resolve)));
  node.destroy();
  arrive();
  await game.play(1);
  expect(seen).toEqual({ drawn: [], openFrames: 0, openDecoders: 0 });
});
