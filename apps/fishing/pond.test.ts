import { Vector3 } from 'three';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { playEachTest } from '#apps/host/testing/playEachTest';
import type { AssetLoader } from '#engine/assets/AssetLoader';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { FishingPond } from '#games/fishing/pond/FishingPond';
import { materialsIn } from '#games/fishing/pond/scene/materials';
import { halfXAt } from '#games/fishing/pond/school/AmbientFishState';
import { profile } from './profile';

const model = () => FishingSessionService.instance.sm.model;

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
  return { pond, find, play, placeOf: (name: string) => find(name)!.getWorldPosition(new Vector3()) };
}

describe('the pond', () => {
  const { pond, find, play, placeOf } = atThePond(nodeLoader);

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
    await play(1, { phase: 'Cast' });
    expect([find('FishPivot')!.visible, find('FishingFish3D') === caught]).toEqual([true, true]);
    await play(1);
    expect([find('FishPivot')!.visible, find('FishingFish3D') === caught]).toEqual([false, false]);
  });

  test('the wheel turns back while the reel is pressed, and rests after the fight', async () => {
    await play(1, { phase: 'Reel', hp: 100, mockSolo: true });
    const { rotation } = find('Wheel')!;
    expect(rotation.z).toBe(0);
    model().emitGesture({ kind: 'reel_press', local: true });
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
        expect([Math.abs(x) <= halfXAt(z) + 40, z >= 140 && z <= 2090, water.yAt(x, z) - y > 59]).toEqual([
          true,
          true,
          true,
        ]);
      }
    }
  });

  test('a theme stays on the water when lower quality stills it, and the last theme wins', async () => {
    const worn = (name: string) => materialsIn(find(name)!)[0]!.uniforms.mainTexture!.value;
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
    expect(worn('ship')).toBe(own);
  });
});

describe.each([
  ['missing', () => Promise.reject(new Error('404'))],
  ['broken', async () => new ArrayBuffer(40)],
])('with a %s rod', (_, bad) => {
  const { find, play } = atThePond({
    ...nodeLoader,
    bytes: (file) => (file.includes('/rod-') ? bad() : nodeLoader.bytes!(file)),
  });

  test('one warning is logged, and the rest goes on', async () => {
    await play(15);
    await play(3, { phase: 'WaitBite' });
    expect(find('BobberPivot')!.visible).toBe(true);
    await play(1, { phase: 'Reel', hp: 0 });
    expect([find('fishing_rod'), find('FishPivot')!.visible]).toEqual([undefined, true]);
    const warnings = vi.mocked(console.warn).mock.calls.map(([text]) => String(text));
    expect(warnings.filter((text) => /models|World3D|FishAnim/.test(text))).toEqual([
      '[Assets] No readable file at "fishing/models/rod"',
    ]);
  });
});
