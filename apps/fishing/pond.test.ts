import { Euler, MathUtils, type Mesh, Vector3 } from 'three';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { gameEvent } from '#apps/host/bridge/messages';
import { seededRandom } from '#apps/host/server/random';
import { playEachTest } from '#apps/host/testing/playEachTest';
import type { AssetLoader } from '#engine/assets/AssetLoader';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { FishingSfxService } from '#games/fishing/core/sound/FishingSfxService';
import { FishingPond } from '#games/fishing/pond/FishingPond';
import { materialsIn } from '#games/fishing/pond/scene/materials';
import { halfXAt, SCHOOL } from '#games/fishing/pond/school/AmbientFishState';
import { profile } from './profile';

const model = () => FishingSessionService.instance.sm.model;

const gesture = (kind: 'reel_press' | 'reel_release') => model().emitGesture({ kind, local: true });
const hook = (name: string, changes?: object) => Reflect.get(globalThis, name)(changes);
const spanOf = (values: number[]) => Math.max(...values) - Math.min(...values);
const warnings = (about: RegExp) =>
  vi
    .mocked(console.warn)
    .mock.calls.map(([text]) => String(text))
    .filter((text) => about.test(text));

/** Loads something else in place of one model. */
const replacing = (name: string, load: () => Promise<ArrayBuffer>): AssetLoader => ({
  ...nodeLoader,
  bytes: (file) => (file.includes(`/${name}-`) ? load() : nodeLoader.bytes!(file)),
});

function atThePond(loader: AssetLoader) {
  // Without a room, no server has a say.
  const playing = playEachTest(profile, {
    loader,
    before: ({ host }) => Object.assign(host.manners, { PL_GetRoomInfo: 'never' }),
  });
  beforeEach(() => playing.game.play(4));
  const pond = () => playing.game.scene!.getComponent(FishingPond)!;
  const find = (name: string) => pond().stage.scene.getObjectByName(name);
  const play = (seconds: number, patch = {}) => {
    model().patch(patch);
    return playing.game.play(seconds);
  };
  /** What `look` sees every twentieth of a second. */
  const film = async <T>(seconds: number, look: () => T) => {
    const seen: T[] = [];
    while (seen.length < 20 * seconds) {
      await playing.game.play(0.05);
      seen.push(look());
    }
    return seen;
  };
  const placeOf = (name: string) => find(name)!.getWorldPosition(new Vector3());
  const uniform = (name: string, key: string) => materialsIn(find(name)!)[0]!.uniforms[key]!.value;
  return { playing, pond, find, play, film, placeOf, uniform };
}

