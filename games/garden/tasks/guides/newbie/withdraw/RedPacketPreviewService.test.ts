/*
 * Feeds server answers of many shapes through fetchPreview and canClaim188 together, and checks
 * that a bad answer means no claim and no toast.
 */
import { expect, test } from 'vitest';
import { ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { RedPacketPreviewService } from './RedPacketPreviewService';

/**
 * The leading null checks that entries which aren't records are dropped. `stage` is spread last,
 * so even an undefined limit_times replaces the 1.
 */
const preview = (red_packet: unknown, stage: object = {}) => ({
  red_packet,
  cash_stage: [null, { stage_id: 1, money_value: 188, limit_times: 1, ...stage }],
});

// 188 meets the tier's 188 exactly and passes, while 187 falls short.
test.each([
  [ok(preview(188)), true],
  [ok(preview(187)), false],
  [ok(preview('188', { stage_id: '1', limit_times: -1 })), true],
  [ok(preview(188, { limit_times: 0 })), false],
  [ok(preview(188, { limit_times: undefined })), false],
  [ok(preview(188, { stage_id: 2 })), false],
  [{ code: '0', data: preview(188) }, true],
  [{ code: 7, data: preview(188) }, false],
  [ok({ red_packet: 188 }), false],
  [ok(null), false],
])('by %j the first tier can be claimed: %s', async (answer, canClaim) => {
  const { toasts } = startGarden({ preview: answer });
  expect(RedPacketPreviewService.canClaim188(await RedPacketPreviewService.fetchPreview())).toBe(canClaim);
  expect(toasts).toEqual([]);
});
