import { expect, test } from 'vitest';
import { build } from '#engine/view/build';
import { Sprite } from '#engine/view/Sprite';
import { pictureGame } from '#framework/ui/pictures/pictureFixture';
import { showGoods } from './showGoods';

test("the game's own picture shows at once and stays unless the server's comes; never that of the thing before", async () => {
  const { game, arrives, fails } = pictureGame();
  const icon = game.root.addChild(build({ name: 'Icon', size: [80, 80] }));
  const shown = () => [icon.getComponent(Sprite)?.frame?.name, icon.width, icon.height];

  showGoods(icon, 'https://shop.test/a.png', 'gift');
  expect(shown()).toEqual(['gift', 80, 80]);
  await arrives('https://shop.test/a.png', 20, 10);
  expect(shown()).toEqual(['https://shop.test/a.png', 80, 40]);

  showGoods(icon, 'https://shop.test/b.png', 'gift');
  await fails('https://shop.test/b.png');
  expect(shown()).toEqual(['gift', 80, 80]);

  showGoods(icon, 'c.png', 'unknown');
  expect(shown()[0]).toBeUndefined();
});