describe('the pond', () => {
  const { pond, find, play, film, placeOf, uniform } = atThePond(nodeLoader);

  test('a cast that was not seen is replayed, and the bobber floats until the bite', async () => {
    await play(1, { phase: 'WaitBite' });
    expect(find('BobberPivot')!.visible).toBe(false);
    expect(placeOf('Main Camera').y).toBeGreaterThan(1800);
    await play(2);
    expect([find('BobberPivot')!.visible, placeOf('Main Camera').y]).toEqual([true, 1600]);
    expect(placeOf('line_13').distanceTo(placeOf('BobberPivot'))).toBeLessThan(130);
    await play(0.1, { phase: 'Reel' });
    expect(find('BobberPivot')!.visible).toBe(false);
  });

  test('the caught fish hangs from the line for six seconds, and stays itself into the next round', async () => {
    await play(1, { phase: 'Reel', hp: 100, fishCategory: 7 });
    const caught = find('FishingFish3D');
    expect(find('FishPivot')!.visible).toBe(false);
    await play(1.5, { hp: 0 });
    await play(3, { phase: 'FishResult' });
    expect(placeOf('line_13').y).toBeCloseTo(1000, 0);
    expect(placeOf('FishPivot').sub(placeOf('line_13')).round().toArray()).toEqual([10, -80, 180]);
    // The lobby's state names no fish.
    for (const phase of ['Settle', 'Ready', 'Cast']) {
      await play(0.3, { phase, fishCategory: 0 });
      expect([find('FishPivot')!.visible, find('FishingFish3D') === caught]).toEqual([true, true]);
    }
    await play(1);
    expect([find('FishPivot')!.visible, find('FishingFish3D') === caught]).toEqual([false, false]);
  });

  /** The rod's pose, with its angles in degrees. */
  function rodPose() {
    const { position, quaternion } = find('fishing_rod')!;
    const { x, y, z } = new Euler().setFromQuaternion(quaternion, 'YZX');
    const { radToDeg } = MathUtils;
    return { ...position, ex: radToDeg(x), ey: radToDeg(y), ez: radToDeg(z) };
  }

  test('the fish yanks at the held rod again and again, and a release calms it at once', async () => {
    await play(1, { phase: 'Reel', hp: 100 });
    const calm = rodPose();
    const stop = vi.spyOn(FishingSfxService.instance, 'stop');
    vi.spyOn(Math, 'random').mockImplementation(seededRandom(1));
    gesture('reel_press');
    const pulls = await film(20, () => calm.z - rodPose().z);
    const peaks = pulls.filter((pull, i) => pull > 30 && pull === pulls[i + 1] && pull > pulls[i - 1]!);
    expect(new Set(peaks).size).toBeGreaterThan(8);
    expect(Math.min(...pulls)).toBe(0);
    expect(Math.max(...pulls)).toBeGreaterThan(120);
    expect(Math.max(...pulls)).toBeLessThan(160 * 1.28);

    while (calm.z - rodPose().z < 50) await play(0.05);
    gesture('reel_release');
    await play(0.05);
    expect(calm.z - rodPose().z).toBeGreaterThan(20);
    await play(0.35);
    for (const pose of await film(3, rodPose)) expect(pose).toEqual(calm);
    expect(stop).toHaveBeenCalledWith('detour');
  });

  test('the held rod is tilted, and wobbles even while the fish rests', async () => {
    await play(1, { phase: 'Reel', hp: 100 });
    // The last of the moves is the rest.
    vi.spyOn(Math, 'random').mockReturnValue(0.99);
    gesture('reel_press');
    await play(0.5);
    const poses = await film(3, rodPose);
    expect(spanOf(poses.map(({ z }) => z))).toBe(0);
    for (const [axis, middle, reach] of [
      ['ex', 30, 2.9],
      ['ez', 40, 4.5],
    ] as const) {
      const offsets = poses.map((pose) => pose[axis] - middle);
      expect(spanOf(offsets)).toBeGreaterThan(reach);
      expect(Math.max(...offsets.map(Math.abs))).toBeLessThan(reach);
    }
    for (const { ey } of poses) expect(ey).toBeCloseTo(-20);
  });

  test('the camera rolls while the reeler is told to pull, and comes home exactly', async () => {
    const { quaternion } = find('Main Camera')!;
    const home = quaternion.clone();
    const roll = () => MathUtils.radToDeg(2 * Math.asin(home.clone().invert().multiply(quaternion).z));
    model().emitPullTip(true);
    const rolls = await film(2, roll);
    expect(Math.abs(rolls[0]!)).toBeLessThan(0.4);
    expect(spanOf(rolls)).toBeCloseTo(2.2, 1);
    model().emitPullTip(false);
    await play(0.3);
    expect(quaternion.equals(home)).toBe(true);
  });

  test('the wheel turns back while the reel is pressed, and rests after the fight', async () => {
    await play(1, { phase: 'Reel', hp: 100, mockSolo: true });
    const { rotation } = find('Wheel')!;
    expect(rotation.z).toBe(0);
    gesture('reel_press');
    await play(0.75);
    expect(rotation.z).toBeCloseTo(-2 * Math.PI, 0);
    await play(0.1, { phase: 'FishResult' });
    expect(rotation.z).toBe(0);
  });

  test('the school stays in its area, below the surface', async () => {
    const { school, water } = pond().stage;
    expect(school.children).toHaveLength(4);
    for (let second = 0; second < 30; second++) {
      await play(1);
      for (const { x, y, z } of school.children.map(({ position }) => position)) {
        expect([
          Math.abs(x) <= halfXAt(SCHOOL, z) + 40,
          z >= 140 && z <= 2090,
          water.yAt(x, z) - y > 59,
        ]).toEqual([true, true, true]);
      }
    }
  });

  test('a theme stays on the water when lower quality stills it, and the last theme wins', async () => {
    const worn = (name: string) => uniform(name, 'mainTexture');
    const own = worn('ship');
    await play(0.1, { themeAssets: { water: '/w.png', boat: '/b.png', pond_bg: '/film.json?v=1' } });
    expect([worn('WaterSurface3D').name, worn('ship').name]).toEqual(['/w.png', '/b.png']);
    expect(worn('background').name).not.toContain('film');
    pond().setQualityStep(2);
    expect(pond().stage.school.children).toHaveLength(3);
    pond().setQualityStep(3);
    model().patch({ themeAssets: { water: '/w.png', boat: '/late.png' } });
    await play(0.5, { themeAssets: { water: '/w.png' } });
    expect([find('WaterSurface3D'), worn('waterSurface').name, pond().stage.school.children]).toEqual([
      undefined,
      '/w.png',
      [],
    ]);
    expect([uniform('waterSurface', 'rippleExtra').w, uniform('waterSurface', 'rippleWave2').x]).toEqual([
      1, 0,
    ]);
    expect(worn('ship')).toBe(own);
  });

  test('still water has one ring, around the line', async () => {
    pond().setQualityStep(3);
    await play(4, { phase: 'WaitBite' });
    const { x, z } = placeOf('BobberPivot');
    const ring = find('stillRing')!;
    expect([ring.position.x, ring.position.z].map(Math.round)).toEqual([x, z]);
    expect(ring.scale.x).toBeGreaterThan(200);
  });
});

