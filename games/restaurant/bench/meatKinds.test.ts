import { afterEach, describe, expect, test, vi } from 'vitest';
import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';
import { TestGame } from '#engine/testing/TestGame';
import { startProgram } from '#framework/core/program';
import { meatKindFromFish } from './meatKinds';
import { meatKindMatchLocalDish } from './stove/meatKindMatchLocalDish';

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
  /** By its look: "grey alpha side". */
  function picture(look: string): SpriteFrame {
    const side = Number(look.split(' ')[2] ?? 16);
    return new SpriteFrame(look, new Pixels(side, side, look));
  }
  /** A page's canvas, which can tell the pixels of such pictures. */
  function newCanvas() {
    let [grey, alpha]: number[] = [];
    const getImageData = (_x: number, _y: number, width: number, height: number) => {
      const data = Array.from({ length: width * height }, () => [grey, grey, grey, alpha]).flat();
      return { width, height, data };
    };
    const drawImage = (look: string) => {
      [grey = 0, alpha = 255] = look.split(' ').map(Number);
    };
    return { getContext: () => ({ drawImage, getImageData }) };
  }
  const OWN = { white: '200', skin: '180', red: '100', tri: '0' };
  let game: TestGame;

  function start(): void {
    vi.spyOn(console, 'log').mockReturnValue();
    vi.stubGlobal('document', { createElement: newCanvas });
    startProgram();
    game = new TestGame();
    vi.spyOn(game.assets, 'frame').mockImplementation((path) =>
      picture(Object.entries(OWN).find(([meat]) => path.includes(`_${meat}_`))![1]),
    );
  }
  afterEach(() => {
    game.dispose();
    vi.unstubAllGlobals();
  });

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
