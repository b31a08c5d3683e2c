/*
 * Checks what a node shows and how large it is while `showPicture` waits, succeeds or fails,
 * including rows that are drawn again or reused.
 */
import { expect, test } from 'vitest';
import { pictureGameEachTest } from './pictureFixture';
import { showPicture } from './showPicture';

const page = pictureGameEachTest();

const ROSE = 'https://pictures.test/rose.png';
const LILY = 'https://pictures.test/lily.png';

test("each picture is fitted into the node's first box, and the game's own stands in until it comes or if it fails", async () => {
  const sprite = page.newSprite();
  const { node } = sprite;
  const seen = () => [sprite.frame?.name, node.width, node.height];
  node.setSize(100, 80);
  void showPicture(node, ROSE, 'unknown', 'gift', 'common/disc');
  // "unknown" has no picture, so "gift" is the first that does. Its 10 × 10 fit into 100 × 80 at
  // scale 8.
  expect(seen()).toEqual(['gift', 80, 80]);
  await page.arrives(ROSE, 40, 10);
  expect(seen()).toEqual([ROSE, 100, 25]);
  void showPicture(node, LILY, 'gift');
  expect(seen()).toEqual(['gift', 80, 80]);
  await page.fails(LILY);
  expect(seen()).toEqual(['gift', 80, 80]);
  // A list draws its rows again and again.
  void showPicture(node, LILY, 'gift');
  expect([seen(), page.asked]).toEqual([
    ['gift', 80, 80],
    [ROSE, LILY],
  ]);
});

test('a row that shows something else by now gets no stand-in for its old picture', async () => {
  const sprite = page.newSprite();
  void showPicture(sprite.node, ROSE, 'gift');
  void showPicture(sprite.node, '', 'common/disc');
  await page.fails(ROSE);
  expect(sprite.frame?.name).toBe('common/disc');
});

test.each([LILY, 'gift'])(
  'without a picture of its own, "%s" leaves nothing of the thing before',
  (address) => {
    const sprite = page.newSprite();
    void showPicture(sprite.node, '', 'common/disc');
    void showPicture(sprite.node, address, 'unknown');
    // "gift" is a resource path, not a web address, so it is ignored here even though such a
    // picture exists.
    expect(sprite.frame).toBeNull();
  },
);
