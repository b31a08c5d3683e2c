import { expect, test } from 'vitest';
import { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { Sprite } from '#engine/view/Sprite';
import { withOssImageFill } from '#framework/core/helpers/webAddress';
import { pictureGameEachTest } from './pictureFixture';
import { RoundAvatar } from './RoundAvatar';

const page = pictureGameEachTest();

test('shows a letter or a face until the picture fills the circle', async () => {
  const node = page.game.root.addChild(new Node('Avatar'));
  node.setSize(100, 100);
  const avatar = node.addComponent(RoundAvatar);
  const seen = () => {
    const initial = node.find('Initial');
    const letter = initial?.activeInHierarchy ? initial.child('Letter')?.getComponent(Label)?.text : null;
    return [letter, node.find('Image')?.getComponent(Sprite)?.frame?.name ?? null];
  };
  const mia = withOssImageFill('https://faces.test/mia', 'w_200', 'h_200');
  void avatar.show('https://faces.test/mia', ' Mia');
  expect(seen()).toEqual(['M', null]);
  await page.arrives(mia, 200, 100);
  expect(seen()).toEqual([null, mia]);
  expect([node.find('Image')?.width, node.find('Image')?.height]).toEqual([200, 100]);
  await avatar.show('-', '🇨🇳!');
  expect(seen()).toEqual(['🇨🇳', null]);
  await avatar.show('');
  expect(seen()).toEqual([null, 'common/avatar_1']);
});