describe('from the console', () => {
  const { playing, find, play, film, placeOf, uniform, pond } = atThePond(nodeLoader);

  test('the water takes new settings, unless they make no sense', () => {
    const shore = () => uniform('WaterSurface3D', 'islandCenter').toArray();
    expect(hook('__water', { patternMeters: 100, shoreZ: 1000 })).toMatch(
      /^patternMeters=100 .*shoreZ=1000 /,
    );
    expect(shore()).toEqual([0, -16, 26, 26]);
    hook('__water', { patternMeters: 0 });
    expect([shore(), warnings(/patternMeters/).length]).toEqual([[0, -16, 26, 26], 1]);
  });

  test('the plain water can be shown, in its theme and rippling', async () => {
    const shown = () => ['WaterSurface3D', 'waterSurface'].filter((name) => find(name)?.visible);
    await play(0.1, { themeAssets: { water: '/w.png' } });
    expect(hook('__water', { legacy: true })).toBe('legacy=true');
    await play(0.5);
    expect([shown(), uniform('waterSurface', 'mainTexture').name]).toEqual([['waterSurface'], '/w.png']);
    expect(uniform('waterSurface', 'rippleExtra').w).toBe(0);
    hook('__water', { legacy: false });
    expect(shown()).toEqual(['WaterSurface3D']);
  });

  test('the school moves into another area and depth, but never up to the surface', async () => {
    expect(hook('__fishSchool', { minDepth: 10, maxDepth: 20, nearZ: 900 })).toMatch(
      /^minDepth=60 maxDepth=60 .*fish=4/,
    );
    await play(6);
    const { school, water } = pond().stage;
    for (const { x, y, z } of school.children.map(({ position }) => position)) {
      expect(z).toBeLessThanOrEqual(940);
      expect(water.yAt(x, z) - y).toBeLessThan(85);
    }
  });

  test('the drawing order in the boat changes, and the line keeps its own', () => {
    const orders = () => ['Crank', 'Wheel', 'line'].map((name) => find(name)!.renderOrder);
    expect(orders()).toEqual([215, 216, 200]);
    const before = JSON.parse(hook('__sceneLayers'));
    hook('__sceneLayers', { reelWheel: 300, rod: 190 });
    expect(orders()).toEqual([215, 300, 200]);
    hook('__sceneLayers', before);
  });

  test('the reel and the bobber can be moved, and the bobber dunked', async () => {
    await play(3, { phase: 'WaitBite' });
    const reel = placeOf('FishingRodReel');
    hook('__rodReel', { y: 420 });
    hook('__bobber', { y: 500, dunk: true });
    const heights = await film(2, () => placeOf('BobberPivot').y);
    expect(Math.min(...heights)).toBeLessThan(500 - 100);
    expect(Math.abs(heights.at(-1)! - 500)).toBeLessThanOrEqual(26);
    expect(placeOf('FishingRodReel').distanceTo(reel)).toBeGreaterThan(150);
  });

  test('the rod, the splash and the hooked fish can be moved and tried', async () => {
    const [rod, turn] = [placeOf('fishing_rod'), find('fishing_rod')!.quaternion.clone()];
    hook('__rodPose', { y: rod.y + 200, ey: 40 });
    await play(0.1);
    expect(placeOf('fishing_rod').y).toBeCloseTo(rod.y + 200);
    expect(find('fishing_rod')!.quaternion.angleTo(turn)).toBeGreaterThan(0.1);

    expect(hook('__castWaterFx', { x: 500, scale: 30, play: true })).toMatch(/^x=500 .*scale=30$/);
    expect(find('CastWaterFx')!.visible).toBe(true);

    hook('__fishHang', { show: true });
    await play(0.1);
    const fish = placeOf('FishPivot');
    hook('__fishHang', { x: 110 });
    await play(0.1);
    expect(placeOf('FishPivot').x - fish.x).toBeGreaterThan(50);
  });

  test("a background's effect can be forced, moved and switched off", async () => {
    hook('__pondFx', { bgName: '西湖' });
    await play(0.5);
    expect(hook('__pondFx', { x: 12 })).toMatchObject({ bgName: '西湖', x: 12 });
    const effect = playing.node('PondFx');
    expect([effect.active, effect.x]).toEqual([true, 12]);
    hook('__pondFx', { off: true });
    await play(0.5, { themeBgName: '' });
    expect(effect.active).toBe(false);
  });

  test('the hooks end with the pond', async () => {
    pond().node.destroy();
    await playing.game.play(0.1);
    expect(
      Object.keys(globalThis).filter((name) =>
        /^__(water|fishSchool|sceneLayers|rodReel|rodPose|bobber|castWaterFx|fishHang|pondFx)$/.test(name),
      ),
    ).toEqual([]);
  });
});

