import { afterEach, expect, test, vi } from 'vitest';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { FishingModel, type FishingPatch } from './FishingModel';
import { mergeEndDeadline, mergeFishReveal, mergeGauge, mergeHp, mergeSeats } from './fishingPatches';

afterEach(() => vi.useRealTimers());

Object.assign(ApiConfig, { memberId: '7' });
const model = new FishingModel();
model.updateFromServer({ reelerId: 1, casterId: 2 });

function merged(merge: (patch: FishingPatch, source: unknown, model: FishingModel) => void, source: unknown) {
  const patch: FishingPatch = { fishName: 'Carp' };
  merge(patch, source, model);
  return patch;
}

test('a merge changes only what the record names', () => {
  for (const merge of [mergeGauge, mergeFishReveal, mergeHp, mergeEndDeadline, mergeSeats]) {
    expect(merged(merge, undefined)).toEqual({ fishName: 'Carp' });
    expect(merged(merge, {})).toEqual({ fishName: 'Carp' });
  }
  expect(merged(mergeGauge, { reelCursorSpeed: 2, cast_cursor_speed: 0, reel_resume_delay_ms: 'x' })).toEqual(
    {
      fishName: 'Carp',
      reelCursorSpeed: 2,
      reelResumeDelayMs: 200,
    },
  );
});

test.each([
  [
    { rarity: 'common', fish_id: 0 },
    { rare: false, fishId: '' },
  ],
  [{ rarity: true }, { rare: true }],
  [
    { rareLevel: ' ss ', rarity: 'common' },
    { rare: true, rareLevel: 'SS' },
  ],
  [{ rare_level: 'B' }, { rareLevel: 'B' }],
  [
    { fish_name: '', fish_icon: 'i', swim_icon: 'u', category: 3.5 },
    { fishName: '', fishIcon: 'i', fishTexture: 'u', fishCategory: 3 },
  ],
])('the fish in %o', (payload, fields) => {
  expect(merged(mergeFishReveal, payload)).toEqual({ fishName: 'Carp', ...fields });
});

test('seats that are not named are left out, and the own one follows', () => {
  expect(merged(mergeSeats, { caster_id: 7, reeler: { nickname: 'Ann' } })).toEqual({
    fishName: 'Carp',
    reeler: expect.objectContaining({ nickname: 'Ann' }),
    casterId: '7',
    selfSeat: 3,
  });
  expect(merged(mergeSeats, { reeler_id: 0, caster: { member_id: 2 } })).toMatchObject({
    reelerId: '',
    selfSeat: 0,
    caster: { memberId: '2' },
  });
});

test('a hint of the seconds left overrides the deadline', () => {
  vi.useFakeTimers({ now: 5000 });
  expect(merged(mergeEndDeadline, { end_deadline_ms: 99_000 }).gameEndAt).toBe(99_000);
  expect(merged(mergeEndDeadline, { end_deadline_ms: 99_000, remainHintSec: 3 }).gameEndAt).toBe(8000);
});
