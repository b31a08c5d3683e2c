/*
 * Plays every sound listed for four games through the games' own sound code, then measures the
 * samples at the volume of each call. `GAMES` gives for each game the paths it should ask for and
 * closures that play them; the test compares the two, so a path that is never played or a play
 * that is not listed fails. A spy on `game.audio` supplies path, volume and loop flag, and
 * `collectArt` the samples to measure. `game` is made anew for each test, so the closures must not
 * run before `beforeEach`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { collectArt } from '#art/build/collectArt';
import { balanced, loudness } from '#art/loudness';
import type { Samples } from '#art/recipes';
import { RATE } from '#art/sound';
import { TestGame } from '#engine/testing/TestGame';
import { AudioManager } from '#framework/core/audio/AudioManager';
import { RoomMusic } from '#framework/room/sound/RoomMusic';
import { DEFAULT_TRACK } from '#games/fishing/core/sound/FishingBgmService';
import {
  FISHING_SFX_PATHS,
  FishingSfxService,
  type FishingSound,
} from '#games/fishing/core/sound/FishingSfxService';
import { AudioID } from '#games/garden/AudioID';
import { TRACKS } from '#games/mining/sound/MiningBgm';
import { MINING_SFX_PATHS, MiningSfx } from '#games/mining/sound/MiningSfx';
import { RESTAURANT_BGM_PATH } from '#games/restaurant/sound/RestaurantBgmService';
import { RESTAURANT_SFX_IDS, RestaurantSfx, sfxPath } from '#games/restaurant/sound/RestaurantSfx';

/**
 * The sources as one string, so an id counts as used if its name follows `AudioID.` anywhere in
 * them. Tests are left out, since a name that only a test mentions would count too.
 */
const gardenCode = Object.values(
  import.meta.glob<string>(['/{games,apps}/garden/**/*.ts', '!**/*.test.ts'], {
    eager: true,
    query: '?raw',
    import: 'default',
  }),
).join('\n');
// Most of its ids are an earlier game's, so only those count that the code names.
const gardenIds = Object.entries(AudioID).flatMap(([name, id]) =>
  gardenCode.includes(`AudioID.${name}`) ? id : [],
);

let game: TestGame;
beforeEach(() => {
  game = new TestGame();
  // Every path gives a clip of one second that bears the path as its name. So playing needs no
  // file, and the test can read from `name` which path was asked for.
  game.assets.clip = (path) => ({ name: path, url: path, seconds: 1 });
});
afterEach(() => game.dispose());

/**
 * Wraps each play in a closure, because the table is built while the module loads, when there is
 * no game yet. The `const` type parameter keeps the names as literals, which lets `play` be
 * checked against the names that a service accepts.
 */
const each = <const Name>(names: readonly Name[], play: (name: Name) => unknown) =>
  names.map((name) => () => play(name));
const playFishing = (name: FishingSound) => FishingSfxService.instance.play(name);
const playMusic = (path: string) => new RoomMusic({ name: '', hostTest: 'inPage' }).play(path);

/** All sounds that a game asks for, and how it plays each. */
const GAMES: Record<string, { paths: string[]; plays: (() => unknown)[] }> = {
  garden: {
    paths: gardenIds.map((id) => `audio/${id}`),
    plays: each(gardenIds, (id) => new AudioManager().playSFX(id)),
  },
  restaurant: {
    paths: [RESTAURANT_BGM_PATH, ...RESTAURANT_SFX_IDS.map(sfxPath)],
    plays: [
      () => playMusic(RESTAURANT_BGM_PATH),
      ...each(['fry', 'pan', 'boil', 'steam', 'roast'], (kind) => RestaurantSfx.instance.playCookLoop(kind)),
      ...each(['big', 'small'], (level) => RestaurantSfx.instance.playFire(level)),
      () => RestaurantSfx.instance.playTipRemind(true),
      ...each(['Flip', 'Oil', 'Plate', 'Season', 'RareFish', 'BugCatch', 'EventAlert'], (name) =>
        RestaurantSfx.instance[`play${name}Once`](),
      ),
    ],
  },
  mining: {
    paths: [...Object.values(TRACKS), ...MINING_SFX_PATHS],
    plays: [
      ...each(Object.values(TRACKS), playMusic),
      ...each(['clamp', 'rock_break', 'ui_button', 'countdown'], (name) => MiningSfx.instance.play(name)),
      // As the hook and the board play them.
      ...each(['shoot', 'coin'], (name) => MiningSfx.instance.play(name, 0.9)),
    ],
  },
  fishing: {
    paths: [DEFAULT_TRACK, ...FISHING_SFX_PATHS],
    plays: [
      () => playMusic(DEFAULT_TRACK),
      ...each(['strike', 'harvest', 'ui_button', 'countdown'], playFishing),
      ...each(['tip_perfect', 'tip_great', 'tip_normal', 'tip_miss'], playFishing),
      ...each(['popup_normal', 'popup_rare', 'fish_escape'], playFishing),
      ...each(['detour', 'ui_button_hold'], (name) => FishingSfxService.instance.play(name, { loop: true })),
    ],
  },
};

/** In decibels, at the volume at which the game plays them. A tap or a small flame may be a little softer. */
const BOUNDS = { effect: [-25.5, -21.5], music: [-27.5, -26.5], loop: [-37.5, -31.5] } as const;

/**
 * An amplitude below 0.001 is more than 60 dB below an amplitude of 1.
 */
const isSilent = (part: Samples) => part.every((sample) => Math.abs(sample) < 0.001);

// A missing sound is only a line in the log, and nobody listens to a test.
test.each(Object.entries(GAMES))(
  '%s: every sound that it asks for exists and drowns no other; tunes are long and end at rest',
  async (name, { paths, plays }) => {
    const { sounds } = collectArt(name);
    // The spy still lets the real `play` run and only records its arguments.
    const { mock } = vi.spyOn(game.audio, 'play');
    for (const play of plays) {
      play();
      // Settling after each play gives one that first has to wait the time to reach the spy before
      // the lists are compared.
      await game.settle();
    }
    // These are sorted lists and not sets: the order is free, but a path that is listed once and
    // played twice fails.
    expect(mock.calls.map(([{ name }]) => name).sort()).toEqual([...paths].sort());

    for (const [{ name: path }, { volume = 1, loop = false } = {}] of mock.calls) {
      const samples = sounds[path] ? balanced(sounds[path]) : new Float32Array(1);
      const isMusic = path.includes('/bgm_');
      // The path decides before the loop flag does, so a looping tune is held to the narrow range
      // for music.
      const [least, most] = BOUNDS[isMusic ? 'music' : loop ? 'loop' : 'effect'];
      // Volume multiplies the amplitude, so in decibels it is added: 0.9 takes off about 0.9 dB. A
      // sound played at 0.9 must therefore measure above about -24.6 by itself to pass the floor
      // of -25.5.
      const heard = loudness(samples, loop) + 20 * Math.log10(volume);
      // Soft expectations let the loop go on, so one run names every sound that is out of range.
      expect.soft(heard, path).toBeGreaterThan(least);
      expect.soft(heard, path).toBeLessThan(most);
      if (!isMusic) continue;
      expect.soft(samples.length / RATE, path).toBeGreaterThan(60);
      // A negative start counts from the end. The last tenth of a second must be silent and the
      // last two seconds must not be, so a tune neither breaks off nor trails a long gap.
      expect
        .soft([isSilent(samples.subarray(-0.1 * RATE)), isSilent(samples.subarray(-2 * RATE))], path)
        .toEqual([true, false]);
    }
  },
);