describe('without the full water', () => {
  const { find, play, film, uniform } = atThePond(replacing('water', () => Promise.reject(new Error('404'))));

  test('the plain one ripples in its place', async () => {
    await play(15);
    expect([find('waterSurface')!.visible, uniform('waterSurface', 'rippleExtra').w]).toEqual([true, 0]);
    expect(spanOf(await film(1, () => uniform('waterSurface', 'time')))).toBeGreaterThan(0.5);
  });
});

describe('without one of the fish', () => {
  let isThere = false;
  const load = (file: string) =>
    isThere || !file.includes('/fish_0003-') ? nodeLoader.bytes!(file) : Promise.reject(new Error('404'));
  const { pond, film, find } = atThePond({ ...nodeLoader, bytes: load });

  test('the others swim, each kind at least once, and it takes the place of one of them when it has come', async () => {
    const shapes = () =>
      pond().stage.school.children.map((fish) => (fish.getObjectByProperty('isMesh', true) as Mesh).geometry);
    expect([shapes().length, new Set(shapes()).size]).toEqual([4, 3]);
    isThere = true;
    const places = await film(20, () => [0, 1, 2, 3].map((i) => find(`AmbientFish_${i}`)!.position.clone()));
    expect([shapes().length, new Set(shapes()).size]).toEqual([4, 4]);
    const strides = places
      .slice(1)
      .flatMap((now, time) => now.map((place, i) => place.distanceTo(places[time]![i]!)));
    expect(Math.max(...strides)).toBeLessThan(100);
  });
});

