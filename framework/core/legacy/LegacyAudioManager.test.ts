/*
 * Plays through `GFM.AudioMgr` in a test game and compares what can be heard, with volumes, to
 * what is expected. The last test has the host play instead and looks at the messages sent to it.
 */
import { beforeEach, expect, test } from 'vitest';
import { installHost } from '#framework/bridge/hostFixture';
import { listenTo } from '#framework/core/audio/heardFixture';
import { GFM } from '#framework/core/GFM';
import { pageStorage } from '#framework/core/pageStorage';
import { resourcesEachTest } from '#framework/core/resources/resourceFixture';

const resources = resourcesEachTest();
let heard: () => string[];
beforeEach(() => {
  heard = listenTo(resources.game);
});

test('effects are paused and stopped by their ids, until they have ended', async () => {
  const { AudioMgr } = GFM;
  const clip = resources.game.assets.clip('audio/ding');
  AudioMgr.effectVolume = 0.5;
  // These get the ids 1, 2 and 3; only the third loops.
  const [ended, paused, loop] = [false, false, true].map((loops) => AudioMgr.playEffect(clip, loops, 0.5));
  AudioMgr.pauseEffect(paused!);
  await resources.game.play(2);
  // The first effect has ended within the two seconds and is forgotten, hence -1. The paused one
  // doesn't count as ended, so its id still works.
  expect([AudioMgr.stopEffect(ended), AudioMgr.resumeEffect(paused!)]).toEqual([-1, paused]);
  // 0 stands for no id: the first call finds the looping effect, the second finds none left.
  expect([AudioMgr.stopEffect(0), AudioMgr.stopEffect(0)]).toEqual([loop, -1]);
  // The effect volume 0.5 times the scale 0.5.
  expect(heard()).toEqual(['audio/ding at 0.25']);
  GFM.clearAll();
  expect(heard()).toEqual([]);
});

test('the switches silence music and effects, and are kept on the device', async () => {
  const { AudioMgr } = GFM;
  await AudioMgr.playMusicByUrl('audio/a');
  AudioMgr.duckBgm();
  expect(heard()).toEqual(['audio/a at 0.1']);
  AudioMgr.soundSwitch = false;
  AudioMgr.effectSwitch = false;
  // With music switched off this starts nothing, but the value is kept and shows below as 0.6.
  AudioMgr.bgmVolume = 0.6;
  // Both return before they load anything, so "audio/b" doesn't take the place of "audio/a" as the
  // music to resume.
  await Promise.all([AudioMgr.playMusicByUrl('audio/b'), AudioMgr.playEffectByUrl('audio/ding')]);
  expect([heard(), pageStorage().getItem('soundSwitch')]).toEqual([[], '0']);
  expect([AudioMgr.getStoItem('effectSwitch', true), AudioMgr.getStoItem('other', true)]).toEqual([
    false,
    true,
  ]);
  AudioMgr.soundSwitch = true;
  expect(heard()).toEqual(['audio/a at 0.6']);
});

test('stopped music stays silent although another was on its way, and begins again when resumed', async () => {
  const { AudioMgr } = GFM;
  await AudioMgr.playMusicByUrl('audio/a');
  const next = AudioMgr.playMusicByUrl('audio/b');
  // Outdates the request for "audio/b", which is still loading and therefore won't play when its
  // clip arrives.
  AudioMgr.stopMusic();
  await next;
  expect(heard()).toEqual([]);
  // "audio/a" is still the remembered music, since "audio/b" never began.
  AudioMgr.resumeMusic();
  expect(heard()).toEqual(['audio/a at 1']);
});

test('where the host plays, it only gets commands', async () => {
  const sent = installHost();
  const { AudioMgr } = GFM;
  AudioMgr.useNativePlayer = true;
  await AudioMgr.playEffectByUrl('audio/ding');
  await AudioMgr.playMusicByUrl('audio/a', 'resources', false);
  // The host gets a stop for this, and for the resuming a new play command.
  AudioMgr.pauseMusic();
  AudioMgr.resumeMusic();
  expect(heard()).toEqual([]);
  expect(sent).toEqual([
    { type: 'PL_PlayEffect', data: { url: 'audio/ding.wav', loop: false } },
    { type: 'PL_PlayMusic', data: { url: 'audio/a.wav', loop: false } },
    { type: 'PL_StopMusic', data: { url: 'audio/a.wav' } },
    { type: 'PL_PlayMusic', data: { url: 'audio/a.wav', loop: true } },
  ]);
});
