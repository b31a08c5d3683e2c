/*
 * Plays the restaurant in Node and opens its two debug previews, one for large pictures and one
 * for Spine skeletons. The tests move on by taps and by seconds of game time, and judge by the
 * first two texts on screen, the toasts and what the host nodes hold.
 */
import { expect, test, vi } from 'vitest';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';
import { openLargeImageMockPreview } from '#games/restaurant/debug/previews/LargeImageMockPreview.lazy';
import { LARGE_IMAGE_MOCK_CATALOG } from '#games/restaurant/debug/previews/largeImageCatalog';
import { openSpineWebpMockPreview } from '#games/restaurant/debug/previews/SpineWebpMockPreview.lazy';
import { SPINE_WEBP_MOCK_CATALOG } from '#games/restaurant/debug/previews/spineCatalog';
import { skipWelcome } from './inTheKitchen';
import { profile } from './profile';

const playing = playEachTest(profile, { before: skipWelcome });
const { tap, read, node } = playing;
const heading = () => read().slice(0, 2);
const shownPicture = () => node('ImgHost').ensure(Sprite).frame?.name;
/**
 * The game plays while the preview opens, not after it, so an opening that waits for game time can
 * finish.
 */
const opened = (opening: Promise<unknown>, seconds = 0.5) =>
  Promise.all([opening, playing.game.play(seconds)]);

test('the pictures are paged in a ring, each with its weight and inside the stage', async () => {
  const [largest] = LARGE_IMAGE_MOCK_CATALOG();
  // Tests in Node have the art's manifest, but not its sheets.
  vi.spyOn(playing.game.assets, 'fileSizeOf').mockResolvedValue(1536);
  // An index past the end lands on the last picture, and an empty catalog gives way to the
  // built-in one of 30. The next tap then goes from 30 round to 1.
  await opened(openLargeImageMockPreview({ index: 99, catalog: [] }));
  expect(heading()[0]).toMatch(/^30\/30 · /);
  await tap('下一张');
  expect(heading()).toEqual([`1/30 · ${largest?.label}`, expect.stringMatching(/^1\.5 KB · \d+x\d+\n/)]);
  expect(shownPicture()).toBe(largest?.path);
  const { width, height } = node('ImgHost').worldBounds();
  // The larger of the two ratios is 1 when the picture touches the stage on one pair of sides and
  // stays within the other: 664 by 482 gives 1 and 0.5.
  expect(Math.max(width / 664, height / 964)).toBeCloseTo(1);
  await tap('上一张');
  expect(heading()[0]).toMatch(/^30\/30 · /);
});

test('a missing picture empties the stage, and one that comes late is dropped', async () => {
  const catalog = ['common/coin', 'no/such', 'common/gift'].map((path) => ({ label: path, path, size: '' }));
  await opened(openLargeImageMockPreview({ catalog }));
  expect(node('ImgHost').scale).toBe(1);
  await tap('下一张');
  expect([playing.toasts, heading()[1], shownPicture()]).toEqual([
    ['加载失败：no/such'],
    'FAIL · no/such',
    undefined,
  ]);
  // Just the next load is slowed to a second. The first tap asks for the gift and the second moves
  // on to the coin, so the gift arrives when the coin is already due and must not replace it.
  vi.spyOn(playing.game.assets, 'loadPixels').mockReturnValueOnce(
    new Promise((resolve) => setTimeout(resolve, 1000, true)),
  );
  await tap('下一张', 0.1);
  await tap('下一张', 2);
  expect(shownPicture()).toBe('common/coin');
});

test('all skeletons play in turn, each with an animation that its row names', async () => {
  await opened(openSpineWebpMockPreview({ playAll: true, holdSec: 1 }));
  // Opening has played half a second, so each heading is read well inside its row's turn and not
  // at the change. Rows that don't loop take 1.6 seconds instead of 1.
  for (const [index, { label, anims, loop = true }] of SPINE_WEBP_MOCK_CATALOG.entries()) {
    const [title, sub] = heading();
    expect(title).toBe(`[${index + 1}/20] ${label}`);
    expect(anims, label).toContain(sub?.match(/^OK · anim="(.*)"/)?.[1]);
    await playing.game.play(loop ? 1 : 1.6);
  }
  expect([heading(), playing.toasts]).toEqual([
    ['轮播完成', '共 20 条，可关窗'],
    ['Spine WebP 轮播完成 · 20 条'],
  ]);
});

test('closing ends the round without a word', async () => {
  await opened(openSpineWebpMockPreview({ playAll: true, holdSec: 0.5 }), 2);
  // Twenty rows of at least half a second need about 10 seconds. The 15 played here would reach
  // the closing toast if the round still ran.
  await tap('BtnClose', 15);
  expect(playing.toasts).toEqual([]);
});

test('a row falls back to what its file has, and says when there is no file', async () => {
  const { path } = SPINE_WEBP_MOCK_CATALOG[1]!;
  // Neither name exists in the file, so the first animation and the first skin are expected in
  // their place.
  await opened(openSpineWebpMockPreview({ entry: { label: 'odd', path, anims: ['none'], skins: ['none'] } }));
  const figure = node('SpineHost').ensure(Skeleton);
  expect([figure.animation, figure.skin]).toEqual([figure.animations[0], figure.skins[0]]);
  await tap('BtnClose');
  await opened(openSpineWebpMockPreview({ entry: { label: 'lost', path: 'no/such', anims: [] } }));
  expect([playing.toasts, heading()]).toEqual([['加载失败：lost'], ['lost', 'FAIL load · no/such']]);
});
