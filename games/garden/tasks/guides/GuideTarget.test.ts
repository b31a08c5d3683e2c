import { beforeEach, expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { GFM } from '#framework/core/GFM';
import { GuideTarget } from './GuideTarget';
import { GuideTargetRegistry } from './GuideTargetRegistry';

const KEY = 'daduzaru.function.build';

let game: TestGame;
beforeEach(() => {
  GFM.reset();
  game = new TestGame();
});

const add = (name: string) => game.root.addChild(new Node(name));

test('all who wait for a target get it, in turn, and those who waited too long get nothing', async () => {
  const got: [string, string | undefined][] = [];
  const wait = (who: string, ms?: number) =>
    GuideTargetRegistry.waitFor(KEY, ms).then((node) => got.push([who, node?.name]));
  void wait('impatient', 100);
  void wait('first');
  void wait('second');
  await game.play(0.2);
  const hidden = add('hidden');
  hidden.active = false;
  GuideTargetRegistry.register(KEY, hidden);
  await game.play(10);
  expect(got).toEqual([
    ['impatient', undefined],
    ['first', 'hidden'],
    ['second', 'hidden'],
  ]);

  void wait('third');
  await game.play(1);
  expect(got).toHaveLength(3);
  await game.play(5);
  expect(got.at(-1)).toEqual(['third', undefined]);
});

test('a target is the last node that took the key, while that can be seen', async () => {
  const [old, current] = [add('old'), add('current')];
  old.ensure(GuideTarget).setTargetKey(KEY);
  const target = current.addComponent(GuideTarget, { targetKey: KEY });
  old.destroy();
  expect(GuideTargetRegistry.get(KEY)).toBe(current);

  current.active = false;
  expect(GuideTargetRegistry.get(KEY)).toBeNull();
  const found = GuideTargetRegistry.waitFor(KEY);
  current.active = true;
  expect(await found).toBe(current);

  target.setTargetKey('map.signPavilion');
  expect([GuideTargetRegistry.get(KEY), GuideTargetRegistry.get('map.signPavilion')]).toEqual([
    null,
    current,
  ]);
  target.setTargetKey('');
  expect(GuideTargetRegistry.get('map.signPavilion')).toBeNull();
  GuideTargetRegistry.register(KEY, current);
  current.destroy();
  expect(GuideTargetRegistry.get(KEY)).toBeNull();
});
