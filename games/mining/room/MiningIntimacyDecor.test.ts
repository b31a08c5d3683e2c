import { expect, test } from 'vitest';
import { type DecorRelation, MiningIntimacyDecor } from './MiningIntimacyDecor';

test.each<[DecorRelation, boolean, string]>([
  [{ type: 'cp', level: 5 }, false, 'cp_sofa_luxury_high'],
  [{ type: 'friend', level: 3 }, true, 'cf_frame_mid_low'],
  [{ type: 'friend', level: 2.9 }, true, 'cf_frame_primary_low'],
  [{ type: 'cp', level: '3' }, false, 'cp_sofa_senior_high'],
  [{ type: 'cp', level: -4 }, false, 'cp_sofa_primary_high'],
  [{ type: 'cp', level: 8, frozen: true }, false, 'cp_sofa_top_high'],
  [{ type: 'friend', level: 42 }, false, 'cf_frame_grad_high'],
])('%o, compact %s: %s', (relation, compact, name) => {
  expect(MiningIntimacyDecor.pathOf(relation, compact)).toBe(
    `mining/ui/room/mic/intimacy/qz_intimacy_${name}`,
  );
});

test.each<DecorRelation>([
  { type: 'none', level: 5 },
  { level: 5 },
  { type: 'playmate' as never, level: 5 },
  { type: 'friend', level: 5, frozen: true },
])('no decoration for %o', (relation) => {
  expect(MiningIntimacyDecor.pathOf(relation, false)).toBe('');
});
