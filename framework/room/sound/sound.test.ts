/*
 * Plays music and effects on a test game and compares what comes out: the commands that an
 * installed host gets, or without a host the sounds that the engine is playing. Clips load
 * asynchronously, so the tests let the game settle before they look for what was started, and
 * calls made before that meet clips still on their way. The game and the volume factors are set
 * anew before each test, and the music or effects are built inside it.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { captureConsole, installHost } from '#framework/bridge/hostFixture';
import { listenTo } from '#framework/core/audio/heardFixture';
import { GFM } from '#framework/core/GFM';
import { asRecord } from '#framework/core/helpers/record';
import { RoomEffects } from './RoomEffects';
import { RoomMusic } from './RoomMusic';

let game: TestGame;
let heard: () => string[];
beforeEach(() => {
  captureConsole();
  GFM.reset();
  game = new TestGame();
  // The url is the bare path, so commands and heard sounds show the name that was asked for.
  game.assets.clip = (path) => (path === 'missing' ? null : { name: path, url: path, seconds: 2 });
  heard = listenTo(game);
});
afterEach(() => {
  game.dispose();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** Installs a host. The result gives the commands that it got since the last look, their values in a line. */
function host(): () => Promise<string[]> {
  const sent = installHost();
  return async () => {
    await game.settle();
    // Emptying the list in place keeps it the one that the host goes on filling.
    return sent.splice(0).map(({ type, data }) => [type, ...Object.values(asRecord(data))].join(' '));
  };
}

/** The server's factors. */
const scales = { sfx: 1, tip: 1 };
// The options below read this very object, so its factors are put back in place; some tests leave
// 2 or 0 behind.
beforeEach(() => void Object.assign(scales, { sfx: 1, tip: 1 }));

const pathOf = (name: string) => name;
const effectsOf = {
  restaurant: () =>
    new RoomEffects({
      name: 'RestaurantSfx',
      hostTest: 'inPage',
      pathOf,
      // Nothing limits this product: at a factor of 2, cook_boil comes to 1.4, which the speaker
      // cuts to 1.
      scaleOf: (name) => 0.7 * (name === 'cook_fry' ? 0.4 : 1) * scales.sfx,
      maxOneShots: 6,
    }),
  mining: () =>
    new RoomEffects({
      name: 'MiningSfx',
      hostTest: 'inPageAndUsable',
      pathOf,
      scaleOf: () => Math.min(1, 0.72 * scales.sfx),
    }),
  fishing: () =>
    new RoomEffects({
      name: 'FishingSfx',
      hostTest: 'inPage',
      pathOf,
      scaleOf: (name) => Math.min(1, 0.72 * (name.startsWith('tip_') ? scales.tip : scales.sfx)),
      mergesRepeats: true,
    }),
};
const newMusic = () => new RoomMusic({ name: 'Bgm', hostTest: 'inPage' });

describe('music', () => {
  test('waits for the host, begins anew at each start command, and follows track and volume', async () => {
    const told = host();
    const music = newMusic();
    music.play('room');
    expect(await told()).toEqual([]);
    music.setPlaybackAllowed(true);
    expect(await told()).toEqual(['PL_PlayEffect room bgm true 58']);
    // The track already plays and 58 percent (0.576 rounded) was already sent, so neither call
    // reaches the host.
    music.play('room');
    music.setVolumeScale(1);
    expect(await told()).toEqual([]);
    music.setPlaybackAllowed(true);
    expect(await told()).toEqual(['PL_StopEffect room bgm', 'PL_PlayEffect room bgm true 58']);
    // The running track is raised at once, 1.152 being cut to 100 percent. It stops only when the
    // clip of the next one is there.
    music.setVolumeScale(2);
    music.play('mine');
    expect(await told()).toEqual([
      'PL_PlayEffect room bgm true 100',
      'PL_StopEffect room bgm',
      'PL_PlayEffect mine bgm true 100',
    ]);
    music.setPlaybackAllowed(false);
    music.setPlaybackAllowed(false);
    expect([await told(), heard()]).toEqual([['PL_StopEffect mine bgm'], []]);
  });

  test.each([
    [
      'HTTPS://cdn/a.mp3',
      ['PL_PlayMusic HTTPS://cdn/a.mp3 bgm true 50', 'PL_StopMusic HTTPS://cdn/a.mp3 bgm'],
    ],
    [
      'https://downloaded-game/a.mp3',
      [
        'PL_PlayEffect https://downloaded-game/a.mp3 bgm true 29',
        'PL_StopEffect https://downloaded-game/a.mp3 bgm',
      ],
    ],
    ['broken.mp3', ['PL_PlayEffect own bgm true 29', 'PL_StopEffect own bgm']],
  ])("a server's track at %s", async (address, commands) => {
    const told = host();
    // A remote clip goes through the engine's loading even under a host, and only null counts as a
    // failure.
    vi.spyOn(game.audio, 'load').mockImplementation(async ({ url }) => (url === 'broken.mp3' ? null : {}));
    const music = newMusic();
    music.setPlaybackAllowed(true);
    // This makes 50 percent in the music player, whose base is 1, and 29 in the effect player,
    // from 0.576 * 0.5 = 0.288.
    music.setVolumeScale(0.5);
    music.play('own', address);
    await game.settle();
    // The voice is kept with the wish it serves, so even where the own track stands in, the same
    // wish starts nothing new.
    music.play('own', address);
    await game.settle();
    music.stop();
    expect(await told()).toEqual(commands);
  });

  test.each<[string, (music: RoomMusic) => void, string[]]>([
    ['nothing', () => {}, ['first at 0.576']],
    ['another track', (music) => music.play('second'), ['second at 0.576']],
    ['a stop', (music) => music.stop(), []],
    ['a ban', (music) => music.setPlaybackAllowed(false), []],
  ])('without a host it plays at once; while it loads comes %s', async (_, interfere, sounds) => {
    const music = newMusic();
    music.play('first');
    // The first clip is still loading here. A new wish, a stop and a ban each outdate its request,
    // so it never sounds.
    interfere(music);
    await game.settle();
    expect(heard()).toEqual(sounds);
  });

  test('a track that could not be loaded is tried again at the next wish, though the old one still plays', async () => {
    const music = newMusic();
    music.play('room');
    await game.settle();
    // Only the next load fails. After it "mine" is wanted but neither plays nor loads, so the
    // second round tries again.
    vi.spyOn(game.audio, 'load').mockResolvedValueOnce(null);
    for (const playing of ['room at 0.576', 'mine at 0.576']) {
      music.play('mine');
      await game.settle();
      expect(heard()).toEqual([playing]);
    }
  });
});

