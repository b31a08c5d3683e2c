import { beforeEach, expect, test, vi } from 'vitest';
import { encodeCommandPackage } from '#apps/host/server/mining/RealtimeServerCodec';
import { seededRandom } from '#apps/host/server/random';
import { MiningState } from '#games/mining/core/MiningMessages';
import { decodeCommandPackage, decodeMiningSnapshot } from '#games/mining/core/MiningRealtimeCodec';
import { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import { StackRemoteSession } from '#games/mining/core/StackRemoteSession';
import { MINERS, playMiningRound, playStackGame, receiveMining, receiveStacking, STACKERS } from './frames';

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

const miningFrames = playMiningRound(3).frames.map(({ bytes }) => bytes);
const stackFrames = playStackGame(1, 0.15).frames.map(({ bytes }) => bytes);

/** Late in the round, with a fresh map and the harvests of the old one. */
const largestFrame = miningFrames.reduce((largest, bytes) =>
  bytes.length > largest.length ? bytes : largest,
);

function stateOf(bytes: Uint8Array): MiningState | undefined {
  const snapshot = decodeCommandPackage(bytes)?.snapshot;
  return decodeMiningSnapshot(snapshot?.payload, snapshot)?.state;
}

/** The frame in a sound envelope, so that the damage reaches the decoders of the games. */
function withPayload(bytes: Uint8Array, change: (payload: Uint8Array) => Uint8Array): Uint8Array {
  const frame = decodeCommandPackage(bytes)!;
  const carrier = (frame.event ?? frame.snapshot)!;
  carrier.payload = change(carrier.payload);
  return encodeCommandPackage(frame);
}

/** Gives the frame to a running game of either kind, and reads the games as their screens do. */
function show(bytes: Uint8Array): void {
  const mining = new MiningRemoteSession({ players: MINERS });
  for (const frame of [miningFrames[0]!, bytes]) receiveMining(mining, frame);
  mining.sample();
  const stack = new StackRemoteSession({ sessionId: 'session', players: STACKERS, clock: () => 0 });
  for (const frame of [stackFrames[0]!, bytes]) receiveStacking(stack, frame);
  stack.snapshot();
}

test('a frame that is cut gives nothing, a state that is cut what came before the cut', () => {
  const whole = stateOf(largestFrame)!;
  const counts = new Set<number>();
  for (let length = 0; length < largestFrame.length; length += 61) {
    expect(decodeCommandPackage(largestFrame.subarray(0, length))).toBeUndefined();
    const part = stateOf(withPayload(largestFrame, (payload) => payload.subarray(0, length)));
    const ores = part?.availableOres ?? [];
    expect(ores).toEqual(whole.availableOres.slice(0, ores.length));
    counts.add(ores.length);
  }
  expect(counts.size).toBeGreaterThan(whole.availableOres.length / 2);
});

const random = seededRandom(1);
const below = (limit: number) => Math.floor(random() * limit);

test.each<[string, (bytes: Uint8Array) => Uint8Array]>([
  ['cut', (bytes) => bytes.subarray(0, below(bytes.length))],
  ['changed here and there', (bytes) => bytes.map((byte) => (below(bytes.length) < 3 ? below(256) : byte))],
  ['random', (bytes) => bytes.map(() => below(256))],
])('bytes that are %s stop neither the codec nor the mirrors', (_, damage) => {
  for (const frames of [miningFrames, stackFrames]) {
    for (let i = 0; i < 200; i++) {
      const frame = frames[below(frames.length)]!;
      expect(() => show(damage(frame))).not.toThrow();
      expect(() => show(withPayload(frame, damage))).not.toThrow();
    }
  }
});

// Some forty times the largest real frame, in the smallest fields that there are.
test.each([
  ['numbers', [8, 1]],
  ['ores', [42, 3, 10, 1, 97]],
  ['hooks', [58, 2, 8, 7]],
  ['harvests', [66, 3, 10, 1, 97]],
  ['blocks', [122, 2, 16, 7]],
  ['one endless number', [255]],
  ['lengths beyond any memory', [42, 255, 255, 255, 255, 255, 255, 127]],
])('a frame bloated with %s stops nothing either', (_, field) => {
  const bloat = Uint8Array.from({ length: 250_000 }, (_, i) => field[i % field.length]!);
  const payload = Buffer.concat([MiningState.encode({ sceneEpoch: 2 }), bloat]);
  const frame = withPayload(largestFrame, () => payload);
  expect(stateOf(frame)?.sceneEpoch).toBe(2);
  expect(() => show(frame)).not.toThrow();
});

test('the largest frame of a round is decoded in well under a millisecond', () => {
  const { availableOres, harvests } = stateOf(largestFrame)!;
  expect([availableOres.length > 30, harvests.length > 30]).toEqual([true, true]);
  const timesMs = Array.from({ length: 2000 }, () => {
    const started = performance.now();
    stateOf(largestFrame);
    return performance.now() - started;
  });
  // The median, as other work on the machine holds up single runs for long.
  expect(timesMs.sort((a, b) => a - b)[timesMs.length / 2]).toBeLessThan(0.5);
});
