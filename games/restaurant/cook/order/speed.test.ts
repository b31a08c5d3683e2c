import { expect, test } from 'vitest';
import { boostSummary, NO_SPEED, speedAfter } from './speed';

const member = (id: number, more = {}) => ({ member_id: id, avatar_url: `face${id}`, ...more });
const join = (id: number, more = {}) => member(id, { action: 'JOIN', delta_seconds: -10, ...more });

test.each([
  [
    'a CP and a friend',
    [join(1, { relation: 'CP' }), join(2)],
    { cpBoostSec: 10, cpAvatarUrl: 'face1', friendBoostSec: 10 },
  ],
  ['the same join twice', [join(1), join(1)], { friendOnMic: 1, friendBoostSec: 10 }],
  [
    'one who leaves',
    [join(1), join(2), join(1, { action: 'leave' })],
    { friendAvatarUrls: ['face2'], friendBoostSec: 10 },
  ],
  ['an unknown action', [join(1, { action: 'wave' })], { friendOnMic: 0 }],
  [
    'only a total, with friends',
    [{ members: [member(1), member(2, { relation: 'cp' })], total_reduced_seconds: 90 }],
    { friendBoostSec: 90, cpBoostSec: 0 },
  ],
  [
    'only a total, with the CP',
    [{ speed: { members: [member(1, { relation: 'cp' })], total_reduced_seconds: -90 } }],
    { cpBoostSec: 90 },
  ],
  [
    'eight friends',
    [1, 2, 3, 4, 5, 6, 7, 8].map((id) => join(id)),
    { friendOnMic: 8, friendAvatarUrls: [1, 2, 3, 4, 5, 6].map((id) => `face${id}`) },
  ],
])('%s', (_, pushes, summary) => {
  expect(boostSummary(pushes.reduce(speedAfter, NO_SPEED))).toMatchObject(summary);
});
