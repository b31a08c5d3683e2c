/*
 * Checks the load queue, the time limit, the clean-up of slots and the uploads of a texture, all
 * without a browser. Each test starts a new program and game, and then puts in its fakes, which
 * replace the facility of that program only. Time moves on through the game's play, given in
 * seconds.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { Sprite } from '#engine/view/Sprite';
import { startProgram } from '#framework/core/program';
import { destroySharedParser, destroySvgaSlot, loadSvgaFromBase64, playSvga } from './SvgaLiteRuntime';
import { SvgaTexture } from './SvgaTexture';
import { FakeSvgaPlayer, fakeMovie, fakeSvga } from './svgaFixture';

let game: TestGame;
beforeEach(() => {
  startProgram();
  game = new TestGame();
});
afterEach(() => game.dispose());

/** A parser that takes a second for a file, rejects "broken" and never answers "hangs". Gives what it did. */
function slowParser(): string[] {
  // Returned at once and filled later, as the parser is used.
  const steps: string[] = [];
  fakeSvga({
    createParser: async () => ({
      load(file) {
        const name = new TextDecoder().decode(file);
        steps.push(name);
        return new Promise((resolve, reject) => {
          // The last argument of setTimeout is handed to the callback, so the load resolves or
          // rejects with the name.
          if (name !== 'hangs') setTimeout(name === 'broken' ? reject : resolve, 1000, { name });
        });
      },
      destroy: () => steps.push('destroyed'),
    }),
  });
  return steps;
}

const loadAll = (...names: string[]) =>
  Promise.all(names.map((name) => loadSvgaFromBase64(btoa(name)).catch(() => 'failed')));

test('loads run one after the other, and a failure holds none up', async () => {
  const steps = slowParser();
  const loads = loadAll('one', 'broken', 'three');
  // Fails while being decoded, before it joins the queue, so it never shows up among the steps.
  await expect(loadSvgaFromBase64('not base64!')).rejects.toThrow();
  await game.play(0.5);
  // A load takes a second, so after half of one the others must still be waiting.
  expect(steps).toEqual(['one']);
  await game.play(3);
  expect(await loads).toEqual([{ name: 'one' }, 'failed', { name: 'three' }]);
});

test.each([
  ['its parser is destroyed', () => destroySharedParser()],
  ['its time is up', () => game.play(20)],
])('a load that hangs fails when %s, and the next gets a new parser', async (_, happen) => {
  const steps = slowParser();
  const loads = loadAll('hangs', 'next');
  // Lets the parser take up the first file, so that there is a running load to fail.
  await game.play(0.1);
  await happen();
  await game.play(2);
  expect(await loads).toEqual(['failed', { name: 'next' }]);
  // The order matters: the hanging parser is ended before the next file is read.
  expect(steps).toEqual(['hangs', 'destroyed', 'next']);
});

test('a player whose mount never ends is given up and destroyed', async () => {
  const player = Object.assign(new FakeSvgaPlayer(), { mount: () => new Promise<void>(() => {}) });
  fakeSvga({ createPlayer: async () => player });
  const outcome = playSvga(fakeMovie('a'), 200).catch(() => 'failed');
  // One second past the limit of 20 that mounting is given.
  await game.play(21);
  expect([await outcome, player.isDestroyed]).toEqual(['failed', true]);
});

test('a slot can be destroyed twice, and its canvas goes although the player throws', async () => {
  fakeSvga();
  const slot = await playSvga(fakeMovie('a'), 200);
  const removed = vi.spyOn(slot.canvas, 'remove');
  for (const each of [slot, slot, null]) destroySvgaSlot(each);
  // The fake's stop throws once it is destroyed, yet the second call still reaches the canvas;
  // null does nothing.
  expect(removed).toHaveBeenCalledTimes(2);
});

test("a texture is uploaded once for each of the movie's frames, however many sprites show it", async () => {
  fakeSvga();
  const texture = new SvgaTexture(await playSvga(fakeMovie('a'), 64));
  const sprites = [1, 2].map(() => game.root.addChild(new Node()).addComponent(Sprite));
  for (let frame = 0; frame < 60; frame++) {
    for (const sprite of sprites) texture.drawInto(sprite);
    await game.play(1 / 60);
  }
  expect(sprites.map(({ frame }) => frame)).toEqual([texture.frame, texture.frame]);
  // A second at 50 ms a frame shows frames 0 to 19, and the second sprite adds no upload.
  expect(texture.frame.pixels.version).toBe(20);
});
