import { afterEach, describe, expect, test, vi } from 'vitest';
import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';
import { TestGame } from '#engine/testing/TestGame';
import { meatKindFromFish } from './meatKinds';
import { meatKindMatchLocalDish } from './stove/meatKindMatchLocalDish';

/** A picture's name says how it looks: "grey alpha side". */
vi.mock('#engine/assets/readPixels', () => ({
  readPixels({ name }: SpriteFrame) {
    const [grey = 0, alpha = 255, side = 16] = name.split(' ').map(Number);
    return {
      width: side,
      height: side,
      data: Array.from({ length: side * side }, () => [grey, grey, grey, alpha]).flat(),
    };
  },
}));

test.each([
  [{ meat_kind: ' White ', meat_skin: 4 }, 'white'],
  [{ meat_kind: 5, meat_skin: 2 }, 'skin'],
  [{ meat_shape: '三角片' }, 'tri'],
  [{ meat_skin: 2.5 }, null],
  [{ name: '带皮三角鱼' }, 'skin'],
  [{ meat_cooked_icon: 'a/MEAT_red.png', meat_raw_icon: 'a/white.png' }, 'red'],
  [{ meat_cooked_icon: 'a/reddish.png', meat_raw_icon: 'a/dish_tri.png' }, 'tri'],
  [null, null],
])('the fish %j is %s', (fish, meat) => {
  expect(meatKindFromFish(fish)).toBe(meat);
});

describe('by the look of its dish', () => {
  const picture = (look: string) => new SpriteFrame(look, new Pixels(16, 16));
  const OWN = { white: '200', skin: '180', red: '100', tri: '0' };
  let game: TestGame;

  function start(): void {
    vi.spyOn(console, 'log').mockReturnValue();
    game = new TestGame();
    vi.spyOn(game.assets, 'frame').mockImplementation((path) =>
      picture(Object.entries(OWN).find(([meat]) => path.includes(`_${meat}_`))![1]),
    );
  }
  afterEach(() => game.dispose());

  test.each([
    ['116', 'red'],
    ['117', null],
    ['190', 'white'],
    ['200 23', 'tri'],
    ['200 255 3', null],
  ])('%s is %s', async (look, meat) => {
    start();
    expect(await meatKindMatchLocalDish(picture(look), 'pan')).toBe(meat);
  });

  test('a match is remembered, a miss is not', async () => {
    start();
    const found = [];
    for (const look of ['140', '100', '200'])
      found.push(await meatKindMatchLocalDish(picture(look), 'pan', 'key'));
    expect(found).toEqual([null, 'red', 'red']);
  });
});
