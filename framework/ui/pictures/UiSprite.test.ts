/*
 * Runs the picture helpers on real sprites while the fixture decides when a server's picture
 * comes. The tests compare the names of frames with the addresses the loader was asked for, which
 * shows shared downloads, kept pictures and overtaken ones.
 */
import { expect, test } from 'vitest';
import { pictureGameEachTest } from './pictureFixture';
import { UiSprite } from './UiSprite';

const page = pictureGameEachTest();

test('two who ask for an avatar get the same small copy from one download', async () => {
  const small = 'https://pictures.test/a.jpg?x-oss-process=image/format,png/resize,m_fill,h_60,w_60';
  const frames = Promise.all([1, 2].map(() => UiSprite.loadAvatar(' https://pictures.test/a.jpg')));
  await page.arrives(small);
  const [one, other] = await frames;
  expect([one?.name, one === other]).toEqual([small, true]);
  // The word for null in any case and with blanks counts as no address, so the list of requests
  // stays at one.
  expect([await UiSprite.loadRemoteImage(' NULL '), page.asked]).toEqual([null, [small]]);
});

test('a picture that is ensured stays unless told otherwise, also when the new one is missing', async () => {
  const sprite = page.newSprite();
  expect(await UiSprite.ensure(sprite, 'missing')).toBe(false);
  expect(await UiSprite.ensureOn(sprite.node, 'gift')).toBe(true);
  await UiSprite.ensure(sprite, 'common/disc');
  // True here means that the sprite has a picture, not that the path was found: "missing" leaves
  // "gift" in place.
  expect(await UiSprite.ensure(sprite, 'missing', { onlyIfMissing: false })).toBe(true);
  expect(sprite.frame?.name).toBe('gift');
  await UiSprite.ensure(sprite, 'common/disc', { onlyIfMissing: false });
  expect(sprite.frame?.name).toBe('common/disc');
});

test('a frame that is set wins over one that is still on its way', async () => {
  const sprite = page.newSprite();
  void UiSprite.applySprite(sprite, 'https://pictures.test/late.png');
  UiSprite.setRemoteSpriteFrame(sprite, await UiSprite.load('gift'));
  await page.arrives('https://pictures.test/late.png');
  expect(sprite.frame?.name).toBe('gift');
  UiSprite.setRemoteSpriteFrame(sprite, null);
  expect(sprite.frame).toBeNull();
});