describe('effects', () => {
  test("a kitchen's loops wait for the host, share a channel, follow the volume and outlast a ban", async () => {
    const told = host();
    const effects = effectsOf.restaurant();
    // Before the permission a loop is noted as wanted, while the one-shot after it leaves no
    // trace.
    effects.loop('cook_fry', { channel: 'cook' });
    effects.play('flip');
    expect(await told()).toEqual([]);
    effects.setPlaybackAllowed(true);
    // The permission has already started this loop, so asking again while its clip loads adds no
    // second command.
    effects.loop('cook_fry', { channel: 'cook' });
    effects.play('oil');
    expect(await told()).toEqual(['PL_PlayEffect cook_fry sfx true 28', 'PL_PlayEffect oil sfx false 70']);
    scales.sfx = 2;
    // Only loops follow: cook_fry goes from 28 to 56 percent, while oil gets no command.
    effects.applyVolumes();
    effects.loop('cook_boil', { channel: 'cook' });
    expect(await told()).toEqual([
      'PL_PlayEffect cook_fry sfx true 56',
      'PL_StopEffect cook_fry sfx',
      'PL_PlayEffect cook_boil sfx true 100',
    ]);
    effects.setPlaybackAllowed(false);
    effects.setPlaybackAllowed(true);
    expect(await told()).toEqual([
      'PL_StopEffect oil sfx',
      'PL_StopEffect cook_boil sfx',
      'PL_PlayEffect cook_boil sfx true 100',
    ]);
    effects.setPlaybackAllowed(false);
    // A stop during the ban takes back the wish itself, so the next permission has nothing to
    // start.
    effects.stop('cook');
    effects.setPlaybackAllowed(true);
    expect(await told()).toEqual(['PL_StopEffect cook_boil sfx']);
  });

  test('the host is told once to stop a sound, however often it played, and never plays one that was still loading', async () => {
    const told = host();
    const effects = effectsOf.mining();
    effects.setPlaybackAllowed(true);
    // The second coin replaces the first in the list without a stop command, hence the single stop
    // below. The volume is 0.9 * 0.72 = 0.648, sent as 65.
    for (const name of ['coin', 'coin', 'missing']) effects.play(name, 0.9);
    expect(await told()).toEqual(Array(2).fill('PL_PlayEffect coin sfx false 65'));
    effects.play('clamp');
    effects.stopAll();
    expect(await told()).toEqual(['PL_StopEffect coin sfx']);
  });

  test.each([
    ['restaurant', 'a b c d e f g', 'b c d e f g'.split(' ').map((name) => `${name} at 0.7`)],
    ['mining', 'coin coin', ['coin at 0.72', 'coin at 0.72']],
    ['fishing', 'strike strike tip_miss', ['strike at 0.72', 'tip_miss at 0']],
  ] as const)('without a host, %s plays "%s" at once', async (name, sounds, expected) => {
    scales.tip = 0;
    const effects = effectsOf[name]();
    // No clip has loaded before the last request. In the restaurant, "g" then finds six sounding
    // and cuts off "a"; in fishing, the second strike removes the first, which has not begun.
    for (const sound of sounds.split(' ')) effects.play(sound);
    await game.settle();
    expect(heard()).toEqual(expected);
  });

  test('a host that is only in the browser view leaves the sound to the engine, where the test says so', async () => {
    vi.stubGlobal('webkit', { messageHandlers: { GameEvent: { postMessage() {} } } });
    const effects = effectsOf.mining();
    effects.play('coin');
    // Here the browser view counts as a host, so the music waits for a start command; otherwise
    // "room" would be heard as well.
    new RoomMusic({ name: 'MiningBgm', hostTest: 'usable' }).play('room');
    await game.settle();
    expect(heard()).toEqual(['coin at 0.72']);
    effects.stop('coin');
    expect(heard()).toEqual([]);
  });
});
