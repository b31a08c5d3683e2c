/*
 * Checks what is audible after sequences of calls, with downloads that take a set time so that
 * they can overtake each other. `heard` lists the sounds with their volumes, and the game is
 * played on between calls to let downloads finish and effects end.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { resourcesEachTest } from '#framework/core/resources/resourceFixture';
import { AudioManager } from './AudioManager';
import { listenTo } from './heardFixture';

const resources = resourcesEachTest();
let audio: AudioManager;
let heard: () => string[];
beforeEach(() => {
  audio = new AudioManager();
  heard = listenTo(resources.game);
  // The music "a" takes longer to arrive than "b".
  vi.spyOn(resources.game.audio, 'load').mockImplementation(
    ({ name }) => new Promise((resolve) => setTimeout(resolve, name === 'audio/a' ? 300 : 100, name)),
  );
});

// In "a b", b arrives after 100 ms and plays; a arrives after 300 ms, is no longer the latest
// request and is dropped. In "a wait b a", asking for the playing piece again cancels b while it
// still loads.
test.each([
  ['a b', ['audio/b at 1']],
  ['a stop', []],
  ['a wait b', ['audio/b at 1']],
  ['a wait b a', ['audio/a at 1']],
  ['a wait missing', ['audio/a at 1']],
  ['a wait pause', []],
  ['a wait pause a', ['audio/a at 1']],
  ['a wait stop a', ['audio/a at 1']],
])('after the music calls "%s" one hears %j', async (calls, sounds) => {
  const others: Record<string, () => unknown> = {
    wait: () => resources.game.play(0.5),
    stop: () => audio.stopBGM(),
    pause: () => audio.pauseBGM(),
  };
  // The music's promise is not awaited, so the next call can come while the download is under way.
  for (const call of calls.split(' ')) await (others[call] ?? (() => void audio.playBGM(call)))();
  await resources.game.play(2);
  expect(heard()).toEqual(sounds);
});

test('effects overlap at their own volume; muting silences the music and starts no effect', async () => {
  const ding = async () => {
    void audio.playSFX('ding');
    await resources.game.play(0.2);
  };
  audio.setBGMVolume(1.7);
  audio.setSFXVolume(0.5);
  void audio.playBGM('b');
  await ding();
  await ding();
  expect(heard()).toEqual(['audio/b at 1', 'audio/ding at 0.5', 'audio/ding at 0.5']);
  await resources.game.play(1);

  audio.setMute(true);
  // The volume is kept while muted: the music stays at 0 here and goes to 0.3 once the muting
  // ends.
  audio.setBGMVolume(0.3);
  await ding();
  expect(heard()).toEqual(['audio/b at 0']);
  audio.setMute(false);
  audio.setSFXVolume(-1);
  await ding();
  expect([heard(), audio.sfxVolume]).toEqual([['audio/b at 0.3'], 0]);
});

test('a sound whose download failed is skipped, and tried again the next time', async () => {
  const load = vi
    .mocked(resources.game.audio.load)
    .mockResolvedValueOnce(null)
    .mockResolvedValueOnce('there');
  await audio.playSFX('ding');
  expect([heard(), resources.written()]).toEqual([[], '[AudioManager] Failed to load: audio/ding']);
  await audio.preload(['ding']);
  await audio.playSFX('ding');
  // The failed first load wasn't cached, so `preload` loads again; the last `playSFX` takes the
  // clip from the cache, which makes two loads.
  expect([heard(), load.mock.calls.length]).toEqual([['audio/ding at 1'], 2]);
});