describe('on a slow line', () => {
  let isSlow = true;
  const never = new Promise<never>(() => {});
  const { playing, play, uniform } = atThePond({
    ...nodeLoader,
    image: (file) => (isSlow && file === '/dusk.png' ? never : nodeLoader.image(file)),
  });

  test("the theme's shore is asked for again, though nothing happens in the room", async () => {
    const shore = () => uniform('background', 'mainTexture').name;
    await play(25, { themeAssets: { pond_bg: '/dusk.png' } });
    expect(shore()).not.toBe('/dusk.png');
    isSlow = false;
    await playing.game.play(20);
    expect(shore()).toBe('/dusk.png');
  });
});

describe('with a theme whose shore is missing', () => {
  let asked = 0;
  let isThere = false;
  const { play, uniform } = atThePond({
    ...nodeLoader,
    image: (file) => {
      if (file !== '/dusk.png') return nodeLoader.image(file);
      asked++;
      return isThere ? nodeLoader.image(file) : Promise.reject(new Error('404'));
    },
  });

  test('it is asked for less and less often, however much happens, and shown when it has come', async () => {
    const dusk = { themeAssets: { pond_bg: '/dusk.png' } };
    for (let second = 0; second < 120; second++) await play(1, dusk);
    expect(asked).toBeLessThan(8);
    await play(1, { themeAssets: { pond_bg: '/dawn.png' } });
    isThere = true;
    await play(70, dusk);
    expect(uniform('background', 'mainTexture').name).toBe('/dusk.png');
  });
});

describe.each([
  ['missing', () => Promise.reject(new Error('404'))],
  ['broken', async () => new ArrayBuffer(40)],
])('with a %s rod', (_, bad) => {
  const { find, play } = atThePond(replacing('rod', bad));

  test('one warning is logged, and the rest goes on', async () => {
    await play(15);
    await play(3, { phase: 'WaitBite' });
    expect(find('BobberPivot')!.visible).toBe(true);
    await play(1, { phase: 'Reel', hp: 0 });
    expect([find('fishing_rod'), find('FishPivot')!.visible]).toEqual([undefined, true]);
    expect(warnings(/models|World3D|FishAnim/)).toEqual([
      '[Assets] No readable file at "fishing/models/rod"',
    ]);
  });
});

describe('with models that come late', () => {
  let isOnline: boolean;
  beforeEach(() => {
    isOnline = false;
  });
  const load = (file: string) =>
    isOnline || !/\/(rod|water)-/.test(file) ? nodeLoader.bytes!(file) : Promise.reject(new Error('offline'));
  const { playing, find, play } = atThePond({ ...nodeLoader, bytes: load });

  test('the pond is seen at once, is complete soon after the line is back, and goes on with the match', async () => {
    expect([find('ship'), find('fishing_rod')]).toEqual([expect.anything(), undefined]);
    await play(10);
    await play(3, { phase: 'WaitBite' });
    expect([find('fishing_rod'), find('WaterSurface3D')]).toEqual([undefined, undefined]);
    isOnline = true;
    await play(16);
    expect([find('fishing_rod'), find('WaterSurface3D'), find('FishSchool')!.children.length > 0]).toEqual([
      expect.anything(),
      expect.anything(),
      true,
    ]);
    expect(find('BobberPivot')!.visible).toBe(true);
  });

  test('a pond that is made anew while the reel is held leaves no sound behind', async () => {
    const { host, game } = playing;
    const heard = () =>
      host.traffic.filter(({ data }) => JSON.stringify(data).includes('03_detour')).at(-1)?.type;
    game.assets.clip = (name) => ({ name, url: name, seconds: 1 });
    host.tell(gameEvent('qz_fishing_start_sfx'));
    await play(1, { phase: 'Reel', hp: 100 });
    gesture('reel_press');
    await play(0.1);
    expect(heard()).toBe('PL_PlayEffect');
    isOnline = true;
    await play(16);
    expect(find('fishing_rod')).toBeDefined();
    gesture('reel_release');
    await play(1, { phase: 'Ready' });
    expect(heard()).toBe('PL_StopEffect');
  });
});
