/*
 * Checks what the top strip shows for given home data: the wording of the balances and how far the
 * level bar is filled. Each test works on a newly built strip, whose first level is shown at once,
 * while later ones are animated and need the game to play on before they are read.
 */
import { beforeEach, expect, test } from 'vitest';
import type { TestGame } from '#engine/testing/TestGame';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import type { GardenHomeData } from '#games/garden/data/records/GardenTypes';
import { startGarden } from '#games/garden/data/samples/gardenFixture';
import { prefabs } from './GardenTopHud.prefab';
import { GardenTopHudCtrl } from './GardenTopHudCtrl';

let game: TestGame;
let hud: GardenTopHudCtrl;
const text = (path: string) => hud.node.child(path)!.getComponent(Label)!.text;
/**
 * Measured from the drawn widths, so it also covers how the bar turns its share into a picture.
 */
const filled = () =>
  hud.node.child('LevelInfo/ProgressTrack/LevelFill')!.width /
  hud.node.child('LevelInfo/ProgressTrack')!.width;

/**
 * Holds just the fields that the strip reads, hence the cast; the level is 4 throughout.
 */
const home = (level: [now: number, from: number, to: number], redPacketBalance = 0) =>
  ({
    user: { userId: '1', avatar: '', nickname: '小满' },
    level: { level: 4, currentExp: level[0], currentLevelExp: level[1], nextLevelExp: level[2] },
    resource: { flowerCoin: 12480, redPacketBalance },
  }) as GardenHomeData;

beforeEach(() => {
  ({ game } = startGarden());
  hud = game.root
    .addChild(build(prefabs['prefab/daduzaru/hud/GardenTopHud']))
    .getComponent(GardenTopHudCtrl)!;
});

test.each([
  [Number.NaN, '0元'],
  [-5, '0元'],
  [1, '0.01元'],
  [100, '1元'],
  [1050, '10.5元'],
])('a balance of %d cents reads %s', (cents, words) => {
  hud.refresh(home([0, 0, 100], cents));
  expect([text('RedPacketInfo/RedPacketLabel'), text('FlowerCoinInfo/FlowerCoinLabel')]).toEqual([
    words,
    '12480',
  ]);
});

test('the bar fills up to the next level, which only the server can begin', async () => {
  hud.refresh(home([490, 300, 500]));
  // (490 - 300) / (500 - 300) is 0.95, there without playing because it is the first level shown.
  expect(filled()).toBeCloseTo(0.95);
  // 520 would be past 500, but with no level-up from the server the level stays 4 and the bar
  // stops at full.
  hud.applyExpGained(30);
  await game.play(1);
  expect([text('LevelInfo/LevelLabel'), filled()]).toEqual(['Lv.4', 1]);

  hud.applyExpGained(30, { new_level: 5, exp: 520, current_level_exp: 500, next_level_exp: 800 });
  // Long enough for both steps of a rise, 0.25 to fill the old bar and 0.35 for the new share.
  await game.play(1);
  expect(text('LevelInfo/LevelLabel')).toBe('Lv.5');
  expect(filled()).toBeCloseTo(20 / 300);

  // Numbers that can't be: the next level would have begun already.
  hud.refresh(home([500, 500, 500]));
  // refresh lifts the upper bound to 501, so the share is 0 / 1.
  await game.play(1);
  expect(filled()).toBe(0);
});
